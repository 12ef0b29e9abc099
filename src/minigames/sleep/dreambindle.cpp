/*
 * Joins a sheep, the segments of a rope and a load as physics bodies, and turns contacts with a
 * slicer into pushes or cuts. The constructor builds from the top down, because each body hangs
 * from the one before it. A cut that parts the rope sets cutAt, and from then on update handles
 * what is above and what is below it separately. The cut is posted as evtRopeSevered and the burst
 * as evtParticlesReleased, except that settle returns the burst to its caller. Plain timers limit
 * how soon touches, bumps and crossings count again.
 */
#include "minigames/sleep/dreambindle.h"
#include "app/app.h"
#include "app/audio.h"
#include "framework/appsize.h"
#include "minigames/sleep/sleeptuning.h"
#include "minigames/sleep/slicer.h"
#include "ui/parts/parts.h"

using enum bindleStyle;

// What differs between the styles: lift is the vertical part of the first push, force the size of
// later sideways ones, and numCuts what each segment of the rope needs before it parts.
struct dreambindle::build {
  double lift, force;
  int numParticles = 0;
  int numCuts = 1;
  double ropeWidth = .5, loadScale = 1;
};

namespace {

const std::string folder = "art/minigames/sleepmg/";
constexpr double bombOffset = 25;     // its knot is so far left of the picture's middle
constexpr double crossingTime = 400;  // ms that the slowest swipe needs to get through a rope

double anySide() { return anyOf(-1, 1) == 1 ? 1 : -1; }
// The bounds lose their fractions toward zero before the draw, so 2.9 becomes 2 and -2.9 becomes
// -2.
double anyWhole(double low, double high) {
  return static_cast<double>(anyOf(static_cast<long long>(low), static_cast<long long>(high)));
}

std::string anyPerson() { return dreambindle::bagPersons.at(static_cast<std::size_t>(anyOf(0, 5))); }

void playBaa() {
  if (anyOf(1, 100) < SM.SLEEPMG_SHEEP_BAA_CHANCE) APP->audio->play(anyOf({"baa1", "baa2", "baa3"}));
}

// An empty pointer gives false, since a dynamic_cast of null yields null.
bool isSlicer(const std::shared_ptr<node>& n) { return dynamic_cast<const slicer*>(n.get()) != nullptr; }

}  // namespace

std::string dreambindle::bagFile(const std::string& name) { return folder + "bindle_" + name + ".png"; }

std::shared_ptr<sprite> dreambindle::addBomb(group& into, const place& at) {
  const auto bomb = into.add<sprite>({.file = folder + "bomb.png", .at = at});
  bomb->play({.name = "burning", .frames = {1, 2, 3}, .time = 500});
  return bomb;
}

// A tutorial bindle is SMALL whatever style was asked for. The initializer of personality reads
// style, so style must stay declared before it in the class.
dreambindle::dreambindle(const Args& a)
    : group({a.at}),
      style(a.tutorial ? SMALL : a.style),
      personality(style == PERSONALITY ? anyPerson() : ""),
      tutorial(a.tutorial),
      layer(a.layer),
      sign(anySide()) {
  const build how = buildOf();
  force = how.force;
  addSheep(how);
  addRope(how);
  // The rope was added after the sheep and would cover it. The load comes later still, and so lies
  // in front of both.
  sheep->toFront();
  addLoad(how);
}

dreambindle::build dreambindle::buildOf() const {
  switch (style) {
    case SMALL: return {SM.SLEEPMG_SHEEP_MOVE_FAST, SM.SLEEPMG_SHEEP_BOUNCE_HIGH, SM.SLEEPMG_NUM_PARTICLES_SMALL};
    case BIG:
      return {.lift = SM.SLEEPMG_SHEEP_MOVE_MEDIUM,
              .force = SM.SLEEPMG_SHEEP_BOUNCE_LOW,
              .numParticles = SM.SLEEPMG_NUM_PARTICLES_BIG,
              .numCuts = 2,
              .ropeWidth = 1,
              .loadScale = 1.25};
    case PERSONALITY:
      return {SM.SLEEPMG_SHEEP_MOVE_MEDIUM, SM.SLEEPMG_SHEEP_BOUNCE_MEDIUM, SM.SLEEPMG_NUM_PARTICLES_PERSONALITY};
    case BOMB: break;
  }
  // A bomb keeps numParticles at 0, so it bursts into nothing.
  return {.lift = SM.SLEEPMG_SHEEP_MOVE_SLOW, .force = SM.SLEEPMG_SHEEP_BOUNCE_LOW, .loadScale = .5};
}

