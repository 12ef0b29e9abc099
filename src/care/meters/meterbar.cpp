#include "care/meters/meterbar.h"
#include "app/tuning.h"
#include "care/comfort.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "framework/log.h"
#include "stage/image.h"
#include "stage/shape.h"

struct meterBar::art {
  std::string innards, border, icon, dash, red, green, gain, loss;
  double iconY = 6;
};

namespace {

constexpr double wholeTrackTime = 5000;

meterBar::art plain(const std::string& icon, const std::string& change) {
  const std::string in = "art/menus/meter/";
  return {.innards = in + "innards.png",
          .border = in + "border.png",
          .icon = in + icon + ".png",
          .dash = in + "meterdash.png",
          .red = in + "heartred.png",
          .green = in + "heartgreen.png",
          .gain = in + change + "_green.png",
          .loss = in + change + "_red.png"};
}

meterBar::art ofDream() {
  const std::string in = "art/minigames/sleepmg/meter/";
  const meterBar::art small = plain("iconenergy", "icon_energy");
  return {.innards = in + "innards.png",
          .border = in + "meterborder_hd.png",
          .icon = in + "energyicon_hd.png",
          .dash = in + "meter_divider.png",
          .red = in + "meter_marker_red.png",
          .green = in + "meter_marker_green.png",
          .gain = small.gain,
          .loss = small.loss,
          .iconY = 20};
}

const meterBar::art& artOf(const std::string& type) {
  static const std::map<std::string, meterBar::art> all{{"mood", plain("iconmood", "icon_mood")},
                                                        {"food", plain("iconfood", "icon_hunger")},
                                                        {"energy", plain("iconenergy", "icon_energy")},
                                                        {"energyHD", ofDream()}};
  return all.at(type);
}

}  // namespace

meterBar::meterBar(const Args& a) : meterBase(a.at), look(artOf(a.type)) {
  const auto innards = ui->add<image>({.file = look.innards});
  band = ui->add<group>({});
  const auto border = ui->add<image>({.file = look.border});
  innards->y = border->y = -10 - border->height() / 2;
  const box frame = border->boundsInParent();
  track = {frame.left + 6, frame.top + 7, frame.right - 6, frame.bottom - 6};
  icon = ui->add<image>({.file = look.icon, .at = {.y = look.iconY}});
  glowIconGreen = ui->add<image>({.file = look.gain, .at = {.y = look.iconY, .alpha = 0}});
  glowIconRed = ui->add<image>({.file = look.loss, .at = {.y = look.iconY, .alpha = 0}});
  hear<evtEggAttribute>([this](auto& e) { changed(e); });
}

void meterBar::setEgg(const std::shared_ptr<modelEgg>& shown, eggstat stat) {
  if (!shown) return Log::debug("meterBar:setEgg nil");
  egg = shown;
  prop = stat;
  maxvalue = egg->spec(prop).max;
  if (maxvalue > 0) addBand();
  marker = ui->add<group>({.at = {.visible = maxvalue > 0}});
  ired = marker->add<image>({.file = look.red});
  igreen = marker->add<image>({.file = look.green});
  setValue(eggvalue = stored(), true);
}

void meterBar::addBand() {
  const StatSpec& spec = egg->spec(prop);
  const comfortRange range(spec);
  low = range.low, high = range.high;
  makeRectangle({.width = track.width(),
                 .height = heightOf(low) - heightOf(high),
                 .look = {.fill = color{.867f, .843f, .961f}},
                 .at = {.parent = band, .y = heightOf((low + high) / 2)}});
  if (high != spec.max) ui->add<image>({.file = look.dash, .at = {.y = heightOf(high)}});
  if (low != spec.min) ui->add<image>({.file = look.dash, .at = {.y = heightOf(low)}});
}

double meterBar::stored() const { return egg->at(prop).value; }

bool meterBar::showsGreen() const { return igreen->visible; }

void meterBar::colour(bool green) {
  igreen->visible = green;
  ired->visible = !green;
}

double meterBar::setValue(double value, bool snap) {
  if (maxvalue <= 0) return 0;
  value = std::clamp(value, 0., maxvalue);
  const bool was = inBand(std::exchange(curvalue, value)), will = inBand(value);
  const double to = std::floor(heightOf(value - delta));
  indicatorTransition.cancel();
  if (snap || to == marker->y) {
    marker->y = to;
    colour(will);
    return value;
  }
  // A marker that only passes through the stripe stays red.
  const auto step = [this, crosses = was != will](double at) {
    marker->y = at;
    if (crosses) colour(at >= heightOf(high) && at <= heightOf(low));
  };
  colour(was);
  indicatorTransition = tween({.from = marker->y,
                               .to = to,
                               .time = wholeTrackTime * std::abs(to - marker->y) / track.height(),
                               .step = step,
                               .onComplete = [this, will] { colour(will); }});
  return value;
}

void meterBar::request(double change) {
  if (!B.attrIconsImmediateSync) delta += change;
  sendAttributeIconEmitEvent(change, {.attr = prop, .icon = change > 0 ? look.gain : look.loss}, icon);
}

void meterBar::iconLanded(double value, bool seen) {
  if (seen)
    startGlow(value > 0 ? glowIconGreen : glowIconRed);
  else
    Log::debug("meterBar: pending delta {}", delta);
  if (!B.attrIconsImmediateSync) delta -= value;
}

/// An event without an egg asks all meters to show their values at once.
void meterBar::changed(const evtEggAttribute& e) {
  if (!egg || (e.egg && e.egg != egg)) return;
  if (e.egg && e.stat == prop && e.delta != 0) request(e.delta);
  if (!e.egg) delta = 0;
  if (!e.egg || B.attrIconsImmediateSync) setValue(eggvalue = stored(), true);
}

void meterBar::update() {
  meterBase::update();
  if (!egg) return;
  const bool monitors =
      B.attrIconsFromMonitoringStats || (egg->status == eggstate::sleeping && prop == eggstat::energy);
  const double change = stored() - std::exchange(eggvalue, stored());
  if (monitors && ui->visible && change != 0) request(change);
  if (!indicatorTransition.running()) setValue(stored(), false);
}
