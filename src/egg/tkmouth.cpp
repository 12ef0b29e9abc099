/*
 * Turns a meter's value into a mouth shape through needFace and shows it as a still frame, or as a
 * run of frames for eating.
 */
#include "egg/tkmouth.h"
#include "data/itemdef.h"
#include "egg/needface.h"
#include "egg/propitem.h"

using namespace stage;

namespace {
/// The sheet has the shapes in their order; eating takes four frames of its own.
int frameOf(mouthstate shape) { return static_cast<int>(shape) + (shape < mouthstate::eating ? 1 : 4); }
}  // namespace

tkmouth::tkmouth(const Args& a) : group({.at = a.at}), dy(a.def.eyedy.value_or(0)), bodydat(a.bodydat) {
  mouth = add<sprite>({.sheet = propSheet(a.def),
                       .at = {.x = a.def.eyedx.value_or(0), .y = dy, .scale = a.def.mouthscale.value_or(1)}});
}

void tkmouth::gotoState(mouthstate shape) {
  // Asking again for the current shape does nothing, so repeated calls don't start the eating
  // frames over.
  if (shape == mouthstate::undefined || shape == state) return;
  state = shape;
  if (shape == mouthstate::eating) return mouth->play({.name = "eating", .frames = {6, 7, 8, 9, 10}, .time = 400});
  mouth->setFrame(frameOf(shape));
}

void tkmouth::gotoMouth(double value, bool force, eggstat meter) {
  if (std::exchange(lastValue, value) == value && !force) return;
  const eggMood* face = needFace(bodydat, meter, value, "mouth: meter = {}, tier = {}");
  // The mouth keeps its shape, but the value is already remembered: the same one is not looked up
  // again without force.
  if (!face) return Log::info("Got a nil request for mouth mood!");
  gotoState(face->mouth);
}