void dreambindle::addSheep(const build& how) {
  const box window = AS::screen();
  // With a window 1000 wide whose left edge is -100, and blocked shares of .1 and .2, the start
  // lies between -100 + 100 = 0 and -100 + 800 = 700.
  const double start = tutorial ? AS::w50
                                : window.left + anyWhole(window.width() * SM.SLEEPMG_SPAWN_BLOCK_LEFT,
                                                         window.width() * (1 - SM.SLEEPMG_SPAWN_BLOCK_RIGHT));
  sheep = add<sprite>({.file = folder + "sheep.png",
                       .sequences = {{"default", {1}}, {"surprised", {2, 3}, 500}, {"released", {2, 3}, 500}},
                       .at = {.x = start, .y = window.bottom + 100, .scale = SM.SLEEPMG_SHEEP_SCALE, .id = "sheep"}});
  sheep->onTouch([this](touch& t) { return onSheepTouch(t); });
  hear<physics::contact>(sheep->events(), [this](auto& c) { onSheepCollision(c); });
  const auto body = physics::add(
      sheep, {.radius = SM.SLEEPMG_SHEEP_RADIUS,
              .density = SM.SLEEPMG_SHEEP_DENSITY,
              .friction = SM.SLEEPMG_SHEEP_FRICTION,
              .bounce = SM.SLEEPMG_SHEEP_BOUNCE,
              .category = dreambody::sheep,
              .mask = dreambody::slicer | dreambody::sheep | dreambody::wall,
              .fixedRotation = true,
              .gravityScale = tutorial ? SM.SLEEPMG_SHEEP_TUTORIAL_ACCELERATION : SM.SLEEPMG_SHEEP_ACCELERATION});
  // The same sign turns the sheep in update once it is cut loose, so it spins to the side to which
  // it first drifted.
  body->push({sign * anyWhole(SM.SLEEPMG_SPAWN_MIN_X_SPEED, SM.SLEEPMG_SPAWN_MAX_X_SPEED), how.lift});
}

// Both nodes must have their bodies already, as the joint is made from these. It sits on the
// sheep's x, where rope and load are lined up at the start.
physics::joint dreambindle::hang(const node& above, const node& below, double atY) const {
  const double limit = SM.SLEEPMG_ROPE_ROTATION_LIMIT;
  return physics::pivot(
      {.a = physics::of(above), .b = physics::of(below), .at = {sheep->x, atY}, .low = -limit, .high = limit});
}

void dreambindle::addRope(const build& how) {
  for (int index = 1; index <= SM.SLEEPMG_ROPE_NUM_SEGMENTS; ++index) {
    const auto piece = add<sprite>({.file = folder + "rope.png",
                                    .sequences = {{"default", {1}}, {"frayed", {2}}, {"severed", {3}}},
                                    .at = {.x = sheep->x, .xScale = how.ropeWidth}});
    // The height is known only once the picture exists. With pieces 20 high and the sheep at 500,
    // the third stands at 560 and its joint at 540, the place of the second; the first is joined
    // at the sheep's own place.
    piece->y = sheep->y + index * piece->height();
    // As a sensor the rope reports the slicer's touch without being knocked aside by it.
    physics::add(piece, {.density = SM.SLEEPMG_ROPE_DENSITY,
                         .friction = SM.SLEEPMG_ROPE_FRICTION,
                         .bounce = SM.SLEEPMG_ROPE_BOUNCE,
                         .category = dreambody::rope,
                         .mask = dreambody::slicer,
                         .sensor = true});
    hear<physics::contact>(piece->events(), [this, index](auto& c) { onRopeCollision(index, c); });
    // This refers to the sprite and not to the segment, so it stays valid when the vector grows.
    const node& above = rope.empty() ? *sheep : *rope.back().picture;
    rope.push_back({piece, hang(above, *piece, piece->y - piece->height()), how.numCuts});
  }
}

