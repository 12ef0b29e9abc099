#include "minigames/razizuvizav/thoughtbubbles.h"
#include "egg/eggshell.h"
#include "minigames/razizuvizav/codeart.h"
#include "minigames/razizuvizav/coderules.h"

namespace {
void rise(sprite& bubble) {
  if (bubble.visible) return;
  bubble.visible = true;
  bubble.play();
}
}  // namespace

thoughtBubbles::thoughtBubbles(Args a) : group({.at = a.at}), args(std::move(a)) {
  small = addBubble("smallcloud", 0);
  medium = addBubble("mediumcloud", 0);
  large = addBubble("largecloud", 2);
  large->x = args.foot.x;
  large->y = args.foot.y - .9 * eggshell::height;
  medium->x = large->x + large->width() / 2 + .3 * medium->width();
  medium->y = large->y + large->height() / 2;
  small->x = medium->x - medium->width();
  small->y = medium->y + small->height();
  secretSprite =
      add<image>({.file = codeArt("topsecretfolder"), .at = {.x = large->x, .y = large->y, .visible = false}});

  revealAfter(*small, [this] { rise(*medium); });
  revealAfter(*medium, [this] { rise(*large); });
  revealAfter(*large, [this] { secretSprite->visible = true; });
  hear<spriteEvent>(large->events(), [this](const spriteEvent& e) {
    if (e.phase == spriteEvent::ended) fileAway();
  });
  rise(*small);
}

std::shared_ptr<sprite> thoughtBubbles::addBubble(const std::string& picture, int loops) {
  return add<sprite>({.file = codeArt(picture),
                      .sequences = {{.name = "thoughtCloud", .frames = {1, 2, 3}, .time = 1500, .loops = loops}},
                      .at = {.visible = false}});
}

void thoughtBubbles::revealAfter(sprite& bubble, std::function<void()> reveal) {
  hear<spriteEvent>(bubble.events(), [reveal = std::move(reveal)](const spriteEvent& e) {
    if (e.phase == spriteEvent::next && e.frame == 3) reveal();
  });
}

void thoughtBubbles::fileAway() {
  for (auto& bubble : {small, medium, large}) bubble->destroy();
  move(*secretSprite,
       {.y = args.foot.y - secretSprite->height() / 4, .time = EM.emSecretSlideDuration, .onComplete = args.onDone});
}
