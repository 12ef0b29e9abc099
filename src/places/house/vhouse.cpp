#include "places/house/vhouse.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "community/visits/visitorscontrols.h"
#include "data/booking.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/wishes/adoption.h"
#include "data/wishes/house.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "places/house/basketshop.h"
#include "places/house/eggplates.h"
#include "places/house/haunting.h"
#include "places/nhood/prompts.h"
#include "stage/shape.h"
#include "ui/backdrop.h"
#include "ui/popups.h"

namespace {

const viewEntry vHouseEntry("vHouse", makeView<vHouse>);

constexpr int firstBasket = 2;  // every house gets it for nothing

std::string interiorOf(const modelHouse& house) {
  const HouseType& type = house.getHouseData();
  const auto& state = house.state == "normal" ? type.normal : type.new_;
  return state && !state->nurseryBG.empty() ? state->nurseryBG : type.nursery.nurseryBG;
}

}  // namespace

vHouse::vHouse(const viewArgs& a)
    : placeView(a), endHaunting(a.as<houseWish>().endHaunting), ring(house->housetype, house->rot) {
  const bool own = !APP->session.visiting;
  ui->add<backdrop>({.file = interiorOf(*house), .anchorY = 1, .whenWide = 1, .at = {.x = AS::w50, .y = AS::height}});
  table = ui->add<group>({});
  if (!own) addVisitorsSigns();
  if (!inFirstPlay()) addMenus();
  ui->onTouch(lasting(), [this](touch& t) { return turn(t); });

  int& lastbasket = APP->session.lastbasket[house->_id];
  if (APP->session.user->sess("tutHouse").is_null()) lastbasket = firstBasket;
  if (lastbasket) ring.rotateToBasket(lastbasket);
  addBaskets();

  showHouseCoins();
  watchTouches();
  offerValues();
}

void vHouse::addBaskets() {
  for (int n = 1; n <= modelHouse::basketMax; ++n) {
    const auto b = table->add<houseBasket>({.house = house, .index = n, .at = {.id = "basket" + std::to_string(n)}});
    b->onTouch([this, it = b.get()](touch& t) {
      if (benabled && tapping.by(t, *it)) tapped(*it);
      return t.phase != touch::moved;  // a basket behind it hears no tap, but the ring may turn
    });
    baskets.push_back(b);
  }
}

void vHouse::addVisitorsSigns() { ui->add<visitorsControls>({}); }

void vHouse::offerValues() {
  offer("ring", [this] {
    json guests = json::array();
    for (auto& b : baskets)
      guests.push_back(b->guest() == houseBasket::guests::phantom ? "phantom"
                       : b->guest() == houseBasket::guests::ghost ? "ghost:" + b->data()->name
                       : b->data()                                ? b->data()->name
                                                                  : "");
    return json{{"rot", ring.rot()}, {"front", front ? front->index : 0}, {"guests", guests}};
  });
}

void vHouse::onStart() {
  const bool own = !APP->session.visiting;
  enterHouse();
  layout();
  if (own && house->housetype == "haunted") visitors = make<haunting>({.house = house, .baskets = baskets});
  if (visitors && endHaunting && !inFirstPlay()) visitors->decline();
  if (own && house->giftInventory) book([this] { house->checkGiftInventoryItems(); });
  after(10, [this] { begin(); });
  startDone();
}

/// An egg whose hatching was cut off is an egg again.
void vHouse::enterHouse() {
  for (auto& egg : house->getEggs()) {
    if (egg->status == eggstate::hatched) egg->status = eggstate::idle;
    egg->checkTimeline();
    egg->watch();
    basket(egg->slot >= 1 && egg->slot <= modelHouse::basketMax ? egg->slot : 1).seatEgg(egg);
  }
}

void vHouse::begin() {
  APP->hideLoad(whileHere([] { offerValentineGift(); }), B.appMinLoadSpinTime);
  if (inFirstPlay()) return APP->tutorial->lead(*this);
  senabled = true;
  const auto open = [this] { benabled = emptyclick = true; };
  if (APP->session.visiting) return open();
  offerFreeCoins();
  if (basket(firstBasket).owns()) return open();
  after(200, [this, open] {
    addNewBasket(firstBasket);
    open();
  });
}

void vHouse::addNewBasket(int n) {
  book([&] { house->unlockBasket(n); });
  basket(n).showOwned();
}

void vHouse::onStop() {
  for (auto& egg : house->getEggs()) egg->unwatch();
  stopDone();
}

void vHouse::onDestroy() {
  if (visitors) visitors->destroy();
  placeView::onDestroy();
}

std::optional<std::string> vHouse::handleABK() { return closeMenus() ? "" : "vNhood"; }

