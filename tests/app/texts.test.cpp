#include <doctest/doctest.h>
#include <regex>
#include "../freshfolders.h"
#include "framework/fields.h"
#include "framework/localizer.h"

/// The placeholders of a text in their order.
static std::string places(const std::string& text) {
  static const std::regex placeholder(R"(%(\d+\$)?[sd])");
  std::string all;
  for (std::sregex_iterator i(text.begin(), text.end(), placeholder), end; i != end; ++i) all += i->str();
  return all;
}

TEST_CASE("every text that the game names stands in every language, with the same placeholders") {
  freshFolders folders(SOURCE_FOLDER "/assets");
  std::map<std::string, std::map<std::string, std::string>> texts;
  static const std::regex named(R"RE(\bL\("([A-Za-z0-9_]+)"\))RE");
  std::set<std::string> tokens;
  for (auto& f : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/src")) {
    if (f.path().extension() != ".cpp" && f.path().extension() != ".h") continue;
    const std::string code = stage::files::read(f.path()).value_or("");
    for (std::sregex_iterator i(code.begin(), code.end(), named), end; i != end; ++i) tokens.insert((*i)[1]);
  }
  for (auto& f : std::filesystem::directory_iterator(SOURCE_FOLDER "/assets/data/texts")) {
    const json table = readDataTree("data/texts/" + f.path().filename().string());
    for (auto& [token, text] : table.items()) tokens.insert(token);
  }
  for (auto& language : qvLocalizer::languages()) {
    qvLocalizer l;
    l.load(language);
    for (auto& token : tokens) {
      CAPTURE(language);
      CAPTURE(token);
      CHECK(l.has(token));
      if (l.has(token)) texts[token][language] = l.text(token);
    }
  }
  for (auto& [token, by] : texts)
    for (auto& [language, text] : by) {
      CAPTURE(language);
      CAPTURE(token);
      CHECK_FALSE(text.empty());
      CHECK(places(text) == places(texts[token]["en"]));
    }
}
