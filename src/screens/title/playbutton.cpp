#include "screens/title/playbutton.h"
#include "app/tuning.h"

playButton::playButton(const Args& a) : control(a.at, {.onRelease = a.onRelease}) {
  lockTime = B.BUTTON_DELAY_TIME;
  steadyTime = 100;
  picture = face->add<sprite>({.file = "art/menus/title/btn_play_animated_sprite.png", .at = {.scale = .7}});
  setArea(picture->width(), picture->height());
}

bool playButton::feel(touch& t) {
  if (t.phase == touch::began && !picture->contentBounds().contains(t.at())) return false;
  return control::feel(t);
}