void vHouse::update() {
  placeView::update();
  if (!APP->loading()) {  // the egg with which the player is leaving stays the session's
    ring.step(APP->fdiff);
    layout();
  }
  for (auto& b : baskets) b->update();
  if (plates) plates->update();
  if (APP->session.visiting) return;
  if (APP->session.user->isShareRequired()) APP->sendSharedData();
  remindOfAdoption();
}

// The ring

void vHouse::layout() {
  std::shared_ptr<houseBasket> now;
  for (auto& b : baskets) {
    const auto stand = ring.of(b->index);
    b->x = stand.at.x, b->y = stand.at.y;
    b->setScale(stand.scale);
    if (stand.inFront() && b->data()) now = b;
  }
  const auto behind = [](const node& a, const node& b) { return a.y < b.y; };
  if (!std::is_sorted(table->children().begin(), table->children().end(),
                      [&](auto& a, auto& b) { return behind(*a, *b); }))
    table->sort(behind);
  house->rot = ring.rot();

  if (now == front) return;
  front = now;
  if (plates) std::exchange(plates, nullptr)->leave();
  if (!front) return;
  if (!APP->session.visiting) APP->session.egg = front->data();
  plates = ui->add<eggPlates>({.egg = front->data(), .at = {.index = ui->indexOf(*table) + 1}});
}

bool vHouse::turn(touch& t) {
  if (!senabled) return false;
  if (t.phase == touch::moved && !ring.held() && std::pow(t.way().length(), 2) >= basketRing::minclickdist) t.take();
  if (!t.mine()) return false;
  if (t.phase == touch::moved)
    ring.pull(t.way().x);
  else
    ring.release(t.phase == touch::ended);
  return true;
}

// Taps

/// Any touch stops the ring, also one on a button, and shows that the player is there. The second half of a double tap
/// leaves it on the way on which the first one has sent it.
void vHouse::watchTouches() {
  idleSince = APP->time;
  const auto watcher = ui->add<touchArea>({.width = 10 * AS::width, .height = 10 * AS::height});
  watcher->onTouch([this](touch& t) {
    if (t.phase == touch::began && !t.again) ring.stop();
    if (idleSince) idleSince = APP->time;
    return false;
  });
}

void vHouse::tapped(houseBasket& b) {
  APP->session.lastbasket[house->_id] = b.index;
  if (ring.of(b.index).sy <= 0) return ring.nudge(b.index);
  if (b.owns() && b.data()) return launchEgg(b);
  if (APP->session.visiting || (!b.owns() && !emptyclick)) return;
  APP->audio->play("uibeep");
  if (b.owns()) return adoptInto(b);
  buyBasket(house, b.index, b.whileHere([it = &b] { it->showOwned(); }));
}

void vHouse::adoptInto(const houseBasket& b) {
  APP->session.basketid = b.index;
  const adoptionWish wish{.eggToBuy = b.guest() == houseBasket::guests::phantom ? "phantom" : ""};
  APP->loadView("vAdoption", {.more = wish});
}

void vHouse::launchEgg(const houseBasket& b) {
  if (b.guest() == houseBasket::guests::ghost) return visitors->offerRevival(b);
  APP->showLoad([egg = b.data()] {
    APP->session.egg = egg;
    APP->gotoView(egg->isDead() && !APP->session.visiting ? "vResurrect" : "vGame");
  });
}

// An empty house

/// Who can't afford any egg, and has no creatures that would earn it, gets what is missing.
void vHouse::offerFreeCoins() {
  const auto missing = [house = house] { return B.priceCheapestEgg - house->coins - APP->session.user->coins; };
  if (!house->eggs.empty() || missing() <= 0 || house->getBackyard(1)->critters.size() > 1) return;
  openPopup(popups::Ok, {.title = L("houseFreeMoney"), .body = L("houseFreeMoneyDesc"), .ok = [house = house, missing] {
                           if (missing() > 0) book([&] { house->adjustCoins({.coins = missing()}); });
                         }});
}

/// A ghost is somebody, the phantom egg of a haunting is not.
bool vHouse::isHouseEmpty() const {
  return std::none_of(baskets.begin(), baskets.end(), [](auto& b) { return b->data() != nullptr; });
}

void vHouse::remindOfAdoption() {
  if (!idleSince || inFirstPlay() || !isHouseEmpty()) return;
  if (APP->session.user->totaleggs >= B.ADOPT_DIALOG_MAX_EGGS_ADOPTED &&
      APP->session.timeAway <= B.ADOPT_DIALOG_MIN_TIME_AWAY)
    return;
  if (getActivePopup() || APP->loading()) idleSince = APP->time;
  if (APP->time - *idleSince <= 1000 * B.ADOPT_DIALOG_DELAY_TIME) return;
  idleSince.reset();
  APP->adoptDialog();
}
