/*
 * Steers one visit: past the title and the tutorial, from house to house, to the badges and the
 * train, and back to the street. A step is mostly an until() that looks at the screen, acts and
 * looks again, so it can begin on whatever screen the step before left. The steps share the
 * session in APP, which tells the open house and egg, and luck, from which the choices are drawn.
 * Eggs are seen to before new ones are bought.
 */
#include "errands.h"
#include "../player/followhand.h"
#include "app/app.h"
#include "badges/addonachievementtracker.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "diary.h"
#include "places/house/basketring.h"
#include "screens/adoption/adoption.h"
#include "seasons/hauntingevents.h"

using stage::point;

namespace {

constexpr int forFood = 1500, dearestBasket = 3000;

// 11 heads and 13 tails have no common divisor, so the first 143 numbers give 143 different pairs:
// 12 is Mi with belle. 143 begins again and becomes Bo1.
std::string nameNumber(int n) {
  constexpr std::array heads{"Bo", "Mi", "Lu", "Pip", "Zé", "Jö", "Tam", "Fen", "Oda", "Kiki", "Nu"};
  constexpr std::array tails{"", "la", "bert", "ny", "mo", "sa", "kin", "dora", "lo", "ppy", "rik", "na", "belle"};
  return std::string(heads[n % heads.size()]) + tails[n % tails.size()] + (n < 143 ? "" : std::to_string(n / 143));
}

bool hasGift(const Yard& yard) {
  return std::ranges::any_of(yard.critters, [](auto& c) { return !c->rewarded || c->hasreward.value_or(false); });
}

void tapShellOpen() {
  until(
      "the shell to crack", [] { return !inView("vHatchEgg") || !look("dialogs").empty(); },
      [] {
        if (!look("popup").is_null()) tapIfThere("ok");
        for (const point spot : {point{450, 200}, {350, 380}, {420, 510}, {590, 470}, {560, 320}}) hand::tap(spot);
        hand::wait(1500);
      });
}

}  // namespace

std::shared_ptr<modelHouse> houseAt(lot where) {
  return APP->manager->home.houseOfType(where == castle ? "enchanted" : where == haunted ? "haunted" : "standard");
}

std::int64_t coinsAt(const modelHouse& house) { return house.coins + APP->session.user->coins; }

void errands::run() {
  passTitle();
  if (APP->session.user->sess("tutAll") != "done") learn();
  // Both wishes are settled before the first house. The second is drawn only in the day's last
  // visit, since && skips the chance otherwise.
  wantsToPlay = luck.chance(habits.plays);
  wantsToShop = now.last && luck.chance(.5);
  keepHouse(cottage);
  if (now.day >= 2) keepHouse(castle);
  if (now.day >= 3 &&
      (now.last || !houseAt(haunted)->eggs.empty() || HauntingEvents::isHauntingEventActive(*houseAt(haunted))))
    keepHouse(haunted);
  if (now.last && now.day >= 2) travel();
  collectBadges();
  toStreet(cottage);
}

// Finding the way

void errands::passTitle() {
  hand::wait(1000);
  until(
      "the way past the title", [] { return !inView("vTitle"); },
      [] {
        if (!tapIfThere("ok") && !tapIfThere("next")) tapIfThere("play");
        hand::wait(1500);
      });
}

void errands::learn() {
  until(
      "the end of the tutorial", [] { return APP->session.user->sess("tutAll") == "done"; },
      [] {
        hand::wait(600);
        if (inView("vHatchEgg")) tapShellOpen();
        if (sees("name")) write("Tutti");
        if (!tapIfThere("ok") && !tapIfThere("next")) followHand();
      },
      400);
  book.note("tutorial");
}

void errands::toStreet(lot where) {
  until(
      "the neighbourhood",
      [] {
        settle();
        return inView("vNhood") && !APP->session.visiting;
      },
      [] { leaveScreen(); });
  until(
      "the wheel to turn",
      [&] {
        settle();
        return look("nhood.slot") == where && look("nhood.moving") == false;
      },
      [&] {
        // From lot 1 to lot 3 the way is -320, so the finger goes from x 800 to 160. At the right
        // lot the step only waits for the wheel to stop.
        if (look("nhood.slot") != where) {
          const double way = look("nhood.slot") < where ? -320 : 320;
          hand::drag({480 - way, 30}, {480 + way, 30}, 500, 300);
        }
        hand::wait(1200);
      });
}

// The houses share their views, so the session's house must match as well. From an egg's screen in
// the same house, vHouse is reached by leaving that screen; otherwise the way leads over the
// street, for the cottage by building2 or gate2.
void errands::enter(lot where, const std::string& view) {
  const auto here = [&] { return APP->session.house == houseAt(where); };
  until(
      view,
      [&] {
        settle();
        return inView(view) && here();
      },
      [&] {
        if (inView("vGame") && here() && view == "vHouse") return leaveScreen();
        toStreet(where);
        tap((view == "vHouse" ? "building" : "gate") + std::to_string(where), 1500);
      });
}

