#include "stage/physics.h"
#include <box2d/b2_distance.h>
#include <box2d/box2d.h>
#include <algorithm>
#include "stage/clock.h"
#include "stage/node.h"
#include "stage/report.h"
#include "stage/shape.h"

namespace stage::physics {

namespace {

constexpr double perMetre = 30;
constexpr int stepsPerFrame = 4;  // nothing gets farther than 60 points in one

b2Vec2 metres(point p) { return {static_cast<float>(p.x / perMetre), static_cast<float>(p.y / perMetre)}; }
b2Vec2 vector(point p) { return {static_cast<float>(p.x), static_cast<float>(p.y)}; }
point points(const b2Vec2& v) { return {v.x * perMetre, v.y * perMetre}; }
body* owner(b2Fixture* f) { return reinterpret_cast<body*>(f->GetBody()->GetUserData().pointer); }

point inContent(const node& n, point inParent) { return n.parent() ? n.parent()->toContent(inParent) : inParent; }
point inParent(const node& n, point content) { return n.parent() ? n.parent()->toLocal(content) : content; }

/// The object's turn as seen on screen, in radians.
double turnOf(const node& n) {
  const double r = n.rotation * DEG2RAD;
  const point d = inContent(n, {std::cos(r), std::sin(r)}) - inContent(n, {});
  return std::atan2(d.y, d.x);
}

/// A point where two fixtures meet, or the middle of what they share.
point meeting(b2Fixture* a, int childA, b2Fixture* b, int childB) {
  b2DistanceInput in;
  in.proxyA.Set(a->GetShape(), childA);
  in.proxyB.Set(b->GetShape(), childB);
  in.transformA = a->GetBody()->GetTransform();
  in.transformB = b->GetBody()->GetTransform();
  in.useRadii = true;
  b2SimplexCache cache;
  cache.count = 0;
  b2DistanceOutput out;
  b2Distance(&out, &cache, &in);
  return points(.5f * (out.pointA + out.pointB));
}

bool mayMeet(const b2Fixture& a, const b2Fixture& b) {
  const b2Filter x = a.GetFilterData(), y = b.GetFilterData();
  return (x.maskBits & y.categoryBits) && (y.maskBits & x.categoryBits);
}

std::vector<point> withoutDoubles(std::vector<point> outline) {
  const auto same = [](point a, point b) { return (a - b).length() < 1e-6; };
  outline.erase(std::unique(outline.begin(), outline.end(), same), outline.end());
  if (outline.size() > 1 && same(outline.front(), outline.back())) outline.pop_back();
  return outline;
}

/// Box2D aborts on a polygon that it would weld into a line.
bool roomy(const std::vector<b2Vec2>& corners) {
  float area = 0, longest = 0;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const b2Vec2 from = corners[i] - corners[0], to = corners[(i + 1) % corners.size()] - corners[0];
    area += b2Cross(from, to) / 2;
    longest = std::max(longest, (to - from).Length());
  }
  return std::abs(area) > longest * b2_linearSlop * .6f;
}

}  // namespace

struct detail::jointState {
  b2Joint* it = nullptr;
  std::optional<b2Vec2> goal;  // of a grip, at the end of the frame
};

struct world : b2ContactListener, b2DestructionListener {
  struct meet {
    contact::phases phase;
    std::weak_ptr<node> a, b;
    point at, velocityA, velocityB;
  };
  b2World space{{0, 9.8f}};
  b2Body* ground = nullptr;
  std::vector<std::shared_ptr<body>> bodies;
  std::vector<meet> meetings;
  int positionSteps = 8, velocitySteps = 3;

  world() {
    space.SetContactListener(this);
    space.SetDestructionListener(this);
    const b2BodyDef none;
    ground = space.CreateBody(&none);
  }

  static meet met(contact::phases phase, const body& a, const body& b, point at) {
    return {phase, a.owner, b.owner, at, a.velocity(), b.velocity()};
  }

