/*
 * Shows a bobbing cloud button over a sleeper and plays the passage into its dream. The group
 * starts invisible, fades in and takes touches once the fade is complete. A press builds a
 * separate cover, on which a masked sky grows out of the button's place; when it has grown,
 * onInside is called and the cover fades. The flag chosen joins these paths: zoom sets it, while
 * vanish and the end of the zoom clear it, so a cloud that vanishes in between doesn't enter the
 * dream.
 */
#include "care/activities/dreamcloud.h"
#include "app/tuning.h"
#include "framework/followwindow.h"
#include "ui/button.h"
#include "ui/parts/parts.h"

namespace {
constexpr point buttonAt{AS::w20 - 25, AS::h30};
constexpr double skyWidth = 1204, skyHeight = 720;
}  // namespace

painting dreamSky(const std::string& personality) {
  if (personality == "athletic") return {B.SLEEPMG_BG_ATHLETIC_COLOR_1, B.SLEEPMG_BG_ATHLETIC_COLOR_2};
  if (personality == "pretty") return {B.SLEEPMG_BG_PRETTY_COLOR_1, B.SLEEPMG_BG_PRETTY_COLOR_2};
  if (personality == "nerdy") return {B.SLEEPMG_BG_NERDY_COLOR_1, B.SLEEPMG_BG_NERDY_COLOR_2};
  if (personality == "cute") return {B.SLEEPMG_BG_CUTE_COLOR_1, B.SLEEPMG_BG_CUTE_COLOR_2};
  if (personality == "dark") return {B.SLEEPMG_BG_DARK_COLOR_1, B.SLEEPMG_BG_DARK_COLOR_2};
  // Also the sky for an empty or unknown personality.
  return {B.SLEEPMG_BG_NORMAL_COLOR_1, B.SLEEPMG_BG_NORMAL_COLOR_2};
}

dreamCloud::dreamCloud(const Args& a) : group({a.at}), args(a) {
  bob(add<image>(
      {.file = "art/minigames/sleepmg/cloud_trail_big.png", .at = {.x = AS::w40 - 25, .y = AS::h40, .scale = .75}}));
  btnSleepMinigame = add<button>({.defaultFile = "art/minigames/sleepmg/smg_button.png",
                                  .onRelease = [this] { zoom(); },
                                  .at = {.x = buttonAt.x, .y = buttonAt.y, .scale = .75, .id = "dream"}});
  bob(btnSleepMinigame);
  alpha = 0;
  touchable = false;
  // The handle is kept for vanish: without the cancel there, a late onComplete would make the
  // fading cloud touchable again.
  appearing = move(*this, {.alpha = 1, .time = B.sleepDreamFade, .delay = B.sleepDreamDelay, .onComplete = [this] {
                             touchable = true;
                           }});
}

void dreamCloud::bob(const std::shared_ptr<node>& picture) {
  const auto phase = static_cast<double>(anyOf(1, 500));
  const auto pace = static_cast<double>(200 + anyOf(-12, 12));
  // rest is read once, so the swing stays within 12 units of the starting place and does not
  // drift.
  eachFrame([=, rest = double{picture->y}] { picture->y = rest + 12 * std::sin((clock::now() + phase) / pace); });
}

void dreamCloud::remind() {
  const point far = buttonAt + point{100, 100}, near = buttonAt + point{50, 50};
  const auto finger = add<image>({.file = "art/menus/cursor.png", .at = {.x = far.x, .y = far.y, .alpha = 0}});
  // Keeps the finger from taking the touch meant for the button it points at.
  finger->touchable = false;
  move(*finger, {.x = near.x, .y = near.y, .alpha = 1, .time = 500});
  move(*finger, {.x = far.x, .y = far.y, .time = 500, .delay = 500});
  move(*finger, {.x = near.x, .y = near.y, .time = 500, .delay = 1000});
  move(*finger, {.alpha = 0, .time = 500, .delay = 1500, .onComplete = [it = finger.get()] { it->destroy(); }});
}

void dreamCloud::vanish() {
  appearing.cancel();
  touchable = chosen = false;
  move(*this, {.alpha = 0, .time = B.sleepDreamFade, .onComplete = [this] { destroy(); }});
}

/// The sky stands in front of everything and ends by itself, for it outlasts the bedroom.
void dreamCloud::zoom() {
  if (std::exchange(chosen, true)) return;
  const auto cover = make<group>({.at = {.x = AS::w50}});
  followWindow(*cover, [it = cover.get()](const box& window) {
    // Never shrinks the sky, and enlarges it until both sides are covered: a window 1505 wide and
    // 720 high gives 1505 / 1204 = 1.25. The next line keeps the lower edge at AS::height whatever
    // the scale.
    const double fit = std::max({1., window.width() / skyWidth, window.height() / skyHeight});
    it->setScale(fit);
    it->y = AS::height - fit * skyHeight / 2;
  });
  cover->add<touchArea>({.width = skyWidth, .height = skyHeight})->onTouch([](touch&) { return true; });
  const auto sky = cover->add<group>({.at = {.alpha = 0}});
  sky->add<rectangle>({.width = skyWidth, .height = skyHeight, .look = dreamSky(args.personality)});
  const point from = cover->toLocal(buttonAt);
  sky->setMask(
      {.file = "art/minigames/sleepmg/mask_dream.png", .x = from.x, .y = from.y, .xScale = .01, .yScale = .01});
  // The cloud may be gone before the sky has grown, so its last step goes through whileHere. After
  // vanish chosen is false and onInside is skipped, but the cover still clears.
  const auto enter = whileHere([this] {
    if (std::exchange(chosen, false)) args.onInside();
  });
  // These moves belong to the cover and not to the cloud, so that they run on when the cloud ends.
  cover->move(*sky, {.alpha = 1, .time = B.SLEEPMG_ZOOM_TIME / 2, .delay = 200});
  cover->move(*sky, {.maskX = 0,
                     .maskY = 0,
                     .maskScale = 5,
                     .time = B.SLEEPMG_ZOOM_TIME,
                     .delay = 200,
                     .ease = ease::inQuad,
                     .onComplete = [enter, it = cover.get()] {
                       // onInside comes before the fade, while the sky still hides the change of
                       // scene.
                       enter();
                       it->move(*it, {.alpha = 0, .time = 500, .onComplete = [it] { it->destroy(); }});
                     }});
}
