#include "care/meters/meterbase.h"
#include "app/tuning.h"
#include "framework/particle.h"
#include "stage/clock.h"

int meterBase::iconsFor(double delta) {
  return std::clamp(static_cast<int>(std::abs(delta) / B.attrIconsDiv), B.attrIconsMin, B.attrIconsMax);
}

void meterBase::sendAttributeIconEmitEvent(double delta, evtEggAttributeChange look,
                                           const std::shared_ptr<node>& goal) {
  look.count = iconsFor(delta);
  look.value = delta / look.count;
  look.donecb = [this, span = lasting(), goal](qvParticleBase& icon, bool touched, bool atOnce) {
    if (span->lasts && !icon.destroyed())
      onIconDone(icon, *goal, touched, atOnce);
    else
      icon.die();
  };
  post(look);
}

void meterBase::onIconDone(qvParticleBase& icon, const node& goal, bool touched, bool atOnce) {
  const double value = icon.pargs.value;
  if (atOnce) {
    icon.die();
    return iconLanded(value, false);
  }
  const double delay = touched ? 0 : static_cast<double>(stage::random().whole(100, 300));
  const point to = icon.ui->parent()->toLocal(goal.toContent({}));
  icon.move(*icon.ui, {.y = to.y - 50, .time = 250, .delay = delay, .ease = ease::outQuad});
  icon.move(*icon.ui, {.y = to.y, .time = 250, .delay = delay + 250, .ease = ease::inQuad});
  const auto landed = whileHere([this, value] { iconLanded(value, true); });
  icon.move(*icon.ui, {.x = to.x, .scale = .75, .time = 500, .delay = delay, .onComplete = [&icon, landed, delay] {
                         landed();
                         icon.after(delay / 2, [&icon] { icon.die(); });
                       }});
}

void meterBase::startGlow(const std::shared_ptr<node>& light) {
  glow.cancel();
  if (lit && lit != light) lit->alpha = 0;
  lit = light;
  glow = move(*lit, {.alpha = 1, .time = 250 * (1 - lit->alpha), .onComplete = [this] {
                       glow = move(*lit, {.alpha = 0, .time = 250, .delay = 250});
                     }});
}
