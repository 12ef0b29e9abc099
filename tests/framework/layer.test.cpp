#include "framework/layer.h"
#include "onstage.h"

namespace {

struct thing : qvSpriteBase {
  explicit thing(double py = 0) : qvSpriteBase(place{.y = py}) {}
  void update() override {
    ++updates;
    qvSpriteBase::update();
    if (const auto f = std::exchange(act, nullptr)) f();
  }
  int updates = 0;
  std::function<void()> act;  // once
};

struct cloud : qvSpriteBase {
  box getbounds() const override { return {-500, -500, -400, -400}; }
};

struct spark : qv2DParticle {
  using qv2DParticle::qv2DParticle;
};
struct coin : qv3DParticle {
  using qv3DParticle::qv3DParticle;
  void onSettle() override {
    complete();
    onground = true;
  }
};

struct layered : onStage {
  std::shared_ptr<qv2DLayer> layer = make<qv2DLayer>();
  layered() {
    particleEntry("spark", makeParticle<spark>);
    particleEntry("coin", makeParticle<coin>);
  }
  std::shared_ptr<thing> put(double y) {
    const auto t = makeFrom<thing>(y);
    layer->add(t);
    return t;
  }
  void run(int n) {
    while (n-- > 0) {
      frames(1);
      layer->update();
    }
  }
  /// What is drawn, from the back to the front.
  std::vector<qvSpriteBase*> drawn() const {
    std::vector<qvSpriteBase*> all;
    for (auto& c : layer->ui->children()) all.push_back(ownerOf(*c).get());
    return all;
  }
};

}  // namespace

TEST_CASE_FIXTURE(layered, "who stands lower on the screen is in front, then the newer") {
  using row = std::vector<qvSpriteBase*>;
  const auto a = put(50), b = put(10), c = put(50), d = put(30);
  CHECK(drawn() == row{b.get(), d.get(), a.get(), c.get()});
  a->y = 0;
  b->y = 90;
  run(1);
  CHECK(drawn() == row{a.get(), d.get(), c.get(), b.get()});

  const auto flat = make<spark>({.at = {.y = 20}});
  layer->add(flat);
  const auto ranked = make<qv2DLayer>({.order = flatParticlesInFront});
  for (auto& m : std::vector(layer->members())) ranked->add(m);
  CHECK(layer->members().empty());
  ranked->update();
  CHECK(ranked->members().back() == flat);
  CHECK(ownerOf(*ranked->ui->children().back()) == flat);
}

TEST_CASE_FIXTURE(layered, "members may end, leave and come while the layer updates them") {
  const auto a = put(10), b = put(20), c = put(30), d = put(40);
  std::shared_ptr<thing> late;
  d->act = [&] {
    layer->remove(c);
    CHECK(layer->remove(b, true));
    a->dead = true;
    late = put(0);
  };
  run(1);
  CHECK(a->updates + b->updates + c->updates == 0);
  CHECK(a->destroyed());
  CHECK_FALSE(b->destroyed());
  CHECK(c->destroyed());
  CHECK(layer->members().size() == 2);
  run(1);
  CHECK(late->updates == 1);
  CHECK(layer->members().front() == late);
  CHECK_FALSE(layer->remove(b));

  late->act = [&] { layer->destroy(); };
  run(1);
  CHECK(d->destroyed());
  put(0);
  run(1);
}

TEST_CASE_FIXTURE(layered, "a disabled layer stands still, and one with a taker hands over what died") {
  std::vector<std::shared_ptr<qvSpriteBase>> taken;
  layer = make<qv2DLayer>({.sort = false, .removeCallback = [&](auto& m) { taken.push_back(m); }});
  const auto a = put(50), b = put(10);
  layer->disable();
  run(1);
  CHECK(a->updates == 0);
  CHECK_FALSE(b->enabled());
  layer->enable();
  a->dead = true;
  run(1);
  CHECK(taken.size() == 1);
  CHECK_FALSE(a->destroyed());
  CHECK(b->updates == 1);
}

TEST_CASE_FIXTURE(layered, "members are found by place") {
  const auto near = put(100), far = put(200);
  makeRectangle({.width = 100, .height = 100, .at = {.parent = near->ui}});
  CHECK(layer->getByXYDist({0, 90}, 10).size() == 1);
  CHECK(layer->getByXYDist({0, 90}, 110, [&](auto& s) { return &s == far.get(); }).front() == far);
  CHECK(far->lastd == 110 * 110);
  CHECK(layer->getAllInArea({0, 10}, 10).size() == 1);  // its box begins 80 above it and ends 10 above it
  CHECK(near->lastd == 90 * 90);
  CHECK(layer->getAllInArea({0, 105}, 10).empty());
  const auto own = makeFrom<cloud>();
  layer->add(own);
  CHECK(layer->getAllInArea({-450, -450}, 10).front() == own);
  int hits = 0;
  for (int i = 0; i < 1000; ++i) hits += static_cast<int>(layer->getAllInArea({0, 10}, 10, .5).size());
  CHECK(hits == doctest::Approx(500).epsilon(.1));
}

