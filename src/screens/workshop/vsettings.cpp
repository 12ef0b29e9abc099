// The settings as a machine room, whose two yellow gears are levers that set it going. In play the shelf holds the
// settings; only `ButtonSettings` leads here, and only the gallery shows that.
#include <fmt/format.h>
#include "app/app.h"
#include "app/audio.h"
#include "app/settings.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/cloudsave.h"
#include "framework/appsize.h"
#include "framework/inspector.h"
#include "framework/layer.h"
#include "screens/pagekit.h"
#include "screens/shelfdeveloper.h"
#include "screens/storepages.h"
#include "screens/workshop/gear.h"
#include "ui/backdrop.h"
#include "ui/inks.h"
#include "ui/parts/parts.h"
#include "ui/switch.h"

namespace {

const std::string settingsArt = "art/menus/settings/";
constexpr double ICON_COL1_X = 335, ICON_COL2_X = 511;
constexpr double ICON_ROW1_Y = 85, ICON_ROW2_Y = 255, ICON_ROW3_Y = 425;
constexpr point iconMiddle{57, 54};

class vSettings : public qvViewBase {
 public:
  explicit vSettings(const viewArgs& a) : qvViewBase(a) {
    APP->audio->loadStream("musicnhood2");
    APP->audio->play("musicnhood2", {.channel = musicChannel, .loops = -1});
    ui->add<backdrop>({.file = settingsArt + "bgsettings.png"});
    makeGears();
    gamelayer = make<qv2DLayer>({.at = {.parent = ui}, .sort = false, .timek = 2.5});
    ui->add<image>({.file = settingsArt + "pipes.png", .at = {.x = AS::w50, .y = AS::sceneryY}});
    ui->add<image>({.file = settingsArt + "panel.png", .at = {.x = AS::w50, .y = AS::h50}});
    addControls();
    addEgg();
    ui->add<label>({.text = fmt::format("v:{}", Application::version),
                    .font = "system bold",
                    .size = 14,
                    .ink = inks::text,
                    .at = {.x = AS::w65, .y = AS::h95 - 26, .alpha = .5}});
    if (APP->env > Application::ENV_BETA) addDeveloperButtons(*controls, true);
    APP->audio->play("gearwhir1");
  }

  void update() override {
    qvViewBase::update();
    gamelayer->update();
    for (auto& g : gears) g->update();
    bgr->rotation = wheel(exitGear).angle();
  }

  double exitAngle() const { return bgr->rotation; }

 protected:
  void onStart() override {
    APP->AT("viewsettings");
    after(10, [this] {
      controls->touchable = true;
      APP->hideLoad({}, B.appMinLoadSpinTime);
    });
    startDone();
  }

  void onDestroy() override {
    APP->audio->stop(musicChannel);
    stopSmoke(side);
    stopSmoke(top);
    qvViewBase::onDestroy();
  }

 private:
  static constexpr int musicChannel = 3, exitGear = 7;

  struct machine {
    point pull;  // how far its lever goes
    emitterArgs plume;
    std::string whir;
    int channel;  // of the whir; the steam has the next
    bool pulled = false;
    moveHandle moving;
    std::shared_ptr<qvParticleEmitterBase> smoke;
  };

  gear& wheel(int n) { return *gears.at(static_cast<std::size_t>(n - 1)); }

  void makeGears() {
    const auto add = [this](double x, double y, double scale, int dir, double rate,
                            std::function<void(gear&)> fn = {}) {
      const std::string id = "gear" + std::to_string(gears.size() + 1);
      gears.push_back(make<gear>({.dir = dir,
                                  .rate = rate,
                                  .tint = fn != nullptr,
                                  .fn = fn,
                                  .at = {.parent = ui, .x = x, .y = y, .scale = scale, .id = id}}));
    };
    add(66, -10, 1.2, -1, .5);
    add(36, 114, .8, 1, .5);
    add(200, 240, .5, 1, .5);
    add(110, 200, 1, -1, .5);
    add(AS::width, 0, 2, -1, .5);
    add(104, AS::h70 + 34, .5, -1, 0, [this](gear& lever) { pull(side, lever, [this](bool on) { runSide(on); }); });
    add(64, AS::h95 - 10, 1.3, 1, 0);
    add(24, AS::h60 + 14, .9, 1, 2);
    add(AS::w70 - 20, 33, .75, 1, .75);
    add(AS::w75 - 2, AS::h50, .6, -1, 0);
    add(AS::w85 - 13, AS::h80 - 54, 1, -1, 0);
    band = ui->add<sprite>({.file = settingsArt + "band.png",
                            .sequences = {{.name = "run", .frames = {1, 2}, .time = 300}},
                            .at = {.x = AS::w80 - 2, .y = AS::h70 - 43, .rotation = -35}});
    add(AS::width + 24, AS::h80, 1.25, 1, 2,
        [this](gear& lever) { pull(top, lever, [this](bool on) { runTop(on); }); });
    wheel(6).ui->toFront();
  }

  /// The machine starts when its lever has arrived, and stops at once.
  void pull(machine& m, gear& lever, const std::function<void(bool)>& run) {
    APP->audio->play("mechclick");
    m.pulled = !m.pulled;
    if (!m.pulled) run(false);
    const point from{lever.x, lever.y}, to = point{lever.ox, lever.oy} + m.pull * (m.pulled ? 1 : 0);
    m.moving.cancel();
    m.moving = tween({.time = 300,
                      .step =
                          [&lever, from, to](double k) {
                            const point at = from + (to - from) * k;
                            lever.x = at.x, lever.y = at.y;
                          },
                      .onComplete =
                          [&m, run] {
                            if (m.pulled) run(true);
                          }});
  }

