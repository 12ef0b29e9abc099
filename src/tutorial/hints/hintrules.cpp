/*
 * Builds the table of rules that the hint engine runs: which events and conditions start a hint,
 * and which steps its action makes. The bubbles share say(), which lays out the whole life of one
 * bubble from a few numbers. The swipe rules work as a group: two show the finger, two cancel that
 * when the view is left or covered, and one restarts the wait on a touch. The beats come in pairs,
 * where a second rule stops what the first has started. Actions run long after the table is built,
 * so they capture what they need by value.
 */
#include "tutorial/hints/hintrules.h"
#include "app/app.h"
#include "app/events.h"
#include "data/events/records.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "places/house/haunting.h"
#include "places/house/vhouse.h"
#include "places/nhood/vnhood.h"
#include "screens/shelfmenu.h"
#include "tutorial/hints/tutorialactions.h"
#include "tutorial/hints/tutorialobjects.h"
#include "ui/popup.h"

namespace {

using action = decltype(tutorialHandler::action);
using table = std::vector<tutorialHandler>;

// Speech bubbles

struct saying {
  std::string title, body;
  tutorialactions::spot position;
  point offset;
  bool flipped = false, mirrored = false;  // else its tail points to the lower right
  // Seconds from the start of the run. uprightAt has to come after the fade that begins at hideAt
  // and takes .3 s, here 3 + .3 = 3.3 before 3.5, or the bubble would be seen turning over.
  double hideAt = 3, uprightAt = 3.5;
};

void say(tutorialactions& act, const saying& s) {
  const auto bubble = act.objects().infoBubble;
  // Each call turns the bubble over, so a second one with the same flags undoes the first. The
  // bubble is shared, and the next hint expects to find it upright.
  const auto turn = [&](double delay) {
    if (s.flipped) act.flip({.object = bubble, .delay = delay});
    if (s.mirrored) act.mirror({.object = bubble, .delay = delay});
  };
  turn(0);
  act.setSequence(bubble, "maximized");
  act.setText(bubble, s.title, s.body);
  act.show({.object = bubble, .position = s.position, .offset = s.offset});
  act.hide({.object = bubble, .delay = s.hideAt});
  turn(s.uprightAt);
}

void pointAtShelf(tutorialactions& act, qvViewBase* view) {
  const auto* house = dynamic_cast<vHouse*>(view);
  // Returning without a step ends the run at once; nothing is shown.
  if (!house || !house->shelf) return;
  say(act, {.body = L("DEFAULT_HOUSE_INFOBUBBLE"),
            .position = {.of = house->shelf->button},
            .offset = {200, 90},
            .flipped = true,
            .mirrored = true});
}

action pointAtCoins(const std::string& title, const std::string& body) {
  return [title, body](tutorialactions& act, qvViewBase*) {
    // This happens as soon as the action starts, before the timers that bring in the bubble.
    APP->coind->showHouse();
    say(act, {.title = title,
              .body = body,
              .position = {.x = AS::screen().right - 330, .y = AS::screen().top + 165},
              .flipped = true,
              .hideAt = 1.6,
              .uprightAt = 2});
  };
}

// Mirrored only, so the tail points to the lower left, from a bubble near the upper left corner of
// the screen.
void pointAtDrawer(tutorialactions& act, qvViewBase*) {
  say(act, {.title = L("INFOBUBBLE_FULLY_STOCKED"),
            .position = {.x = AS::screen().left + 235, .y = AS::screen().top + 100},
            .mirrored = true});
}

void pointAtGhost(tutorialactions& act, qvViewBase* view) {
  const auto* house = dynamic_cast<vHouse*>(view);
  const auto ghost = house && house->visitors ? house->visitors->ghost : nullptr;
  if (!ghost || ghost->destroyed()) return;
  // Puts the bubble on the side with more room. A ghost 300 from the left edge gets it at 300 +
  // 160 = 460, mirrored so that the tail points back to the left; one at 400 gets it at 240 with
  // the usual tail. The side is settled now, the ghost's place when the bubble appears.
  const bool atLeft = ghost->contentBounds().centre().x < AS::screen().left + 340;
  say(act, {.title = L("INFOBUBBLE_HAUNTED_GHOST"),
            .position = {.of = ghost},
            .offset = {atLeft ? 160. : -160., -130},
            .mirrored = atLeft});
}

tutorialHandler onceAtHome(tutorialHandler h) {
  h.wyndholm = false;
  // A count also makes the engine save soon after the run, so that the hint is not forgotten
  // between sessions.
  h.count = {1};
  h.speaks = true;
  return h;
}

tutorialHandler onFirstEntering(const std::string& name, const std::string& view, const std::string& house, action a) {
  return onceAtHome({.name = name, .event = {on<evtViewOpened>()}, .view = {view}, .housetype = {house}, .action = a});
}

table bubbles() {
  // One action serves both houses, but the two rules have their own names and so are counted
  // apart. These texts are looked up when the table is built, those of the shelf, the drawer and
  // the ghost when their actions run.
  const action coinCount = pointAtCoins(L("INFOBUBBLE_COIN_COUNT_TITLE"), L("INFOBUBBLE_COIN_COUNT_BODY"));
  return {{.name = "DefaultHouseShelfBubble",
           .event = {on<evtPopupClosed>()},
           .view = {"vHouse"},
           .popup = {"DEFAULT_HOUSE_POPUP_TITLE"},
           .speaks = true,
           .action = pointAtShelf},
          onFirstEntering("CastleMillionCoinsBubble", "vHouse", "enchanted", coinCount),
          onceAtHome({.name = "CastleCoinRewardsBubble",
                      .event = {on<evtCoinsEarned>()},
                      .housetype = {"enchanted"},
                      .completedEvent = {{"CastleMillionCoinsBubble", 1}},
                      .action = pointAtCoins(L("INFOBUBBLE_CASTLE_COIN_REWARDS_TITLE"),
                                             L("INFOBUBBLE_CASTLE_COIN_REWARDS_BODY"))}),
          onFirstEntering("CastleFullyStockedBubble", "vGame", "enchanted", pointAtDrawer),
          onceAtHome({.name = "HauntedGhostBubble",
                      .event = {on<evtGhostInHouse>()},
                      .housetype = {"haunted"},
                      .action = pointAtGhost}),
          onFirstEntering("HauntedMillionCoinsBubble", "vHouse", "haunted", coinCount),
          onFirstEntering("HauntedFullyStockedBubble", "vGame", "haunted", pointAtDrawer)};
}

// The swipe that turns the neighbourhood

const std::string swipeLeft = "NeighborhoodSwipeLeftTutorial", swipeRight = "NeighborhoodSwipeRightTutorial";

// With a wait of 10 the finger fades in from 10 to 10.3, rests until 10.9, crosses until 11.15 and
// then fades out.
void showSwipe(tutorialactions& act, double wait, double from, double to) {
  constexpr double time = .25;
  const auto pointer = act.objects().pointer;
  act.setSequence(pointer, "finger", wait);
  act.show({.object = pointer, .position = {.x = from, .y = AS::h60}, .delay = wait});
  act.move({.object = pointer, .target = {.x = to, .y = AS::h60}, .delay = wait + .9, .time = time});
  act.hide({.object = pointer, .delay = wait + .9 + time});
}

tutorialHandler swipe(const std::string& name, const tutorialHandler::names& slots, double wait, double from,
                      double to) {
  return {.name = name,
          .event = {on<evtViewOpened>(), on<evtPopupClosed>()},
          .view = {"vNhood"},
          .houseview = slots,
          .tutorial = false,
          .action = [=](tutorialactions& act, qvViewBase*) { showSwipe(act, wait, from, to); }};
}

tutorialHandler cancelling(const std::string& name) {
  return {.name = "Cancel" + name,
          .event = {on<evtViewClosed>(), on<evtPopupOpened>(), on<evtHouseViewChanged>()},
          .view = {"vNhood"},
          .tutorial = false,
          .action = [name](tutorialactions& act, qvViewBase*) {
            // Cancelling drops the pending steps but leaves a finger that is already on the
            // screen, so the pointer is hidden separately, without a fade.
            act.cancel(name);
            act.hide({.object = act.objects().pointer, .time = 0});
          }};
}

table swipes() {
  return {swipe(swipeLeft, {"mushroom", "enchanted"}, 10, AS::w90, AS::w35),
          swipe(swipeRight, {"station", "haunted"}, 3, AS::w20, AS::w75),
          cancelling(swipeLeft),
          cancelling(swipeRight),
          {.name = "ResetNeighborhoodSwipeTutorials",
           .event = {on<evtTouch>()},
           .view = {"vNhood"},
           .tutorial = false,
           .action = [](tutorialactions& act, qvViewBase*) {
             // Starts the wait over: a touch 8 seconds after the view has opened moves the left
             // swipe from 10 to 18. A swipe that is not under way is left alone, so a touch never
             // starts one.
             act.reset(swipeLeft);
             act.reset(swipeRight);
             act.hide({.object = act.objects().pointer, .time = 0});
           }}};
}

// The beat of a building: a pulse, and the reset that ends it after one stroke

void addBeat(table& all, const std::string& name, const std::string& slot, const hintTrigger& trigger, double delay) {
  const auto rule = [&](const std::string& prefix, tutorialactions::effects effect, double at) {
    // Slot numbers are taken as starting at 1, the vector at 0. A slot number of 0 would wrap
    // round to a huge index, which the size check in the action turns away.
    const auto index = static_cast<std::size_t>(houseviewSlot(slot) - 1);
    all.push_back({.name = prefix + name,
                   .event = {trigger, on<evtPopupClosed>()},
                   .view = {"vNhood"},
                   .houseview = {slot},
                   .action = [=](tutorialactions& act, qvViewBase* view) {
                     const auto* nhood = dynamic_cast<vNhood*>(view);
                     if (!nhood || index >= nhood->slots.size()) return;
                     act.applyEffect({.effect = effect, .object = nhood->slots[index]->building, .delay = at});
                   }});
  };
  rule("Pulse", tutorialactions::effects::pulse, delay);
  // One stroke of the pulse takes the default .3 s, so a beat that starts at 2.3 is stopped at
  // 2.6. Changing the time of the pulse means changing this distance too.
  rule("ResetPulse", tutorialactions::effects::reset, delay + .3);
}

}  // namespace

std::vector<tutorialHandler> hintRules() {
  table all = bubbles();
  for (auto& rule : swipes()) all.push_back(rule);
  const std::pair<std::string, std::string> buildings[] = {
      {"Mushroom", "mushroom"}, {"Enchanted", "enchanted"}, {"Haunted", "haunted"}, {"Station", "station"}};
  for (auto& [name, slot] : buildings) {
    // The station's beat waits until 11.3 when the view opens, while its swipe, which waits 3
    // seconds, is over long before. After a turn of the neighbourhood all four buildings wait 2.3.
    addBeat(all, name, slot, on<evtViewOpened>(), slot == "station" ? 11.3 : 2.3);
    // The suffix keeps the names apart, because runs are counted, cancelled and reset by name.
    addBeat(all, name + "ViewChange", slot, on<evtHouseViewChanged>(), 2.3);
  }
  return all;
}
