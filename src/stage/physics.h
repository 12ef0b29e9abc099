// Bodies that fall, swing and bump, each bound to an object on screen. The world steps with the stage's clock, in
// content coordinates: groups above may be moved, scaled and turned. 30 points are a metre; impulses are in
// kilograms times metres a second.
#pragma once
#include <memory>
#include <optional>
#include <vector>
#include "stage/geometry.h"
#include "stage/span.h"

class b2Body;

namespace stage {

class node;

namespace physics {

struct bodyArgs {
  enum class kinds { falling, still, driven };  // `driven` moves only with its own velocity
  using enum kinds;
  kinds kind = falling;
  // The form, in the object's own units about its x, y; the object's own box when none is given. What is too small
  // to meet anything is reported and left out.
  std::optional<double> radius;
  std::optional<point> size;
  std::vector<point> outline;
  double density = 1, friction = .3, bounce = .2;
  unsigned category = 1, mask = 0xFFFF;  // two bodies meet when each one's mask has the other's category
  bool sensor = false;                   // meets others without bumping
  bool fast = false;                     // a sensor that also meets what it passed between two frames
  bool fixedRotation = false;            // the body never turns, nor does it turn its object back
  double gravityScale = 1;
};

/// Ends with its object. Operations on an ended body do nothing.
class body {
 public:
  ~body();
  bool lasts() const { return it != nullptr; }
  std::shared_ptr<node> object() const { return owner.lock(); }
  point place() const;     // content coordinates
  point velocity() const;  // points a second
  double mass() const;
  void push(point impulse);
  void push(point impulse, point at);
  void setGravityScale(double k);
  void remove();

 private:
  friend struct world;
  body() = default;
  void read();
  void write();
  b2Body* it = nullptr;
  std::weak_ptr<node> owner;
  lifespan span;
  bool fast = false;
  point shown;  // where the object was put last
  double shownTurn = 0;
  bool carried = false;         // asleep, and its group is moving
  point before;                 // at the start of the step
  std::vector<body*> touching;  // of a fast one
};

std::shared_ptr<body> add(const std::shared_ptr<node>& n, const bodyArgs& a = {});
/// The body of an object, if it has one.
std::shared_ptr<body> of(const node& n);

namespace detail {
struct jointState;
}

/// Ends with either of its bodies.
class joint {
 public:
  joint() = default;
  explicit joint(std::shared_ptr<detail::jointState> s) : it(std::move(s)) {}
  bool lasts() const;
  void remove();
  /// Where a grip pulls its body: evenly, through the next frame.
  void pullTo(point content);

 private:
  std::shared_ptr<detail::jointState> it;
};

/// Two bodies turn about a common point, within limits when they are given (degrees, clockwise).
struct pivotArgs {
  std::shared_ptr<body> a, b;
  point at;
  std::optional<double> low, high;
};
joint pivot(const pivotArgs& p);

/// Keeps two points of two bodies at a distance, or, as a rope, only from getting farther apart.
struct tieArgs {
  std::shared_ptr<body> a, b;
  point atA, atB;
  std::optional<double> length;  // as far as the points are apart now, when not given
  bool rope = false;
  double frequency = 0, damping = .7;  // 0 = stiff
};
joint tie(const tieArgs& t);

/// Pulls a body after a finger.
struct gripArgs {
  std::shared_ptr<body> a;
  point at;
  double maxForce = 1000, frequency = 50, damping = 1;
};
joint grip(const gripArgs& g);

/// Posted on the events of both objects right after the step in which they met or parted. Everything may be made and
/// removed by who hears it.
struct contact {
  enum class phases { began, ended };
  using enum phases;
  phases phase = began;
  std::shared_ptr<node> self, other;  // `other` may have gone when they part
  point at;                           // content coordinates, also for sensors
  point velocity, otherVelocity;      // as they met, points a second
};

void setIterations(int position, int velocity);
void step();
void clear();

}  // namespace physics
}  // namespace stage
