#include <numbers>
#include "app/app.h"
#include "care/activities/mgtickle2.h"
#include "care/comfort.h"
#include "care/vgame.h"
#include "data/dbtable.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "diary.h"
#include "egg/tumbkinactor.h"
#include "errands.h"
#include "items/inventory.h"

namespace {

using things = std::vector<std::shared_ptr<const ItemDef>>;
constexpr point aboveEgg{540, 130};

vGame& careScreen() {
  const auto view = std::dynamic_pointer_cast<vGame>(APP->currentView);
  if (!view) throw stuck("the care screen has gone");
  return *view;
}

/// What the house has of those that suit, else what it can buy of them.
things choice(const std::string& table, const std::function<bool(const ItemDef&)>& suits) {
  const modelHouse& house = *APP->session.house;
  things owned, sold;
  for (auto& item : itemRows(table)) {
    if (!suits(*item)) continue;
    if (house.hasItem(item->id)) owned.push_back(item);
    if (!item->priceless && !item->endDateOS && item->cost <= coinsAt(house)) sold.push_back(item);
  }
  return owned.empty() ? sold : owned;
}

double lack(const modelEgg& egg, eggstat need) {
  return egg.spec(need).has() ? egg.spec(need).base - egg.stat(need) : 0;
}
double room(const modelEgg& egg, eggstat need) { return comfortRange(egg.spec(need)).high - egg.stat(need); }

}  // namespace

void errands::care(modelEgg& egg) {
  settle();
  until(
      "the egg to wake", [&] { return egg.status != eggstate::sleeping; },
      [] {
        stage::tilt::shake();
        hand::wait(2500);
        settle();
      });
  if (tapIfThere("perfecthealth", 800)) {
    settle(answer::yes);
    book.note("perfect health");
  }
  heal(egg);
  feed(egg);
  wash(egg);
  if (lack(egg, eggstat::mood) > 500) {
    toRoom("nursery");
    tickle([&] { return lack(egg, eggstat::mood) <= 0; });
  }
  if (room(egg, eggstat::mood) > 600 && coinsAt(*APP->session.house) > 8000 && luck.chance(.1)) read();
  if (coinsAt(*APP->session.house) > 8000 && std::exchange(wantsToShop, false)) dress();
  if (complaintsOf(egg).empty() && std::exchange(wantsToPlay, false)) playSomething();
  const bool tired = lack(egg, eggstat::energy) > .6 * egg.spec(eggstat::energy).base;
  if (tired || (now.last && lack(egg, eggstat::energy) > 1000)) rockToSleep(egg);
}

void errands::toRoom(const std::string& name) {
  const bool game = name == "pattyegg" || name == "razizuvizav" || name == "eggbalance";
  until(
      "the " + name, [&] { return look("care.room") == name; },
      [&] {
        settle();
        if (look("care.menu") != "open") backKey();
        if (game) tapIfThere("minigames", 600);
        tapIfThere(name, 1300);
      },
      6);
  if (!game) settle();
}

/// Buys it if the house has none, and carries it out of the drawer.
bool errands::pickUp(const ItemDef& item, const std::string& tab) {
  until(
      "the drawer", [&] { return careScreen().inv->isopen && careScreen().inv->tile(item.id); },
      [&] {
        settle();
        tap("tab_" + tab, 600);
      },
      6);
  scrollTo(item.id, 50, 590);
  if (!APP->session.house->hasItem(item.id)) {
    tap(item.id, 600);
    if (!tapIfThere("coin", 800)) {
      settle();
      return false;
    }
    settle();
    scrollTo(item.id, 50, 590);
  }
  const point tile = placeOf(item.id).value();
  stage::fingers::press(0, tile);
  hand::wait(700);
  hand::slide(tile, aboveEgg, 200);
  return true;
}

void errands::heal(modelEgg& egg) {
  for (int dose = 0; dose < 3 && egg.hp < .6 * egg.bodydata().maxhp; ++dose) {
    const auto cures =
        choice("medicine", [&](auto& m) { return m.hp > 0 && m.cost < coinsAt(*APP->session.house) / 2; });
    if (cures.empty()) return;
    toRoom("nursery");
    const double before = egg.hp;
    if (!pickUp(*anyOf(cures), "medicine")) return;
    hand::slide(aboveEgg, {480, careScreen().actor->getMouthY() - 20}, 300);
    hand::lift();
    hand::wait(3000);
    if (egg.hp > before) book.note("medicine");
  }
}

