#include "stage/physics.h"
#include "fixture.h"

using namespace stage;
using physics::bodyArgs;

namespace {
struct fallStage : bareStage {
  std::shared_ptr<shape> ball = plate(200, 100, 20);
  std::vector<physics::contact> met;
  void listen(const std::shared_ptr<node>& n) {
    n->hear<physics::contact>(n->events(), [this](physics::contact& c) {
      if (c.phase == physics::contact::began) met.push_back(c);
    });
  }
};
}  // namespace

TEST_CASE_FIXTURE(fallStage, "Bodies fall, bump and answer pushes, seen through the groups above") {
  const auto room = make<group>({.at = {.x = 300, .y = 100, .rotation = 90, .scale = 2}});
  const auto inside = plate(0, 0, 10, room);
  const auto free = physics::add(ball, {.bounce = 0});
  physics::add(inside, {.radius = 5, .gravityScale = 1});
  const auto light = plate(500, 100, 20);
  const auto balloon = physics::add(light, {.fixedRotation = true, .gravityScale = 0});
  balloon->push({balloon->mass() * 2, 0});  // 2 metres a second
  light->rotation = 30;
  listen(ball);
  frames(30);
  CHECK(ball->y == doctest::Approx(100 + 9.8 * 30 / 2).epsilon(.03));  // half g t², 30 points a metre
  CHECK(ball->x == doctest::Approx(200));
  CHECK(inside->x == doctest::Approx((ball->y - 100) / 2));  // down on screen is to the right in its turned room
  CHECK(inside->y == doctest::Approx(0));
  CHECK(light->x == doctest::Approx(560));
  CHECK(light->rotation == 30);

  physics::add(plate(200, 400, 100), {.kind = bodyArgs::still, .bounce = 0});
  frames(60);
  CHECK(ball->y == doctest::Approx(340).epsilon(.01));
  REQUIRE(met.size() == 1);
  CHECK(met[0].at.y == doctest::Approx(350).epsilon(.01));
  CHECK(met[0].velocity.y > 200);
  ball->x = 600;  // moved by hand, the body goes along
  frames(1);
  CHECK(free->place().x == doctest::Approx(600));
}

TEST_CASE_FIXTURE(fallStage, "Only bodies whose masks have each other's category meet") {
  struct {
    unsigned category, mask;
    bool meets;
  } const cases[] = {{2, 1, true}, {2, 4, false}, {4, 1, false}};
  for (auto& c : cases) {
    const auto floor = plate(ball->x, 300, 100);
    physics::add(floor, {.kind = bodyArgs::still, .category = c.category, .mask = c.mask});
    ball->y = 200;
    physics::add(ball, {.category = 1, .mask = 2});
    frames(40);
    CHECK((ball->y < 300) == c.meets);
    floor->destroy();
  }
}

TEST_CASE_FIXTURE(
    fallStage,
    "A fast sensor cuts what it passed between two frames, in that order, and who hears it may remove everything") {
  // Two thin ropes of two pieces each hang from a beam.
  const auto beam = physics::add(plate(300, 100, 10), {.kind = bodyArgs::still});
  std::vector<std::shared_ptr<shape>> pieces;
  std::vector<physics::joint> joints;
  std::string log;
  for (double x : {400., 300.}) {
    auto above = beam;
    for (double y : {120., 160.}) {
      pieces.push_back(makeRectangle({.width = 2, .height = 40, .at = {.x = x, .y = y}}));
      const auto b = physics::add(pieces.back(), {.category = 4, .mask = 1, .sensor = true});
      joints.push_back(physics::pivot({.a = above, .b = b, .at = {x, y - 20}, .low = -60, .high = 60}));
      above = b;
    }
  }
  const auto blade = makeDisc({.radius = 5, .at = {.x = 250, .y = 160}});
  const auto slicer =
      physics::add(blade, {.radius = 5, .category = 1, .mask = 4, .sensor = true, .fast = true, .gravityScale = 0});
  auto hand = physics::grip({.a = slicer, .at = {250, 160}, .maxForce = 10000, .frequency = 10000});
  for (std::size_t i : {1u, 3u})
    pieces[i]->hear<physics::contact>(pieces[i]->events(), [&, i](physics::contact& c) {
      if (c.phase != physics::contact::began || c.other != blade) return;
      log += std::to_string(i);
      CHECK(c.at.x == doctest::Approx(i == 1 ? 400 : 300).epsilon(.05));
      CHECK(c.otherVelocity.x > 500);
      joints[i].remove();
      if (i == 1) {
        pieces[1]->destroy();
        hand.remove();
      }
    });
  frames(2);
  CHECK(log.empty());
  hand.pullTo({450, 160});
  frames(1);
  CHECK(log == "31");
  CHECK(!joints[3].lasts());
  frames(15);
  CHECK(pieces[3]->y > 190);                                 // cut off
  CHECK(pieces[2]->y == doctest::Approx(120).epsilon(.05));  // still hangs
  CHECK(physics::of(*pieces[1]) == nullptr);
  beam->remove();
  CHECK(!joints[0].lasts());
}

