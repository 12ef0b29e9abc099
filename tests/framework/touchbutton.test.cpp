#include "framework/touchbutton.h"
#include <fmt/format.h>
#include "framework/spring.h"
#include "onstage.h"
#include "stage/image.h"

namespace {

struct pressed : onStage {
  std::string log;  // a letter or a number for each event
  std::shared_ptr<qvButtonBase> button;

  void use(const std::shared_ptr<qvButtonBase>& b) {
    button = b;
    makeTouchArea(50, 50, {.parent = b->ui});
    b->hear<clickend>(b->ui->events(), [this](auto& e) { log += fmt::format("e{}", e.repeated); });
  }
  auto note() {
    return [this](const click& c) { log += fmt::format("c{}", c.repeated); };
  }
};

}  // namespace

TEST_CASE_FIXTURE(pressed, "a button fires when the touch begins, or when it ends where it began") {
  use(make<qvButtonBase>({.at = {.x = 100, .y = 100}, .clickFunc = note()}));
  tap({100, 100});
  tap({200, 100});
  CHECK(log == "c0e0");
  button->disable();
  tap({100, 100});
  button->click({});
  button->enable();
  button->setLoc(200, {});
  tap({200, 100});
  CHECK(log == "c0e0c0e0");

  log.clear();
  button->destroy();
  use(make<qvButtonBase>({.at = {.x = 100, .y = 100}, .endclick = true, .clickFunc = note()}));
  fingers::press(0, {100, 100});
  fingers::moveTo(0, {110, 100});
  CHECK(log.empty());
  fingers::lift(0);
  CHECK(log == "c0e0");
  fingers::press(0, {100, 100});  // slides off; the next touch slides on
  fingers::moveTo(0, {300, 100});
  fingers::lift(0);
  fingers::press(0, {300, 100});
  fingers::moveTo(0, {100, 100});
  fingers::lift(0);
  CHECK(log == "c0e0");
  button->click({.phase = touch::began});
  button->click({.phase = touch::ended});
  CHECK(log == "c0e0c0e0");
}

TEST_CASE_FIXTURE(pressed, "a held button goes on") {
  use(make<qvButtonBase>({.at = {.x = 100, .y = 100}, .repeatable = true, .clickFunc = note()}));
  fingers::press(0, {100, 100});
  pass(250);
  fingers::moveTo(0, {500, 100});
  pass(350);
  fingers::lift(0);
  pass(500);
  CHECK(log == "c0c1c2c3c4e4");
  log.clear();
  tap({100, 100});
  pass(500);
  CHECK(log == "c0e0");

  fingers::press(0, {100, 100});
  pass(300);
  button->disable();
  fingers::lift(0);
  pass(500);
  CHECK(log == "c0e0c0c1e1");
  button->enable();
  fingers::press(0, {100, 100});
  button->destroy();
  pass(500);
  CHECK(log == "c0e0c0c1e1c0");
}

TEST_CASE_FIXTURE(pressed, "a toggle shows its state and tells only what changes") {
  std::string states;
  const auto t = make<qvTwoImageButton>({.imgoff = "off",
                                         .imgon = "on",
                                         .selected = true,
                                         .touchDeselect = false,
                                         .at = {.x = 100, .y = 100},
                                         .clickFunc = [&](auto& c) { states += c.selected ? "1" : "0"; }});
  makeTouchArea(50, 50, {.parent = t->ui});
  auto seen = [&] { return std::pair(bool(t->ui->children()[0]->visible), bool(t->ui->children()[1]->visible)); };
  CHECK(seen() == std::pair(false, true));
  tap({100, 100});
  CHECK(t->selected());
  t->deselect();
  t->deselect();
  CHECK(seen() == std::pair(true, false));
  tap({100, 100});
  t->toggle(true);
  CHECK_FALSE(t->selected());
  CHECK(states == "01");
  CHECK_THROWS(make<qvTwoImageButton>({.imgon = "on"}));
}

TEST_CASE("a spring swings past its target and comes to rest on it") {
  qvSpring s{.tv = 100};
  s.update();
  CHECK(s.cv == 0);
  double most = 0;
  int steps = 0;
  for (; !s.done && steps < 3000; ++steps) {
    s.update();
    most = std::max(most, s.cv);
  }
  CHECK(s.done);
  CHECK(s.cv == 100);
  CHECK(most > 110);
  s.goTo(50);
  CHECK_FALSE(s.isDone(1));

  qvSpring pushed{.autoSnap = false};
  pushed.fx += 10;
  pushed.update();
  CHECK(pushed.cv == doctest::Approx(10 * .05 * .05));
  CHECK(pushed.isDone(1));
  CHECK_FALSE(pushed.isDone(.01));
}
