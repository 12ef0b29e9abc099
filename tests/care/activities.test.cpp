#include "data/events/activities.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "care/activities/dreamcloud.h"
#include "care/activities/mgsleep.h"
#include "care/activities/mgtickle2.h"
#include "care/activities/sleepclock.h"
#include "care/activities/toykit.h"
#include "care/comfort.h"
#include "care/nav/supernav.h"
#include "community/visits/buttonticklegift.h"
#include "data/dbtable.h"
#include "oncarescreen.h"

namespace {

constexpr point belly{480, 400}, beside{900, 100};

struct playing : onCareScreen {
  template <class E>
  std::shared_ptr<int> counter() {
    const auto n = std::make_shared<int>();
    view->hear<E>([n] { ++*n; });
    return n;
  }
  void enter(const std::string& room) { view->gotoRoom(room, {.immediate = true}); }
  void take(const std::string& item) {
    house->updateItem(item, {.table = loadDatabaseForId(item)->src, .count = 2});
    lift(item, beside);
  }
  int usesLeft(const std::string& item) const {
    const auto held = house->getItem(item);
    return (held->count - 1) * loadDatabaseForId(item)->uses + held->uses;
  }
  const std::string& face() const { return view->actor->getMood(); }
  void tap(point at) {
    fingers::press(0, at);
    fingers::lift(0);
  }
  std::array<double, 4> zones() const {
    std::array<double, 4> all{};
    for (int zone = 1; zone <= 4; ++zone) all[zone - 1] = egg->stat(cleanZone(zone));
    return all;
  }
};

struct reading : playing {
  void openBook() {
    take("bkduck");
    dropAt(belly);
  }
  /// In degrees around the book: 270 is to its right, 90 to its left.
  void turn(double from, double to) {
    const auto at = [](double degrees) {
      const double r = degrees * std::numbers::pi / 180;
      return point{480 - 220 * std::sin(r), 532 + 220 * std::cos(r)};
    };
    fingers::press(0, at(from));
    for (double degrees = from - 20; degrees > to; degrees -= 20) fingers::moveTo(0, at(degrees));
    fingers::moveTo(0, at(to));
    fingers::lift(0);
    pass(400);
  }
};

struct tickled : playing {
  mgTickle2& game() const { return static_cast<mgTickle2&>(*view->ticklemg); }
  /// Follows the spot for as long as the meter is below this share.
  void stroke(double ms, double upTo = 2) {
    fingers::press(0, {480, 300});
    for (int frame = 0; frame * frameTime < ms; ++frame) {
      const point at = game().playing() ? game().spot.centre : belly;
      if (game().tickles < upTo * game().tickleMax) fingers::moveTo(0, at + point{frame % 2 * 10., 0});
      pass(1);
    }
    fingers::moveTo(0, beside);
    fingers::lift(0);
  }
};

struct inBedroom : playing {
  inBedroom() {
    egg->setRaw(eggstat::energy, 2000);
    enter("bedroom");
  }
  ~inBedroom() { tilt::lean(0); }
  mgSleep& rocking() const { return dynamic_cast<mgSleep&>(*view->mg); }
  bool asleep() const { return egg->status == eggstate::sleeping; }
  void swing(int times) {
    for (int i = 0; i < times; ++i) {
      tilt::lean(side = -side);
      pass(500);
    }
  }
  void fallAsleep() {
    rocking().sleep();
    pass(B.sleepAccDelay + 100);
  }
  double side = 30;
};

}  // namespace

TEST_CASE_FIXTURE(playing, "two things that are carried touch where their hit circles overlap") {
  const auto tile = [](double x, double y) {
    auto made = make<invitem>({.item = APP->items->getItem("clsponge"), .large = true, .at = {.x = x, .y = y}});
    made->update();
    return made;
  };
  const auto sponge = tile(300, 300);
  for (auto [x, y, touches] :
       {std::tuple{300., 300., true}, {430., 300., true}, {480., 300., false}, {300., 500., true}, {300., 520., false}})
    CHECK(isOver(*sponge, *tile(x, y)) == touches);
}

