// Tapping an egg open: each of the shell's five sections shines for a while after a tap, and when all shine at once it
// cracks and the ceremony begins. Who does nothing is shown how, and in the end the egg manages alone.
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "care/hatching/dialoghatch.h"
#include "care/hatching/eggcrackpieces.h"
#include "data/modelegg.h"
#include "egg/statengine.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/inspector.h"
#include "framework/layer.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "ui/backdrop.h"
#include "ui/parts/parts.h"
#include "ui/popups.h"

namespace {

constexpr int allSections = eggcrackpieces::total;
constexpr point rest{AS::w50, AS::height - 26};
constexpr point tremble{8, 4};
const std::string hatchArt = "art/microgames/hatch/egghatch_";

class vHatchEgg : public qvViewBase {
 public:
  explicit vHatchEgg(const viewArgs& a) : qvViewBase(a), egg(APP->session.egg) {
    ui->add<backdrop>({.file = "art/menus/hatch/bghatch.png"});
    actor = getActor(egg);
    actor->x = rest.x, actor->y = rest.y;
    actor->setMood("default").update();
    ui->insert(actor->ui);
    for (const char* sound : {"harmonic1", "harmonic2", "harmonic3", "harmonic4", "harmonic5", "explosion", "cork",
                              "cracking", "coinpickup", "pop1", "pop2"})
      APP->audio->loadSound(sound);
    createSections();
    reminderFinger = ui->add<image>({.file = "art/menus/cursor.png", .at = {.alpha = 0}});
    gamelayer = make<qv2DLayer>({.at = {.parent = ui}, .timek = 2.5, .order = flatParticlesInFront});
    makeDue();
  }

  void update() override {
    qvViewBase::update();
    if (egg->isDead()) return giveUp();
    if (!ended) {
      watchPause();
      dimSections();
    }
    shake();
    showMood();
    actor->update();
    gamelayer->update();
  }

  std::optional<std::string> handleABK() override { return ""; }

  int activeCount() const {
    return static_cast<int>(std::count_if(sections.begin(), sections.end(), [](auto& s) { return s.tapTime; }));
  }
  bool reminding() const { return reminderFinger->alpha > 0; }

 protected:
  void onStart() override {
    egg->checkTimeline();
    egg->watch();
    APP->coind->hide();
    APP->hideLoad({}, B.appMinLoadSpinTime);
    if (APP->session.intutorial)
      hatchPopup = openPopup(
          popups::Ok, {.title = L("HATCH_INSTRUCTION_TITLE"),
                       .body = L("HATCH_INSTRUCTION_BODY"),
                       .icon = hatchArt + "overlay.png",
                       .ok = whileHere([this] { intro(); }),
                       .more = {{.name = "icon", .tint = color{.79f, .45f, .23f}}}});  // white would not show on paper
    else
      intro();
    startDone();
  }

  void onDestroy() override {
    if (hatchPopup && !hatchPopup->destroyed()) hatchPopup->close(true);
    qvViewBase::onDestroy();
  }

 private:
  struct section {
    std::shared_ptr<group> light;
    std::optional<double> tapTime;  // while it is lit
  };

  void createSections() {
    bui = ui->add<group>({});
    overlay = bui->add<image>({.file = hatchArt + "overlay.png", .at = {.x = rest.x - 6, .scale = .5, .alpha = 0}});
    overlay->y = rest.y - overlay->height() / 4 + 6;
    for (std::size_t i = 0; i < sections.size(); ++i) {
      const std::string n = std::to_string(i + 1);
      const auto light = bui->add<group>({.at = {.x = overlay->x, .y = overlay->y, .scale = .5, .alpha = 0}});
      light->add<image>({.file = hatchArt + "sctn" + n + ".png"})->hitTestable = true;
      light->setMask({.file = hatchArt + "mask" + n + ".png"});
      light->hitTestable = true;
      light->onTouch([this, i](touch& t) { return onTouch(sections[i], t); });
      sections[i].light = light;
    }
  }

  /// The badges go by the egg's true age.
  void makeDue() {
    if (!egg->originalcreated) egg->originalcreated = egg->created;
    egg->created = wallTime() - egg->bodydata().hatchtime;
    egg->save();
  }

  /// It has not lived through an absence of the player.
  void giveUp() {
    if (std::exchange(gone, true)) return;
    ended = true, enabled = false;
    APP->loadView("vHouse");
  }

  void fadeGuide(double alpha, double time) {
    guideFade.cancel();
    guideFade = move(*overlay, {.alpha = alpha, .time = time});
  }

  void intro() {
    const double fade = B.HATCH_GAME_OVERLAY_FADE_TIME;
    after(500, [this, fade] {
      if (!ended) fadeGuide(1, fade);
    });
    after(500 + fade + B.HATCH_GAME_OVERLAY_SHOW_TIME, [this, fade] {
      fadeGuide(0, fade);
      inactiveTime = APP->time;
    });
  }

  bool onTouch(section& s, const touch& t) {
    if (!enabled) return true;
    if (inactiveTime) inactiveTime = APP->time;
    hideFinger();
    if (t.phase == touch::ended) light(s, t.at());
    return true;
  }

  void light(section& s, point at) {
    s.tapTime = APP->time;
    const int lit = activeCount();
    if (lit == allSections)
      spawnParticles(rest - point{0, actor->ui->contentHeight() / 4}, 15, 5, 2);
    else
      spawnParticles(at, 3, 3, 1);
    APP->audio->play("harmonic" + std::to_string(lit));
    overlay->alpha = 1;
    fadeGuide(0, B.HATCH_GAME_OVERLAY_FADE_TIME);
    if (lit == allSections) crack();
  }

