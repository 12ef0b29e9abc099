#include "egg/eggshell.h"
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include "data/stattables.h"
#include "stage/clock.h"

using namespace stage;

namespace eggshell {

const eggBody& typeNamed(const std::string& eggtype) {
  const eggBody* type = findBody(eggtype);
  if (!type) throw std::runtime_error("no such eggtype exists: " + eggtype);
  return *type;
}

double dim(const spot& where, double otherwise) {
  if (const double* points = std::get_if<double>(&where)) return *points;
  const std::string& word = std::get<std::string>(where);
  const bool across = word.starts_with('w'), down = word.starts_with('h');
  const char* const digits = word.c_str() + (across || down ? 1 : 0);
  char* end = nullptr;
  const double n = std::strtod(digits, &end);
  if (end == digits || *end) return otherwise;
  return across ? n * width / 100 : down ? n * height / 100 : n;
}

std::string bodyFile(const std::string& bodyimg) {
  return "art/eggmain/body/" + (bodyimg.empty() ? std::string("bodyNormal") : bodyimg) + ".png";
}

std::shared_ptr<image> addBody(group& layer, const std::string& bodyimg, int index) {
  return layer.add<image>({.file = bodyFile(bodyimg), .at = {.y = height / 2 + 1, .scale = bodyScale, .index = index}});
}

std::shared_ptr<image> addOverlay(group& layer) {
  return layer.add<image>({.file = bodyFile("eggOverlay"), .at = {.x = -4, .y = height / 2 - 3, .scale = .909}});
}

std::shared_ptr<image> addOutline(group& layer, const eggBody& type) {
  constexpr double scale = .89;
  const auto outline = layer.add<image>({.file = bodyFile("bodyoutline"), .at = {.scale = scale}});
  outline->y = outline->height() * scale / 2 - 1;
  outline->tint = type.outlineTint;
  return outline;
}

std::shared_ptr<image> addShadow(group& figure) {
  const auto shadow =
      figure.add<image>({.file = bodyFile("eggshadow"), .at = {.xScale = 1.5, .alpha = .6, .index = 1}});
  shadow->y = -shadow->height() / 2;
  return shadow;
}

bool holds(const box& b) {
  const double x = std::max(-b.left, b.right);
  // An ellipse that lies wholly under the mask's white.
  const auto inside = [x](double y) { return std::hypot(x / 174, (y - 235) / 215) < 1; };
  return inside(b.top) && inside(b.bottom);
}

void mask(group& layer, point offset) {
  layer.setMask({.file = bodyFile("bodyNormalMask2"),
                 .x = offset.x,
                 .y = height / 2 + offset.y,
                 .xScale = maskScale,
                 .yScale = maskScale});
}

}  // namespace eggshell

point scatter(int reach) {
  const auto x = static_cast<double>(stage::random().whole(-reach, reach));
  return {x, static_cast<double>(stage::random().whole(-reach, reach))};
}
