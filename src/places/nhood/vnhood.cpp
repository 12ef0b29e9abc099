#include "places/nhood/vnhood.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/settings.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "community/visits/visitorscontrols.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/inspector.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "items/coindisplay.h"
#include "places/critterengine.h"
#include "places/locationnav.h"
#include "places/navhelpers.h"
#include "places/nhood/clouds.h"
#include "places/nhood/festivities.h"
#include "places/nhood/prompts.h"
#include "places/signpost.h"
#include "screens/adoption/dialogeggnaming.h"
#include "screens/shelfmenu.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "ui/addondialog.h"

static const viewEntry vNhoodEntry("vNhood", makeView<vNhood>);

vNhood::vNhood(const viewArgs& a) : qvViewBase(a) {
  const nhoodLot standard{.place = "standard"};
  const auto& art = standard.art(&HouseState::skies, "sky");
  const place centre{.parent = ui, .x = nhood::centreX, .y = nhood::centreY};
  sky = make<image>({.file = G(art.img), .at = {.parent = ui, .x = AS::w50, .y = AS::h50}});
  bgui = make<group>({.at = centre});
  if (art.clouds) clouds = make<nhoodClouds>({.at = {.parent = ui}});
  gui = make<group>({.at = centre});
  followWindow(*this, [this](const box&) { fillWindow(); });
  ui->onTouch(lasting(), [this](touch& t) { return turn(t); });
  logVisit();
  offerValues();
  if (!inFirstPlay()) festivities = ui->add<nhoodFestivities>({});
  if (APP->session.visiting) visitor = ui->add<visitorsControls>({});
  addShelf();
  if (!inFirstPlay()) locationnav = ui->add<placeMenu>({.toggle = "art/menus/btn_LocNav_neighborhood.png"});

  APP->audio->loadStream("musicnhood2");
  after(1, [] { APP->audio->play("musicnhood2", {.channel = 4, .loops = -1, .fadein = 500, .rewind = false}); });
}

/// The sky is drawn larger than the content area, and larger still where a window shows more.
void vNhood::fillWindow() {
  const box all = AS::screen();
  const double across = 2 * std::max(sky->x - all.left, all.right - sky->x),
               up = 2 * std::max(sky->y - all.top, all.bottom - sky->y);
  sky->setScale(std::max({sky->height() / AS::h100, across / sky->width(), up / sky->height()}));
}

void vNhood::addShelf() {
  const bool debug = APP->env > Application::ENV_BETA;
  if ((inFirstPlay() && !debug) || APP->session.visiting) return;
  shelf = make<shelfmenu>({.at = {.parent = ui}});
  reminders = remindersOn();
}

/// A question to the player may have changed them.
void vNhood::watchSettings() {
  if (shelf && std::exchange(reminders, remindersOn()) != reminders) shelf->refresh();
}

void vNhood::logVisit() const {
  json houses = json::object();
  for (auto& [id, house] : APP->manager->houses())
    houses["house," + std::to_string(houses.size() + 1) + ",eggs,"] = house->eggs.size();
  APP->AT("nhood", houses);
}

void vNhood::offerValues() {
  inspector::offer("nhood", [w = std::weak_ptr(lasting()), this]() -> json {
    const auto span = w.lock();
    if (!span || !span->lasts) return {};
    json animals = json::array();
    for (auto& s : slots)
      if (s->gate && s->gate->animal()) animals.push_back(s->number);
    return {{"angle", wheel.angle()},
            {"slot", wheel.slot()},
            {"moving", !wheel.resting()},
            {"sign", sign != nullptr},
            {"animals", animals},
            {"answers", benabled && ready},
            {"places", locationnav ? locationnav->alpha() : 0}};
  });
}

void vNhood::onStart() {
  build();
  auto& idx = APP->session.houseidx;
  idx = std::clamp(idx, 1, static_cast<int>(slots.size()));
  wheel.place(idx, static_cast<int>(slots.size()));
  turnWheel();
  arrive();
  hear<critteritem>([this](auto& e) { showGift(e); });
  APP->critengine->start();
  constexpr double breath = 50;
  after(breath, [this] { showWaitingGifts(); });
  APP->hideLoad(whileHere([this] {
                  benabled = true;
                  finishOnStart();
                }),
                breath + B.appMinLoadSpinTime);
  startDone();
}

void vNhood::build() {
  gui->clear();
  bgui->clear();
  slots.clear();
  nhoodMeadow(0, gui);
  for (auto& lot : nhoodLots(APP->manager->shown())) {
    const int n = static_cast<int>(slots.size()) + 1;
    auto s = make<nhoodSlot>({.lot = lot, .number = n, .sky = bgui, .at = {.parent = gui, .index = 1}});
    s->building->onTouch([this, it = s.get()](touch& t) { return houseTouched(*it, t); });
    if (s->gate) s->gate->onTouch([this, it = s.get()](touch& t) { return gateTouched(*it, t); });
    if (festivities) festivities->decorate(*s);
    slots.push_back(s);
  }
  nhoodMeadow(static_cast<int>(slots.size()) + 1, gui);
}

void vNhood::onDestroy() {
  APP->critengine->stop();
  APP->coind->hide();
  qvViewBase::onDestroy();
}

std::optional<std::string> vNhood::handleABK() {
  if (shelf && shelf->closeIfOpen()) return "";
  if (locationnav && locationnav->closeIfOpen()) return "";
  if (!APP->session.visiting) return "PREV";
  takeTrain();
  return "";
}

