#include "care/meters/meterhatch.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/tutorialguide.h"
#include "data/events/care.h"
#include "data/modelegg.h"
#include "framework/log.h"
#include "stage/image.h"
#include "ui/button.h"

std::string countdownText(long long s) {
  if (s >= 86400) return fmt::format("{}d{:02}h", s / 86400, s / 3600 % 24);
  if (s >= 3600) return fmt::format("{}h{:02}m", s / 3600, s / 60 % 60);
  if (s >= 60) return fmt::format("{}m{:02}s", s / 60, s % 60);
  return s >= 1 ? fmt::format("{}s", s) : "0";
}

meterHatch::meterHatch(const Args& a) : qvSpriteBase(a.at), ingame(a.ingame) {
  bg = ui->add<image>({.file = "art/menus/meter/bghatch.png", .at = {.visible = false}});
  bg->anchorY = 1;
  constexpr double width = 130, height = 158;
  hatchEggAnimation =
      ui->add<button>({.width = width,
                       .height = height,
                       .onRelease = [this] { hatchButtonPressed(); },
                       .at = {.y = -height / 2, .scale = a.hatchbuttonscale, .visible = false, .id = "hatch"}});
  wobble = hatchEggAnimation->face->add<sprite>(
      {.file = "art/menus/hatchingiconspritesheet.png", .sequences = {{.name = "normalIdle", .frames = {1, 2, 3}}}});
}

void meterHatch::setEgg(const std::shared_ptr<modelEgg>& shown) {
  egg = shown;
  lasttime.reset();
  if (!egg || egg->bodydata().tutorial) return;
  takeTimes();
  setTime();
}

void meterHatch::takeTimes() {
  hatchtime = egg->bodydata().hatchtime;
  createtime = egg->created;
}

void meterHatch::forceButton(bool force, std::function<void()> fn) {
  forcebutton = force;
  hatchcallback = std::move(fn);
  lasttime.reset();
}

void meterHatch::hatchButtonPressed() {
  Log::info("meterHatch hatchButton pressed");
  if (const auto call = hatchcallback) return call();
  if (egg) APP->loadView("vHatchEgg", {.fromView = APP->currentView->name});
}

void meterHatch::show() {
  update();
  ui->visible = true;
}

void meterHatch::enableTimer(std::optional<double> seconds, bool forced) {
  if (!egg && !forced) return;
  timerenabled = true;
  lasttime.reset();
  if (egg) takeTimes();
  hatchtime = seconds.value_or(hatchtime);
  if (forced) createtime = wallTime() - hatchtime;
  setTime();
}

void meterHatch::disableTimer() {
  if (const auto old = std::exchange(timeg, nullptr)) old->destroy();
  createtime.reset();
  lasttime.reset();
  timerenabled = false;
}

void meterHatch::update() {
  qvSpriteBase::update();
  if (egg) takeTimes();
  setTime();
}

bool meterHatch::ready() const { return hatchEggAnimation->visible; }

void meterHatch::setTime() {
  if (!createtime || !timerenabled || destroyed()) return;
  const auto left = static_cast<long long>(std::ceil(hatchtime - (wallTime() - *createtime)));
  if (lasttime && *lasttime - left < (left < 3600 ? 1 : 60)) return;
  lasttime = left;
  if (left <= 0 && egg) post(checkhatchable{egg->_id});
  const bool counts = left > 0 && !forcebutton;
  showCount(counts ? countdownText(left) : "");
  showButton(!counts && egg && egg->hp > 0);
}

void meterHatch::showCount(const std::string& text) {
  bg->visible = !text.empty();
  if (timeg && timeg->says == text) return;
  if (const auto old = std::exchange(timeg, nullptr)) old->destroy();
  if (text.empty()) return;
  bg->y = ingame && !inFirstPlay() ? -100 : 0;
  timeg = writeTime(text);
  timeg->x = -.35 * timeg->width() + 8;
  timeg->y = bg->y - timeg->height() / 4 - 2;
}

void meterHatch::showButton(bool up) {
  hatchEggAnimation->visible = up;
  if (!up)
    wobble->pause();
  else if (!wobble->playing())
    wobble->play();
}

std::shared_ptr<group> meterHatch::writeTime(const std::string& text) {
  constexpr std::string_view frames = "0123456789dhms";
  const auto line = ui->add<group>({});
  line->says = text;
  double next = 0;
  for (char c : text) {
    const auto figure = line->add<sprite>({.file = "art/menus/meter/meterblips.png",
                                           .frame = static_cast<int>(frames.find(c)) + 1,
                                           .at = {.x = next, .scale = 1.1}});
    figure->anchorX = 0, figure->anchorY = 1;
    next += figure->boundsInParent().width() + (c > '9' ? 30 * ui->xScale : 0);
  }
  return line;
}
