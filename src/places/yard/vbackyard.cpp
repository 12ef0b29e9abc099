#include "places/yard/vbackyard.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "data/booking.h"
#include "data/critterdata.h"
#include "data/eggmanager.h"
#include "data/events/places.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/wishes/creaturepage.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "items/dbmanager.h"
#include "items/infopanel.h"
#include "places/critterengine.h"
#include "places/locationnav.h"
#include "places/yard/releasebox.h"
#include "places/yard/yardgift.h"
#include "places/yard/yardhand.h"
#include "places/yard/yards.h"
#include "places/yard/yardshake.h"
#include "places/yard/zoo.h"
#include "screens/shelfmenu.h"
#include "stage/clock.h"
#include "stage/stage.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

const viewEntry vBackyardEntry("vBackyard", makeView<vBackyard>);

constexpr double arrowInset = 10, arrowTop = 300, arrowScale = .75;
constexpr double swipeNeeds = 300;  // the finger's distances from its start, summed over its moves
constexpr double tapSlack = 20;

void fadeIn(node& n, double time = 300) {
  n.visible = true;
  n.alpha = 0;
  n.move(n, {.alpha = 1, .time = time, .ease = ease::outQuad});
}

void allow(button& b, bool on) {
  b.setEnabled(on);
  b.face->alpha = on ? 1 : .5;
}

}  // namespace

vBackyard::vBackyard(const viewArgs& a) : placeView(a) {
  loadBackyard();
  hand = make<yardHand>({.house = house, .scene = scene});
  if (!APP->session.visiting)
    shake = make<yardShake>({.house = house, .scene = scene, .mayStart = [this] {
                               return !APP->session.intutorial && !box && !hand->selected() && !moving();
                             }});
  addArrows();
  addMenus("art/menus/btn_LocNav_backyard.png");
  ui->onTouch(lasting(), [this](touch& t) { return swipe(t); });
  offerValues();

  for (auto* tune : {"musicnhood2", "sadviolin", "backyard_shake"}) APP->audio->loadStream(tune);
  after(1, [] { APP->audio->play("musicnhood2", {.channel = 4, .loops = -1, .fadein = 500, .rewind = false}); });
}

void vBackyard::loadBackyard() {
  checkCritters(*house);
  yardScene::Args yard{.house = house,
                       .yard = std::clamp(std::exchange(APP->session.yardidx, 1), 1, house->getNumYards())};
  if (!APP->session.visiting) {
    yard.onCritTouch = [this](yardCritter& c, touch& t) { return onCritTouch(c, t); };
    yard.onGiftTouch = [this](yardCritter& c, touch& t) { return onAwardTouch(c, t); };
  }
  scene = ui->add<yardScene>(yard);
}

void vBackyard::addArrows() {
  const auto arrow = [this](int side, const std::string& id) {
    return ui->add<button>({.defaultFile = "art/menus/yellowarrow.png",
                            .rapidPress = true,
                            .onRelease = [this, side] { scene->switchYard(scene->currentYard() + side); },
                            .at = {.xScale = side * arrowScale, .yScale = arrowScale, .visible = false, .id = id}});
  };
  bnLeft = arrow(-1, "yardLeft");
  bnRight = arrow(1, "yardRight");
  placeArrows();
}

/// They give way to the release box.
void vBackyard::placeArrows() {
  const stage::box all = AS::screen();
  const double half = bnLeft->width() * arrowScale / 2;
  bnLeft->x = all.left + arrowInset + half;
  bnRight->x = all.right - arrowInset - half;
  bnLeft->y = bnRight->y = all.top + arrowTop + half + 40 * scene->mgui->y / releaseBox::lowering;
}

void vBackyard::offerValues() {
  offer("yard", [this] {
    json figures = json::object(), gifts = json::array();
    for (auto& c : scene->critters) {
      if (c->destroyed()) continue;
      figures[c->data->name] = c->state() == yardCritter::standing ? json(scene->slotAt(c->rest)) : json("off");
      if (showsGift(*c) && !c->gift.lock()->taken()) gifts.push_back(c->data->name);
    }
    return json{{"number", scene->currentYard()},
                {"figures", figures},
                {"gifts", gifts},
                {"blocked", blocked()},
                {"held", hand->selected() ? hand->selected()->data->name : ""},
                {"candidate", box ? box->candidate()->data->name : ""}};
  });
}

void vBackyard::onStart() {
  APP->AT("viewbackyard");
  const auto hatched = newcomer();
  book([&] {  // that it has hatched, and how far the first play has come with that
    if (hatched && countFreeSlots(*house) == 0) {
      showReleaseDialog(hatched);
    } else if (hatched) {
      addCritterToUser(hatched);
      showbuttons();
    }
    showHouseCoins();
    hear<critteritem>([this] { scene->checkForRewards(); });
    hear<applicationResume>([this] { lookForGifts(); });
    APP->critengine->start();
    lookForGifts();
    APP->hideLoad({}, B.appMinLoadSpinTime);
    if (!hatched) askAboutZoo();
    if (inFirstPlay()) APP->tutorial->lead(*this);
  });
  if (shake && !box) shake->hint(hatched != nullptr);
  startDone();
}

