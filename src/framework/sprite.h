// The base of every game object that stands on screen: it owns a display group `ui`, a place with a height above the
// ground, and ends together with its group.
#pragma once
#include "framework/switches.h"
#include "stage/node.h"

using namespace stage;

class qv2DLayer;

/// How far in front a member of a layer stands: by rank, then the lower on the screen, then the newer.
struct depth {
  int rank = 0;
  double y = 0;
};

struct spriteArgs {
  place at;
  double z = 0, friction = 1, bounce = .3;
};

class qvSpriteBase : public life, public qvMIXEnableDisable {
 public:
  explicit qvSpriteBase(const spriteArgs& a = {});
  explicit qvSpriteBase(const place& at) : qvSpriteBase(spriteArgs{.at = at}) {}
  /// Ties the object to its group, once it is complete.
  void made();

  const std::shared_ptr<group> ui;
  double x, y, z;  // the group is drawn at x, y - z
  double vx = 0, vy = 0, vz = 0, ax = 0, ay = 0, az = 0;
  double friction, bounce;
  const int nid;          // serial number: of two objects at one height the newer stands in front
  bool dead = false;      // asks the container to drop the object at its next update
  bool autoshow = false;  // hidden until its layer first shows it
  double lastd = 0;       // the square of its distance, when its layer last found it by a place

  /// One frame. The base places the group.
  virtual void update();

  /// Where it stands, for who looks for it in its layer: the base takes most of the picture, without its foot.
  virtual box getbounds() const;
  virtual void wasAdded(qv2DLayer& layer);
  virtual void wasRemoved() { inLayer.reset(); }
  std::shared_ptr<qv2DLayer> layer() const { return inLayer.lock(); }

  template <class T>
  std::shared_ptr<T> self() {
    return std::static_pointer_cast<T>(shared_from_this());
  }

 protected:
  virtual void onAdded();
  void onDestroy() override;

 private:
  friend class qv2DLayer;
  std::weak_ptr<qv2DLayer> inLayer;
  depth standing;  // in that layer
};

/// The game object to which a display object belongs: its own, or that of the nearest group above.
std::shared_ptr<qvSpriteBase> ownerOf(const node& n);
