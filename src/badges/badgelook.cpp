#include "badges/badgelook.h"
#include "framework/localizer.h"
#include "stage/clock.h"

namespace {
constexpr double SPINNER_ROTATION_SPEED = 60;
}

std::shared_ptr<label> addFitted(group& to, label::Args text, double height) {
  const auto written = to.add<label>(std::move(text));
  written->fitHeight(height);
  return written;
}

std::shared_ptr<image> addSpinner(group& to, const std::string& file, double width, point at) {
  const auto rays = to.add<image>({.file = file, .width = width, .height = width, .at = {.x = at.x, .y = at.y}});
  rays->move(*rays, {.rotation = 360, .time = 1000 * 360 / SPINNER_ROTATION_SPEED, .repeats = 0});
  return rays;
}

std::string shortDate(std::int64_t when) { return clock::format(L("wyndholmShortDate").c_str(), when); }