void vBackyard::lookForGifts() {
  APP->critengine->update(true);
  scene->checkForRewards();
}

void vBackyard::onDestroy() {
  hand->destroy();
  if (shake) shake->destroy();
  APP->critengine->stop();
  placeView::onDestroy();
}

// Controls

bool vBackyard::moving() const {
  return scene->switching() || scene->anyFlying() || lowering.running() || (shake && shake->shaking());
}

/// Who has put a creature into the release box finishes in this yard.
bool vBackyard::blocked() const {
  return moving() || (box && (!box->holdsNewcomer() || hand->selected() == box->newcomer));
}

void vBackyard::update() {
  placeView::update();
  hand->update();
  scene->update();
  showControls();
  hoverOverArrows();
}

void vBackyard::showControls() {
  const bool free = !blocked();
  placeArrows();
  bnLeft->visible = !scene->switching() && scene->currentYard() > 1;
  bnRight->visible = !scene->switching() && scene->currentYard() < house->getNumYards();
  for (auto& b : {bnLeft, bnRight, locationnav->button}) allow(*b, free);
  if (!free) locationnav->closeIfOpen();
  if (box) allow(*box->confirmButton, !moving() && !hand->selected());
}

void vBackyard::hidebuttons() {
  locationnav->visible = false;
  if (shelf) shelf->visible = false;
}

void vBackyard::showbuttons() {
  fadeIn(*locationnav);
  if (shelf) fadeIn(*shelf);
  for (auto& arrow : {bnLeft, bnRight})
    if (arrow->visible) fadeIn(*arrow);
}

std::optional<std::string> vBackyard::handleABK() {
  return closeMenus() || box || blocked() || hand->selected() ? "" : "PREV";
}

// Touches

/// A finger that keeps moving turns further yards.
bool vBackyard::swipe(touch& t) {
  if (!t.keep()) return false;
  if (t.phase != touch::moved) swipeDist = 0;
  if (t.phase != touch::moved || blocked() || hand->selected()) return true;
  swipeDist += t.way().x;
  if (std::abs(swipeDist) <= swipeNeeds) return true;
  scene->switchYard(scene->currentYard() + (swipeDist > 0 ? -1 : 1));
  swipeDist = 0;
  return true;
}

bool vBackyard::showsGift(const yardCritter& c) const {
  const auto gift = c.gift.lock();
  return gift && !gift->destroyed();
}

/// A tap, a hold that lifts the creature, or the beginning of a swipe.
bool vBackyard::onCritTouch(yardCritter& c, touch& t) {
  if (!t.keep()) return false;
  if (t.phase == touch::began) {
    if (inFirstPlay() || APP->session.intutorial || moving() || hand->selected()) return true;
    finger = t.id;
    holding.cancel();
    if (!showsGift(c))
      holding = c.after(3 * B.invSelectDelayTime - (clock::now() - t.time), [this, it = &c, at = t.at()] {
        if (!moving()) hand->pickUp(it->self<yardCritter>(), at);
      });
    return true;
  }
  if (finger != t.id || carries(t)) return true;
  const point way = t.way();
  if (t.phase == touch::moved && std::max(std::abs(way.x), std::abs(way.y)) <= tapSlack) return true;
  clearTouchedCrit();
  if (t.phase == touch::ended && !moving()) tapped(c);
  if (t.phase != touch::moved) return true;
  setFocus(ui, t.id);
  swipeDist = way.x;
  return true;
}

bool vBackyard::carries(const touch& t) {
  if (!hand->selected()) return false;
  if (t.phase == touch::moved) {
    hand->follow(t.at());
  } else {
    hand->letGo();
    clearTouchedCrit();
  }
  return true;
}

void vBackyard::clearTouchedCrit() {
  holding.cancel();
  finger.reset();
}

void vBackyard::tapped(yardCritter& c) {
  if (showsGift(c)) return collect(c);
  if (blocked()) return;
  APP->session.yardidx = scene->currentYard();
  APP->loadView("vCreatureHatchedDetails", {.more = creaturePageWish{c.data}});
}

void vBackyard::onEncycTouch() { APP->session.yardidx = scene->currentYard(); }

bool vBackyard::onAwardTouch(yardCritter& c, touch& t) {
  if (!t.keep()) return false;
  if (t.phase != touch::ended || !t.target->contentBounds().contains(t.at())) return true;
  fingers::countOnce(t, B.BUTTON_DELAY_TIME);  // a neighbour may stand behind it
  collect(c);
  return true;
}

void vBackyard::collect(yardCritter& c) {
  const auto gift = c.gift.lock();
  if (!gift || gift->taken()) return;
  payGift(*house, *c.data);
  gift->flyOff();
  post(newrewardtouched{});
}

