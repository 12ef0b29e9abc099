#include "framework/gestures.h"
#include "onstage.h"

TEST_CASE_FIXTURE(onStage, "an arc is followed clockwise from below its centre") {
  const auto host = make<group>();
  std::vector<arcReport> heard;
  const auto arc = make<arcGesture>(
      {.host = host, .x = 480, .y = 320, .radius = 100, .girth = 100, .fn = [&](auto& r) { heard.push_back(r); }});
  arc->resetMotion();
  fingers::press(0, {480, 420});
  for (const point p : {point{380, 320}, {480, 220}, {580, 320}}) fingers::moveTo(0, p);
  REQUIRE(heard.size() == 4);
  for (int i = 0; i < 4; ++i) {
    CHECK(*heard[i].r == doctest::Approx(i * 90));
    CHECK(heard[i].rd == doctest::Approx(i ? -90 : 0));
    CHECK(heard[i].began == (i == 0));
    CHECK_FALSE(heard[i].ended);
  }
  fingers::moveTo(0, {480, 330});  // into the hole
  CHECK(heard.back().ended);
  CHECK(*heard.back().r == doctest::Approx(270));
  fingers::moveTo(0, {380, 320});
  CHECK(heard.back().rd == 0);
  arc->disable();
  fingers::lift(0);
  CHECK(heard.size() == 6);
  arc->destroy();
  CHECK(host->count() == 0);
}

TEST_CASE_FIXTURE(onStage, "two fingers pinch and turn") {
  using states = pinchReport::states;
  std::vector<pinchReport> heard;
  const auto g = make<pinchGesture>({.leftMin = 50, .fn = [&](auto& r) { heard.push_back(r); }, .debug = true});
  auto at = [&](int id, point p) { fingers::press(id, p); };

  at(0, {400, 300});
  at(1, {900, 300});  // too far away
  fingers::moveTo(0, {410, 300});
  fingers::lift(1);
  fingers::lift(0);
  at(0, {40, 300});  // too far left
  at(1, {100, 300});
  fingers::lift(0);
  fingers::lift(1);
  CHECK(heard.empty());

  at(0, {400, 300});
  at(1, {500, 300});
  REQUIRE(heard.size() == 1);
  CHECK(heard[0].state == states::pinchstart);
  CHECK(heard[0].d == doctest::Approx(100));
  at(2, {450, 350});  // a third one plays no part
  fingers::moveTo(2, {470, 350});
  fingers::moveTo(1, {400, 500});
  REQUIRE(heard.size() == 2);
  CHECK(heard[1].percent == doctest::Approx(4));
  CHECK(heard[1].d == doctest::Approx(200));
  CHECK(std::abs(heard[1].drot) == doctest::Approx(270));
  CHECK(heard[1].dd == doctest::Approx(std::sqrt(30000)));
  fingers::lift(0);
  fingers::moveTo(1, {450, 500});
  CHECK(heard.size() == 2);
  fingers::lift(1);
  REQUIRE(heard.size() == 3);
  CHECK(heard[2].state == states::pinchdone);
  fingers::lift(2);

  at(0, {400, 300});  // as the mouse does it
  at(1, {400, 300});
  CHECK(heard.size() == 3);
  CHECK(focusOf(0));  // what lies under the first finger is not dragged meanwhile
  fingers::moveTo(0, {430, 300});
  fingers::moveTo(1, {370, 300});
  CHECK(heard.back().state == states::pinchstart);
  fingers::moveTo(0, {490, 300});
  CHECK(heard.back().percent == doctest::Approx(4));
  g->disable();
  fingers::moveTo(0, {520, 300});
  CHECK(heard.back().percent == doctest::Approx(4));
  CHECK(g->enabled() == false);
  CHECK(root()->count() == 1);  // no marks are left
}
