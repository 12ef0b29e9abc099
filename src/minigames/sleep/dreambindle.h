// A sheep that rises through the dream with a load on a rope. When a swipe has parted the rope, the sheep spins away
// and the load falls and bursts. It ends by itself when all of it has left the window; its owner calls `update`.
#pragma once
#include "minigames/sleep/dreamevents.h"
#include "stage/image.h"
#include "stage/physics.h"

using namespace stage;

class qv2DLayer;

class dreambindle : public group {
 public:
  struct Args {
    bindleStyle style = bindleStyle::SMALL;
    bool tutorial = false;             // starts in the middle, takes its time, and can't be pushed by a touch
    std::shared_ptr<qv2DLayer> layer;  // for the burst
    place at;
  };
  explicit dreambindle(const Args& a);

  static constexpr std::array<const char*, 6> bagPersons{"normal", "athletic", "pretty", "nerdy", "cute", "dark"};
  /// "zzz", or a personality.
  static std::string bagFile(const std::string& name);
  static std::shared_ptr<sprite> addBomb(group& into, const place& at);

  const bindleStyle style;
  const std::string personality;  // of a personality bag
  std::shared_ptr<sprite> sheep;
  std::shared_ptr<node> item;
  struct segment {
    std::shared_ptr<sprite> picture;
    physics::joint pivotJoint;  // to what is above
    int numCuts = 1;            // that it still needs
  };
  std::vector<segment> rope;

  bool isReleased() const { return cutAt != 0; }
  void update();
  /// A bag that is falling bursts at once; only the caller is told.
  std::optional<evtParticlesReleased> settle();

 private:
  struct build;
  build buildOf() const;
  void addSheep(const build& how);
  void addRope(const build& how);
  void addLoad(const build& how);
  physics::joint hang(const node& above, const node& below, double atY) const;

  bool onSheepTouch(const touch& t);
  void onSheepCollision(const physics::contact& c);
  void startle(point impulse, point at);
  void onRopeCollision(int index, const physics::contact& c);
  bool isNewCrossing(const physics::contact& c);
  void cut(int index);
  segment& segmentAt(int index) { return rope.at(static_cast<std::size_t>(index - 1)); }

  void removeTopOfBindle();
  evtParticlesReleased removeBottomOfBindle();
  void spawnParticle(const std::string& icon);

  const bool tutorial;
  const std::shared_ptr<qv2DLayer> layer;
  const double sign;  // to which side it drifts and spins
  double force = 0;   // of a sideways push
  int cutAt = 0;
  timer touched, bumped, surprised;
  struct {
    std::weak_ptr<node> slicer;
    bool rightwards = false;
    timer lasts;
  } crossing;  // the last one that cut
};
