#include "app/textbox.h"
#include "stage/textfield.h"
#include "ui/button.h"
#include "ui/popups.h"
#include "withwidgets.h"

namespace {

layoutPiece plain(const std::string& name, sizing w, sizing h) {
  return {.name = name, .type = pieces::rect, .width = w, .height = h};
}

std::vector<std::string> heard;

struct windows : withWidgets {
  std::shared_ptr<popup> open(const std::string& title) { return openPopup(popups::OkCancel, {.title = title}); }
  std::string front() {
    const auto p = getActivePopup();
    return p ? p->title : "";
  }
  double fade = B.POPUP_TRANSITION_TIME + 2 * frameTime;
};

/// By more than the air around letters.
bool overlap(const box& a, const box& b) {
  return std::min(a.right, b.right) - std::max(a.left, b.left) > 2 &&
         std::min(a.bottom, b.bottom) - std::max(a.top, b.top) > 8;
}

}  // namespace

TEST_CASE_FIXTURE(windows, "pieces stand by their neighbours") {
  const auto target = plain("a", 100, 40);
  const struct {
    standing how;
    double x, y;
  } cases[] = {{standing::left, -40, -15},
               {standing::leftExternal, -60, -25},
               {standing::right, 40, 15},
               {standing::rightExternal, 60, 25},
               {standing::center, 0, 0}};
  for (auto& c : cases) {
    auto b = plain("b", 20, 10);
    b.anchorX = b.anchorY = anchor{c.how, {"a"}, 3};
    const auto p = openPopup(popupLayout{b, target});
    const point off = point{p->piece("b")->x, p->piece("b")->y} - point{p->piece("a")->x, p->piece("a")->y};
    CHECK(off == point{c.x + 3, c.y + 3});
    p->close(true);
  }
}

TEST_CASE_FIXTURE(windows, "gaps, missing neighbours, and sizes that depend on others") {
  auto right = plain("right", 20, 20), between = plain("between", 4, 4), lost = plain("lost", 2, 2);
  right.anchorX = anchor{standing::rightExternal, {"left"}, 60};
  between.anchorX = anchor{standing::between, {"right", "left"}};
  lost.anchorX = anchor{standing::center, {"nobody"}, 7};
  auto frame = plain("frame", sizing([](const popupGroup& g) { return 2 * g.piece("left")->width(); }), 1);
  const auto p = openPopup(popupLayout{frame, between, lost, plain("left", 40, 20), right});
  CHECK(p->piece("right")->x - p->piece("left")->x == 90);
  CHECK(p->piece("between")->x - p->piece("left")->x == 50);
  CHECK(p->piece("lost")->x - p->piece("left")->x == 7);
  CHECK(p->piece("frame")->width() == 80);
  p->close(true);

  popupGroup::outlined = true;
  const auto q = openPopup(popupLayout{plain("left", 40, 20), right});
  popupGroup::outlined = false;
  const auto outline = q->piece("_right_dbg_");
  REQUIRE(outline);
  CHECK(point{outline->x, outline->y} == point{q->piece("right")->x, q->piece("right")->y});
}

TEST_CASE("a template and what is laid over it") {
  const auto base = popups::body();
  const auto changed = base.with({.anchorY = anchor{.objects = {"background"}}, .fontSize = 20});
  CHECK(changed.anchorY->objects == std::vector<std::string>{"background", "buttons"});
  CHECK(changed.anchorY->alignment == standing::between);
  CHECK(changed.fontSize == 20.);
  CHECK(base.fontSize == 35.);
}

TEST_CASE_FIXTURE(windows, "one popup at a time") {
  const auto first = open("1"), second = open("2"), third = open("3");
  first->close();  // it is still fading in
  pass(fade);
  CHECK(front() == "1");
  first->close();
  CHECK(front() == "1");
  CHECK(second->parent() == first->parent());  // it comes over the one that goes
  third->close(true);                          // it waits: it just leaves the queue
  pass(fade);
  CHECK(front() == "2");

  // What was made before a popup is closed by force comes at once, what is made after it waits for the end of the fade.
  const auto large = open("large");
  second->close(true);
  CHECK(large->parent() == second->parent());
  large->close(true);
  const auto small = open("small");
  CHECK(small->parent() != large->parent());
  pass(fade);
  CHECK(front() == "small");
  small->close();
  pass(fade);
  small->close(true);
  pass(fade);
  CHECK(front().empty());
}

