#include "framework/addons.h"
#include "framework/freeparticles.h"
#include "onstage.h"
#include "stage/image.h"

TEST_CASE_FIXTURE(onStage, "bars stand around the content area, and sheets are made once") {
  colorBorders(50);
  const auto bars = colorBorders(30);
  CHECK(root()->count() == 1);
  CHECK(bars->bounds() == box{-30, -30, 990, 670});

  qvSpriteSheetManager m;
  int made = 0;
  m.registerSprite("stars", [&] {
    ++made;
    return std::make_shared<sheet>();
  });
  m.registerSprite("stars", [] { return nullptr; });
  const auto first = m.getSprite("stars");
  CHECK(m.getSprite("stars") == first);
  m.purge();
  CHECK(m.getSprite("stars") != first);
  CHECK(made == 2);
  CHECK(m.getSprite("moons") == nullptr);
}

TEST_CASE_FIXTURE(onStage, "a particle with a body falls with it; another comes back from outside the screen") {
  const auto p = make<qv2DPhyParticle>({.at = {.x = 480, .y = 100}});
  makeTouchArea(20, 20, {.parent = p->ui});
  p->createPhysics();
  for (int i = 0; i < 30; ++i) {
    frames(1);
    p->update();
  }
  CHECK(p->y > 150);
  CHECK(p->y == p->ui->y);
  p->applyImpulseV({5, 0, 0});
  frames(5);
  p->update();
  CHECK(p->x > 500);
  CHECK(physics::of(*p->ui)->velocity().x > 100);
  for (int i = 0; i < 100 && !p->dead; ++i) {
    frames(1);
    p->update();
  }
  CHECK(p->dead);

  const auto out = make<qvScreenParticle>({.at = {.x = -50, .y = 700}});
  out->update();
  CHECK_FALSE(out->dead);
  out->x = -101;
  out->update();
  CHECK(out->dead);
}

TEST_CASE_FIXTURE(onStage, "a force acts for a frame; what flies above a plane must know it") {
  const auto ground = makeFrom<qvSpriteBase>(place{});
  const auto p = makeFrom<qvPlaneParticle>(particleArgs{}, ground);
  p->mass = 2;
  p->applyForceV({60, 0, 0});
  p->update();
  p->update();
  CHECK(p->vx == doctest::Approx(1));

  const auto out = makeFrom<qvPlaneScreenParticle>(particleArgs{.at = {.x = -99}}, ground);
  out->update();
  CHECK_FALSE(out->dead);
  out->x = -101;
  out->update();
  CHECK(out->dead);
  CHECK_THROWS_AS(makeFrom<qvPlaneParticle>(particleArgs{}, nullptr), std::invalid_argument);
}
