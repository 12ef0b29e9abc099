/*
 * Builds the page that tries out the screen capture: a leaning egg in a room, with one camera
 * button for the default theme and one for the seasonal theme. The nodes that make up the room are
 * collected first and go with the egg into a photoHost, which each button passes to captureScreen.
 * The buttons and labels share one group, so that it can be named as what to hide.
 */
#include "app/events.h"
#include "framework/appsize.h"
#include "stage/image.h"
#include "stage/label.h"
#include "stage/shape.h"
#include "ui/button.h"
#include "ui/gallerypages.h"
#include "ui/inks.h"
#include "ui/screencapture.h"

namespace {

/// An egg that leans to the side, away from its home, as it may when the player reaches for the camera.
photoHost makeEgg(const std::shared_ptr<group>& room) {
  // The shadow hangs on the outer group and the body on the inner one, so turning the inner group
  // by 9 leans the egg and leaves its shadow flat.
  const auto ui = make<group>({.at = {.parent = room, .x = 560, .y = 610}});
  make<image>({.file = "art/eggmain/body/eggshadow.png", .at = {.parent = ui, .y = 2, .alpha = .6}});
  const auto eui = make<group>({.at = {.parent = ui, .rotation = 9}});
  const auto shell = make<group>({.at = {.parent = eui, .y = -227, .scale = .909}});
  const std::string body = "art/eggmain/body/";
  make<image>({.file = body + "bodyNormal.png", .at = {.parent = shell}});
  make<image>({.file = body + "eggOverlay.png", .at = {.parent = shell, .x = -4, .y = -4}});
  make<image>({.file = body + "bodyoutline.png", .at = {.parent = shell}})->tint = {.35f, .32f, .27f};
  // One picture serves both eyes: for side -1 it stands at x = -99 with xScale -1.25, which
  // mirrors it.
  for (const int side : {-1, 1})
    make<sprite>({.file = "art/props/eyes/iNormal.png",
                  .at = {.parent = shell, .x = 99. * side, .y = -63, .xScale = 1.25 * side, .yScale = 1.25}})
        ->setFrame("happy");
  make<sprite>({.file = "art/props/mouth/mNormal.png", .at = {.parent = shell, .y = 14}})->setFrame("opensmile");
  return {.actor = ui, .eui = eui, .oax = 480, .oay = 620};
}

void photo(const galleryPage& p) {
  // All that the gallery itself shows is the room of this egg.
  std::vector<std::shared_ptr<node>> rooms = p.paper->children();
  // Collected before the egg and the controls are added to the paper, so neither gets into the
  // rooms.
  for (auto& n : p.paper->parent()->children())
    if (n != p.paper) rooms.push_back(n);
  const point middle = AS::screen().centre();
  rooms.push_back(make<image>(
      {.file = "art/menus/house/room_standard_nursery.png", .at = {.parent = p.paper, .x = middle.x, .y = middle.y}}));
  auto host = makeEgg(p.paper);
  host.rooms = rooms;

  const auto controls = make<group>({.at = {.parent = p.paper}});
  const auto write = [&](const std::string& text, double x, double y, const std::string& id) {
    return make<label>({.text = text,
                        .font = face::BangoPro,
                        .size = 30,
                        .ink = inks::text,
                        .at = {.parent = controls, .x = x, .y = y, .id = id}});
  };
  const auto count = write("0", 480, 40, "photos");
  // The listener sits on the label itself, so it takes a raw pointer; a shared one would have the
  // label hold itself.
  count->hear<evtPhotoTaken>([n = 0, count = count.get()]() mutable { count->write(std::to_string(++n)); });
  double x = 100;
  for (const std::string& theme : {std::string("default"), getSeasonalTheme()}) {
    // The id follows the side and not the theme, so the first button, at x = 100, is "plain"
    // whatever the season.
    make<button>({.defaultFile = getCameraIcon(theme),
                  .onRelease = [=] { captureScreen({.theme = theme, .game = host, .hide = {controls}}); },
                  .at = {.parent = controls, .x = x, .y = 90, .id = x < 480 ? "plain" : "seasonal"}});
    write(theme, x, 185, "");
    // Mirrors the place, so the second button stands 100 from the right edge.
    x = AS::width - x;
  }
}

}  // namespace

std::vector<galleryEntry> photoPages() { return {{"photo", photo}}; }
