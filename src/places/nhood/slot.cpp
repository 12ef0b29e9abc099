#include "places/nhood/slot.h"
#include "app/app.h"
#include "app/fonts.h"
#include "data/modelhouse.h"
#include "framework/localizer.h"
#include "stage/label.h"

using namespace nhood;

namespace {
constexpr double toGate = -10, gateTurn = -6.8, animalRadius = 2040, wordsAbove = 120, rise = 90;

double turnOf(int number) { return (number - 1) * nhoodWheel::slotAngle; }

void addGround(const nhoodLot& lot, group& to) {
  const auto& art = lot.ground();
  to.add<image>({.file = G(art.img), .at = {.y = -(radius - 88), .scale = art.scale, .index = 1}});
}
}  // namespace

point nhood::onWheel(double degrees, double r) {
  const double a = degrees * DEG2RAD;
  return {r * std::sin(a), -r * std::cos(a)};
}

nhoodGate::nhoodGate(const Args& a) : group({.at = a.at}), lot(a.lot) {
  const std::string file = G(lot.art(&HouseState::gates, "gate").img);
  const auto gate = add(file, toGate, 0);
  const double sunk = file.starts_with("art/hauntedhouse/hhouse_fence") ? .3 : .45;
  const point p = onWheel(toGate, radius - 124 + sunk * gate->height());
  gate->x = p.x, gate->y = p.y;
}

std::shared_ptr<image> nhoodGate::add(const std::string& file, double degrees, double r) {
  const point p = onWheel(degrees, r);
  return group::add<image>({.file = file, .at = {.x = p.x, .y = p.y, .rotation = gateTurn, .index = 1}});
}

void nhoodGate::showAnimal() {
  if (animal()) return;
  head = add(G(lot.art(&HouseState::heads, "gate animal").img), toGate, animalRadius);
  sign = add("art/menus/nhood/wordsign.png", toGate + 2.5, animalRadius + wordsAbove);
  const auto comeUp = [this](image& it, double degrees, double r) {
    const point below = onWheel(degrees, r - rise);
    move(it, {.x = below.x, .y = below.y, .time = 600, .from = true});
  };
  comeUp(*head, toGate, animalRadius);
  comeUp(*sign, toGate + 2.5, animalRadius + wordsAbove);
  eachFrame([this] { sway(); });
}

void nhoodGate::sway() {
  sign->rotation += .18 * direction;
  if (sign->rotation > gateTurn + .8) direction = -1;
  if (sign->rotation < gateTurn - .8) direction = 1;
}

nhoodSlot::nhoodSlot(const Args& a) : group({.at = a.at}), lot(a.lot), number(a.number) {
  rotation = turnOf(number);
  addGround(lot, *this);
  const houseEntry& art = lot.art(&HouseState::houses, "house");
  building = add<image>({.file = G(art.img), .at = {.scale = art.scale, .id = "building" + std::to_string(number)}});
  high = building->height() * art.scale;
  building->y = -(radius + high / 8 + lot.type().hds);
  if (art.chimney) addSmoke(*art.chimney);
  building->toFront();
  if (APP->env > Application::ENV_BETA) addDebugTitle();
  addMoon(*a.sky);
  if (!lot.house) return;
  gate = add<nhoodGate>({.lot = lot, .at = {.id = "gate" + std::to_string(number)}});
}

void nhoodSlot::addDebugTitle() {
  const std::string title = lot.house ? lot.house->title : lot.place == "new" ? "House for sale" : "Station";
  add<label>({.text = title, .font = face::AndesExtraBold, .size = 40, .ink = {1, 1, .784f}, .at = {.y = building->y}});
}

/// Three puffs that follow each other out of the chimney, behind the house.
void nhoodSlot::addSmoke(const artPoint& chimney) {
  constexpr double time = 8000;
  const char* puffs[] = {"Smokeparticle1", "SmokeParticle2", "SmokeParticle3"};
  for (int i = 0; i < 3; ++i) {
    const auto puff = add<image>({.file = std::string("art/menus/nhood/") + puffs[i] + ".png",
                                  .at = {.x = chimney.x, .y = -(radius + high / 8 - chimney.y), .visible = false}});
    move(*puff, {.y = -(radius - chimney.y + 350),
                 .alpha = .2,
                 .time = time,
                 .delay = time * (i + 1) / 3,
                 .repeats = 0,
                 .onStart = [p = puff.get()] { p->visible = true; }});
  }
}

void nhoodSlot::addMoon(group& sky) {
  const auto* art = lot.getHouseMoonImage();
  if (!art) return;
  const auto here = sky.add<group>({.at = {.rotation = turnOf(number)}});
  here->add<image>({.file = G(art->img), .at = {.y = -(radius + high / 8 - 40)}});
  const auto silhouette =
      here->add<sprite>({.file = "art/iap/zuvivesilhouettespritesheet.png",
                         .sequences = {{.name = "flap", .frames = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, .time = 800}},
                         .at = {.xScale = -1, .alpha = 0}});
  fly(silhouette);
}

/// Every now and then: out from behind the house, past the part of the moon that is always lit, and into the sky.
void nhoodSlot::fly(const std::shared_ptr<sprite>& silhouette) {
  constexpr double wait = 10000, time = 2000;
  sprite& it = *silhouette;
  const point from = onWheel(-1.5, radius + high / 8 - 90), to = onWheel(11, radius + high / 8 + 130);
  it.x = from.x, it.y = from.y;
  it.play("flap");
  move(it, {.x = to.x, .y = to.y, .time = time, .delay = wait});
  move(it, {.alpha = 1,
            .time = time,
            .delay = wait,
            .ease = ease::sway,
            .onComplete = [this, w = std::weak_ptr(silhouette)] {
              if (const auto s = w.lock()) fly(s);
            }});
}

std::shared_ptr<group> nhoodMeadow(int number, const std::shared_ptr<group>& wheel) {
  const auto meadow = make<group>({.at = {.parent = wheel, .rotation = turnOf(number), .index = 1}});
  addGround({.place = "station"}, *meadow);
  return meadow;
}
