// The care screen as the host of its rooms and activities.
#include "app/app.h"
#include "app/leakdetection.h"
#include "app/tuning.h"
#include "care/nav/supernav.h"
#include "care/payouts.h"
#include "care/vgame.h"
#include "community/visits/buttonticklegift.h"
#include "data/dbtypes.h"
#include "data/events/care.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "items/inventory.h"
#include "items/itembase.h"
#include "stage/image.h"
#include "ui/backdrop.h"
#include "ui/button.h"

namespace {

bool fillsScreen(const std::string& tag) { return traitsOf(tag).minigame || traitsOf(tag).fillsScreen; }

/// By the first of the item's types; that of the tutorial does not count.
std::string activityFor(unsigned type) {
  type &= ~DBTypes::TUTORIAL;
  switch (type & -type) {
    case DBTypes::HYGENE: return "mgCleaning";
    case DBTypes::BOOKS: return "mgReading";
    case DBTypes::MEDICINE:
    case DBTypes::SLEEP: return "mgConsume";
    default: return {};
  }
}

/// The named picture, else the room's own; none when the house has none for it.
std::shared_ptr<image> roomPicture(std::string name, const std::map<std::string, std::string>& ofHouse,
                                   const std::string& room, const place& at) {
  if (name.empty() && !ofHouse.contains(room)) return {};
  if (name.empty()) name = ofHouse.at(room);
  return make<image>({.file = sceneryFile(name), .at = at});
}

}  // namespace

// Rooms

std::string vGame::firstRoom() const {
  const std::string wanted = egg->status == eggstate::sleeping ? "bedroom" : APP->session.room;
  return roomExists(wanted) ? wanted : "nursery";
}

bool vGame::inMinigame() const { return traitsOf(curroom).minigame; }

void vGame::onNavClick(const std::string& id) {
  if (nav) nav->clear();
  if (id == "camera" || id == "seasonal_camera") return takePicture(id);
  if (id == curroom) return;
  if (traitsOf(id).needsFitEgg) {
    if (!minigameAvailable()) return;
    if (screenCapButton) screenCapButton->setEnabled(false);
  }
  clearMG();
  if (!APP->session.intutorial) showInv();
  gotoRoom(id);
}

void vGame::gotoRoom(const std::string& tag, const roomChange& how) {
  if (tag == curroom || destroyed()) return;
  if (gift) gift->hide();
  banner->closeChart();
  prepareFor(tag);
  if (roomExists(tag)) {
    APP->session.room = curroom = tag;
    if (nav) {
      nav->setOrigin();
      nav->ignoreTag(tag);
    }
    if (how.immediate)
      openRoom(tag, how.mood);
    else
      APP->showLoad(whileHere([this, tag, mood = how.mood] {
        if (tag == curroom) openRoom(tag, mood);
      }));
  }
  if (how.energy != 0)
    for (int quarter = 0; quarter < 4; ++quarter) egg->applyItem({.energy = how.energy / 4});
  if (std::exchange(actor->modified, false) || APP->session.user->isShareRequired()) APP->sendSharedData();
}

void vGame::prepareFor(const std::string& tag) {
  const bool alone = fillsScreen(tag);
  if (alone || tag == "wardrobe") pay->settle();
  for (auto& b : {heartButton, btnBack})
    if (b) b->visible = !alone;
  if (alone) {
    hideMeters();
    destroyInvPanel();
    return destroySuperNav();
  }
  createInvPanel();
  createSuperNav();
  showMeters();
}

void vGame::closeRoom() {
  const auto old = std::exchange(sv, nullptr);
  if (!old) return;
  clearMG(true);
  old->destroy();
  pay->endMinigame();
  setDragFn();
  removeFG();
  APP->session.forgetInventory();
}

