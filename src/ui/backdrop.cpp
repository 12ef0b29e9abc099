#include "ui/backdrop.h"
#include "framework/followwindow.h"
#include "stage/files.h"
#include "stage/screen.h"
#include "stage/stage.h"

using namespace stage;

backdrop::backdrop(const Args& a)
    : image({.file = a.file, .at = a.at}), stretches(a.stretches), growsFrom(a.growsFrom), home(a.at.y) {
  anchorY = a.anchorY;
  followWindow(*this, [this](const box&) { fit(); });
}

void backdrop::fit() {
  if (missing()) return;
  const box all = screen::whole();
  const double across = std::max({1., (x - all.left) / (width() / 2), (all.right - x) / (width() / 2)});
  if (stretches) {
    xScale = across;
    return;
  }
  const double still = home + (growsFrom - anchorY) * height();
  setScale(std::max(across, (still - all.top) / (growsFrom * height())));
  y = still - yScale * (growsFrom - anchorY) * height();
}

steadyBackdrop::steadyBackdrop(const Args& a) : group({.at = a.at}) {
  const auto picture = add<image>({.file = a.file});
  constexpr double line = 2;
  const double w = picture->width(), h = picture->height();
  const auto lines = sheet::of(a.file, {{"", 0, 0, w, line, 0, 0, w, line},
                                        {"", 0, 0, line, h, 0, 0, line, h},
                                        {"", w - line, 0, line, h, 0, 0, line, h}});
  const auto above = add<sprite>({.sheet = lines, .frame = 1, .at = {.y = -h / 2}});
  const auto left = add<sprite>({.sheet = lines, .frame = 2, .at = {.x = -w / 2}});
  const auto right = add<sprite>({.sheet = lines, .frame = 3, .at = {.x = w / 2}});
  above->anchorY = left->anchorX = 1;
  right->anchorX = 0;
  followWindow(*this, [this, w, h, above = above.get(), left = left.get(), right = right.get()](const box& window) {
    above->yScale = std::max(0., y - h / 2 - window.top) / line;
    left->xScale = std::max(0., x - w / 2 - window.left) / line;
    right->xScale = std::max(0., window.right - x - w / 2) / line;
  });
}

std::string sceneryFile(const std::string& name) {
  const std::string png = "art/menus/" + name + ".png";
  return stage::files::exists(png) ? png : "art/menus/" + name + ".jpg";
}
