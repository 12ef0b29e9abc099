#include <doctest/doctest.h>
#include <fmt/format.h>
#include <deque>
#include "../care/oncarescreen.h"
#include "data/events/minigames.h"
#include "framework/appsize.h"
#include "minigames/balance/scrollingbackground.h"
#include "minigames/balance/sveggbalance.h"
#include "minigames/balance/windvane.h"
#include "players.h"
#include "stage/device.h"

namespace {

using doctest::Approx;

accelerometer held(double across, double back, double side = 1) {
  const double c = across * DEG2RAD;
  return {-side * std::cos(c), -side * std::sin(c), -std::cos(c) * std::tan(back * DEG2RAD)};
}

/// Looks at the egg, makes one correction, and looks again. A key is held until the egg seems upright; the device is
/// turned by about as much as it takes on a slow walk with the spoon.
balanceRound playRound(const std::string& difficulty, const walker& player, bool byKeys, double pace, dice& luck) {
  balanceRound round(difficulty);
  steering hand;
  hand.keys.now.pace = pace;
  const double forHaste = std::pow(1 + .75 * pace, -.4 - player.foresight / 2);  // always too little care
  const auto late = static_cast<std::size_t>(player.reaction / frameTime);
  std::deque<std::pair<double, double>> seen(late, {0, 0});
  const auto pass = [&](double ms, double angle) {
    for (; ms > frameTime / 2 && !round.fallen(); ms -= frameTime) {
      hand.tilt.read(held(angle, 0));
      hand.keys.step(frameTime);
      round.step(frameTime, hand.now(), luck);
      seen.pop_front();
      seen.emplace_back(round.lean, round.lastForce);
    }
  };
  while (!round.fallen() && round.minutes() < 15) {
    const auto [lean, drift] = seen.front();
    const double wanted = player.correction(lean, drift, luck);
    const std::string key = wanted < 0 ? "left" : "right";
    if (std::abs(wanted) < 6) {
      pass(100, 0);
      continue;
    }
    hand.keys.press(key, byKeys);
    if (!byKeys) pass(400, walker::tiltFor(forHaste * wanted));
    while (byKeys && !round.fallen() && wanted * player.guess(seen.front().first, seen.front().second) < 0)
      pass(frameTime, 0);
    hand.keys.press(key, false);
    pass(player.pause(luck) - (byKeys ? player.reaction : 0), 0);  // who holds a key has been looking all along
  }
  return round;
}

struct outcome {
  double seconds, coinsAMinute;
};
outcome playMany(const std::string& difficulty, const walker& player, bool byKeys, double pace) {
  dice luck(7);
  double seconds = 0, coins = 0;
  const int rounds = std::getenv("BALANCE") ? 100 : 12;
  for (int i = 0; i < rounds; ++i) {
    const auto round = playRound(difficulty, player, byKeys, pace, luck);
    seconds += round.played / 1000, coins += round.coins();
  }
  return {seconds / rounds, coins / seconds * 60};
}

struct inBalanceRoom : onCareScreen {
  std::shared_ptr<svEggBalance> room;
  inBalanceRoom() { begin(); }
  void begin() {
    APP->session.user->setDataTable("mgEggBalance", {{"mgebSeenTutorial2", true}});
    view->gotoRoom("eggbalance", {.immediate = true});
    room = std::dynamic_pointer_cast<svEggBalance>(view->sv);
    for (int page = 0; page < 2; ++page) {
      pass(600);
      APP->dialogs->dialogs().back()->close("next");
    }
    pass(5400);
    REQUIRE(room->state == svEggBalance::states::playing);
  }
};

}  // namespace

TEST_CASE_FIXTURE(running, "The device steers alike on either long side, and tipping it back sets the pace") {
  struct {
    double across, back, ratio, mph;
  } const cases[] = {{2.9, 35, 0, 5}, {24, 52.5, .5, 10}, {-60, 70, -1, 15}, {0, -50, 0, 5}, {0, 89, 0, 15}};
  for (auto& c : cases)
    for (const double side : {1, -1}) {
      steering hand;
      hand.tilt.read(held(c.across, c.back, side));
      balanceRound round("easy");
      round.step(frameTime, hand.now(), stage::random());
      CHECK(round.steeringRatio() == Approx(c.ratio));
      CHECK(round.milesPerHour() == Approx(c.mph));
    }
}