  static meet parted(const body& a, const body& b) { return met(contact::ended, a, b, (a.place() + b.place()) * .5); }

  /// A body of several pieces meets another one once.
  static bool alsoTouching(b2Contact* c) {
    for (auto* e = c->GetFixtureA()->GetBody()->GetContactList(); e; e = e->next)
      if (e->contact != c && e->other == c->GetFixtureB()->GetBody() && e->contact->IsTouching()) return true;
    return false;
  }

  /// Whether `sweep` tells of these two, and not the world.
  static bool swept(b2Fixture* a, b2Fixture* b) {
    return (owner(a)->fast || owner(b)->fast) && (a->IsSensor() || b->IsSensor());
  }

  void BeginContact(b2Contact* c) override {
    if (swept(c->GetFixtureA(), c->GetFixtureB()) || alsoTouching(c)) return;
    body* const a = owner(c->GetFixtureA());
    body* const b = owner(c->GetFixtureB());
    b2WorldManifold where;
    c->GetWorldManifold(&where);
    const point at = c->GetManifold()->pointCount > 0
                         ? points(where.points[0])
                         : meeting(c->GetFixtureA(), c->GetChildIndexA(), c->GetFixtureB(), c->GetChildIndexB());
    meetings.push_back(met(contact::began, *a, *b, at));
  }

  void EndContact(b2Contact* c) override {
    if (swept(c->GetFixtureA(), c->GetFixtureB()) || alsoTouching(c)) return;
    meetings.push_back(parted(*owner(c->GetFixtureA()), *owner(c->GetFixtureB())));
  }

  void SayGoodbye(b2Joint* j) override {
    reinterpret_cast<detail::jointState*>(j->GetUserData().pointer)->it = nullptr;
  }
  void SayGoodbye(b2Fixture*) override {}

  struct crossing {
    float when = 1;           // in the step, from 0 to 1
    std::optional<point> at;  // none: they did not meet
    bool touches = false;     // after the step
  };
  static crossing cross(body& fast, body& other) {
    crossing c;
    for (b2Fixture* mine = fast.it->GetFixtureList(); mine; mine = mine->GetNext())
      for (b2Fixture* f = other.it->GetFixtureList(); f; f = f->GetNext()) {
        if (!swept(mine, f) || !mayMeet(*mine, *f)) continue;
        if (b2TestOverlap(f->GetShape(), 0, mine->GetShape(), 0, other.it->GetTransform(), fast.it->GetTransform())) {
          c.touches = true;
          if (!c.at) c.at = meeting(mine, 0, f, 0);
        }
        b2ShapeCastInput in;
        in.proxyA.Set(f->GetShape(), 0);
        in.proxyB.Set(mine->GetShape(), 0);
        in.transformA = b2Transform(metres(other.before), other.it->GetTransform().q);
        in.transformB = b2Transform(metres(fast.before), fast.it->GetTransform().q);
        in.translationB = metres((fast.place() - fast.before) - (other.place() - other.before));
        if (b2ShapeCastOutput out; b2ShapeCast(&out, &in) && out.lambda <= c.when) {
          c.when = out.lambda;
          c.at = points(out.point);
        }
      }
    return c;
  }

  /// The world tests sensors only where they stand, and a step late: this finds all that a fast one met on its way.
  void sweep(body& fast) {
    std::vector<std::pair<float, meet>> passed;
    std::vector<body*> touching;
    bool earlier = true;  // of two fast ones the later tells
    for (auto& other : bodies) {
      if (other.get() == &fast) earlier = false;
      if (other->fast && !earlier) continue;
      const bool touched = std::count(fast.touching.begin(), fast.touching.end(), other.get()) > 0;
      const crossing c = cross(fast, *other);
      if (c.at && !touched) passed.emplace_back(c.when, met(contact::began, fast, *other, *c.at));
      if (c.touches)
        touching.push_back(other.get());
      else if (c.at || touched)
        passed.emplace_back(touched ? 0 : c.when, parted(fast, *other));
    }
    fast.touching = std::move(touching);
    std::stable_sort(passed.begin(), passed.end(), [](auto& a, auto& b) { return a.first < b.first; });
    for (auto& p : passed) meetings.push_back(p.second);
  }