TEST_CASE_FIXTURE(playing, "medicine acts on the creature only, and is used up only when it acts") {
  egg->hp = 5000;
  take("healthpill");
  dropAt(beside);
  CHECK(std::tuple(egg->hp, usesLeft("healthpill"), face()) == std::tuple(5000, 2, "default"));
  lift("healthpill");
  dropAt(belly);
  CHECK(std::tuple(egg->hp, usesLeft("healthpill"), face()) == std::tuple(6000, 1, "medicine"));

  // The first one's face does not return in the middle of the next.
  take("quickhatchgold");
  pass(1500);
  CHECK(face() == "surprised");
  egg->created -= egg->bodydata().hatchtime + 10;
  dropAt(belly);
  CHECK(usesLeft("quickhatchgold") == 2);
  pass(1200);
  CHECK((face() == "default" && !view->mg));
}

TEST_CASE_FIXTURE(playing, "repair cream goes to the first of the most scrubbed zones") {
  for (auto& [zone, value] : {std::pair{1, 6000}, {2, 9000}, {3, 9000}, {4, 100}}) egg->setRaw(cleanZone(zone), value);
  take("shellrepaircream");
  dropAt(belly);
  CHECK(zones() == std::array<double, 4>{6000, 8500, 9000, 100});
}

TEST_CASE_FIXTURE(playing, "its clothes are off for as long as it is in the bathroom") {
  view->actor->addProp(loadDatabaseForId("htegghatblack"));
  const auto hat = view->actor->getBodyVisuals().back().image;
  enter("bathroom");
  CHECK(!hat->shown());
  enter("nursery");
  CHECK(hat->shown());
}

TEST_CASE_FIXTURE(playing, "a stroke cleans the zone under it, however the creature leans") {
  enter("bathroom");
  take("clsponge");
  for (const double lean : {0, 50})
    for (auto& [zone, onShell] : {std::pair{0, point{0, 90}}, {1, {-120, 250}}, {2, {120, 250}}, {3, {0, 380}}}) {
      view->actor->setRotation(lean);
      const point to = view->actor->bodyui->toContent(onShell);
      auto expected = zones();
      expected[zone] += 4 * 64;  // twice the way makes four strokes
      carryTo(beside);
      carryTo(to + (belly - to) * (2.01 * B.scrubMinDist / (belly - to).length()));
      carryTo(to);
      CHECK(zones() == expected);
    }
}

TEST_CASE_FIXTURE(playing, "a drag of the sponge costs one use, and a short one none") {
  enter("bathroom");
  take("clsponge");
  for (auto& [strokes, left] : {std::pair{B.usageMin, 6}, {B.usageMin + 1, 5}, {3 * B.usageMin, 4}}) {
    for (int i = 0; i <= strokes; ++i) carryTo(belly + point{i % 2 * B.scrubMinDist, 0});
    dropAt(belly);
    pass(1);
    CHECK(usesLeft("clsponge") == left);
    lift("clsponge", beside);
  }
}

TEST_CASE_FIXTURE(playing, "short strokes on a spot wash it in a few seconds") {
  enter("bathroom");
  take("clsponge");
  const point top = view->actor->bodyui->toContent({0, 90});
  egg->setRaw(eggstat::clean, 2000);
  for (int frame = 0; frame < 12 * framesPerSecond; ++frame)
    carryTo(top + point{30 * std::sin(frame / 2.) + 12 * std::sin(frame / 40.), 0});
  CHECK(comfortRange(egg->spec(eggstat::clean)).contains(zones()[0]));
}

