#include "places/yard/yardcritter.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/critterdata.h"
#include "data/modelhouse.h"
#include "framework/localizer.h"
#include "places/yard/yardgift.h"
#include "stage/clock.h"
#include "stage/image.h"

yardCritter::yardCritter(const Args& a) : Critter(a) {
  ui->id = "critter_" + data->name;
  rd = static_cast<double>(stage::random().whole(1, 2000));
  wd = static_cast<double>(stage::random().whole(-B.CRITTER_FLOAT_DISTANCE, B.CRITTER_FLOAT_DISTANCE));
}

point yardCritter::size() const { return point{icon->width(), icon->height()} * def.scale; }

std::string yardCritter::title() const { return data->name.empty() ? L("critTitle_" + def.id) : data->name; }

double yardCritter::floated() const {
  return std::sin((APP->time + rd) / (B.CRITTER_FLOAT_TIME + wd)) * B.CRITTER_FLOAT_DISTANCE;
}

/// Only who stands shows a gift.
void yardCritter::become(states s, double scale) {
  now = s;
  ui->setScale(scale);
  ui->alpha = 1;
  if (const auto shown = gift.lock(); shown && !shown->taken() && s != standing) {
    shown->destroy();
    gift.reset();
  }
}

void yardCritter::standAt(point at) {
  become(standing, 1);
  rest = at;
  update();
}

void yardCritter::settle() { standAt({x, y - floated()}); }

void yardCritter::lift() { become(held, ui->xScale); }

void yardCritter::sitAt(point at, double scale) {
  become(boxed, scale);
  x = at.x, y = at.y;
  update();
}

void yardCritter::fly(const flight& f) {
  become(flying, ui->xScale);
  const auto step = [this, f, from = point{x, y}, scale = ui->xScale()](double share) {
    const double k = f.ease(share);
    x = std::lerp(from.x, f.to.x, k), y = std::lerp(from.y, f.to.y, k);
    ui->setScale(std::lerp(scale, f.scale, k));
    update();
  };
  tween({.time = f.time, .step = step, .onComplete = f.onComplete});
}

void yardCritter::update() {
  if (now == standing) x = rest.x, y = rest.y + floated();
  Critter::update();
}