void vBackyard::hoverOverArrows() {
  const auto over = [this](const button& b) {
    const point from = hand->finger() - point{b.x, b.y};
    return b.visible && std::abs(from.x) < b.contentWidth() && std::abs(from.y) < b.contentHeight();
  };
  const int side = !hand->selected() || blocked() ? 0 : over(*bnLeft) ? -1 : over(*bnRight) ? 1 : 0;
  if (side == 0) return overTime.reset();
  if (!overTime) overTime = APP->gtime;
  if (APP->gtime - *overTime > B.CRITTER_NAV_ARROW_HOVER_DELAY)
    scene->switchYard(scene->currentYard() + side, [this] { hand->arrived(); });
}

// Coming and going

/// It belongs to the house in which its egg lies.
std::shared_ptr<CritterRecord> vBackyard::newcomer() const {
  const auto& critter = APP->session.critter;
  const auto egg = critter && !APP->session.visiting ? APP->manager->getEgg(critter->egg_id) : nullptr;
  return egg && egg->house_id == house->_id && critterdata::getData(critter->id) ? critter : nullptr;
}

void vBackyard::addCritterToUser(const std::shared_ptr<CritterRecord>& critter) {
  moveIn(*house, critter, getFreeSlot(*house));
  APP->session.egg.reset();
  if (critter->yard == scene->currentYard()) {
    scene->showNewRecords();
    shine(critter);
  } else {
    scene->switchYard(critter->yard, [this, critter] { shine(critter); });
  }
}

void vBackyard::shine(const std::shared_ptr<CritterRecord>& newcomer) {
  if (const auto c = scene->figureOf(newcomer)) scene->spinBehind(*c);
}

void vBackyard::showReleaseDialog(const std::shared_ptr<CritterRecord>& critter) {
  hidebuttons();
  waitForRoom(*critter);
  const auto c = scene->makeCritter(critter);
  hand->box = box = scene->front->add<releaseBox>({.newcomer = c, .onConfirm = [this] { release(); }});
  scene->front->insert(c->ui);
  box->seat(*c);
  for (auto& arrow : {bnLeft, bnRight}) fadeIn(*arrow, 500);
  lowering = move(*scene->mgui, {.y = releaseBox::lowering, .time = 500, .ease = ease::outQuad});
}

/// The box goes with who sits in it, and the yard comes up again.
void vBackyard::hideReleaseDialog() {
  box->candidate()->destroy();
  box->destroy();
  box = hand->box = nullptr;
  lowering.cancel();
  lowering = move(*scene->mgui, {.y = 0, .time = 500, .ease = ease::outQuad, .onComplete = [this] { showbuttons(); }});
}

void vBackyard::showNoMoreExpansionMessage() {
  after(500, [this] {
    scene->checkForRewards();
    openPopup(popups::Ok, {.title = L("BYARD_FULL_TITLE_4"), .body = L("BYARD_FULL_BODY_4")});
  });
}

void vBackyard::release() {
  const auto critter = box->newcomer->data;
  const critterGift* farewell = box->holdsNewcomer() ? waitingGift(*critter) : nullptr;
  if (box->holdsNewcomer())
    moveToZoo(*house, *critter);
  else
    moveInInstead(*house, critter, *box->candidate()->data);
  if (farewell && !farewell->item.empty()) showItem(farewell->item);
  APP->session.egg.reset();
  hideReleaseDialog();
  shine(critter);
  APP->audio->play("sadviolin", {.channel = 5});
  showNoMoreExpansionMessage();
  post(evtCritterMoved{house});
}

void vBackyard::afterHatchExpansion() {
  after(10, [this] {
    if (!box || countFreeSlots(*house) == 0 || hand->selected() || scene->switching()) return;
    const auto critter = box->newcomer->data;
    hideReleaseDialog();
    scene->reloadCritters(scene->currentYard());  // the newcomer may stand in the place of who sat in the box
    addCritterToUser(critter);
    showNoMoreExpansionMessage();
  });
}

bool vBackyard::bringBackFromZoo() {
  const auto goOn = [this] {
    scene->showNewRecords();
    if (box) afterHatchExpansion();
  };
  const bool asked = offerBringBack(house, box != nullptr, whileHere(goOn));
  if (!asked) goOn();
  return asked;
}

void vBackyard::showItem(const std::string& id) {
  const auto item = APP->items->getItem(id);
  if (!item) return;
  const auto close = [this](const infoCommand& c) {
    if (c.cmd == infoCommand::close || c.cmd == infoCommand::bgclose) panel->destroy();
  };
  panel = make<infoPanel>({.item = item, .nobuy = true, .centered = true, .fn = close, .at = {.parent = ui}});
}

/// Once in a run for each house.
void vBackyard::askAboutZoo() {
  auto& asked = APP->session.zooOffered;
  if (APP->session.visiting || inFirstPlay() || std::find(asked.begin(), asked.end(), house->_id) != asked.end())
    return;
  if (bringBackFromZoo()) asked.push_back(house->_id);
}
