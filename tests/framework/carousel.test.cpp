#include <fmt/format.h>
#include "framework/coverflow.h"
#include "framework/simplescroller.h"
#include "onstage.h"

namespace {

struct scrolled : onStage {
  std::string log;
  template <class T>
  void watch(const std::shared_ptr<T>& s) {
    s->template hear<moving>(s->ui->events(), [this] { log += "m"; });
    s->template hear<snapped>(s->ui->events(), [this](auto& e) { log += fmt::format("{}>{} ", e.oldidx, e.idx); });
  }
  template <class T>
  void run(const std::shared_ptr<T>& s, int n) {
    while (n-- > 0) {
      frames(1);
      s->update();
    }
  }
};

}  // namespace

TEST_CASE_FIXTURE(scrolled, "a carousel brings the nearest item to its middle") {
  const auto flow = make<qvCoverFlow>({.snapon = 200});
  watch(flow);
  std::string shown;
  for (int i = 1; i <= 5; ++i) {
    const auto item = makeFrom<qvSpriteBase>(place{.y = 300});
    item->ui->visible = false;
    item->hear<showItem>(item->ui->events(), [&shown, i](showItem& e) {
      e.target->ui->visible = true;
      shown += fmt::format("+{}", i);
    });
    item->hear<hideItem>(item->ui->events(), [&shown, i](hideItem& e) {
      e.target->ui->visible = false;
      shown += fmt::format("-{}", i);
    });
    flow->addItem(item);
  }
  run(flow, 5);
  CHECK(shown + log == "");
  flow->loadingComplete();
  CHECK(log == "0>1 ");
  CHECK(shown == "+1+2+3");
  run(flow, 100);
  const auto& list = flow->list();
  CHECK(list[0].item->x == doctest::Approx(480).epsilon(.001));
  CHECK(list[0].item->ui->xScale == doctest::Approx(1).epsilon(.001));
  CHECK(list[2].item->ui->xScale == doctest::Approx(.7 / 3.0625 + .3).epsilon(.001));
  CHECK(list[2].item->ui->alpha == doctest::Approx(.286).epsilon(.02));
  CHECK(list[2].item->y == doctest::Approx(300 - 120 * (1 - 1 / 2.25)).epsilon(.001));

  log.clear();
  fingers::press(0, {700, 300});
  fingers::moveTo(0, {695, 300});
  run(flow, 3);
  CHECK(log.empty());
  for (int x = 690; x >= 360; x -= 10) {
    fingers::moveTo(0, {double(x), 300});
    run(flow, 1);
  }
  CHECK(log == "m1>2 2>3 ");
  fingers::lift(0);
  run(flow, 200);
  CHECK(flow->centred() >= 3);
  CHECK(list[static_cast<std::size_t>(flow->centred()) - 1].item->x == doctest::Approx(480).epsilon(.001));

  flow->disableScroll();
  const int was = flow->centred();
  fingers::press(0, {700, 300});
  fingers::moveTo(0, {100, 300});
  run(flow, 20);
  CHECK(flow->centred() == was);
  flow->layout();
  CHECK(list[4].item->x == 800);
}

TEST_CASE_FIXTURE(scrolled, "a column coasts and stays within its bounds") {
  const auto s = make<qvSimpleScroller>({.width = 200, .height = 300});
  watch(s);
  makeTouchArea(100, 200, {.parent = s->sui, .x = 50, .y = 100});
  fingers::press(0, {100, 200});
  fingers::moveTo(0, {100, 100});
  fingers::lift(0);
  CHECK(s->sui->y == 0);  // too short to scroll
  makeTouchArea(100, 1000, {.parent = s->sui, .x = 50, .y = 500});

  fingers::press(0, {100, 200});
  fingers::moveTo(0, {100, 185});
  CHECK(log.empty());
  for (int i = 1; i <= 5; ++i) {
    fingers::moveTo(0, {100, 185. - 20 * i});
    run(s, 1);
  }
  CHECK(log == "m");
  CHECK(s->sui->y == -115);
  fingers::moveTo(0, {100, 60});
  fingers::lift(0);
  run(s, 100);
  const double rest = s->sui->y;
  CHECK(rest < -170);
  run(s, 10);
  CHECK(s->sui->y == doctest::Approx(rest).epsilon(1e-4));

  fingers::press(0, {100, 100});
  fingers::moveTo(0, {100, 150});
  fingers::moveTo(0, {100, 2000});
  CHECK(s->sui->y == 10);
  fingers::moveTo(0, {100, -2000});
  CHECK(s->sui->y == 300 - 1000 - 80);
}

TEST_CASE_FIXTURE(scrolled, "a row comes to rest on a place") {
  const auto s = make<qvSimpleHScroller>({.width = 400, .height = 300, .snapon = 100});
  watch(s);
  makeTouchArea(1000, 100, {.parent = s->sui, .x = 500, .y = 50});
  s->sui->x = 170;
  run(s, 300);
  CHECK(s->sui->x == 200);
  CHECK(log == "0>1 ");
  log.clear();
  fingers::press(0, {300, 100});
  for (int i = 1; i <= 9; ++i) {
    fingers::moveTo(0, {300. - 20 * i, 100});
    run(s, 1);
  }
  fingers::lift(0);
  run(s, 300);
  const double place = (200 - s->sui->x) / 100;
  CHECK(place == std::round(place));
  CHECK(place >= 2);
  CHECK(log == fmt::format("m1>{} ", place + 1));
}
