/*
 * Shows health as a heart beside a trace of twenty pieces. `setHP` turns a value into `bmax`, the
 * number of lit pieces, and `pulse` moves its gap within them. The egg's health comes in by the
 * attribute event or by `followEgg` on an update, which either shows it directly or sends the
 * change out as icons, whose values `iconLanded` adds up. So `hp` runs ahead of `curvalue`, which
 * is what the trace shows, while icons fly.
 */
#include "care/meters/meterhp.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/particle.h"
#include "stage/image.h"
#include "stage/stage.h"

namespace {

constexpr double restScale = .7, beatScale = 1.05, flutterScale = .9, shrink = .985;

// The sheet begins with the fifteen characters of the hatch meter.
enum piece { level = 16, rising, peak, falling, fallingOn, fallingLow, spare, risingBack, heartPiece };
struct blip {
  piece frame;
  double x, y, xScale = 1, yScale = 1;
};
constexpr double reaching = 1.75;  // the steep pieces are stretched until they meet the level line
constexpr std::array<blip, 20> trace{{{level, 48.5, 46},         {level, 61, 46},
                                      {level, 73.5, 46},         {level, 86, 46},
                                      {level, 98.5, 46},         {level, 111, 46},
                                      {level, 123.5, 46},        {rising, 127, 38.5, 1, reaching},
                                      {peak, 135, 23},           {falling, 140, 34},
                                      {fallingOn, 147, 46.5},    {fallingLow, 154, 58.5},
                                      {peak, 157, 69.5, -1, -1}, {risingBack, 165, 54, 1, reaching},
                                      {level, 168, 46.5},        {level, 180.5, 46.5},
                                      {level, 193, 46.5},        {level, 205.5, 46.5},
                                      {level, 218, 46.5},        {level, 230.5, 46.5}}};

}  // namespace

meterHP::meterHP(const Args& a) : meterBase(a.at), bc(APP->time) {
  plate = ui->add<group>({});
  bg = plate->add<image>({.file = "art/menus/meter/bghp.png"});
  bg->anchorX = bg->anchorY = 0;
  width = bg->width();
  plate->y = -bg->height();
  followWindow(*this, [this](const box& window) { plate->x = -width - window.left; });

  const auto add = [this](piece frame, const place& at) {
    return plate->add<sprite>({.file = "art/menus/meter/meterblips.png", .frame = frame, .at = at});
  };
  heart = add(heartPiece, {.x = 21.5, .y = 45, .scale = restScale});
  glowIcon = add(heartPiece, {.x = 21.5, .y = 45, .alpha = 0});
  for (const blip& b : trace)
    blips.push_back(add(b.frame, {.x = b.x, .y = b.y, .xScale = b.xScale, .yScale = b.yScale}));
  setHP(hp);
  hear<evtEggAttribute>([this] {
    // `hp` is set together with the trace, so `followEgg` finds no difference and sends no icons
    // for this change.
    if (egg) setHP(hp = egg->hp);
  });
}

void meterHP::setEgg(const std::shared_ptr<modelEgg>& shown) {
  maxhp = shown ? shown->bodydata().maxhp : 20;
  if (!shown) return;
  egg = shown;
  setHP(hp = egg->hp);
}

void meterHP::setMaxHP(double value) {
  if (value >= 0) maxhp = value;
}

void meterHP::setHP(double value) {
  curvalue = std::clamp(value, 0., maxhp);
  // Rounds up, so that a little health still lights a piece: 7.5 of 20 gives 8.4999, hence 8
  // pieces.
  bmax = maxhp > 0 ? static_cast<int>(curvalue / maxhp * trace.size() + .9999) : 0;
  for (int n = 0; auto& b : blips) {
    b->visible = ++n <= bmax;
    // The pulse may have left its gap on a piece that now goes dark; it must be opaque when it is
    // lit again.
    if (!b->visible) b->alpha = 1;
  }
}

void meterHP::followEgg() {
  if (!B.attrIconsFromMonitoringStats) return setHP(egg ? egg->hp : hp);
  if (!egg || !ui->visible || egg->hp == hp) return;
  // `hp` takes the new value before the icons leave, so the next update does not send the same
  // change again.
  const double change = egg->hp - std::exchange(hp, egg->hp);
  const color tint = change > 0 ? color{.616f, .992f, .675f} : color{1, .608f, .608f};
  sendAttributeIconEmitEvent(
      change,
      {.attr = eggstat::hp,
       .icon = change > 0 ? "art/menus/meter/iconheart_emit.png" : "art/menus/meter/iconheart_lost.png",
       .emitcb = [tint](auto& icon) { icon->ui->tint = tint; }},
      heart);
}

void meterHP::iconLanded(double value, bool seen) {
  setHP(curvalue + value);
  if (!seen) return;
  glowIcon->tint = value > 0 ? color{0, 1, 0, .784f} : color{1, 0, 0, .784f};
  startGlow(glowIcon);
  // Less than one icon's worth is missing, so the trace jumps to the real value.
  if (std::abs(curvalue - hp) < std::abs(value)) setHP(hp);
}

void meterHP::update() {
  meterBase::update();
  followEgg();
  heart->setScale(std::max(restScale, heart->xScale * shrink));
  // Makes up every step that fell due since the last update; the step must be above zero, or the
  // loop would not end.
  for (; bc < APP->time; bc += B.healthBlipSpeed) pulse();
}

void meterHP::pulse() {
  for (auto& b : blips) b->alpha = 1;
  if (bmax == 0) {
    if (zerotime >= APP->time) return;
    zerotime = APP->time + 150;
    heart->setScale(flutterScale);
  } else if (bmax == 1) {
    blinkon = !blinkon;
    blips[0]->alpha = blinkon ? 1 : 0;
    heart->setScale(blinkon ? beatScale : restScale);
  } else {
    if (bidx > bmax) bidx = 1;
    blips[static_cast<std::size_t>(bidx - 1)]->alpha = 0;
    // With 20 lit pieces the heart beats as the gap reaches piece 10, with 5 at piece 3.
    if (bidx++ == (bmax + 1) / 2) heart->setScale(beatScale);
  }
}
