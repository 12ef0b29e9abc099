// The whole game as it runs for a player, on folders and a clock of the test's own. The screens that a test names are
// empty ones.
#pragma once
#include <doctest/doctest.h>
#include "../freshfolders.h"
#include "app/app.h"
#include "app/store.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "framework/log.h"
#include "game/game.h"
#include "stage/clock.h"
#include "stage/stage.h"

/// Takes its time to start when it is asked for, and says what the back key is to do.
struct emptyView : qvViewBase {
  using qvViewBase::qvViewBase;
  static inline double startTime = 0;
  static inline std::optional<std::string> backAnswer;
  void onStart() override {
    if (startTime > 0)
      after(startTime, [this] { startDone(); });
    else
      startDone();
  }
  std::optional<std::string> handleABK() override { return backAnswer; }
};

struct running : freshFolders {
  static constexpr double monday = 1767596400;
  const bool printed = std::exchange(Log::printToTerminal, false);
  gameOptions options;
  std::vector<std::pair<std::string, viewMaker>> replaced;

  explicit running(gameOptions o = {.language = "en", .country = "US"},
                   const std::vector<std::string>& views = {"vTitle"})
      : freshFolders(GAME_ASSETS), options(std::move(o)) {
    options.assets = GAME_ASSETS;
    options.data = base;
    for (auto& v : views) replaced.push_back({v, viewEntry(v, makeView<emptyView>).before});
    stage::clock::simulate(monday);
    start();
  }
  ~running() {
    endGame();
    for (auto& [name, make] : replaced) viewEntry(name, make);
    emptyView::startTime = 0;
    emptyView::backAnswer.reset();
    Log::printToTerminal = printed;
  }
  void start() {
    REQUIRE(startGame(options));
    pass(200);
  }
  /// The window is closed, and the game started again later.
  void restart(double secondsLater) {
    const double now = stage::clock::wallExact();
    endGame();
    stage::clock::simulate(now + secondsLater);
    start();
  }
  void pass(double ms) {
    for (int i = 0; i < std::ceil(ms / stage::frameTime); ++i) stage::step();
  }
  void key(const std::string& name) {
    stage::pressKey({.name = name});
    stage::pressKey({.name = name, .down = false});
    pass(40);
  }
  modelUser& user() const { return *APP->session.user; }
};