// Gifts

void vNhood::showWaitingGifts() {
  for (auto& [id, house] : APP->manager->houses())
    for (auto& yard : house->backyard)
      for (auto& critter : yard.critters)
        if (critter->hasreward.value_or(false)) post(critteritem{critter, id});
}

void vNhood::showGift(const critteritem& e) {
  if (APP->session.visiting) return;
  for (auto& s : slots)
    if (s->gate && s->lot.house->_id == e.houseid) s->gate->showAnimal();
}

// The wheel

/// A swipe that the wheel refuses is still no tap on the building under it.
bool vNhood::turn(touch& t) {
  const bool far = t.way().length() > B.nhoodMinScrollDist;
  if (t.phase == touch::moved && far && !inFirstPlay()) t.take();
  if (!t.mine()) return false;
  if (t.phase != touch::moved) {
    wheel.release(t.phase == touch::ended);
    return true;
  }
  if (far || wheel.dragged()) wheel.pull(t.way().x);
  if (!wheel.dragged() || !ready) return true;
  ready = false;
  lowerSign();
  fadePlaces(0, 100);
  return true;
}

void vNhood::update() {
  qvViewBase::update();
  if (clouds) clouds->update();
  watchSettings();
  if (sign && inFirstPlay()) sign->touchable = benabled && !disablehouse;
  const auto news = wheel.step(APP->fdiff);
  turnWheel();
  auto& idx = APP->session.houseidx;
  if (news == nhoodWheel::news::chosen) idx = wheel.slot();
  if (news == nhoodWheel::news::rested) arrive();
  if (lastHouseIdx && lastHouseIdx != idx) post(evtHouseViewChanged{idx});
  lastHouseIdx = idx;
}

void vNhood::turnWheel() { gui->rotation = bgui->rotation = wheel.angle(); }

nhoodSlot* vNhood::chosen() const {
  const auto n = static_cast<std::size_t>(wheel.slot());
  return n >= 1 && n <= slots.size() ? slots[n - 1].get() : nullptr;
}

void vNhood::arrive() {
  APP->session.house = chosen()->lot.house;
  lowerSign();
  raiseSign();
  ready = true;
  if (locationnav) locationnav->closeIfOpen();
  fadePlaces(1, 400);
  if (festivities) festivities->toFront();
  if (locationnav) locationnav->toFront();
  if (shelf) shelf->toFront();
  if (visitor) visitor->toFront();
}

void vNhood::fadePlaces(double alpha, double time) {
  placesFade.cancel();
  if (locationnav) placesFade = move(*locationnav, {.alpha = alpha, .time = time});
}

void vNhood::raiseSign() {
  const auto& lot = chosen()->lot;
  if (!signpost::stands(lot)) return;
  sign = make<signpost>({.lot = lot, .at = {.parent = ui, .y = 400}});
  APP->audio->play("swoosh2");
  signMove = move(*sign, {.y = 0, .time = 300, .ease = ease::outQuad});
}

void vNhood::lowerSign() {
  const auto old = std::exchange(sign, nullptr);
  if (!old) return;
  signMove.cancel();
  old->touchable = false;
  APP->audio->play("swoosh3");
  move(*old, {.y = AS::h80 + 400, .time = 400, .ease = ease::outQuad, .onComplete = [g = old.get()] { g->destroy(); }});
}

// Into the houses

bool vNhood::houseTouched(nhoodSlot& s, touch& t) {
  if (!answers(s) || disablehouse || !tapped.by(t, *s.building)) return false;
  APP->audio->play("uibeep");
  if (inFirstPlay()) APP->tutorial->finished();
  enter(s);
  return true;
}

/// A drag that begins on the gate does not turn the wheel; one that only crosses it does.
bool vNhood::gateTouched(nhoodSlot& s, touch& t) {
  if (!answers(s) || disablegates || !t.keep()) return false;
  if (!tapped.by(t, *s.gate)) return true;
  APP->audio->play("uibeep");
  gotoHouse(s.lot.house, "vBackyard");
  return true;
}

void vNhood::enter(const nhoodSlot& s) {
  if (s.lot.house) return gotoHouse(s.lot.house, "vHouse");
  if (s.lot.place == "station") return takeTrain();
  if (s.lot.type().new_->price > 0) return;
  APP->dialogs->openDialog({.title = L("buyNewHouseFreeTitle"),
                            .text = L("buyNewHouseFreeDesc"),
                            .buttons = {"cancel", "ok"},
                            .callback = whileHere([this](const std::string& key) {
                              if (key == "ok") buyNewHouse();
                            })});
}

/// The new house takes the plot's place, and the plot moves on.
void vNhood::buyNewHouse() {
  const auto named = [this](const std::string& given) {
    std::shared_ptr<modelHouse> house;
    if (!bookAndWait([&] { (house = APP->manager->createHouse("expanded"))->title = given; })) {
      Log::error("Unable to create new house? It can't be saved.");
      APP->manager->forget(house);
      APP->dialogs->openDialog({.title = L("dialogErrorTitle"), .text = L("errorBuyingHouse")});
      return;
    }
    build();
    wheel.place(wheel.slot(), static_cast<int>(slots.size()));
    arrive();
  };
  APP->dialogs->open<dialogEggNaming>(
      {.title = L("nameHouseTitle"), .text = L("nameHouseText"), .fn = whileHere(named)});
}