  /// Without a leading trait they are hearts.
  std::string stamp() const {
    const bool leads = std::any_of(egg->person.begin(), egg->person.end(), [](auto& p) { return p.second > 0; });
    return leads ? "art/particles/stamps/stamp_" + egg->getPersonality() + ".png" : "";
  }

  void spawnParticles(point at, int count, double stampSize, double sparkleSize) {
    const auto spawn = [&](double size, const std::string& picture) {
      const point from = closeTo(at);
      const auto part =
          makePart("partheart",
                   {.at = {.x = from.x, .y = from.y, .scale = .2 * size}, .timek = 1.5, .pargs = {.icon = picture}});
      pushAway(*gamelayer, part, at, static_cast<double>(anyOf(300, 575)));
    };
    for (int i = 0; i < count; ++i) {
      if (!APP->session.intutorial) spawn(stampSize, stamp());
      spawn(sparkleSize, "art/particles/sparkleA1.png");
    }
  }

  void watchPause() {
    if (!inactiveTime || !enabled) return;
    const double pause = APP->time - *inactiveTime;
    if (!sawReminder && pause > B.HATCH_GAME_REMINDER_TIME)
      remind();
    else if (pause > B.HATCH_GAME_AUTO_TIME)
      autoHatch();
  }

  void remind() {
    sawReminder = true;
    inactiveTime = APP->time;
    fadeGuide(1, 500);
    image& finger = *reminderFinger;
    const point guide{overlay->x, overlay->y};
    finger.x = guide.x + 100, finger.y = guide.y + 100;
    double delay = 0;
    for (const double away : {50., 100., 50.}) {
      move(finger, {.x = guide.x + away, .y = guide.y + away, .alpha = 1, .time = 500, .delay = delay});
      delay += 500;
    }
    move(finger, {.alpha = 0, .time = 500, .delay = delay});
    after(delay, [this] { fadeGuide(0, 500); });
  }

  void hideFinger() {
    moves().cancel(*reminderFinger);
    move(*reminderFinger, {.alpha = 0, .time = 250});
  }

  void autoHatch() {
    enabled = false;
    for (std::size_t i = 0; i < sections.size(); ++i)
      after(static_cast<double>(i + 1) * B.HATCH_GAME_LIGHT_TIME, [this, i] {
        if (!ended) light(sections[i], {overlay->x, overlay->y});
      });
  }

  void dimSections() {
    const double decay = B.HATCH_GAME_OVERLAY_DECAY_TIME, stay = B.HATCH_GAME_STAY_LIT_TIME;
    for (auto& s : sections) {
      const double since = s.tapTime ? APP->time - *s.tapTime : decay;
      if (since >= decay) s.tapTime.reset();
      s.light->alpha = !s.tapTime ? 0 : since < stay ? .9 : std::max(0., .9 - since / (decay - stay));
    }
  }

  void shake() {
    const double k = ended ? 0 : std::max(0, activeCount() - 1) / 4.;
    const auto upTo = [k](double most) {
      const auto reach = static_cast<long long>(most * k);
      return reach ? static_cast<double>(anyOf(-reach, reach)) : 0.;
    };
    bui->x = upTo(tremble.x);
    bui->y = upTo(tremble.y);
    actor->x = rest.x + bui->x, actor->y = rest.y + bui->y;
  }

  /// Each face comes once while the shell shines.
  void showMood() {
    const int lit = activeCount();
    if (lit > 0) {
      if (moodsShown.insert(lit).second) actor->setMood("prehatch" + std::to_string(lit));
    } else if (!moodsShown.empty()) {
      moodsShown.clear();
      if (enabled) actor->setMood("default");
    }
  }

  void crack() {
    ended = true, enabled = false;
    hideFinger();
    int piece = 0;
    for (auto& s : sections) {
      move(*eggcrackpieces::getPiece(++piece, *actor->bodyui), {.alpha = 0, .time = 500, .from = true});
      s.light->alpha = .9;
      move(*s.light, {.alpha = 0, .time = 250});
    }
    after(1000, [this] {
      if (egg->isDead()) return;
      actor->ui->alpha = 0;
      post(forcehatch{egg->_id});
    });
  }

  const std::shared_ptr<modelEgg> egg;
  const std::shared_ptr<void> cracks = eggcrackpieces::preload();
  std::shared_ptr<tumbkinactor> actor;
  std::shared_ptr<group> bui;  // guide and sections; it trembles with the egg
  std::shared_ptr<image> overlay, reminderFinger;
  std::array<section, allSections> sections;
  std::shared_ptr<qv2DLayer> gamelayer;
  std::shared_ptr<popup> hatchPopup;
  moveHandle guideFade;
  std::optional<double> inactiveTime;  // the last touch, once the intro is over
  std::set<int> moodsShown;
  bool enabled = true, sawReminder = false, ended = false, gone = false;
};

const viewEntry vHatchEggEntry("vHatchEgg", makeView<vHatchEgg>);

const inspector::entry shellOffered("shell", []() -> json {
  const auto view = std::dynamic_pointer_cast<vHatchEgg>(APP->currentView);
  return view ? json{{"lit", view->activeCount()}, {"reminding", view->reminding()}} : json();
});

}  // namespace
