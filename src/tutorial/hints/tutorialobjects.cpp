/*
 * Creates the bubble, the two pictures and the item holder, all hidden, and changes their state by
 * name. Bubbles take the name as their own sequence, while images look it up in `pictures`.
 * `restBubble` undoes what a hint has turned.
 */
#include "tutorial/hints/tutorialobjects.h"

namespace {
const std::map<std::string, std::string> pictures{
    {"finger", "art/menus/cursor.png"}, {"rock", "art/tut/minipod.png"}, {"tickle", "art/tut/tickle.png"}};
}

tutorialObjects::tutorialObjects(const Args& a)
    : group({.at = a.at}),
      infoBubble(add<infobubble>({.bodyFontSize = 24,
                                  .titleFontColor = {.55f, .25f, .75f},
                                  .bodyFontColor = {.243f, .192f, .467f},
                                  .at = {.visible = false, .id = "hintBubble"}})),
      pointer(add<image>({.file = pictures.at("finger"), .at = {.visible = false}})),
      gesture(add<image>({.file = pictures.at("rock"), .at = {.visible = false}})),
      item(make<group>({.at = {.visible = false}})) {}

void tutorialObjects::onDestroy() {
  // `item` is made but not added to this group, so it has to be destroyed here.
  item->destroy();
  group::onDestroy();
}

bool tutorialObjects::hasSequences(const node& object) const {
  return &object == pointer.get() || &object == gesture.get() || dynamic_cast<const infobubble*>(&object);
}

void tutorialObjects::setSequence(node& object, const std::string& name) {
  if (auto* bubble = dynamic_cast<infobubble*>(&object)) return bubble->setSequence(name);
  // An unknown name leaves the picture as it is. Anything but an image would throw here, so ask
  // `hasSequences` first.
  if (pictures.contains(name)) dynamic_cast<image&>(object).show(pictures.at(name));
}

void tutorialObjects::restBubble() {
  infoBubble->visible = false;
  // A negative scale means turned over; turning once more sets it upright.
  if (infoBubble->yScale < 0) infoBubble->flip();
  if (infoBubble->xScale < 0) infoBubble->mirror();
}

std::string tutorialObjects::showing() const {
  return infoBubble->shown() ? "bubble" : pointer->shown() ? "finger" : "";
}