  /// A gripped body has the finger's speed in each step of the frame, not all of it in the first.
  void leadGrips(int stepsLeft) {
    for (auto& j : joints) {
      if (!j->it || !j->goal) continue;
      auto& grip = static_cast<b2MouseJoint&>(*j->it);
      grip.SetTarget(grip.GetTarget() + 1.f / static_cast<float>(stepsLeft) * (*j->goal - grip.GetTarget()));
      if (stepsLeft == 1) j->goal.reset();
    }
  }

  void advance() {
    for (auto& b : bodies) b->before = b->place();
    space.Step(static_cast<float>(frameTime / 1000 / stepsPerFrame), velocitySteps, positionSteps);
    for (auto& b : bodies)
      if (b->fast) sweep(*b);
  }

  void frame() {
    removeEnded();
    for (auto& b : bodies) b->read();
    for (int left = stepsPerFrame; left > 0 && !bodies.empty(); --left) {
      leadGrips(left);
      advance();
    }
    for (auto& b : bodies) b->write();
    tell();
  }

  void removeEnded() {
    for (std::size_t i = 0; i < bodies.size(); ++i)
      if (!bodies[i]->span->lasts) end(*bodies[i--]);
  }

  void end(body& b) {
    const auto at = std::find_if(bodies.begin(), bodies.end(), [&](auto& o) { return o.get() == &b; });
    if (at == bodies.end()) return;
    const auto keep = *at;
    bodies.erase(at);
    for (body* other : std::exchange(b.touching, {})) meetings.push_back(parted(b, *other));
    for (auto& other : bodies)
      if (std::erase(other->touching, &b)) meetings.push_back(parted(*other, b));
    space.DestroyBody(b.it);
    b.it = nullptr;
  }

  void tell() {
    for (std::size_t i = 0; i < meetings.size(); ++i) {
      const meet m = meetings[i];
      const auto a = m.a.lock(), b = m.b.lock();
      if (a && !a->destroyed()) a->postHere(contact{m.phase, a, b, m.at, m.velocityA, m.velocityB});
      if (b && !b->destroyed()) b->postHere(contact{m.phase, b, a, m.at, m.velocityB, m.velocityA});
    }
    meetings.clear();
  }

  static std::unique_ptr<world>& one() {
    static std::unique_ptr<world> w;
    return w;
  }
  static world& needed() {
    if (!one()) one() = std::make_unique<world>();
    return *one();
  }

  std::shared_ptr<body> add(const std::shared_ptr<node>& n, const bodyArgs& a);
  joint connect(b2JointDef& def) {
    auto state = std::make_shared<detail::jointState>();
    def.userData.pointer = reinterpret_cast<std::uintptr_t>(state.get());
    state->it = space.CreateJoint(&def);
    joints.push_back(state);
    std::erase_if(joints, [](auto& j) { return !j->it; });
    return joint(state);
  }
  std::vector<std::shared_ptr<detail::jointState>> joints;
  static b2Body* at(const std::shared_ptr<body>& b) { return b ? b->it : nullptr; }
};

