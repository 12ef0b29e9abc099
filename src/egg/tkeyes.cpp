/*
 * Draws each eye's state as a frame of one shared sheet and times the blinks. Changes of
 * expression go through gotoState, both halves of a blink included, and it also plans the next
 * blink. update closes the eyes once that time has passed and brings the stored pair back
 * blinkTime later, so it has to be called regularly.
 */
#include "egg/tkeyes.h"
#include "app/app.h"
#include "data/itemdef.h"
#include "egg/needface.h"
#include "egg/propitem.h"
#include "stage/clock.h"

namespace {
constexpr double blinkTime = 60;

bool blinks(eyestate s) { return s != eyestate::content && s != eyestate::closed && s != eyestate::shut; }

void show(sprite& eye, eyestate& shown, eyestate wanted) {
  const int frame = static_cast<int>(wanted) + 1;
  // A state that the sheet has no frame for leaves both the picture and the recorded state as they
  // were, and so does `opened`.
  if (wanted == eyestate::opened || frame > eye.frames()) return;
  shown = wanted;
  eye.setFrame(frame);
}
}  // namespace

tkeyes::tkeyes(const Args& a)
    : group({.at = a.at}),
      spread(a.def.spread.value_or(90)),
      eyedy(a.def.eyedy.value_or(0)),
      bodydat(a.bodydat),
      blinkmin(a.def.blinkmin.value_or(2000)),
      blinkmax(a.def.blinkmax.value_or(15000)) {
  const double size = a.def.eyescale.value_or(1);
  const auto shapes = propSheet(a.def);
  // A negative xScale mirrors the same picture for the left eye.
  le = add<sprite>({.sheet = shapes, .at = {.xScale = -size, .yScale = size}});
  re = add<sprite>({.sheet = shapes, .at = {.scale = size}});
  look({});
  gotoState(eyestate::open);
}

void tkeyes::gotoState(eyestate left, eyestate right) {
  // An eye that is to stay as it is must not stay in the middle of a blink.
  if (const auto before = std::exchange(beforeBlink, {})) {
    show(*le, lstate, before->left);
    show(*re, rstate, before->right);
  }
  show(*le, lstate, left);
  show(*re, rstate, right);
  // A change drops the blink that was planned. Only two equal eyes in a state that blinks get a
  // new one, so a mixed pair holds still.
  blinkDue.reset();
  if (left == right && blinks(left)) blinkDue = APP->gtime + stage::random().between(blinkmin, blinkmax);
}

void tkeyes::gotoEyes(double value, bool force, eggstat meter) {
  // The first call gets through without force, since an empty lastValue equals no number.
  if (std::exchange(lastValue, value) == value && !force) return;
  const eggMood* face = needFace(bodydat, meter, value, "eyes: meter = {}, tier = {}");
  gotoState(face ? face->left : eyestate::open);
}

void tkeyes::look(point offset) {
  le->x = offset.x - spread;
  re->x = offset.x + spread;
  le->y = re->y = offset.y + eyedy;
}

void tkeyes::takeOver(const tkeyes& other) {
  const both shown = other.beforeBlink.value_or(both{other.lstate, other.rstate});
  gotoState(shown.left, shown.right);
}

void tkeyes::update() {
  if (!blinkDue || *blinkDue >= APP->gtime) return;
  if (beforeBlink) return gotoState(beforeBlink->left, beforeBlink->right);
  const both before{lstate, rstate};
  gotoState(eyestate::closed);
  // gotoState clears both the stored pair and the due time, so they are set after it; set before,
  // they would be lost and the eyes would stay closed.
  beforeBlink = before;
  blinkDue = APP->gtime + blinkTime;
}
