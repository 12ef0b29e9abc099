#include "places/nhood/clouds.h"
#include "app/app.h"
#include "framework/appsize.h"
#include "stage/clock.h"

using namespace stage;

nhoodClouds::nhoodClouds(const Args& a) : group({.at = a.at}) {
  for (int i = 0; i < 3; ++i) makeCloud(true);
}

void nhoodClouds::makeCloud(bool anywhere) {
  constexpr std::pair<const char*, double> kinds[] = {{"cloud1", 1.429}, {"cloud2", 1.25}, {"cloud3", 1.666}};
  auto& dice = stage::random();
  const auto& [name, scale] = kinds[dice.whole(0, 2)];
  auto picture =
      add<image>({.file = std::string("art/menus/nhood/") + name + ".png", .at = {.scale = scale, .alpha = .9}});
  const double w = picture->width() * scale;
  const box seen = AS::screen();
  picture->x = anywhere ? dice.between(seen.left, seen.right) : seen.right + w + 50;
  picture->y = picture->height() * scale / 2 + static_cast<double>(dice.whole(-70, static_cast<int>(AS::h25)));
  clouds.push_back({picture, dice.between(.05, .35), w / 2});
}

void nhoodClouds::update() {
  const double edge = AS::screen().left - 50;
  std::erase_if(clouds, [&](cloud& c) {
    c.picture->x -= c.speed;
    const bool gone = c.picture->x + c.half < edge;
    if (gone) c.picture->destroy();
    return gone;
  });
  if (clouds.size() >= 5) return;
  if (!due) {
    due = APP->gtime + stage::random().between(5000, 10000);
  } else if (APP->gtime > *due) {
    makeCloud(false);
    due.reset();
  }
}
