// A running game whose player is through the first play and has no badge yet.
#pragma once
#include "../care/withegg.h"
#include "badges/addonachievementtracker.h"
#include "data/events/screens.h"

struct withBadges : withEgg {
  withBadges() { user().sess("tutAll", "done"); }

  addonAchievementTracker& tracker() const { return *APP->achievements; }
  int active(const std::string& badge) const { return tracker().getActiveTaskIdForBadge(badge); }

  /// It stands in no basket, and is never saved.
  std::shared_ptr<modelEgg> adopted(const std::string& type = "normal", const std::string& trait = "normal") {
    const auto one = APP->manager->createEgg({.eggtype = type, .perst = {{trait, 100}}, .temporary = true});
    stage::post(evtEggAdopted{house, one, ""});
    return one;
  }
  static void hatch(const std::shared_ptr<modelEgg>& one) { stage::post(evtEggHatched{one}); }
};