  void runSide(bool on) {
    for (const int n : {6, exitGear}) wheel(n).setRate(on ? 1.3 : 0);
    wheel(8).setRate(on ? 1.3 : 2);
    if (on)
      startSmoke(side);
    else
      stopSmoke(side);
  }

  void runTop(bool on) {
    for (const int n : {10, 11}) wheel(n).setRate(on ? 2 : 0);
    if (on)
      band->play("run");
    else
      band->pause();
    if (on)
      startSmoke(top);
    else
      stopSmoke(top);
  }

  void startSmoke(machine& m) {
    if (m.smoke) return;
    m.plume.classes = {"partsmoke"};
    m.plume.rate = 200;
    m.smoke = gamelayer->emit(m.plume);
    APP->audio->play(m.whir, {.channel = m.channel, .loops = -1});
    APP->audio->play("steam1", {.channel = m.channel + 1});
  }

  static void stopSmoke(machine& m) {
    if (!m.smoke) return;
    std::exchange(m.smoke, nullptr)->die();
    APP->audio->stop(m.channel);
    APP->audio->fadeOut(m.channel + 1, 500);
  }

  static place iconAt(const std::string& id, point corner) {
    return {.x = corner.x + iconMiddle.x, .y = corner.y + iconMiddle.y, .id = id};
  }

  std::shared_ptr<switch_> addSwitch(const std::string& id, point corner, bool on, std::function<void(bool)> turned) {
    const auto it = std::make_shared<std::weak_ptr<switch_>>();
    const auto made = controls->add<switch_>({.sheet = "art/menus/shelf/btn_" + id + ".png",
                                              .initialSwitchState = on,
                                              .onRelease =
                                                  [it, turned] {
                                                    turned(it->lock()->isOn());
                                                    saveSoon();
                                                  },
                                              .at = iconAt(id, corner)});
    *it = made;
    return made;
  }

  void addWay(const std::string& id, point corner, const std::string& view) {
    controls->add<button>({.defaultFile = "art/menus/shelf/btn_" + id + ".png",
                           .onRelease = [view] { APP->loadView(view); },
                           .at = iconAt(id, corner)});
  }

  void addControls() {
    controls = ui->add<group>({});
    controls->touchable = false;
    addSwitch("sound", {ICON_COL1_X, ICON_ROW1_Y}, isOn(heard::sfx), [](bool on) { setOn(heard::sfx, on); });
    addSwitch("music", {ICON_COL2_X, ICON_ROW1_Y}, isOn(heard::music), [](bool on) { setOn(heard::music, on); });
    addSwitch("notifications", {ICON_COL1_X, ICON_ROW2_Y}, remindersOn(), setReminders);
    addWay("credits", {ICON_COL2_X, ICON_ROW2_Y}, "vCredits");
    addWay("eula", {ICON_COL2_X, ICON_ROW3_Y}, "vEula");
    const bool saves = APP->cloudsave->isConnected() && !cloudCopy().empty();
    cloud = addSwitch("cloud", {ICON_COL1_X, ICON_ROW3_Y}, saves, [this](bool on) {
      const auto show = whileHere([this](bool now) { cloud->setState(now); });
      APP->showLoad([on, show] { APP->cloudsave->toggleSettings(on, show); });
    });
    bgr = controls->add<group>({.at = {.x = wheel(exitGear).x, .y = wheel(exitGear).y}});
    bgr->add<button>({.defaultFile = "art/menus/btn_back.png", .onRelease = goBack, .at = {.id = "back"}});
  }

  void addEgg() {
    const auto shadow = ui->add<image>(
        {.file = "art/eggmain/body/eggshadow.png", .at = {.x = AS::w90 - 6, .xScale = .6, .yScale = .35, .alpha = .6}});
    const auto egg = ui->add<image>({.file = settingsArt + "egg.png", .at = {.x = AS::w90 - 8, .y = AS::h45 + 2}});
    shadow->y = egg->y + egg->height() / 2 - shadow->contentHeight() / 4;
  }

  std::vector<std::shared_ptr<gear>> gears;
  std::shared_ptr<sprite> band;
  std::shared_ptr<qv2DLayer> gamelayer;
  std::shared_ptr<group> controls, bgr;
  std::shared_ptr<switch_> cloud;
  const std::shared_ptr<void> smokePictures = preloadParts({"partsmoke"});
  machine side{{-26, -6},
               {.x = 20, .y = AS::h50 - 40, .forMin = {-30, -200}, .forMax = {30, -70}, .scale = {.5, .9}},
               "gearwhir2",
               9};
  machine top{{-30, 0},
              {.x = AS::w75 - 8, .y = 86, .forMin = {-30, -70}, .forMax = {30, -30}, .scale = {.4, .7}},
              "gearwhir1",
              11};
};

const viewEntry vSettingsEntry("vSettings", makeView<vSettings>);

const inspector::entry exitgearOffered("exitgear", [] {
  const auto view = std::dynamic_pointer_cast<vSettings>(APP->currentView);
  return view ? json(view->exitAngle()) : json();
});

}  // namespace
