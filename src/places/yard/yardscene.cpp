#include "places/yard/yardscene.h"
#include "app/app.h"
#include "data/critterdata.h"
#include "data/housedata.h"
#include "data/modelhouse.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/layer.h"
#include "framework/log.h"
#include "places/yard/yardgift.h"
#include "places/yard/yards.h"
#include "stage/stage.h"
#include "ui/parts/parts.h"

namespace {

constexpr double groundWidth = 1240;
constexpr double skyReach = 420;  // down to here the sky is seen, with the yard lowered

const std::string& seasonal(const bySeason<std::string>& art) { return *art.at(APP->session.houseMonth); }

double groundStretch() { return std::max(1., AS::screen().width() / groundWidth); }

/// The treetops keep to the window's edges where it is wider than 16:9.
double treetop(bool right) {
  const double beyond = std::max(0., (AS::screen().width() - AS::height * 16 / 9) / 2);
  return right ? AS::width + beyond : -beyond;
}

/// From one yard to the next: out of the window, and no gap between the two grounds.
double yardPitch() { return std::min(AS::screen().width() - AS::screen().left, groundWidth * groundStretch() - 2); }

}  // namespace

yardScene::yardScene(const Args& a) : group({.at = a.at}), args(a), yard(a.yard) {
  sky = add<image>({.file = seasonal(a.house->getHouseData().backyard.skies), .at = {.x = AS::w50}});
  sky->anchorY = 0;
  mgui = add<group>({});
  slider = mgui->add<group>({});
  grounds = slider->add<group>({});
  addGround(0);
  addMarkers();
  stars = make<qv2DLayer>({.at = {.parent = slider}});
  front = mgui->add<group>({});
  followWindow(*this, [this](const box&) { fillWindow(); });
  loadCritters(yard, 0);
}

std::shared_ptr<group> yardScene::addGround(double shift) {
  const auto& art = args.house->getHouseData().backyard;
  const auto g = grounds->add<group>({.at = {.x = shift}});
  g->add<image>({.file = seasonal(art.bgs), .at = {.x = AS::w50, .y = AS::h50, .xScale = groundStretch()}});
  for (const bool right : {false, true})
    g->add<image>(
        {.file = seasonal(art.scrims), .fine = true, .at = {.x = treetop(right), .y = -20, .scale = 1 / .65}});
  return g;
}

void yardScene::addMarkers() {
  marks = slider->add<group>({.at = {.visible = false}});
  for (auto& p : args.house->getHouseData().backyard.slots)
    slotCircles.push_back(
        {marks->add<image>({.file = "art/menus/backyard/creature_placement_glow.png", .at = {.x = p.x, .y = p.y - 38}}),
         marks->add<image>({.file = "art/menus/backyard/creature_placement_outline.png", .at = {.x = p.x, .y = p.y}})});
}

void yardScene::fillWindow() {
  const box all = AS::screen();
  sky->y = all.top;
  sky->setScale(std::max({1., all.width() / sky->width(), (skyReach - all.top) / sky->height()}));
  for (auto& g : grounds->children()) {
    const auto& parts = static_cast<group&>(*g).children();
    parts[0]->xScale = groundStretch();
    parts[1]->x = treetop(false), parts[2]->x = treetop(true);
  }
}

bool yardScene::any(yardCritter::states s) const {
  return std::any_of(critters.begin(), critters.end(),
                     [s](const std::shared_ptr<yardCritter>& c) { return !c->destroyed() && c->state() == s; });
}

void yardScene::update() {
  std::erase_if(critters, [](auto& c) { return c->destroyed(); });
  for (auto& c : critters) c->update();
  stars->update();
  if (spin) spin->rotation += 1;
}

// Creatures

point yardScene::restOf(const CritterRecord& record) const {
  const auto slot = static_cast<std::size_t>(std::clamp(record.slot, 1, modelHouse::critMax));
  const artPoint& p = args.house->getHouseData().backyard.slots.at(slot - 1);
  const auto* kind = critterdata::getData(record.id);
  return point{p.x + record.offset.x, p.y + record.offset.y} + (kind ? point{kind->dx, kind->dy} : point{});
}

int yardScene::slotAt(point p) const {
  for (std::size_t n = modelHouse::critMax; n > 0; --n)
    if (slotCircles[n - 1].spot->boundsInParent().contains(p)) return static_cast<int>(n);
  return 0;
}

std::shared_ptr<yardCritter> yardScene::figureOf(const std::shared_ptr<CritterRecord>& record) const {
  const auto it =
      std::find_if(critters.begin(), critters.end(), [&](auto& c) { return c->data == record && !c->destroyed(); });
  return it == critters.end() ? nullptr : *it;
}

std::shared_ptr<yardCritter> yardScene::makeCritter(const std::shared_ptr<CritterRecord>& record) {
  const auto* kind = critterdata::getData(record->id);
  if (!kind) {
    Log::info("Cannot find critter {}", record->id);
    return nullptr;
  }
  const auto c = make<yardCritter>({.data = record, .def = *kind});
  if (args.onCritTouch) c->ui->onTouch([this, it = c.get()](touch& t) { return args.onCritTouch(*it, t); });
  critters.push_back(c);
  return c;
}

