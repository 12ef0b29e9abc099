/*
 * Works out the motion that the current lesson step asks for and plays it with one finger. The
 * wayOn without arguments picks the screen by its type and hands over to an overload, which builds
 * a gesture from where things are shown at that moment; an empty gesture means that nothing is to
 * be done now. followHand plays the points, one a frame. Nothing is remembered between calls, so a
 * step of several motions needs followHand again and again.
 */
#include "followhand.h"
#include <numbers>
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "gesture.h"
#include "hand.h"
#include "items/inventory.h"
#include "places/house/housebasket.h"
#include "places/house/vhouse.h"
#include "places/nhood/vnhood.h"
#include "places/yard/vbackyard.h"
#include "places/yard/yardgift.h"
#include "places/yard/yardscene.h"
#include "screens/adoption/vadoption.h"
#include "ui/addondialog.h"
#include "ui/popup.h"

namespace {

// The care screen

constexpr double holdTime = 700;

gesture turnPage() { return gesture({740, 540}).to({650, 380}).to({480, 320}).to({310, 380}).to({230, 500}); }

point belly(const tumbkinactor& egg) { return {egg.x, egg.y - 240}; }

gesture tickle(const tumbkinactor& egg) {
  gesture g(belly(egg));
  for (int round = 0; round < 2; ++round)
    for (const point corner : {point{-70, -70}, {80, -30}, {-100, 20}, {100, 70}, {-90, 110}, {60, 10}})
      g.to(belly(egg) + corner, 500);
  return g;
}

void feed(gesture& g, const tumbkinactor& egg) {
  const point middle{egg.x, egg.y - 250};
  g.to(middle + point{0, -225});
  // Two and a quarter turns: 0 degrees is the point at y - 225 where the finger has just arrived,
  // and the last angle, 810, ends at x + 225, from where it goes on to the mouth.
  for (int degrees = 15; degrees <= 2 * 360 + 90; degrees += 15) {
    const double angle = degrees * std::numbers::pi / 180;
    g.to(middle + point{std::sin(angle), -std::cos(angle)} * 225, 900);
  }
  g.to({egg.x, egg.getMouthY() - 10}).rest(200);
}

void scrub(gesture& g, const tumbkinactor& egg) {
  g.to(belly(egg) + point{60, 0});
  for (int zone = 1; zone <= 4; ++zone) {
    const auto mark = egg.getDirt(zone);
    // A zone without a mark, or with one of another kind, is passed over; with no dirt at all the
    // item is only carried to the belly.
    if (!mark || mark->kind != "dirt") continue;
    const point spot = egg.bodyui->toContent({mark->x, mark->y});
    for (int stroke = 0; stroke < 8; ++stroke) g.to(spot + point{stroke % 2 ? 40. : -40., 0});
  }
}

void handOver(gesture& g, const tumbkinactor& egg) { g.to(belly(egg) + point{60, 0}).rest(200); }

gesture swing(const tumbkinactor& egg, int times, double pause) {
  gesture g(belly(egg));
  for (int i = 0; i < times; ++i) g.to(belly(egg) + point{i % 2 ? -120. : 120., 0}).rest(pause);
  return g;
}

// One call does one stage: a closed drawer gets a tap on its tab, one that is still moving gets
// nothing, and in an open one the item is held for 700 ms and then moved by `use`. An item that is
// not shown gives an empty gesture, which rest and to leave empty.
gesture fromDrawer(const vGame& care, const std::string& tab, const std::string& item,
                   void (&use)(gesture&, const tumbkinactor&)) {
  if (!care.inv->isopen) return gesture::on(*care.inv->ui, "tab_" + tab);
  if (care.inv->state != statechange::open) return {};
  gesture g = gesture::on(*care.inv->ui, item).rest(holdTime);
  use(g, *care.actor);
  return g;
}

// While the nav is closed the finger only holds, for 800 ms; the door is tapped by a later call,
// once isOpen is true.
gesture throughDoor(const vGame& care, const std::string& door) {
  if (!care.nav || !care.nav->enabled()) return {};
  return care.nav->isOpen() ? gesture::on(*care.nav->ui, door) : gesture({AS::w15, AS::h50}).rest(holdTime + 100);
}

gesture wayOn(const vGame& care, const std::string& step) {
  const tumbkinactor& figure = *care.actor;
  if (step == "tickle1") return tickle(figure);
  // A popup gets this far only while its scrim is hidden, because wayOn() gives up on a covered
  // screen before it looks at the step.
  if (step == "tickle2" && getActivePopup()) return gesture::on(*getActivePopup(), "next");
  if (step == "feed1") return fromDrawer(care, "food", B.tutFoodId, feed);
  if (step == "navStart") return throughDoor(care, "bathroom");
  if (step == "bathContinue") return fromDrawer(care, "hygene", B.tutSpongeId, scrub);
  if (step == "bathEnd") return throughDoor(care, "nursery");
  if (step == "readStart") return care.mg ? turnPage() : fromDrawer(care, "books", B.tutBookId, handOver);
  if (step == "readEnd") return throughDoor(care, "bedroom");
  if (step == "sleepStart" && care.egg->status != eggstate::sleeping) return swing(figure, 6, 250);
  if (step == "sleepWake") return swing(figure, 4, 0);
  if (step == "hatchContinue" && care.nav) return gesture::on(*care.nav->ui, "hatch");
  return {};
}

// The places

gesture wayOn(const vNhood& street) {
  const nhoodSlot& slot = *street.slots.at(static_cast<std::size_t>(APP->session.houseidx - 1));
  if (street.disablehouse && slot.gate) return gesture(slot.gate->children().front()->contentBounds().centre());
  return gesture(slot.building->contentBounds().centre());
}

/// A basket that was turned away has to come to the front again.
gesture wayOn(const vHouse& house) {
  if (!house.benabled) return {};
  const houseBasket& wanted = house.basket(2);
  if (std::ranges::none_of(house.baskets, [&](auto& b) { return b->y > wanted.y + 1; }))
    return gesture(wanted.contentBounds().centre());
  // A wanted basket in the left half is pulled to the right, from 150 points left of the middle to
  // 150 right of it; one in the right half goes the other way. The rest at the end keeps the
  // release from being a throw.
  const double way = wanted.x < AS::w50 ? 150 : -150;
  return gesture({AS::w50 - way, AS::h65}).to({AS::w50 + way, AS::h65}, 500).rest(300);
}

gesture wayOn(const vAdoption& adoption) {
  if (!adoption.benabled) return {};
  const gesture adopt = gesture::on(*adoption.ui, "adopt");
  return adopt ? adopt : gesture::on(*adoption.ui, "egg_tutorial");
}

gesture wayOn(const vBackyard& yard, const std::string& step) {
  if (step != "endTutorial") return {};
  for (auto& critter : yard.scene->critters)
    if (const auto gift = critter->gift.lock(); gift && !gift->destroyed() && !yard.scene->switching())
      return gesture(gift->contentBounds().centre());
  return gesture::on(*yard.ui, "yardLeft");
}

/// Around a strip the screen can be touched.
bool screenIsCovered() {
  const auto open = getActivePopup();
  return (open && open->scrim->visible) || !APP->dialogs->dialogs().empty() || APP->loading() || APP->changingView();
}

gesture wayOn() {
  const std::string step = APP && APP->tutorial ? APP->tutorial->step() : "";
  if (step.empty() || screenIsCovered()) return {};
  const qvViewBase* screen = APP->currentView.get();
  if (const auto* v = dynamic_cast<const vGame*>(screen)) return wayOn(*v, step);
  if (const auto* v = dynamic_cast<const vNhood*>(screen)) return wayOn(*v);
  if (const auto* v = dynamic_cast<const vHouse*>(screen)) return wayOn(*v);
  if (const auto* v = dynamic_cast<const vAdoption*>(screen)) return wayOn(*v);
  if (const auto* v = dynamic_cast<const vBackyard*>(screen)) return wayOn(*v, step);
  return {};
}

}  // namespace

bool lessonWaits() { return static_cast<bool>(wayOn()); }

bool followHand(double share) {
  const std::vector<point> way = wayOn().frames();
  // The share is rounded up to whole points: half of nine plays i = 0 to 4, which are five. A
  // share of 0 touches nothing.
  for (std::size_t i = 0; static_cast<double>(i) < share * static_cast<double>(way.size()); ++i) {
    if (i == 0)
      fingers::press(0, way[i]);
    else
      fingers::moveTo(0, way[i]);
    hand::frame();
  }
  // Even without a way this lets a frame pass, so the game moves on between the tries of a caller
  // that repeats.
  hand::lift();
  return !way.empty();
}