TEST_CASE_FIXTURE(playing, "three pokes in five seconds anger it") {
  const auto angers = counter<evtEggIrritated>();
  const double mood = egg->stat(eggstat::mood);
  const auto poke = [&](point at) {
    tap(at);
    pass(B.navDoubleClickTime + 70);
    return face();
  };
  CHECK(poke(view->actor->eyes->le->contentBounds().centre()) == "pokeLeft");
  CHECK(poke(view->actor->eyes->re->contentBounds().centre()) == "pokeRight");
  pass(5000);
  poke({480, 550});
  fingers::press(0, belly);  // a stroke is no poke
  fingers::moveTo(0, belly + point{60, 0});
  fingers::lift(0);
  pass(500);
  CHECK(poke({480, 550}) == "pokeGeneral");
  CHECK(*angers == 0);
  CHECK(poke({480, 550}) == "pokeMax");
  CHECK(std::tuple(*angers, egg->stat(eggstat::mood)) == std::tuple(1, mood - 250));
  pass(1200);
  tap(belly);
  CHECK(poke(belly) == "default");  // a double tap is for the menu
}

TEST_CASE_FIXTURE(reading, "only a page that is taken at the right and turned far enough is read") {
  const auto failed = counter<evtEggReadingFailed>(), read = counter<bookread>();
  const double mood = egg->stat(eggstat::mood);
  openBook();
  CHECK(usesLeft("bkduck") == 1);
  turn(255, 100);
  turn(295, 100);
  CHECK(face() == "happy");
  turn(275, 146);
  CHECK(std::tuple(face(), *failed) == std::tuple("sad2", 1));
  turn(275, 128);
  CHECK(std::tuple(face(), egg->stat(eggstat::mood)) == std::tuple("happyread", mood + 100));
  fingers::press(0, {680, 520});  // straight across the book, it slips from the finger at the spine
  for (double x = 660; x >= 280; x -= 20) fingers::moveTo(0, {x, 520});
  fingers::lift(0);
  pass(400);
  CHECK(std::tuple(face(), *failed) == std::tuple("sad2", 2));
  pass(B.readingTimeout);
  CHECK((!view->mg && *read == 0));
}

TEST_CASE_FIXTURE(reading, "each page of a book counts once, and then the bedroom rocks again") {
  enter("bedroom");
  const auto success = counter<evtEggReadingSuccess>(), read = counter<bookread>();
  APP->items->load({"tutorial"});
  take("bktutorialbook");
  dropAt(belly);
  int closed = 0;
  view->mg->onClose = [&] { ++closed; };
  for (int page = 0; page < 4; ++page) turn(275, 100);
  CHECK(user().itemsUsed["bktutorialbook"] == 3);
  CHECK((*success == 1 && *read == 1 && closed == 1));
  CHECK(view->mg->name == "mgSleep");
}

TEST_CASE("a tickle counts less the farther it is from the spot") {
  const tickleSpot spot{.centre = {100, 0}, .radius = 30};
  for (auto& [x, points, strength] : {std::tuple{142., 2, 1.}, {43, 1, .5}, {200, 0, .25}, {210, 0, .15}}) {
    const auto effect = spot.strokeAt({x, 0});
    CHECK(std::pair(effect.points, effect.strength) == std::pair(points, strength));
  }
}

TEST_CASE_FIXTURE(tickled, "laughing cheers it up, and pays until the session's coins are spent") {
  const auto laughs = counter<evtEggTickled>();
  const auto coins = house->coins;
  const double mood = egg->stat(eggstat::mood);
  egg->session["tickle"] = {{"sessionstart", clock::wall()}, {"coins", B.tickleMaxCoinsPerSess - 2}};
  stroke(600);
  pass(2000);
  CHECK(!game().playing());
  stroke(7000, .8);
  CHECK(face() == "ticklelaugh");
  CHECK(*laughs > 2);
  CHECK(egg->stat(eggstat::mood) == mood + *laughs * B.tickleLaughMoodReward);
  CHECK(house->coins == coins + 2);
  pass(B.tickleGameIdle + 1200);
  CHECK((!game().playing() && !game().tickling && face() == "default"));
  egg->session["tickle"]["sessionstart"] = clock::wall() + 86400;  // the clock was ahead then
  stroke(5000, .8);
  CHECK(house->coins == coins + 2);
  CHECK(egg->session["tickle"]["sessionstart"] <= clock::wall());
  pass(B.tickleGameIdle + 1200);
  egg->session["tickle"]["sessionstart"] = clock::wall() - 3600;
  stroke(5000, .8);
  CHECK(house->coins > coins + 2);
}

