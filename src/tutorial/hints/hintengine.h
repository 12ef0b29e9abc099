// Shows short hints when the game's events meet the conditions of a rule. A rule's action makes all its timers and
// moves here, so the engine knows when a run is over, counts it, and can cancel or restart it. Its group is the topmost
// of the game: it reports every touch, and can lock the controls.
#pragma once
#include <deque>
#include <list>
#include <source_location>
#include "app/fonts.h"
#include "tutorial/hints/tutorialactions.h"
#include "tutorial/hints/tutorialhandler.h"
#include "tutorial/hints/tutorialobjects.h"

class hintEngine : public qvSpriteBase {
 public:
  /// A rule without a name or an event, and every other misuse, throws std::logic_error.
  explicit hintEngine(std::vector<tutorialHandler> table);

  const std::shared_ptr<tutorialObjects> objects;
  static inline bool trace = false;  // logs every run and step

  // These make steps of the run whose action is being carried out. The trace names who has made them.
  using maker = std::source_location;
  void createTimer(double ms, std::function<void()> f, maker by = maker::current());
  void createTransitionTo(node& target, moveArgs a, maker by = maker::current());

  /// Drops the rule's pending steps; their runs never count, and what they have shown stays.
  void cancel(const std::string& name);
  /// A rule that is under way begins anew, if its conditions still hold.
  void reset(const std::string& name);

  void lockControls(const std::shared_ptr<node>& exclude = {});
  void unlockControls();

  /// A hidden text in front of everything, until it is released.
  std::shared_ptr<label> acquireTextbox(const hintText& look);
  void releaseTextbox(const std::shared_ptr<label>& box);

 private:
  struct rule {
    tutorialHandler handler;
    hintEvent trigger;  // its item and point, for a restart
  };
  struct step {
    int runId = 0;
    timer wait;
    moveHandle motion;
  };
  /// A rule with one of its events.
  struct binding {
    rule& of;
    int runId = 0;
    std::map<int, step> steps;  // pending, by their numbers
    bool underWay() const;
    void drop();
  };
  struct speech {
    binding* by = nullptr;
    std::weak_ptr<qvViewBase> view;
    bool inPlace() const;
  };
  struct textbox {
    std::shared_ptr<label> box;
    std::string font;
    bool free = false;
  };

  void handle(binding& b, const hintEvent& e);
  void runActionForHandler(binding& b);
  binding& active() const;
  void stepDone(binding& b, int number);
  void finishIfDone(binding& b, int runId);
  void takeTurns();
  bool feel(const touch& t);

  std::list<rule> rules;
  std::list<binding> handlers;
  std::vector<binding*> handlerStack;  // whose actions are being carried out, the innermost last
  int stepsMade = 0;
  tutorialactions actions;
  std::deque<speech> waiting;
  std::optional<speech> speaking;
  bool locked = false;
  std::weak_ptr<node> excluded;
  std::vector<textbox> textboxes;
};
