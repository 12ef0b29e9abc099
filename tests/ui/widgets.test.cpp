#include "../fulldisk.h"
#include "framework/inspector.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "ui/infobubble.h"
#include "ui/parts/parts.h"
#include "ui/parts/pickup.h"
#include "ui/radialmenu.h"
#include "ui/screencapture.h"
#include "withwidgets.h"

TEST_CASE_FIXTURE(withWidgets, "a button is pressed, left and released") {
  std::string heard;
  const auto note = [&heard](const char* what) { return [&heard, what] { heard += what; }; };
  const auto b = make<button>({.width = 100,
                               .height = 60,
                               .onPress = note("p"),
                               .onRelease = note("r"),
                               .onCancel = note("c"),
                               .at = {.x = 200, .y = 200}});
  const auto press = [&](point lifted) {
    fingers::press(0, {200, 200});
    fingers::moveTo(0, lifted);
    fingers::lift(0);
  };
  press({240, 220});
  press({240, 220});  // the second of two taps does not count
  CHECK(heard == "pr");
  pass(B.BUTTON_DELAY_TIME + 40);
  press({400, 400});
  press({200, 200});
  CHECK(heard == "prpcpr");
  pass(B.BUTTON_DELAY_TIME + 40);
  b->trigger();
  frames(2);
  CHECK(heard == "prpcprpr");
  b->setEnabled(false);
  pass(B.BUTTON_DELAY_TIME + 40);
  press({200, 200});
  b->trigger();
  frames(2);
  CHECK(heard == "prpcprpr");
  CHECK(b->face->xScale == doctest::Approx(1));
  b->setEnabled(true);
  b->face->add<disc>({.radius = 20, .at = {.x = 50, .y = -30}});  // a badge
  tap({262, 160});
  CHECK(heard == "prpcprprpr");
}

TEST_CASE_FIXTURE(withWidgets, "a menu fans out and comes back") {
  int chosen = 0;
  const auto child = [&](const std::string& id, const std::string& slot = "") {
    return radialChild{
        .id = id, .groupid = slot, .imagesheet = "art/menus/btn_SuperNav_bedroom.png", .onActivate = [&] { ++chosen; }};
  };
  auto dropped = child("dropped");
  dropped.onInitialize = [] { return false; };
  const auto menu = make<radialmenu>(
      {.menu = {.startAngle = -10,
                .endAngle = 100,
                .radius = 200,
                .children = {child("a"), child("in", "door"), child("out", "door"), dropped, child("z")}},
       .at = {.x = 300, .y = 300}});
  const double time = B.RADIALMENU_TRANSITION_SECONDS * 1000 + 2 * frameTime;
  const auto where = [&](const char* id) { return point{menu->item(id)->object->x, menu->item(id)->object->y}; };
  menu->open();
  frames(2);
  menu->close();  // on the way it turns round
  pass(time / 2);
  menu->open();
  pass(time * .7);
  CHECK(menu->state() == radialmenu::opening);  // the end of an earlier movement does not count
  pass(time);
  CHECK(menu->state() == radialmenu::opened);
  CHECK(menu->item("dropped") == nullptr);
  CHECK((where("a") - menu->slot(0)).length() < 1e-6);
  CHECK((where("in") - where("out")).length() < 1e-6);
  CHECK(where("z").x == doctest::Approx(200 * std::sin(100 * 3.14159265358979 / 180)));
  CHECK(menu->slot(2).x > menu->slot(1).x);  // the place of the one that was dropped stays empty
  tap(point{300, 300} + where("z"));
  CHECK(chosen == 1);
  tap({20, 600});
  CHECK(menu->state() == radialmenu::closing);
  pass(time);
  CHECK(where("z").length() < 1e-6);
}

TEST_CASE_FIXTURE(withWidgets, "a menu's scrim swallows touches only while it is seen") {
  int below = 0;
  root()->onTouch([&](touch& t) {
    below += t.phase == touch::began;
    return true;
  });
  const auto menu = make<radialmenu>({.menu = {.scrimColor = color{0, 0, 0, .5f}}, .locked = true});
  menu->open();
  pass(1000);
  tap({20, 600});
  CHECK(below == 0);
  menu->scrim->visible = false;
  tap({20, 500});
  CHECK(below == 1);
}

