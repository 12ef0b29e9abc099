#include "framework/localizer.h"
#include "framework/dir.h"
#include "framework/fields.h"
#include "framework/log.h"
#include "stage/files.h"
#include "stage/report.h"

namespace {

struct localized {
  std::string en, de, es, pt;
  template <class F>
  void fields(F& f) {
    f("en", en);
    f("de", de);
    f("es", es);
    f("pt", pt);
  }
  const std::string& in(const std::string& code) const {
    return code == "de" ? de : code == "es" ? es : code == "pt" ? pt : en;
  }
};

using table = std::map<std::string, localized>;

/// The texts stand in several files, by floor or by subject.
table allTexts() {
  table all;
  for (auto& name : qvDir::list(stage::files::where().resources / "data/texts")) {
    if (!name.ends_with(".json")) continue;
    const std::string file = "data/texts/" + name;
    for (auto& [token, text] : readData<table>(file))
      if (!all.emplace(token, text).second) throw dataError(file + "." + token, "stands in another file, too");
  }
  return all;
}

void needLanguage(const std::string& language, const char* which) {
  if (language.empty()) throw std::logic_error(std::string(which) + " it is initialized!");
}

}  // namespace

const std::vector<std::string>& qvLocalizer::languages() {
  static const std::vector<std::string> all{"en", "de", "es", "pt"};
  return all;
}

void qvLocalizer::load(std::string code) {
  std::replace(code.begin(), code.end(), '-', '_');
  const auto& known = languages();
  if (std::find(known.begin(), known.end(), code) == known.end()) {
    printo("Language not found: {}  - defaulting to english", code);
    code = "en";
  }
  db.clear();
  gdb.clear();
  for (auto& [token, text] : allTexts()) db[token] = text.in(code);
  for (auto& [id, path] : readData<table>("data/graphics.json"))
    gdb[id] = path.in(code).empty() ? path.en : path.in(code);
  language = code;
  printo("L10N: loaded language \"{}\"", code);
}

std::string qvLocalizer::text(const std::string& token) const {
  needLanguage(language, "L10N: Cannot access l10n until");
  const auto it = db.find(token);
  if (it != db.end()) return it->second;
  stage::report("WARN: L10N: cannot find token \"" + token + "\" in lang [" + language + "].");
  return token;
}

std::string qvLocalizer::number(const std::string& digits) const {
  if (digits.size() <= 3) return digits;
  needLanguage(language, "L10N: Cannot access l10n until");
  const auto it = db.find("thousandsMark");
  const std::string mark = it == db.end() ? "," : it->second;
  std::string out;
  int run = 0;
  bool fraction = digits.find('.') != std::string::npos;
  for (auto c = digits.rbegin(); c != digits.rend(); ++c) {
    if (*c < '0' || *c > '9') {
      run = 0;
      if (*c == '.') fraction = false;
    } else if (!fraction && ++run == 4) {
      out.insert(0, mark);
      run = 1;
    }
    out.insert(0, 1, *c);
  }
  return out;
}

std::string qvLocalizer::graphic(const std::string& id) const {
  needLanguage(language, "L10G: Cannot access l10g until");
  if (id.find('/') != std::string::npos) return id;
  const auto it = gdb.find(id);
  if (it != gdb.end()) return it->second;
  Log::warn("L10G: cannot find graphics id \"{}\" in lang [{}].", id, language);
  return {};
}

qvLocalizer& localizer() {
  static qvLocalizer l;
  return l;
}

std::string L(const std::string& token) { return localizer().text(token); }
std::string N(long long value) { return localizer().number(std::to_string(value)); }
std::string N(const std::string& digits) { return localizer().number(digits); }
std::string G(const std::string& id) { return localizer().graphic(id); }

std::string fill(std::string_view text, std::initializer_list<std::string> values) {
  return fill(text, std::vector<std::string>(values));
}

std::string fill(std::string_view text, const std::vector<std::string>& values) {
  std::string out;
  std::size_t next = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '%' || i + 1 >= text.size()) {
      out += text[i];
      continue;
    }
    std::size_t at = i + 1, number = 0;
    while (at < text.size() && text[at] >= '0' && text[at] <= '9')
      number = number * 10 + static_cast<std::size_t>(text[at++] - '0');
    const bool chosen = number > 0 && at < text.size() && text[at] == '$';
    const std::size_t kind = chosen ? at + 1 : i + 1;
    if (kind < text.size() && (text[kind] == 's' || text[kind] == 'd')) {
      const std::size_t which = chosen ? number - 1 : next++;
      if (which < values.size()) out += values[which];
      i = kind;
    } else if (text[i + 1] == '%') {
      out += '%';
      ++i;
    } else {
      out += '%';
    }
  }
  return out;
}