TEST_CASE_FIXTURE(fallStage, "Ropes hold at their length and pivots within their limits") {
  const auto hook = physics::add(plate(200, 50, 10), {.kind = bodyArgs::still});
  physics::tie({.a = hook, .b = physics::add(ball), .atA = {200, 50}, .atB = {200, 100}, .length = 120, .rope = true});
  const auto arm = makeRectangle({.width = 100, .height = 10, .at = {.x = 450, .y = 100}});
  const auto wall = physics::add(plate(400, 100, 10), {.kind = bodyArgs::still});
  physics::pivot({.a = wall, .b = physics::add(arm), .at = {400, 100}, .low = -10, .high = 30});
  frames(120);
  CHECK(ball->y == doctest::Approx(170).epsilon(.03));
  CHECK(arm->rotation == doctest::Approx(30).epsilon(.1));
}

TEST_CASE("A gripped sensor tells each crossing once, with the finger's speed") {
  for (const double perFrame : {10., 50., 80., 120., 200.})
    for (int phase = 0; phase < 20; ++phase) {
      CAPTURE(perFrame);
      CAPTURE(phase);
      bareStage st;
      const auto rope = makeRectangle({.width = 16, .height = 100, .at = {.x = 500 + perFrame * phase / 20, .y = 300}});
      physics::add(rope, {.sensor = true, .gravityScale = 0});
      const auto slicer = physics::add(st.plate(200, 300, 20), {.radius = 10, .sensor = true, .fast = true});
      auto hand = physics::grip({.a = slicer, .at = {200, 300}, .maxForce = 10000, .frequency = 10000});
      std::string heard;
      rope->hear<physics::contact>(rope->events(), [&](physics::contact& c) {
        heard += c.phase == physics::contact::began ? "b" : "e";
        CHECK(c.otherVelocity.x == doctest::Approx(perFrame * 30).epsilon(.05));
      });
      for (double x = 200; x < 1000; x += perFrame) {
        hand.pullTo({x, 300});
        st.frames(1);
      }
      CHECK(heard == "be");
      CHECK(slicer->velocity().x == doctest::Approx(perFrame * 30).epsilon(.05));
    }
}

TEST_CASE_FIXTURE(fallStage, "Doubled corners are dropped, and a body that is too small is reported") {
  const auto square = physics::add(ball, {.outline = {{0, 0}, {30, 0}, {30, 0}, {30, 15}, {30, 30}, {0, 30}, {0, 0}}});
  CHECK(square->mass() == doctest::Approx(1));
  CHECK(reports.empty());
  for (const double scale : {0., .001}) {
    const auto speck = plate(200, 100, 40);
    speck->id = std::to_string(scale);
    speck->setScale(scale);
    physics::add(speck, {.sensor = true, .fast = true});
  }
  frames(2);
  CHECK(reports.size() == 2);
}

TEST_CASE_FIXTURE(fallStage, "A sleeping body goes with its group, and falls when its ground stays behind") {
  const auto room = make<group>();
  room->insert(ball);
  const auto body = physics::add(ball, {.bounce = 0});
  physics::add(plate(200, 170, 100), {.kind = bodyArgs::still});
  frames(60);
  const double y = body->place().y;
  for (int i = 0; i < 10; ++i) {
    room->x += 20;
    frames(1);
  }
  CHECK(body->place().x == doctest::Approx(400).epsilon(.001));
  CHECK(ball->x == doctest::Approx(200).epsilon(.001));
  frames(15);
  CHECK(body->place().y > y + 20);
}