void dreambindle::addLoad(const build& how) {
  if (style == BOMB)
    item = addBomb(*this, {.x = sheep->x + bombOffset});
  else
    item = add<image>({.file = bagFile(style == PERSONALITY ? personality : "zzz"), .at = {.x = sheep->x}});
  item->setScale(how.loadScale);
  const node& last = *rope.back().picture;
  const double tall = item->height() * how.loadScale;
  // The load overlaps the rope a little: if it is 100 tall, its middle is 40 below the last
  // segment's and its top, where it is joined, 10 above it.
  item->y = last.y + .4 * tall;
  // With a mask of 0 the load meets nothing, so it falls past other sheep and walls. A bomb gets a
  // tenth of the density.
  physics::add(item, {.density = SM.SLEEPMG_ITEM_DENSITY / (style == BOMB ? 10 : 1),
                      .friction = SM.SLEEPMG_ITEM_FRICTION,
                      .bounce = SM.SLEEPMG_ITEM_BOUNCE,
                      .category = dreambody::load,
                      .mask = 0});
  hang(last, *item, item->y - tall / 2);
}

// The sheep

/// The same touch goes on and begins a swipe.
bool dreambindle::onSheepTouch(const touch& t) {
  if (tutorial) return true;
  if (t.phase != touch::began || touched.running()) return false;
  // The timer does nothing when it ends; it serves as a clock, and running() tells whether the
  // pause still lasts.
  touched = after(SM.SLEEPMG_SHEEP_DISABLED_TIME, [] {});
  // The push goes away from the finger: a touch at 90 on a sheep at 100 drives it to the right.
  startle({t.x < sheep->x ? force : -force, SM.SLEEPMG_SHEEP_Y_FORCE}, t.at());
  return false;
}

void dreambindle::onSheepCollision(const physics::contact& c) {
  if (c.phase != physics::contact::began || bumped.running()) return;
  bumped = after(SM.SLEEPMG_SHEEP_BOUNCE_DISABLED_TIME, [] {});
  // A slicer takes the sheep along in its own direction; anything else turns it back against its
  // own movement.
  const bool rightwards = isSlicer(c.other) ? c.otherVelocity.x >= 0 : c.velocity.x < 0;
  // The push grows with the speed of the other body: with a force of 2, a speed of 250 gives 1 and
  // a speed of 500 gives 2. A wall at rest adds nothing, and leaves the rebound to the physics.
  startle({(rightwards ? force : -force) * std::abs(c.otherVelocity.x) / 500, 0}, c.at);
}

void dreambindle::startle(point impulse, point at) {
  playBaa();
  physics::of(*sheep)->push(impulse, at);
  // Once the rope has parted, the "released" pictures must go on, and no timer may bring back
  // "default".
  if (isReleased()) return;
  sheep->play("surprised");
  // Without this, the timer of an earlier startle would end the new one too soon.
  surprised.cancel();
  surprised = sheep->after(SM.SLEEPMG_SHEEP_BOUNCE_TIME, [this] { sheep->play("default"); });
}

// The rope

void dreambindle::onRopeCollision(int index, const physics::contact& c) {
  // The first segment can't be cut, because cut also needs the one above, and segmentAt(0) would
  // throw.
  if (c.phase != physics::contact::began || index == 1 || isReleased() || !isSlicer(c.other)) return;
  // isNewCrossing comes last since it records the crossing: a contact too slow to cut must not use
  // it up.
  if (std::abs(c.otherVelocity.x) >= SM.SLEEPMG_SLICER_MIN_CUT_SPEED && isNewCrossing(c)) cut(index);
}

/// A swipe that goes through where two segments meet touches both, and is one cut all the same.
bool dreambindle::isNewCrossing(const physics::contact& c) {
  const bool rightwards = c.otherVelocity.x > 0;
  // A swipe back within the time has the other direction and counts anew, so going to and fro can
  // cut a thick rope twice. If the old slicer is gone, lock() gives null and the contact is new as
  // well.
  if (crossing.lasts.running() && crossing.slicer.lock() == c.other && crossing.rightwards == rightwards) return false;
  crossing = {c.other, rightwards, after(crossingTime, [] {})};
  return true;
}

