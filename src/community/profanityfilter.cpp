#include "community/profanityfilter.h"
#include "framework/fields.h"

static const std::vector<std::string>& badWords() {
  static const auto all = [] {
    auto blocks = readData<std::map<std::string, std::vector<std::string>>>("data/badwords.json");
    std::vector<std::string> words;
    for (auto language : {"en", "de", "pt", "es"})
      for (auto& word : blocks[language]) {
        // Such a word would be found again behind its own stars, for ever.
        if (word.find_first_not_of('*', 1) == std::string::npos) throw dataError("data/badwords.json", "holds " + word);
        words.push_back(word);
      }
    return words;
  }();
  return all;
}

std::string lowered(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
  return text;
}

std::optional<foundWord> checkWord(const std::string& text) {
  const std::string small = lowered(text);
  for (auto& word : badWords())
    if (const auto at = small.find(word); at != std::string::npos) return foundWord{at + 1, at + word.size()};
  return {};
}

std::string censorWord(std::string text) {
  while (const auto found = checkWord(text)) {
    const std::size_t stars = found->end - found->start;
    text.replace(found->start, stars, stars, '*');
  }
  return text;
}
