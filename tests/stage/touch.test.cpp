#include "fixture.h"

using namespace stage;

namespace {

struct touchStage : bareStage {
  std::string log;
  std::shared_ptr<group> back = make<group>(), front = make<group>();
  std::shared_ptr<shape> lower = plate(100, 100, 100, back), upper = plate(140, 100, 100, front);
  bool upperTakes = false;
  touchStage() {
    listen(lower, "l");
    listen(back, "L");
    listen(front, "U");
    listen(root(), "r");
    upper->onTouch([this](touch& t) {
      note("u", t);
      return upperTakes;
    });
    setMultitouch(true);
  }
  ~touchStage() { setMultitouch(false); }
  void listen(const std::shared_ptr<node>& n, const char* name) {
    n->onTouch([this, name](touch& t) {
      note(name, t);
      return false;
    });
  }
  void note(const char* name, const touch& t) {
    log += std::string(name) + "bmec"[int(t.phase)] + (t.id ? std::to_string(t.id) : "") + " ";
  }
  std::string said() { return std::exchange(log, ""); }
};

}  // namespace

TEST_CASE("A touch goes from the front to the back and up through the groups until it is taken") {
  touchStage s;
  fingers::press(0, {120, 100});
  CHECK(s.said() == "ub Ub lb Lb rb ");
  s.upperTakes = true;
  fingers::moveTo(0, {121, 100});
  CHECK(s.said() == "um ");
  fingers::moveTo(0, {70, 100});  // each phase is tested anew
  CHECK(s.said() == "lm Lm rm ");
  fingers::lift(0);
  CHECK(s.said() == "le Le re ");
  fingers::press(0, {600, 600});
  CHECK(s.said() == "rb ");
}

TEST_CASE("What is hidden, transparent, masked or clipped takes no touch, unless it asks for it") {
  struct {
    std::string what;
    std::function<void(touchStage&)> change;
    std::string heard;
  } const cases[] = {
      {"hidden", [](auto& s) { s.upper->visible = false; }, "lb Lb rb "},
      {"transparent", [](auto& s) { s.upper->alpha = 0; }, "lb Lb rb "},
      {"transparent, but asks for it", [](auto& s) { s.upper->alpha = 0, s.upper->hitTestable = true; },
       "ub Ub lb Lb rb "},
      {"asks for it in a hidden group", [](auto& s) { s.front->visible = false, s.upper->hitTestable = true; },
       "lb Lb rb "},
      {"untouchable group", [](auto& s) { s.front->touchable = false; }, "lb Lb rb "},
      {"outside the clip box",
       [](auto& s) {
         s.front->clipTo(box{130, 0, 300, 300});
       },
       "lb Lb rb "},
      {"under the black of a mask",
       [](auto& s) {
         s.front->setMask({"mask.png", 180, 100});
       },
       "lb Lb rb "},
      {"under the white of a mask",
       [](auto& s) {
         s.front->setMask({"mask.png", 130, 100});
       },
       "ub Ub lb Lb rb "},
      {"scaled to nothing", [](auto& s) { s.upper->xScale = 0; }, "lb Lb rb "},
  };
  for (auto& c : cases) {
    CAPTURE(c.what);
    touchStage s;
    c.change(s);
    fingers::press(0, {120, 100});
    CHECK(s.said() == c.heard);
  }
}

TEST_CASE("Only the object with the focus hears its touch, until it is lifted or the object goes") {
  touchStage s;
  fingers::press(0, {120, 100});
  fingers::press(1, {600, 100});
  setFocus(s.lower, 0);
  s.said();
  fingers::moveTo(0, {600, 600});
  fingers::moveTo(1, {120, 100});
  CHECK(s.said() == "lm um1 Um1 lm1 Lm1 rm1 ");
  fingers::lift(0);
  CHECK(s.said() == "le ");
  fingers::press(0, {120, 100});
  setFocus(s.lower, 0);
  s.said();
  s.lower->destroy();
  fingers::moveTo(0, {121, 100});
  CHECK(s.said() == "um Um rm ");
  fingers::cancelAll();
  CHECK(s.said() == "uc Uc rc uc1 Uc1 rc1 ");
  CHECK(!fingers::down(1));
}

TEST_CASE("Who takes a finger keeps it, and what only crosses an object is not its own") {
  touchStage s;
  const auto gate = bareStage::plate(140, 100, 20);
  gate->onTouch([&](touch& t) {
    if (t.keep()) s.note("g", t);
    return false;
  });
  s.lower->onTouch([&](touch& t) { return t.way().length() > 30 && t.take(); });
  fingers::press(0, {140, 100});
  fingers::moveTo(0, {70, 100});
  fingers::lift(0);
  CHECK(s.said() == "gb gm ge ");
  fingers::press(0, {100, 100});
  s.said();
  fingers::moveTo(0, {140, 100});
  fingers::moveTo(0, {600, 100});
  CHECK(s.said() == "um Um lm lm ");
}

TEST_CASE("A tap that was answered counts once, whatever has come to lie there") {
  touchStage s;
  const auto tap = [&](double x) {
    fingers::press(0, {x, 100});
    fingers::moveTo(0, {x + 5, 100});
    fingers::lift(0);
    return s.said();
  };
  s.lower->onTouch([](touch& t) {
    if (t.phase == touch::ended) fingers::countOnce(t, 250);
    return true;
  });
  CHECK(tap(60) == "lb lm le ");
  CHECK(tap(65) == "");
  CHECK(tap(140) == "ub Ub lb um Um lm ue Ue le ");  // elsewhere
  fingers::press(0, {140, 100});
  CHECK(s.said() == "");
  fingers::moveTo(0, {60, 100});  // a drag is meant
  CHECK(s.said() == "ub Ub lb lm ");
  fingers::lift(0);
  CHECK(s.said() == "le ");
  fingers::press(0, {65, 100});
  CHECK(s.said() == "");
  s.frames(9);  // and so is a hold, but its end answers nothing
  CHECK(s.said() == "lb ");
  fingers::lift(0);
  CHECK(s.said() == "lc ");
  tap(65);
  fingers::press(0, {65, 100});
  const auto newcomer = bareStage::plate(65, 100, 20);
  s.listen(newcomer, "n");
  s.frames(9);
  fingers::lift(0);
  CHECK(s.said() == "");  // but not what has come only now

  newcomer->onTouch([](touch& t) {
    if (t.phase == touch::began) fingers::countOnce(t, 250);
    return true;
  });
  s.frames(9);
  fingers::press(0, {65, 100});
  s.frames(9);
  fingers::lift(0);
  CHECK(s.said() == "nb ne ");
  CHECK(tap(65) == "");  // the time begins with the end of what was answered
}
