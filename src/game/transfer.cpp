#include "game/transfer.h"
#include <fmt/format.h>
#include "app/audio.h"
#include "app/social.h"
#include "app/store.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "badges/addonachievementtracker.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "framework/savekeys.h"
#include "game/workings.h"
#include "stage/device.h"
#include "stage/shape.h"
#include "ui/button.h"
#include "ui/inks.h"
#include "ui/popups.h"
#include "ui/webpage.h"

namespace {

struct transferTable {
  std::map<std::string, std::vector<int>> badges;  // the points of each level
  std::vector<transferTier> tiers;
  template <class F>
  void fields(F& f) {
    f("badges", badges);
    f("tiers", tiers);
  }
};
const transferTable& table() {
  static const transferTable t = readData<transferTable>("data/transfer.json");
  return t;
}

/// It holds for good.
int getAndSaveTierForRewards() {
  const int tier = tierForBadges([](auto& badge) { return APP->achievements->getActiveTaskIdForBadge(badge); });
  setLSItem("transferRewardTier", tier);
  return tier;
}

/// Why the companion app can't run here; "" when it can.
std::string tooOld() {
  const auto& d = device::about();
  const auto digits = d.platformVersion.find_first_of("0123456789");
  const int major = digits == std::string::npos ? 0 : std::atoi(d.platformVersion.c_str() + digits);
  if (d.platform == device::platforms::android && major < 4) return "tumbkinTransferAndroid";
  if (d.platform == device::platforms::ios && major < 7) return "tumbkinTransferIOS";
  return {};
}

const std::string& companionPage() {
  const auto& d = device::about();
  if (d.appStore == "amazon") return B.eggURLAmazon;
  if (d.appStore != "apple") return B.eggURLAndroid;
  return std::atoi(d.platformVersion.c_str()) >= 7 ? B.eggURLiOS7 : B.eggURL;
}

/// A touch anywhere on the paper copies the code; its box darkens meanwhile.
void copyWhenTouched(popup& p, const std::string& code) {
  const auto paper = p.piece("background");
  const auto frame = p.piece<shape>("code.background");
  if (!paper || !frame) return;
  paper->onTouch([=](touch& t) {
    const bool down = t.phase == touch::began, up = t.phase == touch::ended || t.phase == touch::cancelled;
    if (!down && !up) return true;
    setFocus(down ? t.target->self() : nullptr, t.id);
    frame->tint = down ? color{.5f, .5f, .5f} : color{};
    if (up) {
      device::setClipboard(code);
      APP->audio->play("uibeep");
    }
    return true;
  });
}

void tell(const std::string& title, const std::string& body) {
  openPopup(popups::Ok, {.title = L(title), .body = L(body), .icon = "art/menus/shelf/btn_shelf_click.png"});
}

void markAnnounced() {
  book([] { setLSItem("eggLaunchMessage", 1); });
}

void showEggCodePopup(bool noCancelNotice) {
  const std::string code = APP->session.user->eggLaunchCIC;
  if (code.empty()) {
    openPopup(popups::OkCancel, {.title = L("eggLaunchFailTitle"),
                                 .body = L("eggLaunchFailBody"),
                                 .icon = "art/menus/shelf/btn_shelf_click.png",
                                 .ok = [] { APP->performEggFeature(); },
                                 .onOpened = markAnnounced});
    return;
  }
  const std::string refused = tooOld();
  const color ink = refused.empty() ? inks::violet : color{.2f, .2f, .2f};
  const auto leave = [noCancelNotice] {
    if (!noCancelNotice) tell("eggLaunchCancelTitle", "eggLaunchCancelBody");
  };
  // The code stays on screen beside the page; without a page it comes back after the popup that says so.
  const auto showMeEgg = [noCancelNotice] {
    const bool opened = openWebPage(companionPage());
    if (!opened) showEggCodePopup(noCancelNotice);
    return !opened;
  };
  const auto p = openPopup(popups::EggLaunch,
                           {.title = L("tumbkinTransfer01_Title"),
                            .paragraphs = {L("tumbkinTransferCommonBody2"), L("tumbkinTransferCopyCode")},
                            .icon = "art/menus/icon_transfer.png",
                            .code = code,
                            .cancel = leave,
                            .showMeEgg = showMeEgg,
                            .showMeEggLabel = L(refused.empty() ? "tumbkinTransferShowEgg" : refused),
                            .onOpened = markAnnounced,
                            .more = {{.name = "buttons", .children = {{.name = "showMeEgg", .fontColor = ink}}}}});
  if (const auto b = p->piece<button>("buttons.showMeEgg")) b->setEnabled(refused.empty());
  copyWhenTouched(*p, code);
}

/// A code counts once the community has taken it.
void createAndUploadEggCode(int tier, bool noCancelNotice) {
  std::string code = generateRandomID(idSize::half);
  std::transform(code.begin(), code.end(), code.begin(), [](unsigned char c) { return std::toupper(c); });
  const auto& rewards = getRewardsFromTier(tier);
  APP->showLoad();
  const auto uploaded = [=](const json& record) {
    APP->after(10, [=, taken = record["resultcode"] == kResultSuccess] {
      if (taken) {
        APP->session.user->eggLaunchCIC = code;
        APP->manager->saveAll();
      }
      APP->hideLoad();
      showEggCodePopup(noCancelNotice);
    });
  };
  APP->social->socialActionUploadCode({{"CIC", code}, {"coins", rewards.coins}, {"charms", rewards.charms}}, uploaded);
}

}  // namespace

int tierForBadges(const std::function<int(const std::string&)>& active) {
  int points = 0;
  for (auto& [badge, levels] : table().badges)
    for (int level = 1; level < active(badge) && level <= std::ssize(levels); ++level)
      points += levels[static_cast<std::size_t>(level) - 1];
  const auto& tiers = table().tiers;
  return static_cast<int>(std::count_if(tiers.begin(), tiers.end(), [&](auto& t) { return points >= t.points; }));
}

const transferTier& getRewardsFromTier(int tier) {
  const auto& tiers = table().tiers;
  return tiers[tier >= 1 && tier <= std::ssize(tiers) ? static_cast<std::size_t>(tier) - 1 : 0];
}

void Application::performEggFeature(bool noCancelNotice) {
  const int known = getLSItem("transferRewardTier", 0), tier = known ? known : getAndSaveTierForRewards();
  if (session.user->eggLaunchCIC.empty())
    createAndUploadEggCode(tier, noCancelNotice);
  else
    showEggCodePopup(noCancelNotice);
}

void Application::goToEggDownload() { openWebPage(companionPage()); }

void Application::setupCheckEggLaunch() {
  if (own->eggLaunchRetry.running() || own->askedEggLaunch || getLSItem("eggLaunchFlag", 0) == 1) return;
  if (social->socialActionIsPending()) {
    own->eggLaunchRetry = after(3000, [this] {
      own->eggLaunchRetry.cancel();
      setupCheckEggLaunch();
    });
    return;
  }
  own->askedEggLaunch = true;
  const auto& d = device::about();
  const bool google = d.platform == device::platforms::android && d.appStore == "google";
  social->socialActionCheckEggLaunch(google ? json{{"platform", 1}} : json::object(), [this](const json& record) {
    const int on = numberIn(partIn(record, "resultdata"), "SS", -1);
    own->askedEggLaunch = record["resultcode"] == kResultSuccess && (on == 0 || on == 1);
    if (own->askedEggLaunch) setLSItem("eggLaunchFlag", on);
  });
}
