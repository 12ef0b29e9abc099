#include <doctest/doctest.h>
#include "../freshfolders.h"
#include "framework/aievents.h"
#include "framework/appconsts.h"
#include "framework/appsize.h"
#include "framework/qvcolor.h"
#include "framework/qvmath.h"
#include "framework/qvstring.h"
#include "framework/qvvector.h"
#include "framework/updaterengine.h"
#include "onstage.h"

using namespace stage;

TEST_CASE("colours as numbers and as texts") {
  using channels = std::array<double, 4>;
  CHECK(qvUColor::RGBColor(0, 1, 2) == 258);
  CHECK(qvUColor::green(0x274586) == 69);
  CHECK(qvUColor::ink(0xff0033) == color{1, 0, .2f});
  for (const char* text : {"#274586", "0x274586", "274586"})
    CHECK(qvUColor::tocolors(text, .5) == channels{39, 69, 134, 127.5});
  for (const char* text : {"", "#27458", "#2745867", "0x2745", "27458g", "-27458", "##274586"}) {
    CAPTURE(text);
    CHECK_THROWS_AS(qvUColor::tocolors(text), std::invalid_argument);
  }
}

TEST_CASE("vectors") {
  const qvVector3 x{1, 0, 0}, y{0, 1, 0}, a{1, -2, 3};
  CHECK(x.cross(y) == qvVector3{0, 0, 1});
  CHECK(a - x * 4 == qvVector3{-3, -2, 3});
  CHECK(a * -a == qvVector3{-1, -4, -9});
  CHECK(qvVector3{0, 3, -4}.normalize().dot({0, 3, -4}) == doctest::Approx(5));
  CHECK_FALSE(std::isfinite(qvVector3{}.normalize()[0]));
  CHECK(qvVector4{1, 2, 3, 4}.dot({1, 1, 1, 2}) == 14);
  CHECK(qvVector2{3, 4}.normalize().dot({1, 1}) == doctest::Approx(1.4));

  std::set<double> drawn;
  for (int i = 0; i < 200; ++i) {
    const auto r = qvVector3{-1, 20.5, 0}.random({1, 20.5, 0});
    CHECK(r[1] == 20.5);
    drawn.insert(r[0]);
  }
  CHECK(drawn == std::set<double>{-1, 0, 1});
}

TEST_CASE("pieces of a text are never empty") {
  using pieces = std::vector<std::string>;
  CHECK(qvUString::split("a::b:c") == pieces{"a", "b", "c"});
  CHECK(qvUString::split(":").empty());
  CHECK(qvUString::split("egg.food/x:y", "./") == pieces{"egg", "food", "x:y"});
}

TEST_CASE("a shuffled list holds the same, in every order") {
  std::map<std::vector<int>, int> orders;
  for (int i = 0; i < 6000; ++i) {
    std::vector<int> list{1, 2, 3};
    shuffle(list);
    ++orders[list];
  }
  CHECK(orders.size() == 6);
  for (auto& [list, count] : orders) CHECK(count == doctest::Approx(1000).epsilon(.2));
}

TEST_CASE("things are scaled to a length, within a limit") {
  struct {
    double size, target, most, scale;
  } const cases[] = {{400, 192, 1, .48}, {100, 300, 2, 2}, {0, 192, 1, 1}, {100, 0, 1, 1}};
  for (auto& c : cases) CHECK(AS::scaleTo(c.size, c.target, c.most) == c.scale);
}

TEST_CASE("a game can be made to think that it runs on Android") {
  const freshFolders folders;
  const auto before = device::about();
  auto phone = before;
  phone.platform = device::platforms::ios;
  device::set(phone);
  CHECK_FALSE(CONST::ANDROID());
  CONST::create({.forceAndroid = true});
  CHECK(CONST::ANDROID());
  CONST::create();
  device::set(before);
}

TEST_CASE("a list of things that are updated together") {
  struct thing : qvMIXEnableDisable {
    int updates = 0, lives = 3;
    bool dead = false;
    void update() { dead = ++updates == lives; }
  };
  const auto first = std::make_shared<thing>(), second = std::make_shared<thing>();
  second->lives = 1;
  qvUpdaterEngine<thing> list(2);
  CHECK((list.add(first) && list.add(second)));
  CHECK_FALSE(list.add(std::make_shared<thing>()));
  list.update();
  CHECK(list.members() == std::vector{first});

  CHECK(list.disable());
  CHECK_FALSE(list.disable());
  CHECK_FALSE(first->enabled());
  list.update();
  CHECK(first->updates == 1);
  list.enable();
  CHECK(first->enabled());
  list.destroy();
  CHECK(first->updates == 2);
  CHECK_FALSE(list.add(second));
}

TEST_CASE("events by name reach their listeners in order") {
  std::string heard;
  const auto says = [&](const std::string& what) {
    return std::make_shared<const std::function<void(qvAIEvent&)>>([&heard, what](auto&) { heard += what; });
  };
  const auto a = says("a"), b = says("b");
  const auto done = [&](qvAIEvent& e) { heard += "." + e.name; };
  qvAIEventDispatcher all;
  for (auto& l : {a, b, a}) all.addEventListener("ai", l);
  all.dispatchEvent({}, done);
  all.dispatchEvent({.name = "nobody"}, done);
  all.removeEventListener("ai", a);
  all.dispatchEvent({});
  CHECK(heard == "aba.aiba");
  all.removeEventListener("ai", a);
  all.removeEventListener("ai", b);
  CHECK_FALSE(all.hasEventListener("ai"));
  all.destroy();
  all.addEventListener("ai", a);
  CHECK_FALSE(all.hasEventListener("ai"));
}
