// The start: the application's services in their order, and what follows once the saves are read.
#include <fmt/format.h>
#include "app/analytics.h"
#include "app/audio.h"
#include "app/events.h"
#include "app/library.h"
#include "app/secrets.h"
#include "app/social.h"
#include "app/store.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "care/hatching/dialoghatch.h"
#include "community/standin/stubdedudevude.h"
#include "community/visits/tickettrain.h"
#include "data/bookkeeper.h"
#include "data/cloudsave.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "egg/statengine.h"
#include "framework/appconsts.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "game/game.h"
#include "game/workings.h"
#include "items/coindisplay.h"
#include "items/dbmanager.h"
#include "places/critterengine.h"
#include "seasons/addonholidayevents.h"
#include "stage/alert.h"
#include "stage/clock.h"
#include "stage/notices.h"
#include "stage/stage.h"
#include "ui/addondialog.h"
#include "ui/popups.h"

namespace {

void noteLaunch(const std::string& text) {
  const auto n = text.empty() ? std::nullopt : notices::fromText(text);
  if (!n) return Log::debug("No notification found on launch");
  if (n->custom.contains("critter")) return Log::debug("Notification on launch from critter: {}", n->custom["critter"]);
  if (n->custom.contains("egg")) return Log::debug("Notification on launch from egg: {}", n->custom["egg"]);
  if (n->custom.contains("comeback"))
    return Log::debug("Notification on launch from come back: {}", n->custom["comeback"]);
  Log::debug("Unrecognized notification on launch");
}

/// Where summer falls into January, the neighbourhood's seasons follow half a year behind.
std::string houseMonth(const std::string& country) {
  const auto& all = B.COUNTRY_CODE_SETTINGS;
  const auto settings = all.contains(country) ? all.find(country) : all.find("DEFAULT");
  const bool shifted = settings != all.end() && settings->second.ALT_SEASONS;
  return clock::format("m%m", clock::wall() + (shifted ? 182 * 86400 : 0));
}

void startAnalytics() {
  const auto& keys = secrets();
  if (CONST::IOS()) analytics::start(keys.analyticsIOS);
  if (CONST::ANDROID()) analytics::start(keys.analyticsAndroid);
}

std::shared_ptr<dedUdevude> bindLibrary(const std::filesystem::path& cloud) {
  Log::debug("There is no native library here: its offline substitute is loaded instead");
  auto library = makeStubDedUdevude(cloud);
  library->init(
      [](const std::string& name, const std::string& message) { showAlert({.title = name, .message = message}); });
  return library;
}

}  // namespace

Application::Application(const gameOptions& o)
    : qvApplicationBase({.env = o.env,
                         .entry = o.gallery ? "vGallery" : "vTitle",
                         .splash = o.splash,
                         .kinship = kinshipOfViews(),
                         .delaybegin = true,
                         .hideDebugbar = true}),
      netdebug(o.netdebug),
      microdebug(o.microdebug),
      own(std::make_unique<workings>()) {
  own->cloud = o.cloud;
}

Application::~Application() = default;

/// Services come in this order.
void Application::createServices(const std::string& notification) {
  AS::processAppSize();
  printo("{}BUILD v{}", env == ENV_DEBUG ? "DEBUG " : "", version);
  Log::init();
  dialogs = std::make_shared<addonDialog>();
  eggtimer = makeFrom<statengine>();
  eggtimer->hatch = [this](auto& egg) { dialogs->open<dialogHatch>({.egg = egg}); };
  eggtimer->start();
  coind = make<coinDisplay>();

  hearNews();
  noteLaunch(notification);
  notices::cancelAll();
  notices::setBadge(0);
  auto& dice = stage::random();
  dice.reseed(dice.bits() ^ static_cast<std::uint64_t>(clock::wall()));

  manager = makeFrom<eggmanager>();
  audio = std::make_shared<addonAudio>();
  social = makeFrom<addonSocial>();
  train = makeTicketTrain();
  own->seasons = makeFrom<addonHolidayEvents>();
  startAnalytics();
  AE = readData<std::map<std::string, std::string>>("data/analytics.json");
  items = std::make_shared<dbmanager>();
  library = bindLibrary(own->cloud);
  social->bind(library);
  manager->loadLocalSession([this] { dataLoaded(); });
  critengine = makeFrom<critterengine>();
  cloudsave = makeFrom<addonCloudsave>();
  session.houseMonth = houseMonth(device::about().country);
}

void Application::dataLoaded() {
  session.user = manager->currentuser;
  checkForComeBackAward();
  manager->checkForHauntingWindow();
  audio->followSettings();
  if (session.user) achievements = make<addonAchievementTracker>();
  if (own->behind) leaveReminders();
  begin(10);
}

void Application::hearNews() {
  hear<tkError>([](auto& e) {
    printo("APP: Received ERROR : {} - {}", e.title, e.text);
    openPopup(popups::Ok, {.title = e.title, .body = e.text});
  });
  hear<TumbkinSpecial>([this](auto& e) {
    Log::debug("APP: Received SPECIAL EVENT");
    if (e.detectedFileVersion == 140) Version140Award = true;
    if (e.detectedFileVersion == 1011) setLSItem("Version1150Award", "give");
    if (!e.corruptFile.empty()) CorruptedFileDetected = true;
  });
  hear<DataRollback>([this](auto& e) {
    if (!e.corruptFile.empty()) RollbackFileDetected = true;
  });
  // With the save that rewrites the old files: the next start would not know what they were.
  hear<evtAboutToSave>([this] {
    if (!Version140Award || getLSItem("Version140Award", "none") != "none") return;
    setLSItem("Version140Award", "show");
    Version140Award = false;
  });
  hear<keyEvent>([this](auto& e) { key(e); });
  hear<windowLeft>([this] {
    own->behind = true;
    if (manager && session.user) leaveReminders();
  });
  hear<windowEntered>([this] {
    own->behind = false;
    notices::cancelAll();
  });
  hear<evtScheduleNotifications>([this] { scheduleComeBackNotifications(); });
}

void Application::key(keyEvent& e) {
  const bool back = e.name == "back";
  if (back || loading()) e.taken = true;
  if (!back || loading()) return;
  Log::debug(e.down ? "APP:key phase down handled" : "APP:key phase up swallowed");
  if (e.down) gotoView("BACK");
}
