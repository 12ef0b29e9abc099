#include "badges/badgelook.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "ui/inks.h"

namespace {
constexpr double SHADOW_OFFSET = 3, SPINNER_ROTATION_SPEED = 60;
}

std::shared_ptr<group> addShadowed(group& to, label::Args text, double most) {
  const auto both = to.add<group>({.at = std::exchange(text.at, {})});
  both->says = text.text;
  const auto face = both->add<label>(text);
  text.ink = inks::text;
  text.at = {.x = SHADOW_OFFSET * .5, .y = SHADOW_OFFSET * .866, .index = 1};
  both->add<label>(text)->shrinkTo(most);
  face->shrinkTo(most);
  return both;
}

std::shared_ptr<label> addFitted(group& to, label::Args text, double height) {
  const auto written = to.add<label>(std::move(text));
  while (written->height() > height && written->size() > 12) written->setSize(written->size() - 1);
  return written;
}

std::shared_ptr<image> addSpinner(group& to, const std::string& file, double width, point at) {
  const auto rays = to.add<image>({.file = file, .width = width, .height = width, .at = {.x = at.x, .y = at.y}});
  rays->move(*rays, {.rotation = 360, .time = 1000 * 360 / SPINNER_ROTATION_SPEED, .repeats = 0});
  return rays;
}

std::string shortDate(std::int64_t when) { return clock::format(L("wyndholmShortDate").c_str(), when); }
