#include "care/activities/mgtickle2.h"
#include "app/app.h"
#include "app/tuning.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/events/activities.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "stage/shape.h"
#include "ui/parts/parts.h"

namespace {

const activityEntry mgTickle2Entry("mgTickle2", makeActivity<mgTickle2>);

constexpr int idleMax = 20, defaultdecayrate = 2;
constexpr double idleDecayTime = 150;
constexpr double happyAt = .25, laughAt = .6, annoyedAt = .5, hurtAt = .75;
constexpr std::array<double, 2> ROOT_DIST{2500, 10000};  // the rings' squared margins

/// What the egg remembers of being tickled. Times are seconds since the epoch.
struct tickleRecord {
  double annoys = 0;
  std::optional<double> annoytime, sessionstart;
  int coins = 0;  // paid in this session

  template <class F>
  void fields(F& f) {
    f("annoys", annoys);
    f("annoytime", annoytime);
    f("sessionstart", sessionstart);
    f("coins", coins);
  }
};

void changeRecord(modelEgg& egg, const std::function<void(tickleRecord&)>& change) {
  json& kept = egg.session["tickle"];
  tickleRecord record;
  if (kept.is_object()) recordReader::read(kept, record);
  change(record);
  kept = recordWriter::write(record);
}

double anyBetween(double low, double high) {
  return static_cast<double>(anyOf(static_cast<long long>(low), static_cast<long long>(high)));
}

}  // namespace

tickleSpot::effect tickleSpot::strokeAt(point p) const {
  const point away = p - centre;
  const double d = away.x * away.x + away.y * away.y - radius * radius;
  if (d <= radius * radius) return {2, 1};
  if (d <= ROOT_DIST[0] * scale * scale) return {1, .5};
  return {0, d <= ROOT_DIST[1] * scale * scale ? .25 : .15};
}

mgTickle2::mgTickle2(const activityArgs& a)
    : microBase(a),
      tickleMax(egg->bodydata().tickleMax.value_or(B.tickleMax)),
      playmode(a.playmode),
      annoyAt(egg->bodydata().tickleAnnoyAt.value_or(B.tickleAnnoyAt)),
      annoyMax(egg->bodydata().tickleAnnoyMax.value_or(B.tickleAnnoyMax)),
      annoyCoolDown(egg->bodydata().tickleAnnoyCooldown.value_or(B.tickleAnnoyCooldown)),
      moodCooldown(egg->bodydata().tickleMoodCooldown.value_or(B.tickleMoodCooldown)),
      tickleCooldown(egg->bodydata().tickleTickleCooldown.value_or(B.tickleTickleCooldown)),
      tickleLaughRewardTick(egg->bodydata().tickleLaughRewardTick.value_or(B.tickleLaughRewardTick)),
      tickleLaughMoodReward(egg->bodydata().tickleLaughMoodReward.value_or(B.tickleLaughMoodReward)),
      tickleMaxCoinsPerSess(egg->bodydata().tickleMaxCoinsPerSess.value_or(B.tickleMaxCoinsPerSess)) {
  actor->ui->onTouch(lasting(), [this](touch& t) { return feel(t); });
}

void mgTickle2::onDestroy() {
  stop();
  microBase::onDestroy();
}

bool mgTickle2::feel(const touch& t) {
  if (APP->session.disabledEgg || !enabled() || host.mg) return false;
  if (t.phase != touch::moved || !actor->isOver(t.at())) return false;
  tickling = true;
  finger = t.id;
  if (!strokeCounts()) return game;
  if (game)
    tickle(t.at());
  else if (++idleCount >= idleMax)
    startGame();
  else if (!startIdletick.armed())
    startIdletick.in(idleDecayTime);
  return game;
}

/// However often a finger or a mouse reports, each frame has one stroke, and two until the creature plays along. Where
/// pictures are late, frames come several at a time, and what was reported meanwhile all at once before them.
bool mgTickle2::strokeCounts() {
  constexpr long long inARow = 4;
  const long long now = clock::frame(), gone = now - std::exchange(strokeFrame, now);
  if (gone > 0) strokesDue = std::min(gone, inARow) * (game ? 1 : 2);
  return --strokesDue >= 0;
}

void mgTickle2::startGame() {
  game = true;
  idleCount = 0;
  decayrate = 1;
  gameIdletick.in(B.tickleGameIdle);
  if (playmode) recall();
  moodTick.in(moodCooldown);
  if (host.nav) host.nav->clear();
  makeCircle();
  if (annoys <= 0) return;
  cooldownAnnoy();
  draw();
}

/// Annoyance has cooled since the last game, also while nobody played.
void mgTickle2::recall() {
  changeRecord(*egg, [this, now = wallTime()](tickleRecord& ts) {
    if (!ts.sessionstart || now - *ts.sessionstart >= B.tickleGameSession)
      ts = {.annoytime = ts.annoytime, .sessionstart = now};
    ts.sessionstart = std::min(*ts.sessionstart, now);  // the clock may have been set back
    const double elapsed = now - ts.annoytime.value_or(now);
    if (elapsed < 0) ts.annoytime = now;
    const double steps = std::max(0., std::floor((elapsed - .5) * 1000 / annoyCoolDown));
    annoys = ts.annoys = std::max(0., ts.annoys - steps);
  });
}