TEST_CASE_FIXTURE(running, "Gravity, steering and wind lean the egg") {
  struct {
    const char* difficulty;
    double lean;
    carrying hand;
    double wind, direction, force;
  } const cases[] = {{"easy", 7, {}, 0, 0, 0},
                     {"easy", -30, {}, 0, 0, -21.5},
                     {"easy", 0, {45, 0}, 0, 0, 247.5},
                     {"hard", 0, {-45, 1}, 0, 0, -516.25},
                     {"medium", 30, {}, 10, 270, 34 - 10},
                     {"easy", 0, {}, 10, 180, 0}};
  for (auto& c : cases) {
    balanceRound round(c.difficulty);
    round.lean = c.lean;
    round.wind.speed = c.wind, round.wind.direction = c.direction;
    round.wind.changeTo(c.wind, 1, c.direction);
    round.step(1000, c.hand, stage::random());
    CHECK(round.lastForce == Approx(c.force));
    CHECK(round.lean == Approx(std::clamp(c.lean + c.force, -90., 90.)));
  }
}

TEST_CASE_FIXTURE(running, "The wind turns the short way and settles at its grown speed") {
  balanceWind wind(EB.checked("easy").wind);
  wind.direction = 10;
  wind.changeTo(3, 2, 350);
  for (int i = 0; i < 50; ++i) {
    wind.step(frameTime, 0, stage::random());
    REQUIRE((wind.direction <= 10 || (wind.direction >= 350 && wind.direction < 360)));
    if (i == 14) CHECK(wind.speed == Approx(2));
  }
  CHECK(wind.direction == 350);
  CHECK(wind.speed == 6);
}

TEST_CASE_FIXTURE(running, "A round is read as time, coins and the vane's picture") {
  for (auto [difficulty, coins] : {std::pair{"easy", 51}, {"hard", 174}}) {
    balanceRound round(difficulty);
    round.distance = 15000, round.played = 60000;
    CHECK(round.coins() == coins);
  }
  CHECK(getStringForGameTime(59990) == "0:59:9");
  CHECK(getStringForGameTime(83450) == "1:23:4");
  const auto vane = make<windVane>();
  for (auto [direction, frame] : {std::pair{0., 12}, {11.25, 13}, {90, 16}, {270, 8}, {359, 12}}) {
    vane->pointTo(direction);
    CHECK(vane->arrow->frame() == frame);
  }
}

// With BALANCE=1 it plays a hundred rounds of each and prints the table.
TEST_CASE_FIXTURE(running, "Practice pays, and a master's arrow keys keep up with the device at any pace") {
  for (const std::string difficulty : {"easy", "medium", "hard"})
    for (const double pace : {0., 1.}) {
      outcome keys{}, device{};
      std::string line = fmt::format("{:6} pace {}", difficulty, pace);
      for (auto& player : {newWalker, middlingWalker, masterWalker}) {
        const double before = keys.seconds;
        keys = playMany(difficulty, player, true, pace);
        device = playMany(difficulty, player, false, pace);
        line += fmt::format(" | keys {:5.1f} s, tilt {:3.0f} s, {:3.0f} a minute", keys.seconds, device.seconds,
                            keys.coinsAMinute);
        CHECK_MESSAGE(keys.seconds > 1.1 * before, line);
      }
      CHECK_MESSAGE(keys.seconds > .66 * device.seconds, line);
      if (std::getenv("BALANCE")) fmt::print("{}\n", line);
    }
}

TEST_CASE_FIXTURE(running, "Who sees the egg 300 ms late and just holds a key until it is upright walks for a minute") {
  for (const char* difficulty : {"easy", "medium"})
    for (const double pace : {0., 1.}) {
      INFO(std::string(difficulty), " at pace ", pace);
      CHECK(playMany(difficulty, walker{300, 0, 0, 0}, true, pace).seconds > 60);
    }
}

