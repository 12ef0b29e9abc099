#include "framework/coverflow.h"
#include <cmath>
#include "stage/clock.h"

qvCoverFlow::qvCoverFlow(const Args& args)
    : qvDragArea(args.at, {.width = args.width,
                           .height = args.height,
                           .slack = 10,
                           .pace = 1.2,
                           .fling = 2,
                           .sharewith = args.sharewith}),
      a(args),
      middle(args.width * args.snapat),
      xd(args.xd.value_or(middle)),
      nx(middle - 2) {}

double qvCoverFlow::lowest() const { return slots.empty() ? 0 : -a.snapon * static_cast<double>(slots.size() - 1); }

void qvCoverFlow::addItem(const std::shared_ptr<qvSpriteBase>& item, bool placed) {
  if (!item) return;
  slots.push_back({item, item->y, item->ui->xScale, item->ui->yScale});
  if (!placed && a.itemui)
    a.itemui->add(item);
  else if (!placed)
    ui->insert(item->ui);
  layOut(slots.size() - 1);
}

void qvCoverFlow::loadingComplete() {
  waitForLoading = false;
  onMove();
}

void qvCoverFlow::layOut(std::size_t i) {
  const slot& s = slots[i];
  const double from = static_cast<double>(i) - centre(), far = std::abs(from);
  const double size = a.sd * std::pow(a.sf, -far) + 1 - a.sd;
  s.item->x = middle + std::copysign(xd * (1 - std::pow(a.xf, -far)), from);
  s.item->y = s.oy - a.yd * (1 - std::pow(a.yf, -far));
  s.item->ui->xScale = s.xScale * size;
  s.item->ui->yScale = s.yScale * size;
  if (!waitForLoading) showOrHide(s, size);
}

void qvCoverFlow::showOrHide(const slot& s, double size) {
  const bool near = size >= .45;
  s.item->ui->alpha = near ? std::clamp((size - .5) / .1, 0., 1.) : 0;
  if (near && !s.item->ui->visible) s.item->ui->postHere(showItem{s.item});
  if (!near && s.item->ui->visible) s.item->ui->postHere(hideItem{s.item});
}

void qvCoverFlow::onMove() {
  const int count = static_cast<int>(slots.size());
  const int nearest = count ? std::clamp(static_cast<int>(std::floor(centre() + .5)) + 1, 1, count) : 0;
  if (const int old = std::exchange(sidx, nearest); old != nearest) ui->postHere(snapped{nearest, old});
  for (std::size_t i = 0; i < slots.size(); ++i) layOut(i);
}

void qvCoverFlow::layout() {
  for (std::size_t i = 0; i < slots.size(); ++i) slots[i].item->x = a.snapon * static_cast<double>(i);
}

void qvCoverFlow::dragTo(double to) {
  nx = std::clamp(to, lowest() + middle - 10, middle + 10);
  onMove();
}

void qvCoverFlow::update() {
  if (waitForLoading) return;
  if (dragged()) {
    remember();
  } else {
    const double held = std::clamp(nx, lowest() + middle, middle);
    if (held != nx) {
      nx = held;
      speed *= -.05;
    }
    const double target = middle - (sidx - 1) * a.snapon, h = frameTime / 1000 * 5;
    fx -= speed * 1.1;
    speed += fx * h;
    nx += speed * h;
    fx = (target - nx) * .7;
    onMove();
  }
  if (!a.itemui)
    for (auto& s : slots) s.item->update();
}