void errands::tapBasket(lot where, int basket) {
  // Worked out anew at each call from the house's rot, so it follows the ring while the finger
  // turns it.
  const auto stand = [&] { return basketRing(houseAt(where)->housetype, houseAt(where)->rot).of(basket); };
  const auto inFront = [&] { return std::abs(stand().sx) < .12 && stand().sy > 0; };
  until(
      "the ring to turn",
      [&] {
        enter(where, "vHouse");
        return inFront();
      },
      [&] {
        const double step = stand().sx > 0 ? -30 : 30;
        // With the basket right of the middle the step is -30: the finger starts at x 840 and
        // comes to 60 at most in its 26 moves. A ring that is not in front after the lifting is
        // turned again by until().
        point finger{480 - 12 * step, 150};
        stage::fingers::press(0, finger);
        for (int i = 0; i < 26 && !inFront(); ++i) {
          stage::fingers::moveTo(0, finger = finger + point{step, 0});
          hand::frames(1);
        }
        hand::wait(400);
        hand::lift();
      });
  tap("basket" + std::to_string(basket), 1000);
}

// A house

void errands::keepHouse(lot where) {
  for (auto& egg : houseAt(where)->getEggs()) lookIn(where, egg);
  if (where == haunted) meetGhosts();
  collectGifts(where);
  fillBaskets(where);
}

void errands::lookIn(lot where, const std::shared_ptr<modelEgg>& egg) {
  // Asked again after each stage, because an egg can leave the house while it is opened or
  // mourned.
  const auto gone = [&] { return std::ranges::count(houseAt(where)->eggs, egg->_id) == 0; };
  until(
      egg->name, [&] { return gone() || inView("vResurrect") || (inView("vGame") && APP->session.egg == egg); },
      [&] { tapBasket(where, egg->slot); }, 4);
  if (gone()) return;
  if (egg->isDead()) mourn();
  if (gone()) return;
  settle();
  if (egg->hatchTime() > stage::clock::wallExact()) return care(*egg);
  enter(where, "vHouse");
  hatch();
}

void errands::mourn() {
  // Held from before the farewell, so that the note is about this egg whatever the session holds
  // afterwards.
  const auto egg = APP->session.egg;
  until(
      "the end of the farewell", [] { return inView("vHouse") || (inView("vGame") && !APP->session.egg->isDead()); },
      [] {
        hand::wait(1000);
        if (!tapIfThere("ok")) tapIfThere("next");
      },
      60);
  book.note((egg->isDead() ? "lost " : "revived ") + egg->eggtype);
}

void errands::hatch() {
  until(
      "the hatching", [] { return inView("vHatchEgg"); },
      [] {
        settle();
        tap("hatch", 1500);
      },
      4);
  tapShellOpen();
  until(
      "the backyard", [] { return inView("vBackyard"); },
      [] {
        hand::wait(1000);
        tapIfThere("next");
      });
  hand::wait(2500);
  if (tapIfThere("release", 1500)) book.note("zoo");
  settle();
}

/// The phantom is adopted; of the ghosts, one may come back.
void errands::meetGhosts() {
  enter(haunted, "vHouse");
  hand::wait(1000);
  const nlohmann::json guests = look("ring.guests");
  for (int basket = 1; basket <= modelHouse::basketMax; ++basket) {
    const std::string guest = guests.at(basket - 1);
    if (guest == "phantom") {
      book.note("haunting");
      adopt(haunted, basket, "phantom");
    } else if (guest.starts_with("ghost:")) {
      tapBasket(haunted, basket);
      // Decided before the tap changes the house. A phantom just adopted is an egg in it, so a
      // ghost in a later basket is buried.
      const bool revives = houseAt(haunted)->eggs.empty();
      tap(revives ? "revive" : "bury", 2000);
      book.note(revives ? "ghost revived" : "ghost buried");
      if (revives) care(*APP->session.egg);
      return;
    }
  }
}

void errands::fillBaskets(lot where) {
  const auto house = houseAt(where);
  // Lots count from 1, the habit's list from 0. A habit of 0 still opens one place, but the check
  // on the diary below lets only a new type into it.
  const int most = std::max(1, habits.eggs.at(where - 1));
  if (house->eggs.empty()) enter(where, "vHouse");
  for (const int basket : {2, 1, 3, 4, 5, 6}) {
    const int free = most - static_cast<int>(house->eggs.size());
    if (free <= 0 || house->getEggInBasket(basket)) continue;
    const std::string type = wantedEgg(where, free);
    if (type.empty() || (habits.eggs.at(where - 1) == 0 && book.knows("egg " + type))) return;
    if (!std::ranges::count(house->baskets, basket)) {
      // For a basket not yet owned, an egg of 400 needs 4900 coins: 400, 3000 for the basket and
      // 1500 left for food.
      if (coinsAt(*house) < singleOffer(type).cost + dearestBasket + forFood) return;
      tapBasket(where, basket);
      tap("coin", 1000);
    }
    adopt(where, basket, type);
  }
}

