#include "ui/backdrop.h"
#include "framework/followwindow.h"
#include "stage/files.h"
#include "stage/screen.h"
#include "stage/stage.h"

using namespace stage;

backdrop::backdrop(const Args& a) : image({.file = a.file, .at = a.at}), stretches(a.stretches) {
  anchorY = a.anchorY;
  followWindow(*this, [this](const box&) { fit(); });
}

void backdrop::fit() {
  if (missing()) return;
  const box all = screen::whole();
  const double across = std::max({1., (x - all.left) / (width() / 2), (all.right - x) / (width() / 2)});
  const double up = std::max(1., (y - all.top) / (anchorY * height()));
  xScale = stretches ? across : std::max(across, up);
  yScale = stretches ? up : std::max(across, up);
}

std::string sceneryFile(const std::string& name) {
  const std::string png = "art/menus/" + name + ".png";
  return stage::files::exists(png) ? png : "art/menus/" + name + ".jpg";
}