void mgTickle2::makeCircle() {
  const box shell = actor->body->boundsInParent();
  spotCount = 0;
  spot.scale = actor->ui->xScale;
  spot.radius = anyBetween(B.tickleMinCircleSize, B.tickleMaxCircleSize) * actor->ui->yScale;
  const double height = anyBetween(.25 * shell.height(), .75 * shell.height());
  const double reach = (height > shell.height() / 2 ? .6 : 1) * .75 * shell.width() / 2;
  spot.centre = {actor->x + anyBetween(-reach, reach), actor->y - height};
}

void mgTickle2::tickle(point at) {
  gameIdletick.in(B.tickleGameIdle);
  const auto [points, strength] = spot.strokeAt(at);
  actor->impulse((at.x < spot.centre.x ? 1 : -1) * B.tickleImpulse * strength);
  spotCount += points;
  tickles = std::min(tickles + points, tickleMax);
  if (host.nav) host.nav->clear();  // it does not see this finger move, and would take it for a resting one
  actor->busy = true;
  if (!tickleCooltick.armed()) tickleCooltick.in(tickleCooldown);
}

void mgTickle2::update() {
  if (APP->microdebug) showSpot();
  if (!fingers::down(finger)) tickling = false;
  decay();
  if (game && spotCount >= B.tickleMoveAmount) makeCircle();
  if (gameIdletick.due()) stop();
  if (tickleratio > annoyAt) {
    annoys = std::min(annoys + 1, annoyMax);
    cooldownAnnoy();
    draw();
  }
  if (mood == faces::laugh && ++sstime > tickleLaughRewardTick) {
    sstime -= tickleLaughRewardTick;
    reward();
  }
  if (!moodTick.due()) return;
  moodTick.in(moodCooldown);
  setMood(moodq);
}

void mgTickle2::decay() {
  if (startIdletick.due()) {
    idleCount = std::max(0, idleCount - decayrate);
    if (idleCount > 0) startIdletick.in(idleDecayTime);
  }
  if (tickleCooltick.due() && tickles > 0) {
    tickles = std::max(0., tickles - decayrate);
    tickleratio = tickles / tickleMax;
    if (tickles > 0) tickleCooltick.in(tickleCooldown);
    draw();
  }
  if (annoyCooltick.due()) {
    annoys = std::max(0., annoys - 1);
    if (annoys > 0) cooldownAnnoy();
    draw();
  }
}

void mgTickle2::cooldownAnnoy() {
  if (!annoyCooltick.armed()) annoyCooltick.in(annoyCoolDown);
}

void mgTickle2::draw() {
  const double annoyance = annoys / annoyMax;
  moodq = annoyance > hurtAt      ? faces::hurt
          : annoyance > annoyedAt ? faces::annoyed
          : tickleratio > laughAt ? faces::laugh
          : tickleratio > happyAt ? faces::happy
                                  : faces::none;
  decayrate = defaultdecayrate + (annoyance > annoyedAt) + (annoyance > hurtAt) + (tickleratio > laughAt);
}

void mgTickle2::setMood(faces to) {
  const bool changed = std::exchange(mood, to) != to;
  switch (to) {
    case faces::none:
      if (changed) faceBack(*actor, 1000);
      break;
    case faces::happy: showFace(*actor, "ticklehappy"); break;
    case faces::laugh: showFace(*actor, "ticklelaugh"); break;
    case faces::hurt: showFace(*actor, "ticklehurt"); break;
    case faces::annoyed:
      showFace(*actor, "tickleannoy");
      post(evtEggIrritated{egg});
      break;
  }
}

void mgTickle2::reward() {
  book([this] {
    egg->adjust(eggstat::mood, tickleLaughMoodReward);
    if (!playmode) return;
    bool paid = false;
    changeRecord(*egg, [&](tickleRecord& ts) {
      paid = egg->eggtype != "tutorial" && ts.coins < tickleMaxCoinsPerSess;
      ts.coins += paid;
    });
    if (paid) host.rewardCoin(1);
  });
  post(evtEggTickled{egg});
  logActivity("ticklegame", json::object());
}

void mgTickle2::stop() {
  idleCount = 0;
  if (!std::exchange(game, false)) return;
  gameIdletick.clear();
  moodTick.clear();
  actor->busy = false;
  if (playmode)
    book([this] { changeRecord(*egg, [this](tickleRecord& ts) { ts.annoys = annoys, ts.annoytime = wallTime(); }); });
  setMood(faces::none);
}

void mgTickle2::showSpot() {
  ui->clear();
  if (!game) return;
  for (const double margin : {0., ROOT_DIST[0], ROOT_DIST[1]})
    ui->add<disc>({.radius = std::sqrt(spot.radius * spot.radius + margin * spot.scale * spot.scale),
                   .look = {.fill = color{1, 0, 0, .2f}},
                   .at = {.x = spot.centre.x, .y = spot.centre.y}});
  ui->toFront();
}