void vGame::openRoom(const std::string& tag, const std::string& mood) {
  closeRoom();
  // The lock may have come before the screen opened, or during a minigame.
  if (inv && !APP->session.visiting && egg->isLocked() != APP->session.disabledEgg) updateEggLock(egg->isLocked());
  ui->visible = true;
  actor->x = oax, actor->y = oay;
  actor->setMood(mood);
  actor->update();
  if (pokemg && !fillsScreen(tag)) pokemg->enable(tag != "wardrobe");
  if (inMinigame())
    for (auto& coin : pay->coinsInFlight()) coin->ui->alpha = 0;  // they are the last room's
  sv = makeRoomNamed(tag, *this);
  mui->toFront();
  camui->toFront();
  if (screenCapButton) screenCapButton->setEnabled(true);
  if (egg->isDead() && !APP->session.visiting)
    after(100, [] { APP->loadView("vResurrect"); });
  else if (APP->loading())
    APP->hideLoad({}, B.appMinLoadSpinTime);
  if (APP->env > APP->ENV_BETA) after(1000, [tag] { printMemStats(tag); });
  post(evtRoomOpened{tag});
}

std::shared_ptr<image> vGame::setBG(const std::string& name) {
  if (bg) bg->destroy();
  bg = roomPicture(name, house->getHouseData().backgrounds, curroom.empty() ? firstRoom() : curroom,
                   {.parent = ui, .x = AS::w50, .y = AS::sceneryY, .index = 1});
  fitPictures();
  return bg;
}

std::shared_ptr<image> vGame::setFG(const std::string& name) {
  if (fg) fg->destroy();
  fg = roomPicture(name, house->getHouseData().foregrounds, curroom.empty() ? firstRoom() : curroom,
                   {.parent = fgui, .x = AS::w50});
  fitPictures();
  return fg;
}

void vGame::removeFG() {
  if (const auto old = std::exchange(fg, nullptr)) old->destroy();
}

/// A window that shows more than the room has gets a larger room, on the same floor. It grows from where the creature
/// stands.
void vGame::fitPictures() {
  if (!bg || bg->missing()) return;
  const double place = inMinigame() ? 0 : actor->x - AS::w50;  // a game moves it about
  const double needed = AS::screen().width() / 2, there = bg->width() / 2;
  const double scale = std::max({1., (needed + place) / (there + place), (needed - place) / (there - place),
                                 AS::screen().height() / bg->height()});
  for (auto& picture : {bg, fg}) {
    if (!picture) continue;
    picture->setScale(scale);
    picture->x = AS::w50 + (1 - scale) * place;
    if (picture == fg || scale > 1 || picture->height() == AS::height + 80)
      picture->y = AS::height - scale * picture->height() / 2;
  }
}

// Activities

void vGame::enableTouching(bool on) {
  for (auto& activity : {ticklemg, pokemg}) {
    if (!activity || activity->destroyed()) continue;
    if (!on) activity->stop();
    activity->enable(on);
  }
}

void vGame::clearMG(bool silent) {
  const auto ended = std::exchange(mg, nullptr);
  if (!ended) return;
  ended->destroy();
  if (destroyed()) return;
  enableTouching(true);
  if (!silent && sv) sv->setupMG();
}

/// Outside the event that asks for it, and only if no newer one has taken its place.
void vGame::clearSoon() {
  after(1, [this, meant = mg] {
    if (mg == meant) clearMG();
  });
}

void vGame::dragged(const itemDrag& e) {
  if (!e.item) return;
  resetIdle();
  if (const auto feed = tmpDFN; feed && (e.item->item->def->type & DBTypes::FOOD)) return feed(e);
  if (e.started) startActivity(e);
  if (const auto running = mg) running->onDragging(e);
  if (e.phase != touch::moved && mg && mg->name == "mgCleaning") clearSoon();
}

void vGame::startActivity(const itemDrag& e) {
  const ItemDef& item = *e.item->item->def;
  const std::string name = activityFor(item.type);
  clearMG(activityExists(name));
  if (!activityExists(name)) return Log::warn("Can't find minigame for item: {}", item.id);
  mg = makeActivityNamed(name, {*this, sv});
  enableTouching(false);
}