/// A circle, an outline or a box; without any, the object's own box.
static void giveForm(b2Body& to, const node& n, const bodyArgs& a) {
  const point zero = inContent(n, {});
  const double parentX = (inContent(n, {1, 0}) - zero).length(), parentY = (inContent(n, {0, 1}) - zero).length();
  auto sized = [&](point p) { return metres({p.x * parentX * n.xScale, p.y * parentY * n.yScale}); };
  b2FixtureDef f;
  f.density = static_cast<float>(a.density);
  f.friction = static_cast<float>(a.friction);
  f.restitution = static_cast<float>(a.bounce);
  f.filter.categoryBits = static_cast<uint16>(a.category);
  f.filter.maskBits = static_cast<uint16>(a.mask);
  f.isSensor = a.sensor;
  auto form = [&](const b2Shape& s) {
    f.shape = &s;
    to.CreateFixture(&f);
  };
  auto polygon = [&](const std::vector<point>& corners) {
    std::vector<b2Vec2> v;
    for (point p : corners) v.push_back(sized(p));
    if (!roomy(v)) return;
    b2PolygonShape s;
    s.Set(v.data(), static_cast<int>(v.size()));
    form(s);
  };
  if (a.radius) {
    b2CircleShape s;
    s.m_radius = std::abs(sized({*a.radius, 0}).x);
    if (s.m_radius > b2_linearSlop) form(s);
  } else if (a.outline.size() > 2) {
    const auto outline = withoutDoubles(a.outline);
    const auto order = triangulate(outline);
    for (std::size_t i = 0; i + 2 < order.size(); i += 3) {
      auto corner = [&](std::size_t k) { return outline[static_cast<std::size_t>(order[i + k])]; };
      polygon({corner(0), corner(1), corner(2)});
    }
  } else {
    const point half = a.size.value_or(point{}) * .5;
    box b = a.size ? box{-half.x, -half.y, half.x, half.y} : n.bounds();
    if (b.width() < 1) b.left -= .5, b.right += .5;
    if (b.height() < 1) b.top -= .5, b.bottom += .5;
    polygon({{b.left, b.top}, {b.right, b.top}, {b.right, b.bottom}, {b.left, b.bottom}});
  }
}

std::shared_ptr<body> world::add(const std::shared_ptr<node>& n, const bodyArgs& a) {
  if (const auto old = of(*n)) old->remove();
  std::shared_ptr<body> made(new body);
  made->owner = n;
  made->span = n->lasting();
  made->fast = a.fast;

  b2BodyDef def;
  def.type = a.kind == bodyArgs::still ? b2_staticBody : a.kind == bodyArgs::driven ? b2_kinematicBody : b2_dynamicBody;
  def.position = metres(inContent(*n, {n->x, n->y}));
  def.angle = static_cast<float>(a.fixedRotation ? 0 : turnOf(*n));
  def.fixedRotation = a.fixedRotation;
  def.gravityScale = static_cast<float>(a.gravityScale);
  def.userData.pointer = reinterpret_cast<std::uintptr_t>(made.get());
  made->it = space.CreateBody(&def);

  giveForm(*made->it, *n, a);
  if (!made->it->GetFixtureList()) report("The body of \"" + n->id + "\" is too small to meet anything.");
  made->shown = {n->x, n->y};
  made->shownTurn = n->rotation;
  made->before = made->place();
  bodies.push_back(made);
  return made;
}

body::~body() = default;

point body::place() const { return it ? points(it->GetPosition()) : point{}; }
point body::velocity() const { return it ? points(it->GetLinearVelocity()) : point{}; }
double body::mass() const { return it ? it->GetMass() : 0; }
void body::push(point impulse) {
  if (it) it->ApplyLinearImpulseToCenter(vector(impulse), true);
}
void body::push(point impulse, point at) {
  if (it) it->ApplyLinearImpulse(vector(impulse), metres(at), true);
}
void body::setGravityScale(double k) {
  if (!it) return;
  it->SetGravityScale(static_cast<float>(k));
  it->SetAwake(true);
}
void body::remove() {
  if (it) world::needed().end(*this);
}