TEST_CASE_FIXTURE(withWidgets, "a bubble opens from its sign and stays readable") {
  const auto bubble = make<infobubble>({.sequence = "minimized",
                                        .minimized = "alert",
                                        .titleText = "Title",
                                        .bodyText = "Words",
                                        .at = {.x = 300, .y = 300}});
  pass(400);
  tap({435, 300});
  CHECK(bubble->sequence() == "maximized");
  bubble->flip();
  bubble->mirror();
  const std::function<const node*(const group&, const std::string&)> find =
      [&](const group& g, const std::string& says) -> const node* {
    for (auto& c : g.children()) {
      if (c->says == says) return c.get();
      if (const auto* inner = dynamic_cast<const group*>(c.get()))
        if (const auto* found = find(*inner, says)) return found;
    }
    return nullptr;
  };
  const node *title = find(*bubble, "Title"), *words = find(*bubble, "Words");
  CHECK(title->contentBounds().bottom <= words->contentBounds().top + 1);
  CHECK(title->toContent({1, 1}).x > title->toContent({0, 0}).x);
  CHECK(title->toContent({1, 1}).y > title->toContent({0, 0}).y);

  const auto other = make<infobubble>({.titleText = "Other", .titleFont = face::BangoPro});
  const auto& letters = dynamic_cast<const group&>(*find(*other, "Other")).children().back();
  CHECK(letters->width() == doctest::Approx(fonts::widthOf("Other", face::BangoPro, 30)));

  const double height = bubble->height();
  std::string many;
  for (int i = 0; i < 30; ++i) many += "words ";
  bubble->setText("Title", many);
  CHECK(title->height() + words->height() < height - 40);
}

TEST_CASE_FIXTURE(withWidgets, "who releases a coin hears of its end once") {
  struct end {
    bool touched = false, atOnce = false;
  };
  std::vector<end> ends;
  const auto layer = make<qv2DLayer>();
  const auto drop = [&](double height) {
    auto coin =
        makePart("partrewardcoin",
                 {.at = {.x = 300, .y = 300}, .z = height, .pargs = {.fn = [&](auto&, bool touched, bool atOnce) {
                                                             ends.push_back({touched, atOnce});
                                                           }}});
    layer->add(coin);
    return coin;
  };
  const auto falling = drop(200);
  for (int i = 0; i < 300; ++i) {
    layer->update();
    frames(1);
  }
  REQUIRE(ends.size() == 1);
  CHECK_FALSE(ends[0].touched);
  falling->destroy();
  const auto touched = drop(0);
  tap({300, 290});
  REQUIRE(ends.size() == 2);
  CHECK(ends[1].touched);
  touched->destroy();
  drop(500)->destroy();
  REQUIRE(ends.size() == 3);
  drop(500);
  layer->completeAllEmitters(true);
  layer->destroy();
  REQUIRE(ends.size() == 4);
  CHECK(ends[3].atOnce);
}

TEST_CASE_FIXTURE(withWidgets, "a coin comes back from the edge of the screen") {
  const auto layer = make<qv2DLayer>();
  for (double x = 100; x < 105; x += .5) {  // however far the last step takes it out
    const auto coin = makePart("partrewardcoin", {.at = {.x = x, .y = 300}, .z = 400});
    layer->add(coin);
    coin->applyImpulseV({-300, 0, 0});
    for (int i = 0; i < 45; ++i) {
      layer->update();
      frames(1);
    }
    CAPTURE(x);
    CHECK(coin->vx > 0);
    CHECK(coin->x > 50);
    coin->destroy();
  }
  layer->destroy();
}

TEST_CASE_FIXTURE(withWidgets, "a photo keeps the back key from the screen underneath") {
  int heard = 0;
  root()->hear<keyEvent>([&] { ++heard; });
  captureScreen({.showPrompt = false});
  pressKey({.name = "back"});
  CHECK(heard == 0);
  pass(3000);
  pressKey({.name = "back"});
  CHECK(heard == 1);
}

TEST_CASE_FIXTURE(withWidgets, "a photo that finds no room leaves no broken file, and the player is told") {
  REQUIRE(stage::open({}));
  const fullDisk full(1000);
  captureScreen({});
  pass(3000);
  CHECK(std::filesystem::is_empty(files::where().pictures));
  CHECK(inspector::get("popup") == L("screenCapLostTitle"));
}
