#include "fixture.h"
#include "stage/cover.h"
#include "stage/image.h"

using namespace stage;

namespace {
constexpr color white{1, 1, 1}, red{1, 0, 0}, half{.5f, .5f, .5f};
struct sight {
  std::string what;
  double x, y;
  std::string colour;
};
void look(shownStage& s, std::initializer_list<sight> all) {
  s.draw();
  for (auto& v : all) {
    CAPTURE(v.what);
    CHECK(s.at(v.x, v.y) == v.colour);
  }
}
std::shared_ptr<group> masked(const place& at, const maskArgs& m) {
  const auto g = make<group>({.at = at});
  bareStage::plate(0, 0, 200, g, red);
  g->setMask(m);
  return g;
}
}  // namespace

TEST_CASE("A mask shows its group only under its white, and nothing outside its picture") {
  shownStage s;
  masked({.x = 100, .y = 100}, {"mask.png"});
  masked({.x = 300, .y = 100}, {"mask.png", 30, 0, 2, 1});
  masked({.x = 500, .y = 100, .rotation = 90}, {"white.png", 0, 0, 4, 1});
  const auto outer = masked({.x = 700, .y = 100}, {"white.png", 20, 0, 2, 4});
  const auto inner = make<group>({.at = {.parent = outer}});
  bareStage::plate(0, 0, 60, inner, {0, 0, 1});
  inner->setMask({"white.png", -20, 0, 2, 4});
  const auto blends = masked({.x = 100, .y = 400}, {"white.png", 0, 0, 4, 4});
  bareStage::plate(-30, 0, 40, blends, half)->blend = blending::multiply;
  bareStage::plate(30, 0, 40, blends, half)->blend = blending::add;
  masked({.x = 400, .y = 400}, {"white.png", 0, 0, 4, 4});
  bareStage::plate(400, 400, 200, {}, {0, 1, 0});
  const auto sparse = make<group>({.at = {.x = 400, .y = 400}});
  sparse->setMask({"white.png", 0, 0, 4, 4});
  bareStage::plate(-30, 0, 20, sparse, {0, 0, 1});
  sparse->add<group>({})->setMask({"white.png"});
  bareStage::plate(30, 0, 20, sparse, {0, 0, 1});
  look(s, {{"middle", 100, 100, "10 0 0"},
           {"black corner", 72, 72, "0 0 0"},
           {"outside the picture", 150, 100, "0 0 0"},
           {"moved and stretched mask", 385, 100, "10 0 0"},
           {"beside it", 262, 100, "0 0 0"},
           {"turned with the group", 500, 155, "10 0 0"},
           {"beside it", 530, 100, "0 0 0"},
           {"both masks", 700, 100, "0 0 10"},
           {"outer mask alone", 740, 100, "10 0 0"},
           {"inner mask alone", 680, 100, "0 0 0"},
           {"multiplied", 70, 400, "5 0 0"},
           {"added", 130, 400, "10 5 5"},
           {"beside both", 100, 400, "10 0 0"},
           {"nothing is left of the mask before", 400, 400, "0 10 0"},
           {"behind an empty mask", 430, 400, "0 0 10"}});
}

TEST_CASE("Pictures, frames and colours") {
  shownStage s;
  auto photo = [](double x, auto change) {
    const auto i = make<image>({.file = "photo.png", .at = {.x = x, .y = 100}});
    change(*i);
  };
  photo(100, [](image&) {});
  photo(200, [](image& i) { i.xScale = -1; });
  photo(300, [](image& i) { i.tint = color{.5f, 3, 0}; });
  photo(400, [](image& i) { i.grey = 1.; });
  photo(500, [](image& i) { i.alpha = .5; });
  photo(600, [](image& i) {
    i.resize(128, 96);
    i.rotation = 180;
  });
  photo(740, [](image& i) { i.bend({point{20, 0}, {-20, 0}, {}, {}}); });
  const auto dull = make<group>({.at = {.x = 840, .y = 100}});
  dull->grey = 1.;
  bareStage::plate(0, 0, 40, dull, red);
  make<sprite>({.file = "sheet.png", .frame = 2, .at = {.x = 100, .y = 200, .scale = 4}});
  make<image>({.file = "fine.png", .at = {.x = 300, .y = 200}});
  make<image>({.file = "fine.png", .at = {.x = 400, .y = 200, .scale = 2}});
  make<image>({.file = "fine.png", .fine = true, .at = {.x = 500, .y = 200}});
  makeRectangle({.width = 60,
                 .height = 100,
                 .look = {.fill = color{1, 0, 0}, .below = color{0, 0, 1, 0}},
                 .at = {.x = 600, .y = 250}});
  const auto cut = make<group>();
  bareStage::plate(700, 250, 100, cut, white);
  cut->clipTo(box{690, 0, 720, 300});
  makePolygon({.points = {{0, 0}, {100, 0}, {100, 100}, {50, 20}, {0, 100}},
               .look = {.fill = white},
               .at = {.x = 800, .y = 200}});
  look(s, {{"plain", 84, 88, "10 0 0"},
           {"mirrored", 184, 88, "0 10 0"},
           {"tinted; more than 1 counts as 1", 284, 88, "5 0 0"},
           {"tinted green", 316, 88, "0 10 0"},
           {"without colour", 384, 88, "3 3 3"},
           {"half transparent", 484, 88, "5 0 0"},
           {"turned and larger", 570, 80, "10 10 0"},
           {"bent: the upper corner has gone", 711, 78, "0 0 0"},
           {"bent: the lower corner has stayed", 711, 122, "0 0 10"},
           {"in a grey group", 840, 100, "3 3 3"},
           {"the stored part of a trimmed frame", 100, 200, "0 10 0"},
           {"its empty rim", 70, 200, "0 0 0"},
           {"plain resolution", 300, 200, "10 0 0"},
           {"double resolution where it is drawn large", 400, 200, "0 0 10"},
           {"double resolution on demand", 500, 200, "0 0 10"},
           {"half way down a gradient", 600, 250, "5 0 0"},
           {"inside the clip box", 700, 250, "10 10 10"},
           {"outside", 680, 250, "0 0 0"},
           {"in the polygon", 810, 250, "10 10 10"},
           {"in its dent", 850, 250, "0 0 0"}});
}