/// The cheapest type that is new. While saving up for it, all baskets but one get cheap eggs.
std::string errands::wantedEgg(lot where, int freeBaskets) {
  const auto house = houseAt(where);
  // An empty house may spend everything, as it has no egg to feed.
  const auto spare = coinsAt(*house) - (house->eggs.empty() ? 0 : forFood);
  auto offers = adoptionList();
  std::erase_if(offers, [&](auto& o) { return o.awaitsTrophy || o.cost > spare; });
  std::ranges::stable_sort(offers, {}, &eggOffer::cost);
  for (auto& o : offers)
    if (!book.knows("egg " + o.eggtype)) return o.eggtype;
  // With one place left and an egg in the house, nothing is bought three times out of four, and
  // the coins add up.
  if (offers.empty() || (freeBaskets == 1 && !house->eggs.empty() && luck.chance(.75))) return "";
  // Never below the cheapest offer, so anyOf() cannot meet an empty list. With 6000 to spare and
  // prices of 300, 900 and 1500 the limit is 1000, and the choice lies between the first two.
  const auto modest = std::max<std::int64_t>(offers.front().cost, spare / 6);
  std::erase_if(offers, [&](auto& o) { return o.cost > modest; });
  return anyOf(offers).eggtype;
}

void errands::adopt(lot where, int basket, const std::string& type) {
  until(
      "the adoption", [] { return inView("vAdoption"); },
      [&] {
        tapBasket(where, basket);
        if (tapIfThere("coin", 1000)) return;
      },
      4);
  hand::wait(1000);
  settle();
  const auto offers = adoptionList();
  // Gives the place in offers, or end() for null and for an unknown type. The finger drags left,
  // from x 490 to 270, when the shown type stands before the wanted one or has no place at all.
  const auto rank = [&](const nlohmann::json& t) {
    return std::ranges::find(offers, t.is_string() ? t.get<std::string>() : "", &eggOffer::eggtype);
  };
  until(
      "the " + type + " egg", [&] { return look("carousel") == type || sees("adopt"); },
      [&] {
        const bool onward = rank(look("carousel")) == offers.end() || rank(look("carousel")) < rank(type);
        hand::drag({490, 400}, {onward ? 270. : 710., 400}, 400, 200);
        hand::wait(700);
      },
      60);
  if (!sees("adopt")) tap("egg_" + type, 800);
  tap("adopt", 600);
  write(nameNumber(APP->session.user->totaleggs));
  tap("next", 1500);
  waitFor("the new egg", [] { return inView("vGame"); });
  book.first("egg " + type);
  care(*APP->session.egg);
}

// The backyard

void errands::collectGifts(lot where) {
  const auto house = houseAt(where);
  for (int n = 1; n <= house->getNumYards(); ++n) {
    const Yard& yard = *house->getBackyard(n);
    const bool newcomer = std::ranges::any_of(yard.critters, [](auto& c) { return !c->rewarded; });
    // Newcomers are greeted in any visit, the gifts of the others fetched only in the day's first.
    if (!newcomer && !(now.first && hasGift(yard))) continue;
    until(
        "yard " + std::to_string(n),
        [&] {
          enter(where, "vBackyard");
          return look("yard.number") == n;
        },
        [&] { tap(look("yard.number") < n ? "yardRight" : "yardLeft", 1200); });
    hand::wait(1000);
    until(
        "the gifts",
        [] {
          settle();
          return look("yard.gifts").empty();
        },
        [] {
          // The first entry is taken each time until the list is empty. The default of 20 tries is
          // also the limit of taps for one yard.
          const std::string name = look("yard.gifts").at(0);
          if (!tapIfThere("gift_" + name, 700)) tap("critter_" + name, 700);
        });
  }
}

void errands::collectBadges() {
  // Gives the first badge whose reward waits, or an empty string. It is asked anew at each step,
  // so the loop goes on to the next badge once one is collected.
  const auto waiting = [] {
    for (auto& [badge, tasks] : AchievementData::badges())
      if (APP->achievements->isBadgeWaitingForRewardCollection(badge)) return badge;
    return std::string();
  };
  if (waiting().empty()) return;
  enter(cottage, "vBackyard");
  tap("tabBadges", 1000);
  until(
      "the badges' rewards", [&] { return waiting().empty(); },
      [&] {
        scrollTo(waiting(), 150, 560);
        tap(waiting(), 5000);
        settle();
      },
      40);
  hand::tap({200, 300});  // beside the panel
  hand::wait(600);
}
