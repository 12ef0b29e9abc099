#include "screens/title/cloudoffer.h"
#include "app/app.h"
#include "app/settings.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "framework/appconsts.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "screens/title/saveselector.h"
#include "stage/shape.h"
#include "ui/popups.h"

namespace {

constexpr double breath = 200;  // between two questions

/// It stays over the next screen until it is touched or its time is over.
void tellWhereTheSwitchIs() {
  const popupLayout strip{
      popups::background().with({.width = AS::w90, .filename = "art/menus/bgmsg.png"}),
      popups::icon().with({.width = 100, .height = 100, .anchorY = anchor{standing::center, {"background"}}}),
      popups::body().with({.anchorY = anchor{standing::center, {"background"}}, .fontSize = 30})};
  const auto p = openPopup(strip, {.body = L("CLOUDSAVE_POPUP_DECLINESMALL_BODY"),
                                   .icon = "art/menus/settings/cloudbackup_on.png",
                                   .stands =
                                       [](const box& window) {
                                         return point{AS::w50, AS::h20 + window.top / 2};
                                       },
                                   .nobg = true});
  const auto anywhere = p->add<touchArea>({8000, 8000});
  anywhere->onTouch([p = p.get()](touch& t) {
    if (t.phase == touch::ended) p->close();
    return true;
  });
  p->after(B.CLOUDSAVE_POPUP_TIMEOUT_SECONDS * 1000, [p = p.get()] { p->close(); });
}

}  // namespace

bool cloudOffer::isDue() { return !CONST::IOS() && !cloudDeclined() && cloudCopy().empty(); }

void cloudOffer::begin() {
  title.ask({.title = L("CLOUDSAVE_POPUP_SAVEGAME_TITLE"),
             .body = L("CLOUDSAVE_POPUP_SAVEGAME_BODY"),
             .fontSize = 40,
             .onAnswer = [this](bool yes) {
               if (yes)
                 connect();
               else
                 askAgain();
             }});
}

void cloudOffer::askAgain() {
  after(breath, [this] {
    title.ask({.title = L("CLOUDSAVE_POPUP_DECLINESAVE_TITLE"),
               .body = L("CLOUDSAVE_POPUP_DECLINESAVE_BODY"),
               .onChosen =
                   [](bool yes) {
                     if (yes) book([] { setCloudDeclined(true); });
                   },
               .onAnswer =
                   [this](bool yes) {
                     if (yes) return decline();
                     after(breath, [this] { begin(); });
                   }});
  });
}

void cloudOffer::decline() {
  title.leave();
  tellWhereTheSwitchIs();
}

void cloudOffer::connect() {
  APP->showLoad({}, L("CLOUDSAVE_CONNECTING"));
  APP->cloudsave->getSaveList(whileHere([this](const addonCloudsave::answer& a) {
    if (a.errorCode) return finish(a);
    if (a.saves.empty()) return backUp(a.saves);
    auto saves = a.saves;
    std::sort(saves.begin(), saves.end(), [](auto& x, auto& y) { return x.modified > y.modified; });
    APP->hideLoad(whileHere([this, saves] { choose(saves); }));
  }));
}

void cloudOffer::choose(const saveList& saves) {
  const double y = B.CLOUDSAVE_DEVICESELECT_SELECTION_BOX_Y;
  const auto selector = make<saveSelector>({.saves = saves, .at = {.x = AS::w50, .y = y, .loose = true}});
  const auto answered = [this, saves, selector](bool yes) {
    if (!yes) return askAgain();
    APP->showLoad();
    if (const int chosen = selector->saveIndex())
      restore(saves[static_cast<std::size_t>(chosen) - 1].name);
    else
      backUp(saves);
  };
  title
      .ask({.title = L("CLOUDSAVE_POPUP_CHOOSESAVE_TITLE"),
            .body = L("CLOUDSAVE_POPUP_CHOOSESAVE_BODY"),
            .fontSize = 32,
            .bodyEnds = y - selector->height() / 2,
            .onAnswer = answered})
      ->insert(selector);
}

/// The name counts at once: when this upload fails, the next start tries again.
void cloudOffer::backUp(const saveList& saves) {
  const std::string name = addonCloudsave::generateNewSaveName(saves);
  book([&] { setCloudCopy(name); });
  APP->cloudsave->uploadSaves(name, whileHere([this](auto& a) { finish(a); }));
}

void cloudOffer::restore(const std::string& name) {
  APP->cloudsave->downloadSaves(name, whileHere([this, name](const addonCloudsave::answer& a) {
                                  APP->session.user = APP->manager->currentuser;
                                  if (!a.errorCode) book([&] { setCloudCopy(name); });
                                  finish(a);
                                }));
}

void cloudOffer::finish(const addonCloudsave::answer& a) {
  if (a.errorCode == cloudsave::kErrorUserCanceled) return APP->hideLoad(whileHere([this] { askAgain(); }));
  if (a.errorCode) return cloudsave::tellTrouble(whileHere([this] { title.leave(); }));
  APP->achievements->unlockPlatformAchievements();
  title.leave();
}
