// One rule of the hints: on which events it is tried, what must hold then, and what it shows.
#pragma once
#include <optional>
#include <string>
#include <vector>
#include "framework/view.h"

class tutorialactions;

/// A touch has begun, anywhere.
struct evtTouch {
  double x = 0, y = 0;
};
/// A run of the rule with this name has come to its end.
struct evtHintFinished {
  std::string name;
};

/// What the rules want to know of an event, as far as it tells.
struct hintEvent {
  std::shared_ptr<qvViewBase> view;
  std::optional<std::string> item;
  std::optional<point> at;
};

/// Makes `listener` hear one kind of event.
using hintTrigger = std::function<void(life& listener, std::function<void(const hintEvent&)> heard)>;

template <class E>
hintTrigger on() {
  return [](life& listener, std::function<void(const hintEvent&)> heard) {
    listener.hear<E>([heard]([[maybe_unused]] const E& e) {
      hintEvent told;
      if constexpr (requires { e.view; }) told.view = e.view;
      if constexpr (requires { e.item.id; }) told.item = e.item.id;
      if constexpr (requires { e.item->id(); }) told.item = e.item->id();
      if constexpr (requires { e.x + e.y; }) told.at = point{e.x, e.y};
      heard(told);
    });
  };
}

/// Fires when a run of that rule has finished.
inline hintTrigger following(const std::string& rule) {
  return [rule](life& listener, std::function<void(const hintEvent&)> heard) {
    listener.hear<evtHintFinished>([rule, heard](const evtHintFinished& e) {
      if (e.name == rule) heard({});
    });
  };
}

/// A condition that is left out holds; of a list, one entry has to fit.
struct tutorialHandler {
  using names = std::vector<std::string>;
  struct finishedRuns {
    std::string event;         // the name of a rule
    std::optional<int> count;  // else at least one
  };

  std::string name;  // also the key of its counter in the session store: 1 and the runs that have finished
  std::vector<hintTrigger> event;

  names view;
  names popup;  // titles or their tokens, or "none"
  names room, eggtype, housetype;
  names houseview;  // what the neighbourhood's wheel shows: "enchanted", "mushroom", "haunted", "station"
  names item, minigame;
  std::optional<bool> tutorial, wyndholm;  // in the first play; on a visit
  names holiday;
  std::vector<finishedRuns> completedEvent;
  std::vector<std::function<std::shared_ptr<node>()>> object;  // on which the event's point lies
  std::vector<int> count;

  /// It uses the speech bubble, so it waits until the screen and the bubble are free, and again when it is interrupted.
  bool speaks = false;
  std::function<void(tutorialactions& act, qvViewBase* view)> action;

  /// Tries the conditions in their order. An item and a point that fit are noted in `trigger`.
  bool passes(const hintEvent& e, hintEvent& trigger) const;
};

int hintCounter(const std::string& rule);
/// The place on the neighbourhood's wheel; 0 for an unknown name.
int houseviewSlot(const std::string& name);
