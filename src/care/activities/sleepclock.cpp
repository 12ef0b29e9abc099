#include "care/activities/sleepclock.h"
#include "app/app.h"
#include "app/audio.h"
#include "data/events/activities.h"
#include "ui/fontclocknumbers.h"
#include "ui/parts/parts.h"

namespace {
constexpr int alarmChannel = 13;
constexpr std::int64_t mostShown = 100 * 3600 - 1;
}  // namespace

sleepClock::sleepClock(const Args& a) : qvSpriteBase(a.at), returnfn(a.fn), cui(ui->add<group>({.at = {.alpha = 0}})) {
  const auto bg = cui->add<image>({.file = "art/microgames/bgsleeptimer.png"});
  bg->tint = color{.6f, .6f, .6f};
  const auto at = [&](double fromLeft) { return place{.parent = cui, .x = fromLeft - bg->width() / 2}; };
  for (const double pair : {20, 140, 260})
    for (const double digit : {26, 77}) digits.push_back(fontClockNumbers::get('0', at(pair + digit)));
  for (const double colon : {132, 252}) fontClockNumbers::get(':', at(colon));
  cui->onTouch([this](touch& t) {
    if (t.phase != touch::began || !ringing()) return false;
    fadeDie();
    return true;
  });
  move(*cui, {.alpha = 1, .time = 400});
  APP->audio->loadSound("alarm1");
  setTime(a.time);
  sleepClock::update();
}

void sleepClock::onDestroy() {
  APP->audio->stop(alarmChannel);
  qvSpriteBase::onDestroy();
}

void sleepClock::setTime(double seconds) {
  time = clock::wall() + std::llround(seconds);
  if (!ringing() || seconds <= 0) return;
  APP->audio->stop(alarmChannel);
  standStill();
}

void sleepClock::update() {
  qvSpriteBase::update();
  const auto left = static_cast<int>(std::clamp<std::int64_t>(time - clock::wall(), 0, mostShown));
  h = left / 3600, m = left / 60 % 60, s = left % 60;
  auto digit = digits.begin();
  for (const int pair : {h, m, s})
    for (const int value : {pair / 10, pair % 10}) (*digit++)->setFrame(value + 1);
  if (left == 0 && !ringing() && !fading) onEnd();
}

void sleepClock::onEnd() {
  shaking = every(50, [this] {
    cui->rotation = cui->rotation < 0 ? 1 : -1;
    cui->x = static_cast<double>(anyOf(-4, 4));
    cui->y = static_cast<double>(anyOf(-4, 4));
  });
  APP->audio->play("alarm1", {.channel = alarmChannel, .loops = -1});
  post(alarmclock{});
}

void sleepClock::standStill() {
  shaking.cancel();
  cui->rotation = 0, cui->x = 0, cui->y = 0;
}

void sleepClock::fadeDie() {
  fading = true;
  standStill();
  APP->audio->fadeOut(alarmChannel, 100);
  move(*cui, {.alpha = 0, .time = 500, .onComplete = returnfn});
}
