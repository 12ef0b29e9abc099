// The way back through the screens. All rules of what it remembers stand here:
// - The newest entry is the screen that the player sees.
// - Sister views stand in it at most once: a return to one of them cuts the history back to it.
// - A screen that was opened without history is forgotten as soon as it is left.
// - A passing view is kept only beneath another of them: on any other screen what it shows can end.
#pragma once
#include <optional>
#include "framework/transition.h"

/// Says how a navigation gets from one view to the next; the default runs both side by side.
using transitionMaker = std::function<std::shared_ptr<qvTransitionBase>(const transitionArgs&)>;

struct historyEntry {
  std::string view;
  viewArgs args;
  transitionMaker transition;
  bool noHistory = false;
};

class viewHistory {
 public:
  using sisterViews = std::vector<std::string>;
  struct kinship {
    std::vector<sisterViews> sisters;
    std::vector<std::string> passing;
  };
  viewHistory() = default;
  explicit viewHistory(kinship k) : kin(std::move(k)) {}

  /// A view that is there already keeps the arguments of its first visit.
  void enter(const historyEntry& e);
  /// Forgets the newest entry and returns the one below it; nothing, and no change, when there is none.
  std::optional<historyEntry> goBack();

  /// The oldest first.
  const std::vector<historyEntry>& entries() const { return past; }
  /// Empty before the first screen.
  std::string newest() const { return past.empty() ? "" : past.back().view; }

 private:
  std::vector<historyEntry>::iterator replacedBy(const std::string& view);
  kinship kin;
  std::vector<historyEntry> past;
};
