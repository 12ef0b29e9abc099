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
    yScale = std::max(1., (y - all.top) / (anchorY * height()));
    return;
  }
  const double still = home + (growsFrom - anchorY) * height();
  setScale(std::max(across, (still - all.top) / (growsFrom * height())));
  y = still - yScale * (growsFrom - anchorY) * height();
}

std::string sceneryFile(const std::string& name) {
  const std::string png = "art/menus/" + name + ".png";
  return stage::files::exists(png) ? png : "art/menus/" + name + ".jpg";
}