void dreambindle::cut(int index) {
  APP->audio->play("rope_cut");
  segment &upper = segmentAt(index - 1), &lower = segmentAt(index);
  // Read before the loop lowers the counts. Only the lower segment decides: on a rope that needs
  // 2, a cut at segment 4 leaves 3 and 4 with 1 each; a second cut at 4 parts it, but one at 5
  // does not, as 5 still has 2.
  const bool parts = lower.numCuts <= 1;
  for (segment* s : {&upper, &lower}) {
    --s->numCuts;
    s->picture->play(parts ? "severed" : "frayed");
    // The lower piece is turned upside down, so that the two damaged ends face each other.
    s->picture->yScale = s == &lower ? -1 : 1;
  }
  if (!parts) return;
  // This joint alone held the lower part, so all that hangs from here on falls.
  lower.pivotJoint.remove();
  cutAt = index;
  playBaa();
  surprised.cancel();
  sheep->play("released");
  post(evtRopeSevered{style, index, personality});
}

// Leaving the window

void dreambindle::update() {
  const box window = AS::screen();
  const bool flown = sheep->y < window.top - SM.SLEEPMG_DESPAWN_Y;
  if (!isReleased()) {
    // Destroyed without being released: by this the owner knows a sheep that got away.
    if (flown) destroy();
    return;
  }
  if (flown)
    removeTopOfBindle();
  else
    sheep->rotation += sign * frameTime * anyWhole(SM.SLEEPMG_SHEEP_SPIN_MIN, SM.SLEEPMG_SHEEP_SPIN_MAX) * .1;
  // The sheep's end and the load's come in either order, so the load is tested by itself, and its
  // destroyed() keeps it from bursting twice.
  if (!item->destroyed() && item->y > window.bottom + SM.SLEEPMG_DESPAWN_Y) post(removeBottomOfBindle());
  if (sheep->destroyed() && item->destroyed()) destroy();
}

// Empty for a bindle that isn't cut, for a bomb and for a bag that has burst already, so asking
// again yields nothing more.
std::optional<evtParticlesReleased> dreambindle::settle() {
  if (!isReleased() || style == BOMB || item->destroyed()) return {};
  return removeBottomOfBindle();
}

void dreambindle::removeTopOfBindle() {
  sheep->destroy();
  // Of five segments cut at 3, this removes 1 and 2, and removeBottomOfBindle removes 3 to 5.
  for (int index = 1; index < cutAt; ++index) segmentAt(index).picture->destroy();
}

evtParticlesReleased dreambindle::removeBottomOfBindle() {
  const std::string icon = style == PERSONALITY ? "art/particles/stamps/stamp_" + personality + ".png"
                                                : "art/menus/meter/icon_energy_green.png";
  for (int left = buildOf().numParticles; left > 0 && !layer->destroyed(); --left) spawnParticle(icon);
  item->destroy();
  for (int index = cutAt; index <= std::ssize(rope); ++index) segmentAt(index).picture->destroy();
  return {style, personality};
}

/// Up from the window's lower edge, or from where the bag is while it can be seen.
void dreambindle::spawnParticle(const std::string& icon) {
  const box window = AS::screen();
  // From a bag beyond an edge the particle flies back into the window; otherwise either side will
  // do.
  const double side = item->x < window.left ? 1 : item->x > window.right ? -1 : anySide();
  const auto speed = [](int low, int high) { return 90 * stage::random().between(low, high + 1); };
  const double across = speed(SM.SLEEPMG_PARTICLE_MIN_X_SPEED, SM.SLEEPMG_PARTICLE_MAX_X_SPEED);
  const double up = speed(SM.SLEEPMG_PARTICLE_MIN_Y_SPEED, SM.SLEEPMG_PARTICLE_MAX_Y_SPEED);
  const double vary = SM.SLEEPMG_PARTICLE_POSITION_VARY;
  // A bag at x = -50 in a window that begins at 0 bursts from 0. With a vary of 40 the start
  // shifts by up to 20 sideways, and by 40 upwards but only 10 downwards.
  const point from{std::clamp<double>(item->x, window.left, window.right) + anyWhole(-vary / 2, vary / 2),
                   std::min<double>(item->y, window.bottom) + anyWhole(-vary, vary / 4)};
  const auto particle =
      makePart("partheart", {.at = {.x = from.x, .y = from.y}, .timek = 1.5, .pargs = {.icon = icon}});
  particle->applyImpulseV({side * across, -up, 0});
  layer->add(particle);
}
