// The texts and the localized pictures of the player's language.
#pragma once
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class qvLocalizer {
 public:
  /// Loads a language; what has no texts of its own is English.
  void load(std::string code);
  bool loaded() const { return !language.empty(); }
  const std::string& code() const { return language; }

  std::string text(const std::string& token) const;
  std::string number(const std::string& digits) const;
  /// The picture of a token. A path is returned as it is; "" when there is no such picture.
  std::string graphic(const std::string& id) const;
  bool has(const std::string& token) const { return db.contains(token); }

  static const std::vector<std::string>& languages();

 private:
  std::string language;
  std::map<std::string, std::string> db, gdb;
};

qvLocalizer& localizer();

/// The text of a token; a number with the language's thousands mark; the path of a localized picture.
std::string L(const std::string& token);
std::string N(long long value);
std::string N(const std::string& digits);
std::string G(const std::string& id);

/// Puts values in the place of %s, %d and %1$s … of a text. What the values hold is never read as a placeholder.
std::string fill(std::string_view text, std::initializer_list<std::string> values);
std::string fill(std::string_view text, const std::vector<std::string>& values);