TEST_CASE("A larger window shows more at the left, the right and the top") {
  struct {
    int width, height;
    point origin;
  } const cases[] = {{960, 640, {0, 0}}, {1138, 640, {-89, 0}}, {1920, 1440, {0, -80}}};
  for (auto& c : cases) {
    CAPTURE(c.width);
    shownStage s(c.width, c.height);
    CHECK(screen::origin() == c.origin);
    CHECK(screen::whole().bottom == 640);
    bareStage::plate(c.origin.x + 5, c.origin.y + 5, 10, {}, red);
    bareStage::plate(955, 635, 10, {}, white);
    look(s, {{"the window's corner", c.origin.x + 5, c.origin.y + 5, "10 0 0"},
             {"the content's corner", 955, 635, "10 10 10"}});
    const point p = screen::fromWindow(c.width / 2., c.height);
    CHECK(p.x == doctest::Approx(480));
    CHECK(p.y == doctest::Approx(640));
  }
}

TEST_CASE("Text measures exactly, blanks included, and wraps at words") {
  bareStage s;
  double sum = 0;
  for (const char* piece : {"To ", "be ", " or", " not"}) sum += fonts::widthOf(piece, "plain", 40);
  CHECK(sum == doctest::Approx(fonts::widthOf("To be  or not", "plain", 40)).epsilon(.002));
  CHECK(fonts::widthOf("a ", "plain", 40) > fonts::widthOf("a", "plain", 40) + 5);
  const double room = fonts::widthOf("aa bb", "plain", 20) + 1;
  struct {
    std::string text, lines;
  } const cases[] = {{"aa bb cc", "aa bb|cc"},
                     {"aa\nbb cc dd", "aa|bb cc|dd"},
                     {"aabbccddee ff", "aabbccddee|ff"},
                     {"", ""},
                     {"ää öö üü", "ää öö|üü"}};
  for (auto& c : cases) {
    std::string lines;
    for (auto& l : fonts::wrap(c.text, "plain", 20, room)) lines += (lines.empty() ? "" : "|") + l;
    CHECK(lines == c.lines);
  }
  const auto l = make<label>({.text = "Long and small", .font = "plain", .size = 40});
  l->shrinkTo(100);
  CHECK(l->width() == doctest::Approx(100).epsilon(.01));
}

TEST_CASE("A missing or broken file gives one clear line and an empty object") {
  shownStage s;
  for (int twice = 0; twice < 2; ++twice) {
    CHECK(make<image>({.file = "none.png"})->missing());
    CHECK(make<image>({.file = "text.png"})->missing());
    CHECK(make<sprite>({.file = "none.png"})->missing());
    CHECK(make<sprite>({.file = "untabled.png"})->missing());
    make<image>({.file = "torn.png", .at = {.x = 100, .y = 100}});
    make<group>()->setMask({"none.png"});
    look(s, {{"nothing", 100, 100, "0 0 0"}});
  }
  fonts::define("lost", "none.ttf");
  CHECK(!fonts::known("lost"));
  CHECK(s.reports.size() == 6);
}

TEST_CASE("A turned picture has a soft edge, an upright one a sharp one") {
  for (const double turn : {0., 5.}) {
    shownStage s;
    make<image>({.file = "white.png", .width = 200, .height = 200, .at = {.x = 200, .y = 200, .rotation = turn}});
    s.draw();
    int between = 0;
    for (int x = 190; x < 210; ++x)
      for (int y = 96; y < 104; ++y) between += s.at(x, y) != "0 0 0" && s.at(x, y) != "10 10 10";
    CHECK((turn == 0 ? between == 0 : between > 12));
  }
}

TEST_CASE("A cover leaves out what lies behind it, unless it is faded, turned or hidden") {
  shownStage s;
  const auto picture = [](double x, double size, color tint) {
    make<image>({.file = "white.png", .width = size, .height = size, .at = {.x = x, .y = 100}})->tint = tint;
  };
  const auto covered = [&](const place& at) {
    picture(at.x, 150, red);
    make<group>({.at = at})->add<cover>({.area = {-40, -40, 40, 40}});
    picture(at.x, 20, white);
  };
  covered({.x = 100, .y = 100});
  covered({.x = 300, .y = 100, .alpha = .5});
  covered({.x = 500, .y = 100, .rotation = 10});
  covered({.x = 700, .y = 100, .visible = false});
  look(s, {{"behind it", 130, 100, "0 0 0"},
           {"in front of it", 100, 100, "10 10 10"},
           {"above", 100, 55, "10 0 0"},
           {"below", 100, 145, "10 0 0"},
           {"left", 55, 100, "10 0 0"},
           {"right", 145, 100, "10 0 0"},
           {"faded", 330, 100, "10 0 0"},
           {"turned", 530, 100, "10 0 0"},
           {"hidden", 730, 100, "10 0 0"}});
}