TEST_CASE_FIXTURE(windows, "popups held back") {
  const auto last = open("shown");
  pass(fade);
  enablePopups(false);
  open("waits");
  last->close();
  pass(fade);
  CHECK(front().empty());
  enablePopups(true);
  CHECK(front() == "waits");
}

TEST_CASE_FIXTURE(windows, "a text field gives way, also to a popup over a popup") {
  const auto field = make<textfield>({.font = face::Andes}),
             hidden = make<textfield>({.font = face::Andes, .at = {.visible = false}});
  const auto a = open("a"), b = open("b");
  CHECK_FALSE(field->visible);
  pass(fade);
  a->close();
  pass(fade);
  CHECK_FALSE(field->visible);
  b->close();
  pass(fade);
  CHECK(field->visible);
  CHECK_FALSE(hidden->visible);  // its screen had hidden it
}

TEST_CASE_FIXTURE(windows, "no text leaves its box, in any language") {
  for (auto& language : qvLocalizer::languages()) {
    localizer().load(language);
    const std::string line = L("galleryLine"), title = L("galleryTitle");
    popupArgs words{.title = title,
                    .body = line + " " + line,
                    .signature = L("galleryBubble"),
                    .paragraphs = {line, L("galleryBubble"), L("galleryButton"), line},
                    .icon = "art/menus/icon_wyndholm.png",
                    .count = "99",
                    .code = "WWWWWWWWWWWWWWWW",
                    .cost = "1,250,000",
                    .eulaLabel = title,
                    .showMeEggLabel = title,
                    .more = {{.name = "rewardGroup",
                              .children = {{.name = "reward1", .type = pieces::image, .filename = "art/coin.png"},
                                           {.name = "reward2", .type = pieces::image, .filename = "art/coin.png"}}}}};
    for (const std::string name : {"Ok", "OkCancel", "UseItem", "ReviveFailed", "Next", "OneReward", "TwoReward",
                                   "Valentine", "Eula", "EggLaunch", "Basket", "SmallNext"}) {
      CAPTURE(language);
      CAPTURE(name);
      if (name == "SmallNext") words.icon.clear();
      const auto p = openPopup(*popups::named(name), words);
      const stage::box paper = p->piece("background")->boundsInParent();
      std::vector<std::pair<std::string, stage::box>> placed;
      for (auto* piece : {"title", "body", "body1", "body2", "letter", "signature", "code", "rewardGroup", "icon",
                          "cost", "buttons"}) {
        const auto n = p->piece(piece);
        if (!n || n->width() == 0) continue;
        const stage::box b = n->boundsInParent();
        CAPTURE(piece);
        CHECK(b.left >= paper.left);
        CHECK(b.right <= paper.right);
        CHECK(b.bottom <= paper.bottom - 28);
        placed.push_back({piece, b});
      }
      for (auto& [one, a] : placed)
        for (auto& [other, b] : placed) {
          if (&a == &b || one > other) continue;
          CAPTURE(one);
          CAPTURE(other);
          CHECK_FALSE(overlap(a, b));
        }
      for (auto* label : {"buttons.eula", "buttons.showMeEgg"})
        if (const auto b = p->piece<button>(label))
          CHECK(b->face->children().back()->width() < b->face->children().front()->width() - 40);
      p->close(true);
      pass(fade);
    }
  }
}

TEST_CASE_FIXTURE(windows, "a popup that is destroyed makes way for the next") {
  const auto first = open("first");
  open("second");
  first->destroy();
  frames(2);
  CHECK(front() == "second");
}
