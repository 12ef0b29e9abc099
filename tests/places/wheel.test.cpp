#include "places/nhood/wheel.h"
#include <doctest/doctest.h>
#include "stage/clock.h"

namespace {

constexpr double frame = stage::frameTime / 1000;

struct turned {
  nhoodWheel wheel;
  int chosen = 0, rested = 0;

  turned(int slot, int slots) { wheel.place(slot, slots); }
  void step() {
    const auto news = wheel.step(frame);
    chosen += news == nhoodWheel::news::chosen;
    rested += news == nhoodWheel::news::rested;
  }
  /// The finger goes `dx` points in so many frames.
  void push(double dx, int frames) {
    for (int i = 1; i <= frames; ++i) {
      wheel.pull(dx * i / frames);
      step();
    }
  }
  int rest() {
    int frames = 0;
    for (; !wheel.resting() && frames < 200; ++frames) step();
    return frames;
  }
};

}  // namespace

TEST_CASE("the wheel follows the finger between its ends") {
  turned t(2, 4);
  t.push(-600, 20);
  CHECK(t.wheel.angle() == doctest::Approx(-54));
  t.push(-5000, 1);
  CHECK(t.wheel.angle() == -102);

  // At an end, no drag begins that would lead further.
  for (const auto& [slot, dx] : {std::pair{1, 300}, {4, -300}}) {
    turned end(slot, 4);
    end.push(dx, 10);
    CHECK(end.wheel.resting());
    end.push(-dx, 10);
    CHECK(end.wheel.dragged());
  }
}

TEST_CASE("let go, the wheel glides on and rests on the nearest slot") {
  struct {
    std::string what;
    int from;
    double dx;
    int frames;
    bool glides;
    int slot;
  } cases[] = {
      {"lost on the way, it goes back", 2, -400, 6, false, 2},
      {"pushed, it goes on", 2, -400, 6, true, 3},
      {"pushed hard, it goes far", 1, -900, 6, true, 3},
      {"more than half of the way without a push", 3, 520, 120, false, 2},
      {"it stops at the last slot", 3, -900, 4, true, 4},
      {"it stops at the first slot", 2, 900, 4, true, 1},
  };
  for (auto& c : cases) {
    CAPTURE(c.what);
    turned t(c.from, 4);
    t.push(c.dx, c.frames);
    t.wheel.release(c.glides);
    t.rest();
    CHECK(t.wheel.slot() == c.slot);
    CHECK(t.wheel.angle() == doctest::Approx(34 * (1 - c.slot)));
    CHECK(t.chosen == 1);
    CHECK(t.rested == 1);
  }
}

TEST_CASE("a settling wheel can be caught") {
  turned t(2, 4);
  t.push(-300, 30);
  t.wheel.release(false);
  for (int i = 0; i < 4; ++i) t.step();
  const double caught = t.wheel.angle();
  t.push(-60, 1);
  CHECK(t.wheel.dragged());
  CHECK(t.wheel.angle() == doctest::Approx(caught - 2));
  t.rest();
  CHECK(t.rested == 0);
}
