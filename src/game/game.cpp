#include "game/game.h"
#include <cstdio>
#include <future>
#include "app/app.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "badges/badgerules.h"
#include "community/standin/stubdedudevude.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "data/stattables.h"
#include "framework/localizer.h"
#include "game/values.h"
#include "minigames/minigametuning.h"
#include "screens/title/scene.h"
#include "stage/alert.h"
#include "stage/device.h"
#include "stage/files.h"
#include "stage/launch.h"
#include "stage/loudspeaker.h"
#include "stage/notices.h"
#include "stage/report.h"
#include "stage/shape.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "tutorial/addontutorial.h"

static constexpr const char* appIcon = "art/menus/loadingegg1.png";

/// The game is at home on one kind of device; others can be tried out.
static device::traits deviceFor(const gameOptions& o) {
  device::traits t{.language = o.language, .country = o.country};
  if (o.device == "ios") {
    t.platform = device::platforms::ios;
    t.platformName = "iPhone OS";
    t.platformVersion = "9.0";
    t.appStore = "apple";
  }
  if (o.device == "other") {
    t.platform = device::platforms::other;
    t.platformName = "Linux";
    t.appStore = "";
  }
  return t;
}

static void loadTexts() {
  const std::string& system = device::about().language;
  printo("L10N: got system language of: \"{}\"", system);
  const std::string code = system.substr(0, 2);
  printo("L10N: truncated system language to: \"{}\"", code);
  localizer().load(code);
}

/// In the player's language; in English when the texts themselves can't be read.
static std::string wordsFor(const std::string& token) {
  try {
    if (!localizer().loaded()) loadTexts();
    if (localizer().has(token)) return L(token);
  } catch (const std::exception& e) {
    report(e.what());
  }
  return "Tumbkin can't start.";
}

void tellTrouble(const std::string& token, const std::string& reason) {
  const std::string words = wordsFor(token);
  std::fprintf(stderr, "%s\n", forTerminal(words + " " + reason).c_str());
  if (meantToRunUnseen()) return;
  if (!open({.icon = appIcon, .width = 720, .height = 480, .bySight = true}))
    return tellOnDesktop("Tumbkin", words + "\n" + reason);
  defineFonts();
  make<rectangle>({.width = 8000, .height = 8000, .look = {.fill = color{.863f, .812f, 1}}});
  showAlert({.title = words,
             .message = reason,
             .onAnswer = [](int) { quit(); },
             .font = face::Andes,
             .boldFont = face::AndesExtraBold});
  run();
  close();
}

static bool claimSaves() {
  try {
    if (files::claimDocuments()) return true;
    tellTrouble("troubleAlreadyOpen", files::where().documents);
  } catch (const std::system_error& e) {
    tellTrouble("troubleWithSaves", e.what());
  }
  return false;
}

/// For a thread of its own. While a window opens, the process is in the player's locale for a moment, and where that
/// writes a decimal comma, 0.5 would be read as 0.
static void readTables() {
  static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
  uselocale(plain);
  loadTuning();
  loadMinigameTuning();
  loadStatTables();
  ItemData();  // they are read when they are first asked for
  CDAT();
  allBadgeRules();
  loadTexts();
}

bool startGame(const gameOptions& o) {
  files::setFolders(files::usual(o.assets, o.data));
  device::set(deviceFor(o));
  if (!claimSaves()) return false;
  // The graphics driver takes longest: the sound device is opened and the tables are read meanwhile.
  loudspeaker::expect();
  auto tables = std::async(std::launch::async, readTables);
  if (!open({.icon = appIcon, .width = o.width, .height = o.height, .bySight = o.bySight})) {
    tables.wait();
    sound::close();
    tellTrouble("troubleAtStart", lastReport());
    return false;
  }
  if (!o.gallery) titleScene::expect();  // while the saves are read
  try {
    tables.get();
    defineFonts();
    offerValues();
    notices::start();
    // Behind a stranger's link may lie the copies of the player's own game.
    if (!o.data.empty() && o.cloud.empty() && std::filesystem::is_symlink(usualCloud()))
      throw std::runtime_error(usualCloud().string() + " is a link. Choose the folder behind it with --cloud.");
    theApplication::set(makeFrom<Application>(o));
    APP->createServices(o.notification);
    if (o.tutorial) APP->tutorial = makeFrom<addonTutorial>();
  } catch (const std::exception& e) {
    theApplication::set(nullptr);
    sound::close();
    close();
    tellTrouble("troubleAtStart", e.what());
    return false;
  }
  return true;
}

void endGame() {
  suspend();
  post(applicationExit{});
  theApplication::set(nullptr);
  close();
  files::releaseDocuments();
  sound::close();  // last: a server that hangs holds it up
}
