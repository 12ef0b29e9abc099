/*
 * Decides whether one hint rule may run for an event. `passes` holds the rule's conditions against
 * the event, the session, the current view and the open popup, and gives up at the first that
 * fails. The helpers above it treat an empty list or an unset optional as no restriction. What a
 * rule has asked for and found is copied into `trigger` on the way.
 */
#include "tutorial/hints/tutorialhandler.h"
#include "app/store.h"
#include "app/tutorialguide.h"
#include "app/wheelorder.h"
#include "care/roombase.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/localizer.h"
#include "seasons/holidays.h"
#include "ui/popup.h"

namespace {

using names = tutorialHandler::names;

template <class T, class F>
bool anyFits(const std::vector<T>& listed, F fits) {
  return listed.empty() || std::ranges::any_of(listed, fits);
}

/// What is not known fits no entry.
bool lists(const names& listed, const std::string& name) {
  // An empty list passes even when the name is unknown; a filled one never does then.
  return anyFits(listed, [&](auto& entry) { return !name.empty() && entry == name; });
}

bool is(std::optional<bool> wanted, bool so) { return !wanted || *wanted == so; }

bool isOnScreen(const std::string& title) {
  const auto open = getActivePopup();
  // "none" fits only while no popup is open, and without a popup no other title fits.
  if (!open || title == "none") return !open && title == "none";
  return !open->title.empty() && (open->title == title || (localizer().has(title) && open->title == L(title)));
}

/// The dream has no hints.
std::string minigameRoom() { return traitsOf(APP->session.room).needsFitEgg ? APP->session.room : ""; }

bool hasFinished(const tutorialHandler::finishedRuns& wanted) {
  // The counter starts at 1, so a stored 3 means two finished runs.
  const int runs = hintCounter(wanted.event) - 1;
  return wanted.count ? runs == *wanted.count : runs > 0;
}

}  // namespace

int hintCounter(const std::string& rule) { return getLSItem(rule, 1); }

int houseviewSlot(const std::string& name) {
  using namespace wheelOrder;
  // Several names may share a slot: "standard" and "mushroom" cannot be told apart here.
  static const std::map<std::string, int> slots{{"enchanted", castle}, {"standard", standard}, {"mushroom", standard},
                                                {"haunted", haunted},  {"station", station},   {"wyndholm", station}};
  return slots.contains(name) ? slots.at(name) : 0;
}

bool tutorialHandler::passes(const hintEvent& e, hintEvent& trigger) const {
  const runSession& now = APP->session;
  // The view an event brings goes before the current one.
  const auto screen = e.view ? e.view : APP->currentView;
  const auto onTop = [&](auto& slot) { return houseviewSlot(slot) == now.houseidx; };
  const auto touched = [&](auto& find) {
    const auto it = find();
    return e.at && it && !it->destroyed() && it->contentBounds().contains(*e.at);
  };

  if (!lists(view, screen ? screen->name : "") || !anyFits(popup, isOnScreen) || !lists(room, now.room)) return false;
  if (!lists(eggtype, now.egg ? now.egg->eggtype : "") || !lists(housetype, now.house ? now.house->housetype : ""))
    return false;
  if (!anyFits(houseview, onTop) || !lists(item, e.item.value_or(""))) return false;
  // Noted before the later conditions are tried, so `trigger` counts only when the result is true.
  if (!item.empty()) trigger.item = e.item;
  if (!lists(minigame, minigameRoom()) || !is(tutorial, inFirstPlay()) || !is(wyndholm, now.visiting)) return false;
  if (!anyFits(holiday, isHolidayEventActive) || !anyFits(completedEvent, hasFinished) || !anyFits(object, touched))
    return false;
  if (!object.empty()) trigger.at = e.at;
  // Compared with the counter itself: a `count` of 1 fits until the first run has finished,
  // whereas `finishedRuns` counts from 0.
  return anyFits(count, [this](int n) { return n == hintCounter(name); });
}
