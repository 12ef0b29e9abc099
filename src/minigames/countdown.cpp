#include "minigames/countdown.h"
#include "app/app.h"
#include "app/audio.h"
#include "framework/appsize.h"

namespace {
constexpr int channel = 15;
}

countdown::countdown(const Args& a) : sprite({.file = "art/minigames/eggbalance/mg_eb_countdown.png", .at = a.at}) {
  x = AS::w50, y = AS::h30 - 20;
  hear<spriteEvent>(events(), [this, done = a.onDone](const spriteEvent& e) {
    if (e.phase != spriteEvent::ended) return;
    destroy();
    done();
  });
  play(sequence{.frames = {3, 2, 1, 4, 4}, .time = 3745, .loops = 1});
  APP->audio->play("mg_eb_countdown", {.channel = channel});
}

void countdown::onDestroy() {
  if (APP && APP->audio) APP->audio->stop(channel);
  sprite::onDestroy();
}
