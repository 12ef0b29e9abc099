#include "screens/shelfentries.h"
#include "app/app.h"
#include "app/settings.h"
#include "app/store.h"
#include "app/tuning.h"
#include "community/invitations/buttonreferral.h"
#include "data/booking.h"
#include "data/cloudsave.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "screens/storepages.h"
#include "ui/popups.h"

namespace {

using entry = shelfMenuEntry;

entry section(const std::string& text, std::function<bool()> wanted = {}) {
  return {.type = entry::types::label, .text = L(text), .isWanted = std::move(wanted)};
}

std::string picture(const std::string& name) { return "art/menus/shelf/btn_" + name + ".png"; }

entry push(const std::string& name, std::function<void()> then, std::function<bool()> wanted = {}) {
  return {.id = name, .imagesheet = picture(name), .isWanted = std::move(wanted), .onActivate = [then](auto&, bool) {
            then();
          }};
}

entry way(const std::string& name, const std::string& view) {
  return push(name, [view] { APP->loadView(view); });
}

entry soundSwitch(const std::string& name, heard what) {
  return {.type = entry::types::switch_,
          .id = name,
          .imagesheet = picture(name),
          .isOn = [what] { return isOn(what); },
          .onActivate = [what](auto&, bool on) { setOn(what, on); }};
}

entry notificationSwitch() {
  return {.type = entry::types::switch_,
          .id = "notifications",
          .imagesheet = picture("notifications"),
          .isOn = [] { return remindersOn(); },
          .onActivate = [](auto&, bool on) { setReminders(on); }};
}

/// Only for players who have made up their minds about it on the title.
entry cloudSwitch() {
  const auto hasSave = [] { return !cloudCopy().empty(); };
  return {.type = entry::types::switch_,
          .id = "cloud",
          .imagesheet = picture("cloud"),
          .isWanted = [=] { return hasSave() || cloudDeclined(); },
          .isOn = [=] { return APP->cloudsave->isConnected() && hasSave(); },
          .onActivate =
              [](shelfmenu& shelf, bool on) {
                setCloudDeclined(!on);
                const auto refresh = shelf.whileHere([&shelf](bool) { shelf.refresh(); });
                APP->showLoad([on, refresh] { APP->cloudsave->toggleSettings(on, refresh); });
              }};
}

entry homeSwitch(const std::string& name, const std::string& housetype) {
  return {.type = entry::types::switch_,
          .id = name,
          .imagesheet = picture(name),
          .frameDisabled = 3,
          .isOn = [housetype] { return APP->session.user->defaultHouse == housetype; },
          .onActivate =
              [housetype](shelfmenu& shelf, bool) {
                APP->session.user->defaultHouse = housetype;
                shelf.refresh();
              }};
}

/// It earns a reward once.
void note(const std::string& mark) {
  if (getLSItem(mark, "") != "paid") book([&] { setLSItem(mark, "yes"); });
}

}  // namespace

std::vector<shelfMenuEntry> shelfEntries() {
  const auto companion = [] { return B.eggLaunchFlag; };
  return {
      way("encyclopedia", "vEncyclopedia"),
      section("tumbkinTransferLabel", companion),
      push(
          "gotoegg", [] { APP->performEggFeature(true); }, companion),
      section("SHELF_LABEL_SETTINGS"),
      soundSwitch("music", heard::music),
      soundSwitch("sound", heard::sfx),
      notificationSwitch(),
      cloudSwitch(),
      section("SHELF_LABEL_DEFAULT_HOME"),
      homeSwitch("home_mushroom", "standard"),
      homeSwitch("home_castle", "enchanted"),
      homeSwitch("home_hauntedhouse", "haunted"),
      section("SHELF_LABEL_SOCIAL"),
      push("FB",
           [] {
             note("liked");
             openLikePage();
           }),
      push("rate",
           [] {
             note("reviewed");
             openRatePage();
           }),
      push("invite", openReferrals),
      section("SHELF_LABEL_OTHER"),
      way("eula", "vEula"),
      way("credits", "vCredits"),
  };
}
