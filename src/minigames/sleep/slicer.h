// One swipe: an unseen blade that is pulled after the finger and leaves a trail of glitter. It is over when it has come
// to where the finger was lifted, or when the finger rests; its owner calls `update`, and ends it.
#pragma once
#include "stage/physics.h"
#include "stage/shape.h"

using namespace stage;

class qv2DLayer;

class slicer : public disc {
 public:
  struct Args {
    std::shared_ptr<qv2DLayer> layer;  // for the trail
    place at;
  };
  explicit slicer(const Args& a);
  void made();

  void follow(const touch& t);
  void update();
  bool over() const;

 private:
  void spawnParticle(point at);

  const std::shared_ptr<qv2DLayer> layer;
  physics::joint touchJoint;
  point finger;
  double lastMove;  // game clock
  bool lifted = false;
};
