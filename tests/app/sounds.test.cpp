#include <doctest/doctest.h>
#include <regex>
#include "../freshfolders.h"

TEST_CASE("every sound that the game names can be made") {
  static const std::regex named(R"RE(\b(playSound|audio->play|loadSound|loadStream)\("([a-z0-9_]+)"[,)])RE");
  std::set<std::string> sounds;
  for (auto& f : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/src")) {
    const std::string code = f.is_regular_file() ? stage::files::read(f.path()).value_or("") : "";
    for (std::sregex_iterator i(code.begin(), code.end(), named), end; i != end; ++i) sounds.insert((*i)[2]);
  }
  CHECK(sounds.contains("coinpickup"));
  for (auto& s : sounds) {
    const std::filesystem::path source = SOURCE_FOLDER "/assets/sound/" + s;
    CAPTURE(s);
    CHECK((std::filesystem::exists(source.string() + ".sox") || std::filesystem::exists(source.string() + ".abc")));
  }
}
