#include "fixture.h"
#include "stage/alert.h"
#include "stage/scrollview.h"
#include "stage/textfield.h"

using namespace stage;

namespace {
void type(std::initializer_list<const char*> keys) {
  for (std::string k : keys)
    if (k[0] == '<')
      pressKey({.name = k.substr(1)});
    else
      typeText(k);
}
void drag(double x, double y, double toY, int steps, bareStage& s) {
  fingers::press(0, {x, y});
  for (int i = 1; i <= steps; ++i) {
    fingers::moveTo(0, {x, y + (toY - y) * i / steps});
    s.frames(1);
  }
}
}  // namespace

TEST_CASE_FIXTURE(bareStage, "A text field is written by the keyboard and by its own events") {
  std::string log;
  int full = 0;
  const auto f =
      make<textfield>({.font = "plain", .maxBytes = 8, .onFull = [&] { ++full; }, .at = {.x = 300, .y = 100}});
  const auto other = make<textfield>({.font = "plain", .kind = textfield::kinds::email, .at = {.x = 300, .y = 300}});
  f->hear<fieldEvent>(f->events(), [&](fieldEvent& e) {
    log += "beSE"[int(e.phase)];
    if (e.text == "Max") f->write("Tom");
  });
  type({"lost"});
  CHECK(f->text().empty());
  fingers::press(0, {300, 100});
  fingers::lift(0);
  type({"M", "ä", "<backspace", "a\xF6", "x"});
  CHECK(f->text() == "Tom");
  CHECK(log == "beeeee");
  type({"<left", "<left", "öö", "<home", "<delete", "<end", "!", "<right", "<back"});
  CHECK(f->text() == "ööom!");
  type({"ü", "ß"});  // 9 bytes with the first, and no half letter
  CHECK(f->text() == "ööom!");
  type({"123"});
  CHECK(f->text() == "ööom!1");
  CHECK(full == 3);
  log.clear();
  type({"<return", "<backspace", "<tab"});
  pressKey({.name = "backspace", .down = false});
  type({"2", "<a", "a b@c"});  // a composed word comes between Tab and the next key
  CHECK(log == "SeeE");
  CHECK(f->text() == "ööom!2");
  CHECK(other->text() == "ab@c");
  other->visible = false;
  type({"x"});
  CHECK(other->text() == "ab@c");
  f->destroy();
  other->visible = true;
  type({"x"});
  CHECK(other->text() == "ab@cx");
  CHECK(textfield::all() == std::vector{other});
}

TEST_CASE_FIXTURE(shownStage, "Text fields stand above later popups, and alerts above all") {
  const auto dialog = make<group>({.at = {.x = 100, .y = 100}});
  const auto f = make<textfield>({.width = 100, .at = {.parent = dialog}});
  int popup = 0, answered = -1;
  plate(100, 100, 200, {}, {1, 0, 0})->onTouch([&](touch&) {
    ++popup;
    return true;
  });
  draw();
  CHECK(at(100, 90) == "10 10 10");
  CHECK(at(100, 50) == "10 0 0");
  fingers::press(0, {100, 100});
  CHECK(f->focused());
  CHECK(popup == 0);

  showAlert({.title = "Sure?", .buttons = {"No", "Yes"}, .onAnswer = [&](int n) { answered = n; }});
  draw();
  CHECK(at(100, 50) == "6 0 0");
  fingers::press(0, {100, 50});
  type({"x", "<a"});
  CHECK(popup == 0);
  CHECK(f->text().empty());
  fingers::press(0, {580, 340});
  fingers::lift(0);
  CHECK(answered == 2);
  CHECK(!alertShows());
  showAlert({.message = "Gone", .onAnswer = [&](int n) { answered = n; }});
  type({"<back"});
  CHECK(answered == 0);
  fingers::press(0, {100, 50});
  CHECK(popup > 0);
}

TEST_CASE("A scroll view takes a touch over from its rows after 10 points up or down") {
  struct {
    std::string what;
    double to, height;
    std::string row;
    bool scrolls;
  } const cases[] = {{"tap", 90, 1000, "bme", false},
                     {"scroll", 60, 1000, "bmc", true},
                     {"too short to scroll", 60, 100, "bmc", false}};
  for (auto& c : cases) {
    CAPTURE(c.what);
    bareStage s;
    int behind = 0;
    std::string row, view;
    bareStage::plate(200, 100, 400)->onTouch([&](touch&) {
      ++behind;
      return true;
    });
    const auto v = make<scrollview>({.width = 200, .height = 200, .scrollHeight = c.height, .at = {.x = 100}});
    const auto button = bareStage::plate(100, 100, 50, v->content());
    button->onTouch([&](touch& t) {
      row += "bmec"[int(t.phase)];
      if (t.phase == touch::began) setFocus(button);
      return true;
    });
    v->hear<scrollTouch>(
        v->events(), [&](scrollTouch& t) { view += t.scrolls ? "BMEC"[int(t.at.phase)] : "bmec"[int(t.at.phase)]; });
    fingers::press(0, {200, 100});
    fingers::moveTo(0, {230, 95});
    fingers::moveTo(0, {230, c.to});
    s.frames(1);
    fingers::moveTo(0, {230, c.to - (c.to < 90 ? 20 : 0)});
    fingers::lift(0);
    if (c.to == 90)
      CHECK(row == "bmme");
    else
      CHECK(row == "bmc");
    CHECK(view == (c.to == 90 ? "bmme" : "bmMME"));
    CHECK((v->scrolledTo() > 15) == c.scrolls);
    CHECK(behind == 0);
  }
}

TEST_CASE_FIXTURE(bareStage, "A scroll view glides on, comes to rest within its ends and scrolls where it is told") {
  const auto v = make<scrollview>({.width = 200, .height = 200, .scrollHeight = 600});
  int rests = 0;
  v->hear<scrolled>(v->events(), [&](scrolled& e) { rests += e.resting; });
  drag(100, 150, 90, 5, *this);
  const double released = v->scrolledTo();
  fingers::lift(0);
  frames(90);
  CHECK(v->scrolledTo() > released + 20);
  CHECK(rests == 1);
  v->scrollTo(50);
  drag(100, 20, 190, 3, *this);
  CHECK(v->scrolledTo() < 0);
  fingers::lift(0);
  frames(90);
  CHECK(v->scrolledTo() == 0);
  v->scrollTo(9999, 300);
  frames(10);
  CHECK(v->scrolledTo() == 400);
  v->setScrollHeight(300);
  CHECK(v->scrolledTo() == 100);
}
