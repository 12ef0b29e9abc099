// What befalls the creature for a moment, and where it can be touched.
#include "app/app.h"
#include "app/tuning.h"
#include "data/dbtable.h"
#include "data/modelegg.h"
#include "egg/eggshell.h"
#include "egg/tumbkinactor.h"
#include "framework/layer.h"
#include "framework/qvmath.h"
#include "stage/clock.h"
#include "stage/shape.h"
#include "ui/parts/parthealth.h"

namespace {

constexpr double SPINNER_ROTATION_SPEED = 90;  // degrees a second
constexpr double SPINNER_DURATION = 1000, SPINNER_FADEIN_TIME = 100, SPINNER_FADEOUT_TIME = 500;

struct bodyCircle {
  double fromTop, r;
};
constexpr std::array<bodyCircle, 3> bodyCircles = {{{130, 126}, {200, 170}, {270, 190}}};

double wholeBetween(int low, int high) { return static_cast<double>(stage::random().whole(low, high)); }

point direction(point v) { return v == point{} ? point{1, 0} : v.normalize(); }

point placeOf(const node& n) { return n.toContent({}); }

/// Offsets from the creature for `n` particles: every lane gets its turn before one gets the next.
std::vector<double> healthLanes(int n) {
  std::vector<double> offsets;
  while (n > 0) {
    std::vector<int> lanes{1, 2, 3, 4, 0};
    if (n % 5) lanes.resize(static_cast<std::size_t>(n % 5));
    shuffle(lanes);
    for (const int lane : lanes) offsets.push_back(lane * 90. - 180);
    n -= static_cast<int>(lanes.size());
  }
  return offsets;
}

}  // namespace

void tumbkinactor::puke(std::optional<double> ms) {
  dizzytimer.reset();
  setMood("puke");
  unwell = true;
  puketimer = APP->gtime + (ms ? *ms : wholeBetween(2000, 3000));
  if (!model || APP->session.intutorial) return;
  model->hp = std::max(0., model->hp - model->bodydata().maxhp * .05);
  model->immortal = true;
  const auto remedy = loadDatabaseForId("medicine_tumee");
  model->adjust(eggstat::food, remedy ? remedy->food / 2 : -250);
}

void tumbkinactor::stopPuke(bool quiet) {
  eui->y = euiy;
  puketimer.reset();
  if (model) model->immortal = false;
  unwell = !quiet;
  if (quiet) return;
  engine.clear();
  setMood("sick").setMood("default", 4000);
}

void tumbkinactor::goDizzy(double ms, const std::string& mood) {
  stopPuke(true);
  setMood(mood);
  unwell = true;
  dizzytimer = APP->gtime + ms;
}

void tumbkinactor::updateStates() {
  if (dizzytimer && *dizzytimer < APP->gtime) {
    dizzytimer.reset();
    setMood("default");
  }
  if (puketimer && *puketimer < APP->gtime) stopPuke();
  if (puketimer) eui->y = euiy + wholeBetween(-10, 10);
  if (spinner && spinner->alpha > 0) spinner->rotation += SPINNER_ROTATION_SPEED / framesPerSecond;
}

void tumbkinactor::setDead(half shown) {
  broken = true;
  for (auto& l : listeners) l.cancel();
  eui->setMask({.file = shown == half::lower ? "art/menus/death/maskbottom.png" : "art/menus/death/masktop.png",
                .y = -eggshell::height / 2,
                .xScale = eggshell::maskScale,
                .yScale = eggshell::maskScale});
  if (shadow) shadow->visible = false;
}

void tumbkinactor::showSpinner() {
  if (!spinner) return;
  moves().cancel(*spinner);
  spintimer.cancel();
  spinner->visible = true;
  move(*spinner, {.alpha = 1, .time = (1 - spinner->alpha) * SPINNER_FADEIN_TIME});
  spintimer = after(SPINNER_DURATION, [this] { move(*spinner, {.alpha = 0, .time = SPINNER_FADEOUT_TIME}); });
}

void tumbkinactor::spawnHealthParticles(const std::shared_ptr<qv2DLayer>& into, const ItemDef* item) {
  const double duration = item ? item->particleDuration : 1500;
  double delay = 0;
  for (const double lane : healthLanes(static_cast<int>(duration / parthealth::SPAWNTIME)))
    after(delay += parthealth::SPAWNTIME, [this, lane, weak = std::weak_ptr(into)] {
      const auto air = weak.lock();
      if (!air || air->destroyed()) return;
      const auto cross = particleClass("parthealth")({.at = {.parent = air->ui, .x = ui->x + lane, .y = ui->y}});
      cross->applyImpulseV({0, parthealth::VELOCITY_Y, 0});
      air->add(cross);
    });
}

void tumbkinactor::eyeFollow(point to) {
  const point between{ui->x + clothui->x + eyes->x, ui->y + clothui->y + eyes->y + eyes->eyedy};
  eyes->look(direction(to - between) * 5);
}

/// A point of the egg's axis, which turns with the body.
point tumbkinactor::onAxis(double fromTop) const {
  const double turn = -eui->rotation * DEG2RAD;
  return point{ui->x, ui->y} + point{std::sin(turn), std::cos(turn)} * (fromTop + bodyui->y);
}

bool tumbkinactor::isOver(point at) const { return isWithin(at).inside; }

bool tumbkinactor::isOver(const node& dragged, const ItemDef& item) const {
  const auto touches = [&](const hitCircle& c) { return isWithin(placeOf(dragged) + point{c.dx, c.dy}, -c.r).inside; };
  return std::ranges::any_of(item.hit, touches) || isOver(dragged.contentBounds().centre());
}

bool tumbkinactor::isOverMouth(point at) const {
  return (at - onAxis(mouth->y + mouth->dy - 20)).length() < B.eatMouthRadius;
}

bool tumbkinactor::isOverMouth(const node& dragged) const { return isOverMouth(placeOf(dragged)); }

tumbkinactor::within tumbkinactor::isWithin(point at, double margin) const {
  const auto beyond = [&](const bodyCircle& c) {
    const point d = at - onAxis(c.fromTop);
    return d.x * d.x + d.y * d.y - (c.r - margin) * (c.r - margin);
  };
  const bodyCircle nearest = std::ranges::min(bodyCircles, {}, beyond);
  if (beyond(nearest) < 0) return {true, at};
  const point centre = onAxis(nearest.fromTop);
  return {false, centre + direction(at - centre) * (nearest.r - margin)};
}

void tumbkinactor::showHit() {
  if (tgroup) return;
  tgroup = ui->add<group>({.at = {.y = bodyui->y}});
  for (auto& c : bodyCircles)
    makeDisc({.radius = c.r, .look = {.fill = color{1, 0, 0, .471f}}, .at = {.parent = tgroup, .y = c.fromTop}});
}

void tumbkinactor::hideHit() {
  if (const auto old = std::exchange(tgroup, nullptr)) old->destroy();
}
