#include "game/game.h"
#include <clocale>
#include <cstdio>
#include "app/app.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "data/stattables.h"
#include "framework/localizer.h"
#include "game/values.h"
#include "minigames/minigametuning.h"
#include "stage/device.h"
#include "stage/files.h"
#include "stage/notices.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "tutorial/addontutorial.h"

/// The game is at home on one kind of device; others can be tried out.
static device::traits deviceFor(const gameOptions& o) {
  device::traits t{.language = o.language, .country = o.country};
  if (o.device == "ios")
    t.platform = device::platforms::ios, t.platformName = "iPhone OS", t.platformVersion = "9.0", t.appStore = "apple";
  if (o.device == "other") t.platform = device::platforms::other, t.platformName = "Linux", t.appStore = "";
  return t;
}

static bool claimSaves() {
  try {
    if (files::claimDocuments()) return true;
    std::fprintf(stderr, "Tumbkin is already open with the saves in %s.\n", files::where().documents.c_str());
  } catch (const std::system_error& e) {
    std::fprintf(stderr, "Tumbkin can't use its folder of saves: %s.\n", e.what());
  }
  return false;
}

bool startGame(const gameOptions& o) {
  files::setFolders(files::usual(o.assets, o.data));
  if (!claimSaves()) return false;
  device::set(deviceFor(o));
  if (!open({.width = o.width, .height = o.height})) return false;
  try {
    loadTuning();
    loadMinigameTuning();
    loadStatTables();
    localizer().load(device::about().language.substr(0, 2));
    if (o.language.empty() && localizer().code() == device::about().language) std::setlocale(LC_TIME, "");
    defineFonts();
    offerValues();
    notices::start();
    theApplication::set(makeFrom<Application>(o));
    APP->createServices(o.notification);
    if (o.tutorial) APP->tutorial = makeFrom<addonTutorial>();
  } catch (const std::exception& e) {
    std::fprintf(stderr, "Tumbkin can't start. %s\n", e.what());
    theApplication::set(nullptr);
    close();
    return false;
  }
  return true;
}

void endGame() {
  suspend();
  post(applicationExit{});
  theApplication::set(nullptr);
  sound::close();
  close();
  files::releaseDocuments();
}
