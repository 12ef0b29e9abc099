// An activity turns one thing that the player does with the creature into care. It enters itself under its name:
//   const activityEntry mgCleaningEntry("mgCleaning", makeActivity<mgCleaning>);
// The care screen starts "mgCleaning", "mgReading" and "mgConsume" when their items are dragged, one at a time, and
// keeps "mgTickle2" and "mgPoke" all its life. An activity ends by `destroy()`, and with the room in which its group
// stands; the host then goes on without it. What must go on after it (a face that returns) is started on the actor or
// the host.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include "framework/sprite.h"

class modelEgg;
class roomBase;
class tumbkinactor;
class vGame;
class invitem;

/// An item on its way from the drawer: `moved` while it is carried, then `ended` where it is let go, or `cancelled`.
struct itemDrag {
  std::shared_ptr<invitem> item;  // the picture under the finger; its `item` is what the house has of it
  touch::phases phase;
  point at;
  bool started = false;  // it has just left the drawer
};

struct activityArgs {
  vGame& host;
  std::shared_ptr<roomBase> room;  // the activity's group stands in the room's; without a room, in the host's
  bool playmode = true;            // for tickling; false: it pays no coins, and the egg remembers nothing of it
};

class microBase : public qvSpriteBase {
 public:
  explicit microBase(const activityArgs& a);

  std::string name = "microGame";  // by which it was made

  /// Every event of the drag that started it.
  virtual void onDragging(const itemDrag&) {}
  /// For tickling and poking: breaks off what has begun.
  virtual void stop() {}
  /// For tickling: whether a game runs.
  virtual bool playing() const { return false; }
  /// For reading: called when the book has left the screen.
  std::function<void()> onClose;
  virtual std::vector<std::shared_ptr<node>> notInPhoto() { return {}; }

  void enable(bool on = true) {
    if (on)
      qvSpriteBase::enable();
    else
      disable();
  }

 protected:
  void onDestroy() override;

  vGame& host;  // outlasts the activity
  const std::shared_ptr<modelEgg> egg;
  const std::shared_ptr<tumbkinactor> actor;
};

using activityMaker = std::function<std::shared_ptr<microBase>(const activityArgs&)>;
struct activityEntry {
  activityEntry(const std::string& name, activityMaker make);
};
template <class T>
std::shared_ptr<microBase> makeActivity(const activityArgs& a) {
  return makeFrom<T>(a);
}
bool activityExists(const std::string& name);
/// None for an unknown name.
std::shared_ptr<microBase> makeActivityNamed(const std::string& name, const activityArgs& a);

/// Reports feeding or tickling, unless one of them was reported a short while ago.
void logActivity(const std::string& event, const nlohmann::json& parameters);
