#include "community/icons.h"
#include "data/housedata.h"
#include "data/stattables.h"

static std::string capital(std::string word) {
  word[0] = static_cast<char>(word[0] - 'a' + 'A');
  return word;
}

static const iconDef* row(const std::vector<iconDef>& rows, int number) {
  return number >= 1 && number <= std::ssize(rows) ? &rows[static_cast<std::size_t>(number - 1)] : nullptr;
}

const std::vector<iconDef>& getEggIconDefs() {
  static const auto all = [] {
    std::vector<iconDef> rows;
    for (auto& type : lookupTypes()) rows.push_back({"art/iap/" + type + ".png", .5, type});
    return rows;
  }();
  return all;
}

const std::vector<iconDef>& getAvatarIconDefs() {
  static const auto all = [] {
    const std::string folder = "art/menus/social/Avatars/";
    std::vector<iconDef> rows{{folder + "tutorial.png", 1, "tutorial"}};
    // A new type goes at the end.
    for (std::string type : {"cloud", "crystal",  "dragon", "fire",      "flower", "ghost",   "golden",   "heart",
                             "knit",  "monster",  "mood",   "moonstone", "normal", "phantom", "seashell", "snow",
                             "space", "sparkler", "spring", "sunstone",  "swamp",  "yeti"})
      for (std::string trait : {"athletic", "cute", "dark", "nerdy", "normal", "pretty"})
        rows.push_back({folder + capital(type) + capital(trait) + ".png", 1, type + trait});
    return rows;
  }();
  return all;
}

iconInfo getEggIconInfo(int number) { return {row(getEggIconDefs(), number)}; }

iconInfo getAvatarInfo(int number) {
  const bool trophy = number >= trophyMark;
  return {row(getAvatarIconDefs(), trophy ? number - trophyMark : number), trophy};
}

stationArt stationArtOf(const std::string& month) {
  static const bySeason<std::string> seasons{"summer", "winter", "spring", "summer", "fall"};
  const std::string& season = *seasons.at(month);
  const auto art = [&](const std::string& name) { return "art/menus/social/" + name + "_" + season + ".png"; };
  return {art("train_bkg"), art("sign_bkg"), art("avatar_overlay"), art("sign_bttn"),
          season == "winter" ? stage::color{.961f, .945f, .914f} : communityInk};
}