void errands::feed(modelEgg& egg) {
  for (int bites = 0; bites < 12 && lack(egg, eggstat::food) > 100; ++bites) {
    const double fits = room(egg, eggstat::food), wanted = std::min(lack(egg, eggstat::food), 900.);
    auto menu = choice(
        "food", [&](auto& f) { return f.food <= fits && (f.food >= wanted || APP->session.house->hasItem(f.id)); });
    if (menu.empty()) menu = choice("food", [&](auto& f) { return f.food <= fits; });
    if (menu.empty()) return book.note("no coins for food");
    toRoom("nursery");
    within(5000, [] { return careScreen().actor->canEat(); });
    if (!pickUp(*anyOf(menu), "food")) return;
    for (int degrees = 20; degrees <= 800; degrees += 20) {
      const double angle = degrees * std::numbers::pi / 180;
      stage::fingers::moveTo(0, {480 + 235 * std::sin(angle), 364 - 235 * std::cos(angle)});
      hand::frames(1);
    }
    stage::fingers::moveTo(0, {480, careScreen().actor->getMouthY() - 20});
    hand::frames(2);
    hand::lift();
    hand::wait(1000);
  }
}

void errands::wash(modelEgg& egg) {
  if (!egg.spec(eggstat::clean).has()) return;
  const StatSpec& spec = egg.spec(eggstat::clean);
  const auto dirty = [&](int zone, double below) { return egg.stat(cleanZone(zone)) < below; };
  if (std::ranges::none_of(std::array{1, 2, 3, 4}, [&](int zone) { return dirty(zone, spec.base - 300); })) return;
  const auto soaps = choice("hygene", [](auto& s) { return s.cost < 700 || APP->session.house->hasItem(s.id); });
  if (soaps.empty()) return book.note("no coins for soap");
  toRoom("bathroom");
  if (!pickUp(*anyOf(soaps), "hygene")) return;
  const double clean = (spec.base + comfortRange(spec).high) / 2;
  constexpr std::array<point, 4> zones{{{480, 260}, {365, 410}, {595, 410}, {480, 550}}};
  point at = aboveEgg;
  for (int zone = 1; zone <= 4; ++zone)
    for (int stroke = 0; stroke < 200 && dirty(zone, clean); ++stroke) {
      const double side = stroke % 2 ? 33 : -33;
      const point to = zones[zone - 1] + (zone == 1 || zone == 4 ? point{side, 0} : point{0, side});
      hand::slide(std::exchange(at, to), to, stroke ? 100 : 400);
    }
  hand::lift();
  hand::wait(500);
}

/// For a minute at most, near the spot that makes it laugh, and more gently once it does.
void errands::tickle(const std::function<bool()>& enough) {
  const auto game = std::dynamic_pointer_cast<mgTickle2>(careScreen().ticklemg);
  if (!game) return;
  for (int second = 0; second < 60 && !enough(); ++second) {
    settle();
    const point at =
        (game->playing() ? game->spot.centre : point{480, 400}) + point{luck.between(-25, 25), luck.between(-25, 25)};
    stage::fingers::press(0, at);
    for (int frame = 0; frame < stage::framesPerSecond; ++frame) {
      if (game->tickles < .8 * game->tickleMax) stage::fingers::moveTo(0, at + point{40 * std::sin(frame + 1), 0});
      hand::frames(1);
    }
    hand::lift();
  }
  hand::wait(500);
  if (!APP->session.user->wyndholm.userName.empty() && tapIfThere("tickleGift", 1500)) book.first("tickle gift");
  settle();
}

void errands::read() {
  const auto books = choice("books", [](auto& b) { return b.cost < coinsAt(*APP->session.house) / 10; });
  if (books.empty()) return;
  toRoom("nursery");
  if (!pickUp(*anyOf(books), "books")) return;
  hand::slide(aboveEgg, {480, 380}, 200);
  hand::lift();
  hand::wait(600);
  for (int page = 0; page < 15 && sees("book") && room(*APP->session.egg, eggstat::mood) > 100; ++page) {
    stage::fingers::press(0, {740, 540});
    hand::slide({740, 540}, {480, 320}, 200);
    hand::slide({480, 320}, {230, 500}, 200);
    hand::lift();
    hand::wait(500);
  }
  waitFor("the book to close", [] { return !sees("book"); });
}

/// What is bought in the wardrobe is put on at once.
void errands::dress() {
  toRoom("wardrobe");
  tap(anyOf<std::string>({"tab_hat", "tab_hair", "tab_onsie", "tab_eye"}), 600);
  things wishes;
  for (auto& item : itemRows("clothes"))
    if (const auto at = placeOf(item->id);
        at && at->x < 250 && at->y < 600 && item->cost < coinsAt(*APP->session.house) / 8)
      wishes.push_back(item);
  if (!wishes.empty()) {
    tap(anyOf(wishes)->id, 600);
    if (tapIfThere("coin", 800)) book.first("clothes");
    settle();
    tapIfThere("done");
  }
  toRoom("nursery");
}

void errands::rockToSleep(modelEgg& egg) {
  toRoom("bedroom");
  double side = 30;
  until(
      "sleep", [&] { return egg.status == eggstate::sleeping; },
      [&] {
        settle();
        stage::tilt::lean(side = -side);
        hand::wait(600);
      },
      60);
  stage::tilt::lean(0);
  hand::wait(500);
  if (luck.chance(.1 * habits.plays) && within(3000, [] { return sees("dream"); })) dream();
}
