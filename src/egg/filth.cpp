#include "egg/filth.h"
#include "app/app.h"
#include "app/tuning.h"
#include "egg/eggshell.h"
#include "stage/clock.h"
#include "stage/physics.h"

namespace {
constexpr double fleaFade = 100;                        // ms
constexpr double plumeLife = 8500, plumeSpeed = 50e-3;  // ms; units a ms
constexpr std::array<point, 3> plumeOrigins = {{{0, 0}, {-80, 50}, {80, 50}}};
}  // namespace

filth::filth(std::shared_ptr<group> fleaui, std::shared_ptr<group> stinkui)
    : fleaui(std::move(fleaui)), stinkui(std::move(stinkui)), fleaTime(APP->time) {}

void filth::update(std::optional<double> strength, double angle) {
  if (!strength) return clear();
  if (fleaTime + B.FLEA_TIME + stage::random().between(500, 3500) < APP->time) startFleaWave();
  updateFleas();
  if (!stinkui->masked()) stinkui->setMask({.file = "art/particles/stink_mask.png", .y = -10, .yScale = .7});
  updatePlumes(stink[0], APP->time, *strength, angle);
  updatePlumes(stink[1], stink[0].tInit + plumeLife / 2, *strength, angle);
}

void filth::clear() {
  if (fleas.empty() && !stinkui->masked()) return;
  fleaui->clear();
  stinkui->clear();
  stinkui->removeMask();
  fleas.clear();
  stink = {};
}

void filth::startFleaWave() {
  fleaTime = APP->time;
  for (int i = 1; i <= B.FLEA_NUMBER; ++i) after(B.FLEA_DELAY * i, [this] { addFlea(); });
}

void filth::addFlea() {
  dice& luck = stage::random();
  const double sign = luck.whole(-1, 1) == 1 ? 1 : -1;
  const auto picture = fleaui->add<image>(
      {.file = "art/particles/flea1.png",
       .at = {.x = sign * .45 * eggshell::width, .y = .3 * eggshell::height, .rotation = 45 * sign, .scale = .5}});
  fleas.push_back({picture, APP->time, sign});

  // On a small figure the jump is as small: a flea's weight goes with the square of its size.
  const double size = (fleaui->toContent({1, 0}) - fleaui->toContent({})).length();
  if (size < .05) return;
  const point jump{sign * luck.between(B.FLEA_MIN_VEL_X, B.FLEA_MAX_VEL_X),
                   -luck.between(B.FLEA_MIN_VEL_Y, B.FLEA_MAX_VEL_Y)};
  physics::add(picture, {.mask = 0, .fixedRotation = true, .gravityScale = 3 * size})
      ->push(jump * (size * size * size / 100));
}

void filth::updateFleas() {
  for (auto& f : fleas) {
    const double age = (APP->time - f.tInit) / 1000;
    f.picture->rotation += age * 10 * f.sign;
    f.picture->alpha = std::clamp(1 - (age - B.FLEA_FADE_DELAY) * 1000 / fleaFade, 0., 1.);
    if (f.picture->alpha <= 0) f.picture->destroy();
  }
  std::erase_if(fleas, [](auto& f) { return f.picture->destroyed(); });
}

/// The plumes stand upright and rise straight up, however the body leans.
void filth::updatePlumes(plumeWave& wave, double start, double strength, double angle) {
  if (wave.plumes.empty()) {
    wave.tInit = start;
    for (std::size_t i = 0; i < plumeOrigins.size(); ++i) {
      wave.plumes.push_back(stinkui->add<image>({.file = "art/particles/stink.png"}));
      wave.plumes.back()->anchorY = 0;
    }
  } else if (wave.tInit + plumeLife < APP->time) {
    for (auto& plume : std::exchange(wave.plumes, {})) plume->destroy();
  }
  const double turn = angle * DEG2RAD;
  const point risen = point{-std::sin(turn), -std::cos(turn)} * (plumeSpeed * (APP->time - wave.tInit));
  for (std::size_t i = 0; i < wave.plumes.size(); ++i) {
    image& plume = *wave.plumes[i];
    plume.x = plumeOrigins[i].x + risen.x;
    plume.y = plumeOrigins[i].y + risen.y;
    plume.rotation = -angle;
    plume.alpha = std::clamp(strength, .1, .9);
  }
}
