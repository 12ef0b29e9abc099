#include "ui/scrim.h"

using namespace stage;

std::shared_ptr<shape> makeVeil(const place& at, color ink) {
  constexpr double far = 8000;
  return makeRectangle({.width = far, .height = far, .look = {.fill = ink}, .at = at});
}

std::shared_ptr<shape> makeScrim(double alpha, const place& at) {
  auto s = makeVeil(at, {0, 0, 0});
  s->alpha = alpha;
  s->onTouch([](touch&) { return true; });
  return s;
}
