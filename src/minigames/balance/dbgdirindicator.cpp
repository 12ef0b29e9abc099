#include "minigames/balance/dbgdirindicator.h"
#include "framework/debugbar.h"
#include "minigames/balance/balancetuning.h"
#include "stage/label.h"

namespace {
constexpr color darkRed{.55f, .05f, .05f};
}

dbgDirIndicator::dbgDirIndicator(const Args& a) : group({.at = a.at}), radius(a.radius) {
  add<disc>({.radius = radius, .look = {.fill = color{.6f, .6f, .6f}, .stroke = darkRed, .strokeWidth = 5}});
  line = makeLine({.points = {{}, {}}, .ink = darkRed * color{1, 1, 1, .7f}, .width = 4, .at = {.loose = true}});
  insert(line);
  tip = add<disc>({.radius = 6, .look = {.fill = color{.5f, .5f, 0, .7f}}});
  if (!a.text.empty())
    add<label>({.text = a.text, .font = systemFont(), .size = a.fontsize, .at = {.y = radius}})->anchorY = 0;
  if (a.angle)
    setAngleAndForce(*a.angle, 1);
  else
    setForces(a.xForce, a.yForce);
}

void dbgDirIndicator::setAngleAndForce(double angle, double force) {
  setForces(std::sin(angle * stage::DEG2RAD) * force, -std::cos(angle * stage::DEG2RAD) * force);
}

void dbgDirIndicator::setForces(double right, double down) {
  const point end{right * radius, down * radius};
  line->visible = end.length() > 0;
  line->setOutline({{}, end});
  tip->x = end.x, tip->y = end.y;
}
