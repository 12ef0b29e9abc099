#include "screens/title/scene.h"
#include "framework/appsize.h"
#include "stage/picture.h"
#include "stage/shape.h"
#include "ui/backdrop.h"

using namespace stage;

namespace {
constexpr double eggX = 400, wordX = 213, wordY = 86, overlap = 8;
constexpr int wordLetters = 6;
constexpr const char *landscape = "art/menus/title/bgmain.png", *eggFile = "art/menus/title/eggy.png";
}  // namespace

void titleScene::expect() {
  for (const char* file : {landscape, eggFile})
    if (const auto p = picture::load(file)) p->expect(false);
}

titleScene::titleScene(const Args& a) : group({.at = a.at}) {
  add<backdrop>({.file = landscape, .growsFrom = .5});
  const place unseen{.x = eggX, .y = AS::h60, .alpha = 0};
  sun = add<image>({.file = "art/menus/title/bgsun.png", .at = unseen});
  sun->setScale(2);
  rays = add<image>({.file = "art/menus/hatch/spinner.png", .at = unseen});
  shadow = add<disc>({.radius = 150,
                      .look = {color{.79f, .58f, .38f, .3f}},
                      .at = {.x = eggX, .y = AS::h60 + 220, .yScale = .16, .alpha = 0}});
  egg = add<image>({.file = eggFile, .at = {.x = eggX, .scale = 1.01}});
  egg->y = AS::height + egg->height();

  double x = wordX;
  const double above = AS::screen().top - 200;
  for (int i = 1; i <= wordLetters; ++i) {
    const auto picture =
        add<sprite>({.file = "art/menus/title/titlestuff.png", .frame = i, .at = {.x = x, .y = above}});
    letters.push_back({picture, {.cv = above, .tv = above, .k = .8, .d = .9, .t = 6}});
    x += picture->width() - overlap;
  }
}

void titleScene::setSource(point p) { rays->x = p.x, rays->y = p.y; }

void titleScene::begin() {
  dawn.push_back(move(*egg, {.y = AS::h60, .time = 1500, .delay = 100, .ease = ease::outQuad}));
  after(500, [this] { fall(); });
  for (auto& n : {sun, rays}) dawn.push_back(move(*n, {.alpha = 1, .time = 1500, .delay = 1500}));
}

void titleScene::fall() {
  for (std::size_t i = 0; i < letters.size(); ++i) {
    letters[i].spring.goTo(wordY);
    after(60. * static_cast<double>(i), [this, i] { letters[i].falls = true; });
  }
}

void titleScene::putAway() {
  for (auto& m : dawn) m.cancel();
  for (auto& n : {sun, rays}) move(*n, {.alpha = 0, .time = 250});
  move(*egg, {.y = AS::height + egg->height(), .time = 500, .ease = ease::inOutQuad});
  for (std::size_t i = 0; i < letters.size(); ++i)
    move(*letters[i].picture, {.alpha = 0, .time = 100, .delay = 50. * static_cast<double>(i + 1)});
}

void titleScene::update() {
  for (auto& l : letters)
    if (l.falls) {
      l.spring.update();
      l.picture->y = l.spring.cv;
    }
  rays->rotation += .5;
  constexpr double nearGround = 80;
  shadow->alpha = std::max(0., 1 - (egg->y - AS::h60) / nearGround);
}