TEST_CASE_FIXTURE(layered, "an emitter releases its particles in time") {
  struct {
    emitterArgs how;
    int frames;
    std::size_t particles;
    bool over;
  } const cases[] = {
      {{.rate = 100}, 3, 0, false},  // the first comes when more than its time has passed
      {{.rate = 100}, 4, 1, false},
      {{.rate = 100}, 30, 9, false},
      {{.rate = 100, .count = 2.5}, 30, 3, true},
      {{.rate = 100, .count = .4}, 2, 0, true},
      {{.rate = 100, .duration = 350}, 30, 3, true},
      {{.rate = 0, .count = 120}, 2, 102, false},
      {{.rate = 0, .count = 120}, 4, 120, true},
      {{.rate = 1}, 2, 66, false},
  };
  for (auto& c : cases) {
    CAPTURE(c.how.rate);
    CAPTURE(c.how.count);
    CAPTURE(c.frames);
    layer = make<qv2DLayer>();
    emitterArgs a = c.how;
    a.classes = {"spark"};
    a.x = 480;
    a.gMin = vector3{};
    const auto e = layer->emit(a);
    run(c.frames);
    CHECK(layer->members().size() == c.particles);
    CHECK(e->dead == c.over);
  }
  CHECK_THROWS_WITH(layer->emit({.classes = {"partnothing"}}), "Invalid particle class: partnothing");
}

TEST_CASE_FIXTURE(layered, "an emitter makes nothing up for the time in which it was disabled") {
  layer->emit({.classes = {"spark"}, .rate = 100, .x = 480, .gMin = vector3{}});
  layer->disable();
  run(300);
  layer->enable();
  run(4);
  CHECK(layer->members().size() == 1);
}

TEST_CASE_FIXTURE(layered, "particles start within the ranges of their emitter") {
  layer = make<qv2DLayer>({.timek = 2});
  const auto above = makeFrom<thing>(1000.);
  std::vector<std::shared_ptr<qvParticleBase>> made;
  layer->emit({.classes = {"spark", "coin"},
               .rate = 0,
               .count = 50,
               .x = 100,
               .target = above,
               .offMin = vector3{-10, 0, 5},
               .offMax = vector3{10, 0, 5},
               .forMin = {-300, 20, 800},
               .forMax = {300, 20, 800},
               .scale = {1, 2},
               .efn = [&](auto& p) { made.push_back(p); }});
  frames(1);
  layer->update();
  REQUIRE(made.size() == 50);
  std::set<double> places, pushes;
  int flat = 0;
  for (auto& p : made) {
    const double dt = frameTime / 1000 * 2;
    const double x = p->x - p->vx * dt;
    flat += std::dynamic_pointer_cast<spark>(p) != nullptr;
    places.insert(std::round(x));
    pushes.insert(p->vx);
    CHECK(std::abs(x - 100) < 10.01);
    CHECK(std::abs(p->vx) <= 300);
    CHECK(p->vx == std::floor(p->vx));
    CHECK(p->ui->xScale >= 1);
    CHECK(p->ui->xScale < 2);
    CHECK(p->ui->visible);
    const bool isFlat = std::dynamic_pointer_cast<spark>(p) != nullptr;
    CHECK(p->vy == doctest::Approx(isFlat ? 20 + commonGravity * dt : 20));
    CHECK(p->vz == doctest::Approx(isFlat ? 800 : 800 - commonGravity * dt));
  }
  CHECK(places.size() > 10);
  CHECK(pushes.size() > 30);
  CHECK(flat > 10);
  CHECK(flat < 40);
}

TEST_CASE_FIXTURE(layered, "a coin bounces and comes to rest, and tells it once") {
  std::vector<std::string> told;
  const auto c = make<coin>(
      {.at = {.x = 480, .y = 300}, .z = 100, .pargs = {.fn = [&](auto&, bool touched, bool atOnce) {
                                               told.push_back(touched ? atOnce ? "at once" : "touched" : "landed");
                                             }}});
  CHECK_FALSE(c->ui->visible);
  layer->add(c);
  CHECK(c->ui->visible);
  double highest = 0;
  bool fell = false;
  for (int i = 0; i < 200 && told.empty(); ++i) {
    run(1);
    CHECK(c->z >= 0);
    CHECK(c->ui->y == doctest::Approx(c->y - c->z));
    fell = fell || c->z == 0;
    if (fell) highest = std::max(highest, c->z);
  }
  CHECK(highest > 2);
  CHECK(highest < 50);
  CHECK(told == std::vector<std::string>{"landed"});

  const auto flying = make<coin>({.at = {.x = 480}, .z = 100, .pargs = c->pargs});
  flying->pargs.fn = [&](auto&, bool touched, bool atOnce) { told.push_back(touched && atOnce ? "at once" : "?"); };
  layer->add(flying);
  const auto e = layer->emit({.classes = {"coin"}});
  layer->completeAllEmitters(true);
  run(100);
  CHECK(told == std::vector<std::string>{"landed", "at once"});
  CHECK(e->dead);
  CHECK_FALSE(flying->ui->visible);
}

TEST_CASE_FIXTURE(layered, "a flat particle ends when it fades or leaves the screen at the sides or below") {
  struct {
    double x, y, vx, vy, alphaRate;
    bool alphaDie, ends;
  } const cases[] = {
      {480, 20, 0, -900, 0, true, false}, {480, 600, 0, 900, 0, true, true}, {20, 300, -900, 0, 0, true, true},
      {940, 300, 900, 0, 0, true, true},  {480, 300, 0, 0, -.1, true, true}, {480, 300, 0, 0, -.1, false, false},
  };
  for (auto& c : cases) {
    CAPTURE(c.x);
    CAPTURE(c.y);
    const auto p = make<spark>({.at = {.x = c.x, .y = c.y}, .gy = 0});
    p->alphaRate = c.alphaRate;
    p->alphaDie = c.alphaDie;
    p->applyImpulseV({c.vx, c.vy});
    layer->add(p);
    run(12);
    CHECK(p->destroyed() == c.ends);
    CHECK(p->ui->alpha >= 0);
  }
}
