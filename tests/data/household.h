// A player at home, without a screen: saves in folders of the test's own, and a clock that the test moves.
#pragma once
#include <doctest/doctest.h>
#include <fmt/format.h>
#include "../freshfolders.h"
#include "app/app.h"
#include "app/events.h"
#include "app/store.h"
#include "app/tuning.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/savefiles.h"
#include "data/stattables.h"
#include "egg/statengine.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "game/game.h"
#include "stage/clock.h"
#include "stage/stage.h"

struct household {
  static constexpr double monday = 1767596400;
  const bool printed = std::exchange(Log::printToTerminal, false);
  freshFolders folders{SOURCE_FOLDER "/assets"};

  household() {
    stage::clock::simulate(monday);
    loadTuning();
    loadStatTables();
    localizer().load("en");
    open();
  }
  ~household() {
    end();
    stage::close();
    Log::printToTerminal = printed;
  }

  void open() {
    theApplication::set(stage::makeFrom<Application>(gameOptions{}));
    APP->hear<DataRollback>([] { APP->RollbackFileDetected = true; });
    APP->hear<TumbkinSpecial>([](auto& e) { APP->CorruptedFileDetected |= !e.corruptFile.empty(); });
    APP->manager = stage::makeFrom<eggmanager>();
    bool done = false;
    APP->manager->loadLocalSession([&] { done = true; });
    CHECK_FALSE(done);
    pass(100);
    REQUIRE(done);
  }
  void end() {
    APP->manager->destroy();
    APP->destroy();
    theApplication::set(nullptr);
    stage::step();
  }
  /// The game is closed and started again; `meanwhile` is done to the files.
  template <class F>
  void restart(F meanwhile) {
    REQUIRE(manager().saveAll());
    end();
    meanwhile();
    open();
  }
  void restart() {
    restart([] {});
  }

  void pass(double ms) {
    for (int i = 0; i < std::ceil(ms / stage::frameTime); ++i) stage::step();
  }

  eggmanager& manager() const { return *APP->manager; }
  modelUser& user() const { return *manager().currentuser; }
  modelHouse& house(const std::string& type = "standard") const { return *manager().getHouseByType(type); }
  std::shared_ptr<modelEgg> adopt(const std::string& name, int basket, const std::string& type = "normal",
                                  const std::string& in = "standard") {
    return manager().createEgg(
        {.eggtype = type, .name = name, .house = manager().getHouseByType(in), .basketid = basket});
  }

  /// Overwrites every copy of a save with bytes that mean nothing.
  void damage(const saveName& name) const {
    for (auto end : {"", "tmp"}) {
      const auto file = folders.documents() / (name.file() + end);
      if (std::filesystem::exists(file)) REQUIRE(stage::files::write(file, "This is no save."));
    }
  }
  int damagedFiles() const {
    std::error_code none;
    return static_cast<int>(
        std::distance(std::filesystem::directory_iterator(folders.documents() / "damaged", none), {}));
  }
};
