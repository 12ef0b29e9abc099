#include "screens/title/vtitle.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/audio.h"
#include "app/settings.h"
#include "app/store.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "data/booking.h"
#include "data/cloudsave.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "data/stattables.h"
#include "framework/appconsts.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "framework/touchbutton.h"
#include "items/dbmanager.h"
#include "screens/storepages.h"
#include "screens/title/cloudoffer.h"
#include "screens/title/playbutton.h"
#include "screens/title/scene.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "ui/inks.h"
#include "ui/popups.h"
#include "ui/switch.h"

static const viewEntry vTitleEntry("vTitle", makeView<vTitle>);

vTitle::vTitle(const viewArgs& a) : qvViewBase(a) {
  for (auto name : {"harpin", "musicangels"}) APP->audio->loadSound(name);
  scene = make<titleScene>({.at = {.parent = ui}});
  makeControls();
  desk = ui->add<group>({});
  followWindow(*desk, [this](const box& window) { desk->y = window.top / 2; });
  version = createFormattedText({.text = fmt::format("{{v{}}}", Application::version),
                                 .fontSize = 16,
                                 .fontColor = inks::text,
                                 .strokeColor = inks::white,
                                 .strokeWidth = 1,
                                 .at = {.parent = ui, .alpha = .75}});
  followWindow(*this, [this](const box&) { layOut(); });
}

void vTitle::makeControls() {
  controls = make<group>({.at = {.parent = ui}});
  const auto add = [this](const std::string& name, heard what) {
    return make<switch_>({.sheet = "art/menus/shelf/btn_" + name + ".png",
                          .initialSwitchState = isOn(what),
                          .onRelease =
                              [what] {
                                setOn(what, !isOn(what));
                                saveSoon();
                              },
                          .at = {.parent = controls, .id = name}});
  };
  sound = add("sound", heard::sfx);
  music = add("music", heard::music);
  playing = make<playButton>({.onRelease = [this] { play(); }, .at = {.parent = controls, .alpha = 0, .id = "play"}});
  if (!B.eggLaunchFlag) return;
  companion = make<qvImageButton>({.img = "art/menus/title/icon_gotoegg.png",
                                   .at = {.parent = controls, .id = "companion"},
                                   .clickFunc = [this](auto&) { showCompanion(); }});
  companionLabel = make<group>({.at = {.parent = controls}});
  const auto into = std::static_pointer_cast<group>(companionLabel);
  for (const double offset : {2., 0.}) {
    const auto words = make<label>({.text = L("tumbkinTransferLabel"),
                                    .font = face::AndesExtraBold,
                                    .size = 30,
                                    .width = 190,
                                    .align = alignment::right,
                                    .ink = offset > 0 ? color{} : color{.76f, .04f, .16f},
                                    .at = {.parent = into, .x = offset, .y = offset}});
    words->anchorX = 1;
  }
}

/// The page takes a moment to come; the second click of a double one would open another.
void vTitle::showCompanion() {
  companion->disable();
  after(1000, [this] { companion->enable(); });
  APP->goToEggDownload();
}

/// Everything keeps to its edge of the window.
void vTitle::layOut() {
  const box all = AS::screen();
  const double edge = B.edgeBuffer;
  sound->x = music->x = all.left + edge + sound->width() / 2;
  sound->y = all.top + edge + sound->height() / 2;
  music->y = sound->y + sound->height();
  version->x = all.right - edge - version->width() / 2;
  version->y = all.top + edge + version->height() / 2;
  const point size = playing->size();
  playing->x = all.right - edge - size.x / 2;
  playing->y = AS::height - edge - size.y / 2;
  if (!companion) return;
  const point at{all.right - edge - companion->icon->width() / 2, 430};
  companion->setLoc(at.x, at.y);
  companionLabel->x = at.x - 80;  // it ends where the button begins
  companionLabel->y = at.y + 20;
  scene->setSource(at + point{120, 20});
}

void vTitle::onStart() {
  if (CONST::SIM()) {
    checkStatTables();
    APP->items->checkClothesTables();
  }
  scene->begin();
  move(*playing, {.alpha = 1, .time = 250, .delay = companion ? 3200. : 1750.});
  greet();
  after(50, [this] { tellNews(); });
  startDone();
}

void vTitle::greet() {
  if (fromView == "vieweula") {
    if (getLSItem("eula", 0) != B.eulaVersion) askForLicence();
    return APP->hideLoad();
  }
  APP->audio->play("harpin", {.fadein = 700});
  after(500, [] { APP->audio->play("musicangels", {.channel = 4, .fadein = 1000}); });
}

void vTitle::update() {
  qvViewBase::update();
  scene->update();
}

