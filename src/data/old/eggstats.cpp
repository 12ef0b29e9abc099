#include "data/old/eggstats.h"
#include <algorithm>
#include <cstdio>

static double need(double value) { return std::clamp(value, -4., 4.); }

void eggstats::setShell(double value) { data.shell = std::max(0., value), dirty = true; }
void eggstats::setHP(double value) { data.hp = std::max(0., value), dirty = true; }
void eggstats::setMood(double value) { data.mood = need(value), dirty = true; }
void eggstats::setFood(double value) { data.food = need(value), dirty = true; }
void eggstats::setClean(double value) {
  data.clean = need(value), dirty = true;
  if (gegg) gegg(data.clean);
}

void eggstats::setAll(const values& to) {
  setShell(to.shell);
  setHP(to.hp);
  setMood(to.mood);
  setFood(to.food);
  setClean(to.clean);
}

void eggstats::adjustAll(const values& by, double factor) {
  adjustShell(by.shell * factor);
  adjustHP(by.hp * factor);
  adjustClean(by.clean * factor);
  adjustFood(by.food * factor);
  adjustMood(by.mood * factor);
}

void eggstats::update() {
  if (!dirty || !show.hp) return;
  dirty = false;
  data.hp = show.hp(data.shell, data.hp);
  if (show.mood) {
    show.mood(data.mood);
    show.food(data.food);
    show.clean(data.clean);
  }
  if (std::exchange(firstrun, false) && gegg) gegg(data.clean);
}

void eggstats::print() const {
  std::printf("shell %g\nhp %g\nclean %g\nfood %g\nmood %g\n", data.shell, data.hp, data.clean, data.food, data.mood);
}

void eggstats::destroy() {
  dirty = false;
  show = {};
}