void yardScene::stand(yardCritter& c, point at) {
  cui.creatures->insert(c.ui);
  c.standAt(at);
}

void yardScene::placeCritter(yardCritter& c, point at) {
  stand(c, at);
  layoutCritters();
}

void yardScene::layoutCritters() {
  const auto depthOf = [](const node& n) {
    const auto c = std::static_pointer_cast<yardCritter>(ownerOf(n));
    return std::pair{c->state() == yardCritter::standing ? c->rest.y : c->y, c->nid};
  };
  cui.creatures->sort([&](const node& a, const node& b) { return depthOf(a) < depthOf(b); });
  cui.gifts->sort([](const node& a, const node& b) { return a.y < b.y; });
}

/// Nothing for who has a figure already, as a carried creature has.
std::shared_ptr<yardCritter> yardScene::show(const std::shared_ptr<CritterRecord>& record) {
  if (const auto known = figureOf(record)) {
    if (known->state() == yardCritter::held) Log::debug("Skipping load of the critter we are holding");
    return nullptr;
  }
  const auto c = makeCritter(record);
  if (c) stand(*c, restOf(*record));
  return c;
}

void yardScene::showNewRecords() {
  for (auto& record : args.house->getBackyard(yard)->critters)
    if (const auto c = show(record)) move(*c->ui, {.alpha = 0, .time = 300, .ease = ease::outQuad, .from = true});
  layoutCritters();
}

void yardScene::loadCritters(int n, double shift) {
  cui.all = slider->add<group>({.at = {.x = shift}});
  cui.creatures = cui.all->add<group>({});
  cui.gifts = cui.all->add<group>({});
  stars->ui->toFront();
  for (auto& record : args.house->getBackyard(n)->critters) show(record);
  layoutCritters();
}

void yardScene::reloadCritters(int n) {
  hideSpinner();
  const double shift = cui.all->x;
  cui.all->destroy();
  loadCritters(n, shift);
  checkForRewards();
}

void yardScene::switchYard(int to, std::function<void()> then) {
  if (to == yard || switching() || !args.house->getBackyard(to)) return;
  Log::debug("Switching to yard {}", to);
  hideSpinner();
  const double shift = to > yard ? yardPitch() : -yardPitch();
  const auto leaving = cui.all;
  const auto ground = addGround(shift);
  loadCritters(to, shift);
  checkForRewards();
  marks->x = shift;
  const auto arrive = [=, this] {
    leaving->destroy();
    if (any(yardCritter::held)) Log::debug("Did not unload the one we are holding!");
    grounds->children().front()->destroy();
    slider->x = ground->x = cui.all->x = marks->x = 0;
    yard = to;
    sliding = {};
    if (then) then();
  };
  sliding = move(*slider, {.x = -shift, .time = 500, .ease = ease::inOutSine, .onComplete = arrive});
}

// Gifts

void yardScene::checkForRewards() {
  if (giftsHidden || !args.onGiftTouch) return;
  for (auto& c : critters)
    if (!c->destroyed() && c->state() == yardCritter::standing && c->ui->isIn(*cui.all) && c->data->yard > 0)
      addReward(*c);
  layoutCritters();
}

void yardScene::hideGifts(bool hidden) {
  giftsHidden = hidden;
  checkForRewards();
}

void yardScene::addReward(yardCritter& c) {
  const auto* waiting = waitingGift(*c.data);
  const auto shown = c.gift.lock();
  if ((shown && !shown->taken()) || !waiting || !yardGift::shows(*waiting)) return;
  const point size = c.size();
  const box giver{c.rest.x - size.x / 2, c.rest.y - size.y, c.rest.x + size.x / 2, c.rest.y};
  const auto gift = cui.gifts->add<yardGift>({.gift = *waiting, .giver = giver, .at = {.id = "gift_" + c.data->name}});
  gift->onTouch(c.lasting(), [this, it = &c](touch& t) { return args.onGiftTouch(*it, t); });
  c.gift = gift;
  if (cui.all->x == 0) stars->add(makePart("partsparkle", {.at = {.x = gift->x, .y = gift->y + 20}, .gy = 0}));
}

// Lights

void yardScene::showSlots(bool on, int lit) {
  marks->visible = on;
  int n = 0;
  for (auto& m : slotCircles) m.spot->visible = !(m.glow->visible = ++n == lit);
}

void yardScene::spinBehind(const yardCritter& c) {
  hideSpinner();
  spin =
      cui.all->add<image>({.file = "art/menus/hatch/spinner.png",
                           .at = {.x = c.rest.x, .y = c.rest.y - c.size().y / 2, .scale = .4, .alpha = 0, .index = 1}});
  move(*spin, {.alpha = 1, .time = 1000, .delay = 300});
  move(*spin, {.alpha = 0, .time = 10000, .delay = 1300, .onComplete = [this] { hideSpinner(); }});
}

void yardScene::hideSpinner() {
  if (spin) std::exchange(spin, nullptr)->destroy();
}