/// What the player must know of the saves, one thing after the other.
void vTitle::tellNews() {
  const auto tell = [this](const std::string& title, const std::string& body, std::function<void()> then) {
    openPopup(popups::Ok, {.title = L(title), .body = L(body), .ok = [then, goOn = whileHere([this] {
                                                                              after(50, [this] { tellNews(); });
                                                                            })] {
                             then();
                             goOn();
                           }});
  };
  if (getLSItem("Version140Award", "none") == "show")
    return tell("awardFor140UpgradeTitle", "awardFor140UpgradeMessage",
                [] { book([] { setLSItem("Version140Award", "give"); }); });
  if (APP->CorruptedFileDetected && !APP->Version140Award) {
    APP->CorruptedFileDetected = APP->RollbackFileDetected = false;
    return tell("fileLoadFailedTitle", "fileLoadFailedMessage",
                [] { APP->manager->clearUserData([] { APP->session.user = APP->manager->currentuser; }); });
  }
  if (std::exchange(APP->RollbackFileDetected, false)) tell("fileLoadFailedTitle", "fileLoadRollbackMessage", [] {});
}

// The way to the neighbourhood

void vTitle::play() {
  const std::string frame(40, '-');
  for (auto& line : {frame, std::string("This session has a UUID of "), getLSItem("deviceid", std::string()), frame})
    Log::debug("{}", line);
  if (getLSItem("eula", 0) != B.eulaVersion) return askForLicence();
  if (cloudOffer::isDue()) return showCloudSave();
  if (!APP->session.user->sess("tutAll").is_null()) {
    APP->manager->updateRun();
    if (askForFavour()) return;
    APP->sendSharedData();
  }
  leaveFor("vNhood");
}

void vTitle::askForLicence() {
  const auto accept = [this] {
    book([] { setLSItem("eula", B.eulaVersion); });
    if (cloudOffer::isDue()) {
      printo("showCloudSave");
      return showCloudSave();
    }
    printo("self.nextView");
    leaveFor("vNhood");
  };
  openPopup(popups::Eula, {.title = L("eulaAcceptDialogTitle"),
                           .body = L("eulaAcceptDialogBody"),
                           .ok = whileHere(accept),
                           .eula = [] { APP->gotoView("vEula"); },
                           .eulaLabel = L("eulaAcceptDialogLinkText"),
                           .more = {{.name = "body", .align = alignment::centre}}});
}

/// One question in a start at most.
bool vTitle::askForFavour() {
  const int runs = getLSItem("runs", 0);
  const auto open = [](const std::string& mark) { return getLSItem(mark, "").empty(); };
  if (open("reviewed") && runs >= B.startsUntilRateUs)
    askFor("reviewed", "rateUs", openRatePage);
  else if (open("liked") && runs >= B.startsUntilLikeUs)
    askFor("liked", "likeUs", openLikePage);
  else
    return false;
  return true;
}

/// The page covers the game, which then goes on when the player is back. On a desktop it may just as well stay in
/// front.
void vTitle::askFor(const std::string& mark, const std::string& words, bool (*openPage)()) {
  constexpr double patience = 1000;
  const auto keep = [mark](bool yes) { book([&] { setLSItem(mark, yes ? "yes" : "skip"); }); };
  ask({.title = L(words + "Title"), .body = L(words + "Body"), .onChosen = keep, .onAnswer = [=, this](bool yes) {
         if (!yes) return leaveFor("vNhood");
         if (!openPage()) {
           hear<evtPopupClosed>([this] { leaveFor("vNhood"); });
           return;
         }
         hear<applicationResume>([this] { leaveFor("vNhood"); });
         after(patience, [this] { leaveFor("vNhood"); });
       }});
}

void vTitle::showCloudSave() {
  cloud = makeFrom<cloudOffer>(
      cloudOffer::Args{.ask = [this](auto q) { return ask(std::move(q)); }, .leave = [this] { leaveFor("vNhood"); }});
  cloud->begin();
}

std::shared_ptr<titleQuestion> vTitle::ask(titleQuestion::Args q) {
  if (!std::exchange(asked, true)) {
    scene->putAway();
    moves().cancel(*playing);
    playing->touchable = false;
    move(*playing, {.alpha = 0, .time = 250});
    if (companionLabel) move(*companionLabel, {.alpha = 0, .time = 250});  // its end would look out beside the board
  }
  q.onReady = [this](bool ready) {
    for (auto& s : {sound, music}) s->hold(!ready);
  };
  q.at = {.parent = desk};
  const auto question = make<titleQuestion>(std::move(q));
  question->slideIn();
  return question;
}

void vTitle::leaveFor(const std::string& view) {
  nextView = view;
  APP->showLoad(whileHere([this] { depart(); }));
}

/// A player with a copy in the cloud brings it up to date on the way, but does not wait for the cloud for long.
void vTitle::depart() {
  const std::string view = std::exchange(nextView, ""), save = cloudCopy();
  if (view.empty()) return;
  if (cloud || save.empty() || cloudDeclined()) return APP->gotoView(view);
  constexpr double patience = 10000;
  const auto goOn = whileHere([view] { APP->gotoView(view); });
  after(patience, goOn);
  APP->cloudsave->signIn([goOn, save](auto& a) {
    if (!a.errorCode) {
      APP->achievements->unlockPlatformAchievements();
      APP->cloudsave->uploadSaves(save);
    }
    goOn();
  });
}
