// Pictures, sounds and texts that are asked for seldom, or by a name that is put together, are missed by no play.
#include <doctest/doctest.h>
#include <regex>
#include <sstream>
#include "../freshfolders.h"
#include "app/wyndholm.h"
#include "badges/achievementdata.h"
#include "data/critterdata.h"
#include "data/housedata.h"
#include "data/stattables.h"
#include "framework/localizer.h"

namespace {

struct catalogue : freshFolders {
  catalogue() : freshFolders(GAME_ASSETS) { localizer().load("en"); }
  static void needFile(const std::string& file) { CHECK_MESSAGE(stage::files::exists(file), file); }
  static void needText(const std::string& token) { CHECK_MESSAGE(localizer().has(token), token); }
};

}  // namespace

TEST_CASE_FIXTURE(catalogue, "every picture and sound that code and data name in full is there") {
  static const std::regex picture(R"RE("(art/[^"{]+\.png)")RE"), sound(R"RE((?:->play|playSound)\("(\w+)"[,)])RE");
  for (const char* folder : {SOURCE_FOLDER "/src", SOURCE_FOLDER "/assets/data"})
    for (auto& f : std::filesystem::recursive_directory_iterator(folder)) {
      if (!f.is_regular_file()) continue;
      std::istringstream lines(stage::files::read(f.path()).value_or(""));
      for (std::string line; std::getline(lines, line);) {
        if (line.find("//") != std::string::npos) line.resize(line.find("//"));
        if (line.find("\"art/") != std::string::npos)
          for (std::sregex_iterator i(line.begin(), line.end(), picture), end; i != end; ++i) needFile((*i)[1]);
        std::smatch played;
        const bool sounds = line.find("audio->") != std::string::npos || line.find("playSound") != std::string::npos;
        if (sounds && std::regex_search(line, played, sound)) needFile("sound/" + played.str(1) + ".ogg");
      }
    }
}

TEST_CASE_FIXTURE(catalogue,
                  "every egg, creature, badge, house and answer of the community has its pictures and texts") {
  for (auto& type : lookupTypes()) {
    needText(type + "EggType");
    needText(type + "EggDesc");
    needFile("art/iap/" + type + ".png");
  }
  for (auto& kind : CDAT()) {
    needText("critTitle_" + kind.id);
    needText("critDesc_" + kind.id);
    needFile("art/critters/" + kind.id + ".png");
  }
  for (auto& [badge, tasks] : AchievementData::badges())
    for (auto& task : tasks) {
      needFile("art/menus/achievements/badges/" + task.icon);
      for (auto& text : {task.title(), task.description(), task.nextStep()})
        CHECK_MESSAGE(!text.starts_with("BADGE_"), text);
    }
  for (auto& [name, house] : HouseData().HTYPES)
    for (auto& layers : {house.backgrounds, house.foregrounds})
      for (auto& [room, file] : layers) needFile("art/menus/" + file + ".png");
  for (int code = -30; code <= 10; ++code)
    for (const char* part : {"DialogTitle", "DialogBody"}) needText("wyndholm" + wyndholmResultTextKey(code) + part);
}
