#include "ui/backdrop.h"
#include "framework/followwindow.h"
#include "stage/files.h"
#include "stage/screen.h"
#include "stage/stage.h"

using namespace stage;

backdrop::backdrop(const Args& a)
    : image({.file = a.file, .at = a.at}),
      stretches(a.stretches),
      growsFrom(a.growsFrom),
      whenWide(a.whenWide),
      aside(a.aside),
      home{a.at.x, a.at.y} {
  anchorY = a.anchorY;
  followWindow(*this, [this](const box&) { fit(); });
}

void backdrop::fit() {
  if (missing()) return;
  const box all = screen::whole();
  const double place = home.x + aside;
  const double across =
      std::max({1., (place - all.left) / (width() / 2 + aside), (all.right - place) / (width() / 2 - aside)});
  if (stretches) {
    xScale = across;
    return;
  }
  const double from = across > 1 ? std::min(growsFrom, whenWide) : growsFrom;
  const double still = home.y + (from - anchorY) * height();
  setScale(std::max(across, (still - all.top) / (from * height())));
  x = place - xScale * aside;
  y = still - yScale * (from - anchorY) * height();
}

steadyBackdrop::steadyBackdrop(const Args& a) : group({.at = a.at}) {
  constexpr double pale = 12;  // so near its edges a picture's blur pales: it ends before them
  constexpr double w = 1204 - 2 * pale, h = 720 - pale, line = 2;
  const auto parts = sheet::of(a.file, {{"", pale, pale, w, h},
                                        {"", pale, pale, w, line},
                                        {"", pale, pale, line, h},
                                        {"", pale + w - line, pale, line, h}});
  const auto part = [&](int frame, double toX, double toY) {
    return add<sprite>({.sheet = parts, .frame = frame, .at = {.x = toX, .y = pale / 2 + toY}}).get();
  };
  part(1, 0, 0);
  const auto up = part(2, 0, -h / 2), left = part(3, -w / 2, 0), right = part(4, w / 2, 0);
  up->anchorY = left->anchorX = 1;
  right->anchorX = 0;
  followWindow(*this, [=, this](const box& window) {
    up->yScale = std::max(0., y + up->y - window.top) / line;
    left->xScale = std::max(0., x + left->x - window.left) / line;
    right->xScale = std::max(0., window.right - x - right->x) / line;
  });
}

std::string sceneryFile(const std::string& name) {
  const std::string png = "art/menus/" + name + ".png";
  return stage::files::exists(png) ? png : "art/menus/" + name + ".jpg";
}
