#include "data/old/eggstats.h"
#include <algorithm>

void eggstats::setAll(const values& to) {
  const auto need = [](double v) { return std::clamp(v, -4., 4.); };
  data = {std::max(0., to.shell), std::max(0., to.hp), need(to.clean), need(to.food), need(to.mood)};
  dirty = true;
}

void eggstats::adjustAll(const values& by, double factor) {
  setAll({data.shell + by.shell * factor, data.hp + by.hp * factor, data.clean + by.clean * factor,
          data.food + by.food * factor, data.mood + by.mood * factor});
}

void eggstats::update() {
  if (!dirty || !show.hp) return;
  dirty = false;
  data.hp = show.hp(data.shell, data.hp);
  if (show.others) show.others(data.mood, data.food, data.clean);
  if (show.dirt) show.dirt(data.clean);
}