TEST_CASE_FIXTURE(running, "The sheets that no screen cuts up have their frames too") {
  struct {
    std::string file, name;
    int position;
    double width, height;
  } const cases[] = {{"art/menus/vfx_arrow.png", "arrow_03", 3, 46, 47},
                     {balanceArt("mg_eb_props_trees-left"), "TreeLeft3", 3, 480, 500},
                     {balanceArt("mg_eb_props_trees-right"), "TreeRight2", 2, 479, 490},
                     {balanceArt("mg_eb_terrain1"), "terrain_tile1", 1, 1024, 1024},
                     {balanceArt("mg_eb_terrain2"), "terrain_tile2", 1, 1024, 1024},
                     {balanceArt("mg_eb_terrain3"), "terrain_tile3", 1, 1024, 1024},
                     {balanceArt("mg_eb_terrain4"), "terrain_tile4", 1, 1024, 1024}};
  for (auto& c : cases) {
    INFO(c.file);
    const auto frames = sheet::load(c.file);
    REQUIRE(frames);
    CHECK(frames->getFrameIndex(c.name) == c.position);
    const auto shown = make<sprite>({.sheet = frames, .frame = c.position});
    CHECK(shown->width() == c.width);
    CHECK(shown->height() == c.height);
  }
}

TEST_CASE_FIXTURE(running, "The ground has no gap at any speed, and props do not pile up") {
  const auto road = make<scrollingBackground>({.settings = EB.road});
  for (const double speed : {733., 0., 244.}) {
    road->speed = speed;
    const std::size_t before = road->propCount();
    for (int frame = 0; frame < 1200; ++frame) {
      pass(frameTime);
      double covered = scrollingBackground::horizon;
      for (auto [top, bottom] : road->strips())
        if (top <= covered) covered = bottom;
      if (covered < screen::height) FAIL("a gap at " << covered);
    }
    CHECK(road->propCount() <= (speed > 0 ? 30 : before + 4));
  }
}

TEST_CASE_FIXTURE(inBalanceRoom, "Each whole minute of egg balance counts for the badge, and the results once more") {
  std::vector<int> heard;
  view->hear<evtAchMinigame>([&](auto& e) { heard.push_back(e.completion); });
  for (const double played : {59950., 119950.}) {
    room->round->played = played;
    pass(200);
  }
  room->handleABK();
  pass(100);
  CHECK(heard == std::vector{1, 2, 2});
  view->gotoRoom("nursery", {.immediate = true});
  begin();
  pass(4000);
  CHECK(!device::idleTimer());  // the last round's end darkens no other one
}

TEST_CASE_FIXTURE(inBalanceRoom, "A round whose room is closed pays, and gives creature, screen and popups back") {
  room->round->played = 100000;
  const auto due = house->coins + room->round->coins();
  CHECK(!device::idleTimer());
  SUBCASE("while it runs") {}
  SUBCASE("while the creature falls") {
    room->round->lean = 75;
    pass(300);
  }
  SUBCASE("at the results") {
    room->handleABK();
    pass(400);
  }
  view->gotoRoom("nursery", {.immediate = true});
  pass(10500);
  CHECK(house->coins == due);
  const auto& actor = *view->actor;
  CHECK(actor.ui->shown());
  CHECK(view->gamelayer->ui->parent() == view->ui.get());
  CHECK(actor.layer() == view->gamelayer);
  CHECK(actor.ui->xScale == 1);
  CHECK(actor.ui->rotation == 0);
  CHECK(actor.euiy == actor.shadow->y);
  CHECK((actor.senabled && actor.shadow->visible && !actor.busy));
  CHECK(device::idleTimer());
  APP->dialogs->openDialog({.title = "Hello"});
  CHECK(APP->dialogs->dialogs().size() == 1);
}

TEST_CASE_FIXTURE(inBalanceRoom, "Beside the results the whole creature is seen, also in a tall window") {
  screen::resize(960, 1080);
  post(windowResized{});
  room->handleABK();
  pass(2000);
  const box figure = view->actor->body->contentBounds(), window = AS::screen();
  CHECK(figure.left > window.left + 380);
  CHECK(figure.right < window.right + 20);  // the corners of the turned picture are empty
  screen::resize(960, 640);
  post(windowResized{});
}