TEST_CASE_FIXTURE(tickled, "every ticket is tickled for anew") {
  user().wyndholm.userName = "Tobo", user().ticklecount = 2;
  stroke(2000);
  REQUIRE(game().playing());
  for (const double mood : {B.visitingGiftTickleThreshold, 1.}) {
    egg->adjust(eggstat::mood, mood);
    pass(800);
    CHECK(view->gift->ui->visible == (mood > 1));
    view->gift->click({});
    pass(1100);
  }
}

TEST_CASE_FIXTURE(tickled, "a child that rubs here and there for a minute makes a sad egg want to play") {
  const comfortRange well(egg->spec(eggstat::mood));
  int willing = 0;
  for (int child = 1; child <= 8; ++child) {
    stage::dice luck(child);
    stage::random() = stage::dice(child);
    egg->setRaw(eggstat::mood, 1500);
    for (const double end = clock::now() + 60000; clock::now() < end; pass(300)) {
      const point at = belly + point{luck.between(-60, 60), luck.between(-80, 80)};
      fingers::press(0, at);
      for (int frame = 0; frame < 50; ++frame) {
        fingers::moveTo(0, at + point{40 * std::sin(frame / 2.), 0});
        pass(1);
      }
      fingers::lift(0);
    }
    willing += well.contains(egg->stat(eggstat::mood));
    pass(60000);  // it forgives
  }
  CHECK(willing >= 6);
  CHECK((well.low + well.high) / 2 + 10 * B.tickleLaughMoodReward < well.high);  // and a happy one bears some laughs
}

TEST_CASE_FIXTURE(tickled, "a quick mouse, a finger, and either where pictures are late make it laugh as soon") {
  for (auto& [reports, frames] : {std::pair{1, 1}, {2, 1}, {33, 1}, {12, 4}, {200, 4}}) {
    fingers::press(0, belly);
    const double begin = clock::now();
    for (int side = 1; face() != "ticklelaugh" && clock::now() < begin + 10000; pass(frames * frameTime - 1))
      for (int report = 0; report < reports; ++report)
        fingers::moveTo(0, (game().playing() ? game().spot.centre : belly) + point{30. * (side = -side), 0});
    CAPTURE(reports);
    CAPTURE(frames);
    CHECK(std::abs(clock::now() - begin - 1800) < 600);
    fingers::lift(0);
    pass(30000);
  }
}

TEST_CASE_FIXTURE(tickled, "outside the play mode it laughs, but pays nothing and keeps no record") {
  view->ticklemg->destroy();
  view->ticklemg = makeActivityNamed("mgTickle2", {.host = *view, .playmode = false});
  const auto laughs = counter<evtEggTickled>();
  const auto coins = house->coins;
  stroke(7000, .8);
  REQUIRE(game().playing());
  game().clearGame();
  CHECK((*laughs > 0 && !game().playing()));
  CHECK(house->coins == coins);
  CHECK(!egg->session.contains("tickle"));
}

TEST_CASE_FIXTURE(tickled, "too much tickling hurts, and is forgiven only with time") {
  const auto irritations = counter<evtEggIrritated>();
  stroke(50000);
  CHECK(face() == "ticklehurt");
  CHECK(*irritations > 0);
  game().stop();
  const double annoys = game().annoys;
  restart(10);
  APP->session.house = house = APP->manager->getHouseByType("standard");
  APP->session.egg = egg = APP->manager->getEgg(egg->_id);
  open();
  stroke(1300);
  REQUIRE(game().playing());
  CHECK(annoys - game().annoys == doctest::Approx(11500 / B.tickleAnnoyCooldown).epsilon(.15));
}

