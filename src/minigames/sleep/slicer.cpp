/*
 * Drags a sensor body after the finger with a physics joint, so that it really passes through
 * sheep and ropes and has a speed when it meets them. follow moves the target, over tells when the
 * swipe is done, and update sheds one particle a call.
 */
#include "minigames/sleep/slicer.h"
#include "app/app.h"
#include "minigames/sleep/dreamevents.h"
#include "minigames/sleep/sleeptuning.h"
#include "ui/parts/parts.h"

slicer::slicer(const Args& a)
    : disc({.radius = SM.SLEEPMG_SLICER_RADIUS, .at = a.at}),
      layer(a.layer),
      finger{a.at.x, a.at.y},
      lastMove(APP->gtime) {
  alpha = APP->env > Application::ENV_BETA ? 1 : 0;
}

void slicer::made() {
  disc::made();
  const auto body = physics::add(self(), {.radius = SM.SLEEPMG_SLICER_RADIUS,
                                          .density = SM.SLEEPMG_SLICER_DENSITY,
                                          .friction = SM.SLEEPMG_SLICER_FRICTION,
                                          .bounce = SM.SLEEPMG_SLICER_BOUNCE,
                                          .category = dreambody::slicer,
                                          .mask = dreambody::sheep | dreambody::rope,
                                          .sensor = true,
                                          .fast = true,
                                          .gravityScale = 0});
  touchJoint = physics::grip({.a = body, .at = finger, .maxForce = 10000, .frequency = 10000, .damping = 1});
}

void slicer::follow(const touch& t) {
  if (lifted) return;
  // Any phase but a move counts as lifting, and later touches are then ignored.
  lifted = t.phase != touch::moved;
  // A finger that rests doesn't renew lastMove, so the time-out in over can end the swipe.
  if (t.phase == touch::cancelled || t.at() == finger) return;
  finger = t.at();
  lastMove = APP->gtime;
  touchJoint.pullTo(finger);
}

bool slicer::over() const {
  // After a quick flick the blade is still behind the finger, and must arrive before the swipe
  // ends, or it would miss ropes on its way.
  const bool arrived = (point{x, y} - finger).length() < SM.SLEEPMG_SLICER_RADIUS;
  return (lifted && arrived) || APP->gtime - lastMove > SM.SLEEPMG_SWIPE_TIME_OUT;
}

void slicer::update() { spawnParticle({x, y}); }

void slicer::spawnParticle(point at) {
  const point aside{static_cast<double>(anyOf(-5, 5)), static_cast<double>(anyOf(-10, 2))};
  // The offset can be (0, 0), which has no direction, so the particle then goes right. An offset
  // of (3, -4) gives (.6, -.8), and a strength of 50 makes that (30, -40).
  const point way = aside.length() > 0 ? aside.normalize() : point{1, 0};
  const point impulse = way * static_cast<double>(anyOf(30, 90));
  const auto glitter =
      makePart("parttrail", {.at = {.x = at.x + aside.x, .y = at.y + aside.y, .scale = .4}, .timek = 1.5});
  glitter->applyImpulseV({impulse.x, impulse.y, 0});
  layer->add(glitter);
}
