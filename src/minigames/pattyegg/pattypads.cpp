/*
 * Places the pads around the creature and turns touches into taps. A touch goes from its zone to
 * `feel`, which reports it through `onTap` if it ends where it began. `show`, `darken` and
 * `pointAt` share the highlights and the glove, and each clears the last picture before it sets a
 * new one.
 */
#include "minigames/pattyegg/pattypads.h"
#include "egg/eggshell.h"
#include "framework/appsize.h"
#include "stage/shape.h"

namespace {
constexpr double handSize = 174, handScale = 1.224;
constexpr point uprightZone{285, 400}, sideZone{310, 385};
}  // namespace

pattyPads::pattyPads(Args a) : group({.at = a.at}), args(std::move(a)) {
  // A hand at its unscaled size touches the shell's side: half a shell plus half a hand from the
  // middle.
  const double mx = args.foot.x, my = args.foot.y - eggshell::height / 2, aside = (eggshell::width + handSize) / 2;
  addPad(pad::up, "tophand", {mx, args.foot.y - eggshell::height - 31}, "padUp", {mx, AS::h50 - 200}, uprightZone);
  addPad(pad::left, "lefthand", {mx - aside, my}, "padLeft", {mx - aside, my}, sideZone);
  addPad(pad::center, "bottomhand", {mx, my + .8 * handSize}, "padCenter", {mx, AS::h50 + 200}, uprightZone);
  addPad(pad::right, "righthand", {mx + aside, my}, "padRight", {mx + aside, my}, sideZone);
  cursor = add<image>({.file = "art/menus/cursor.png", .at = {.visible = false}});
}

void pattyPads::addPad(pad p, const std::string& picture, point at, const std::string& name, point zoneAt,
                       point zoneSize) {
  highlights[p] = add<sprite>({.file = "art/minigames/pattyegg/" + picture + ".png",
                               .fine = true,
                               .at = {.x = at.x, .y = at.y, .scale = handScale, .visible = false}});
  zones[p] =
      add<touchArea>({.width = zoneSize.x, .height = zoneSize.y, .at = {.x = zoneAt.x, .y = zoneAt.y, .id = name}});
  zones[p]->onTouch([this, p](touch& t) { return feel(p, t); });
}

/// A tap begins and ends on the same pad.
bool pattyPads::feel(pad p, touch& t) {
  // `keep` is asked only when the pads listen, so at other times the touch is not claimed here.
  if (!args.listens() || !t.keep()) return false;
  const bool over = t.phase == touch::ended || t.phase == touch::cancelled;
  if (over && padAt(t.at()) == p) args.onTap(p);
  return true;
}

std::optional<pad> pattyPads::padAt(point p) const {
  std::optional<pad> uppermost;
  // The map runs in the order of `pad`, so the last hit lies on top: where up and right overlap,
  // right wins.
  for (auto& [which, zone] : zones)
    if (zone->contentBounds().contains(p)) uppermost = which;
  return uppermost;
}

void pattyPads::show(pad p, look how) {
  darken();
  // The values of `look` are the frame numbers: 1 lit, 2 right, 3 wrong.
  highlights.at(p)->setFrame(static_cast<int>(how));
  highlights.at(p)->visible = true;
}

void pattyPads::darken() {
  for (auto& [which, hand] : highlights) hand->visible = false;
  // Cancelled as well as hidden, or the glove's second leg could still start from the first one's
  // `onComplete`.
  pointingMove.cancel();
  cursor->visible = false;
}

point pattyPads::centre(pad p) const { return {highlights.at(p)->x, highlights.at(p)->y}; }

void pattyPads::pointAt(pad p) {
  // Has to come first, since `show` darkens everything, the glove included.
  show(p, look::lit);
  const box hand = highlights.at(p)->boundsInParent();
  // The lower right corner of the hand, raised if half the glove would otherwise stick out below
  // the screen.
  const point near{hand.right, std::min(hand.bottom, AS::height - cursor->height() / 2)};
  const point far = near + point{cursor->width(), cursor->height()} * .5;
  cursor->x = far.x, cursor->y = far.y;
  cursor->visible = true;
  const double time = PE.peTutorialPromptMoveDuration;
  // The way back. Hiding the glove at its end turns `pointing` false, and `pointingMove` holds
  // whichever leg is under way, so `darken` can stop either.
  const auto away = [this, far, time] {
    pointingMove =
        move(*cursor, {.x = far.x, .y = far.y, .time = time, .onComplete = [this] { cursor->visible = false; }});
  };
  pointingMove = move(*cursor, {.x = near.x, .y = near.y, .time = time, .onComplete = away});
}