TEST_CASE_FIXTURE(inBedroom, "only swings from side to side, without a long pause, put it to sleep") {
  swing(B.sleepMinRocks - 1);
  CHECK(face() == "sleepy");
  CHECK(APP->audio->isChannelPlaying(4));
  pass(B.sleepTimeout + B.sleepAccDelay);
  CHECK(face() == "default");
  swing(B.sleepMinRocks - 1);
  CHECK(!asleep());
  swing(1);
  REQUIRE(asleep());
  view->takePicture("camera");
  pass(3000);  // it brings back only what it has hidden
  CHECK((!view->inv->ui->visible && !view->nav->isButtonEnabled("nursery")));
  CHECK(rocking().clock->h == 5);  // 6333 points, 7 in 20 seconds

  SUBCASE("it sleeps its fill") {
    suspend();
    clock::shift(2 * 3600);
    resume();
    pass(500);
    CHECK(rocking().clock->h == 3);
    egg->setRaw(eggstat::energy, 10000);
  }
  SUBCASE("it is shaken until it is dizzy") {
    pass(B.sleepAccDelay);
    for (int i = 0; i < 6; ++i) {
      tilt::shake();
      pass(100);
    }
    pass(1200);
    CHECK(face() == "dizzy");
  }
  SUBCASE("the drawer opens while it wakes") {
    pass(B.sleepAccDelay);
    tilt::shake();
    pass(100);
    view->inv->open();
  }
  tilt::lean(0);
  pass(2500);
  CHECK((!asleep() && !rocking().clock && !rocking().dream && face() == "default"));
  CHECK((view->inv->ui->visible && view->nav->enabled() && view->nav->isButtonEnabled("nursery")));
  swing(2);
  enter("nursery");
  CHECK_FALSE(APP->audio->isChannelPlaying(4));  // the lullaby stays in the bedroom
}

TEST_CASE_FIXTURE(inBedroom, "the tutorial says when it may be woken") {
  struct lesson : tutorialGuide {
    std::string now = "sleepContinue";
    std::string step() const override { return now; }
    bool firstPlay() const override { return true; }
    void lead(qvViewBase&) override {}
    void clearDialog() override {}
    void finished() override {}
  };
  const auto tut = std::make_shared<lesson>();
  APP->tutorial = tut;
  fallAsleep();
  for (const bool allowed : {false, true}) {
    if (allowed) tut->now = "sleepWake";
    tilt::shake();
    pass(1200);
    CHECK(asleep() == !allowed);
  }
}

TEST_CASE_FIXTURE(inBedroom, "a tired sleeper's cloud leads into its dream") {
  fallAsleep();
  pass(B.sleepDreamDelay + B.sleepDreamFade);
  tap({167, 192});
  pass(B.SLEEPMG_ZOOM_TIME + 1000);
  CHECK((view->curroom == "sleepmg" && asleep()));
  enter("bedroom");
  CHECK(rocking().dream);
}

TEST_CASE_FIXTURE(inBedroom, "the clock rings when the energy is back, until it is tapped") {
  const auto alarms = counter<alarmclock>();
  egg->setRaw(eggstat::energy, 9000);
  fallAsleep();
  const auto clock = rocking().clock;
  CHECK((clock->ringing() && APP->audio->isChannelPlaying(13) && !rocking().dream));
  clock->setTime(500 * 3600);
  tap({480, 574});
  pass(700);
  CHECK(std::tuple(clock->ringing(), clock->h, clock->m, clock->s) == std::tuple(false, 99, 59, 59));
  clock->setTime(0);
  pass(100);
  tap({480, 574});
  pass(1200);
  CHECK((!rocking().clock && !APP->audio->isChannelPlaying(13) && asleep() && *alarms == 2));
}