/// What the game moved by hand since the last step takes its body along; what stands still or sleeps also goes with its
/// group.
void body::read() {
  const auto n = owner.lock();
  if (!n) return;
  const point at = inContent(*n, {n->x, n->y});
  const bool falls = it->GetType() == b2_dynamicBody;
  const bool moved = falls ? !(shown == point{n->x, n->y}) : (at - place()).length() > .01;
  const bool turned =
      !it->IsFixedRotation() && (falls ? shownTurn != n->rotation : std::abs(turnOf(*n) - it->GetAngle()) > 1e-4);
  if (!moved && !turned) {
    const bool goesAlong = falls && !it->IsAwake() && (at - place()).length() > .01;
    if (goesAlong)
      it->SetTransform(metres(at), it->IsFixedRotation() ? it->GetAngle() : static_cast<float>(turnOf(*n)));
    if (std::exchange(carried, goesAlong) && !goesAlong) it->SetAwake(true);  // its ground may have stayed behind
    return;
  }
  it->SetTransform(moved ? metres(at) : it->GetPosition(), turned ? static_cast<float>(turnOf(*n)) : it->GetAngle());
  it->SetAwake(true);
}

void body::write() {
  const auto n = owner.lock();
  if (!n || it->GetType() == b2_staticBody) return;
  const point at = inParent(*n, place());
  n->x = at.x, n->y = at.y;
  if (!it->IsFixedRotation()) {
    const double a = it->GetAngle();
    const point d = inParent(*n, {std::cos(a), std::sin(a)}) - inParent(*n, {});
    n->rotation = std::atan2(d.y, d.x) * RAD2DEG;
  }
  shown = {n->x, n->y};
  shownTurn = n->rotation;
}

std::shared_ptr<body> add(const std::shared_ptr<node>& n, const bodyArgs& a) { return world::needed().add(n, a); }

std::shared_ptr<body> of(const node& n) {
  if (world::one())
    for (auto& b : world::one()->bodies)
      if (b->object().get() == &n) return b;
  return {};
}

bool joint::lasts() const { return it && it->it; }
void joint::remove() {
  if (lasts()) world::needed().space.DestroyJoint(std::exchange(it->it, nullptr));
}
void joint::pullTo(point content) {
  if (!lasts() || it->it->GetType() != e_mouseJoint) return;
  it->goal = metres(content);
}

joint pivot(const pivotArgs& p) {
  b2Body *a = world::at(p.a), *b = world::at(p.b);
  if (!a || !b) return {};
  b2RevoluteJointDef def;
  def.Initialize(a, b, metres(p.at));
  def.enableLimit = p.low || p.high;
  def.lowerAngle = static_cast<float>(p.low.value_or(-1e6) * DEG2RAD);
  def.upperAngle = static_cast<float>(p.high.value_or(1e6) * DEG2RAD);
  return world::needed().connect(def);
}

joint tie(const tieArgs& t) {
  b2Body *a = world::at(t.a), *b = world::at(t.b);
  if (!a || !b) return {};
  b2DistanceJointDef def;
  def.Initialize(a, b, metres(t.atA), metres(t.atB));
  if (t.length) def.length = def.minLength = def.maxLength = static_cast<float>(*t.length / perMetre);
  if (t.rope) def.minLength = 0;
  if (t.frequency > 0) {
    b2LinearStiffness(def.stiffness, def.damping, static_cast<float>(t.frequency), static_cast<float>(t.damping), a, b);
    def.minLength = 0;
    def.maxLength = 1e6f;
  }
  return world::needed().connect(def);
}

joint grip(const gripArgs& g) {
  b2Body* const b = world::at(g.a);
  if (!b) return {};
  world& w = world::needed();
  b2MouseJointDef def;
  def.bodyA = w.ground;
  def.bodyB = b;
  def.target = metres(g.at);
  def.maxForce = static_cast<float>(g.maxForce);
  b2LinearStiffness(def.stiffness, def.damping, static_cast<float>(g.frequency), static_cast<float>(g.damping),
                    w.ground, b);
  b->SetAwake(true);
  return w.connect(def);
}

void setIterations(int position, int velocity) {
  world::needed().positionSteps = position;
  world::needed().velocitySteps = velocity;
}

void step() {
  if (!world::one()) return;
  world::one()->frame();
}

void clear() {
  if (!world::one()) return;
  while (!world::one()->bodies.empty()) world::one()->end(*world::one()->bodies.back());
  world::one().reset();
}

}  // namespace stage::physics
