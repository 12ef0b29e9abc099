// The stat engine with eggs of any type, on a clock that the test moves. Nothing is saved.
#pragma once
#include <doctest/doctest.h>
#include "../freshfolders.h"
#include "app/tuning.h"
#include "data/events/records.h"
#include "data/stattables.h"
#include "egg/eggstep.h"
#include "egg/statengine.h"
#include "stage/clock.h"
#include "stage/stage.h"

struct incubator {
  static constexpr double monday = 1767596400;  // seven in the morning, somewhere
  freshFolders folders{SOURCE_FOLDER "/assets"};
  std::shared_ptr<statengine> engine;

  incubator() {
    stage::clock::simulate(monday);
    loadTuning();
    loadStatTables();
    engine = stage::make<statengine>();
    engine->start();
  }
  ~incubator() {
    engine->destroy();
    stage::close();
  }

  /// A new egg as it is adopted.
  static std::shared_ptr<modelEgg> adopt(const std::string& type = "normal") {
    auto egg = stage::make<modelEgg>({.eggtype = type, .noSave = true});
    const eggBody& b = egg->bodydata();
    egg->hp = b.maxhp;
    egg->at(eggstat::food).value = b.food.step(b.food.baseidx + 2).val;
    egg->at(eggstat::mood).value = b.mood.step(b.mood.baseidx + 1).val;
    egg->at(eggstat::energy).value = b.energy.step(b.energy.baseidx).val * .65;
    for (int zone = 1; zone <= 4; ++zone)
      egg->at(cleanZone(zone)).value = b.clean.has() ? b.clean.step(b.clean.baseidx + 1).val + 50 : 0;
    egg->status = eggstate::idle;
    return egg;
  }

  /// Nobody watches for a while; then somebody does.
  void away(const std::shared_ptr<modelEgg>& egg, double seconds) {
    engine->remove(*egg);
    egg->updated = wallTime();
    stage::clock::shift(seconds);
    engine->add(egg);
  }
};
