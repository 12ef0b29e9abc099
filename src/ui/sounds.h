// Sounds of the widgets. Without a running game they are silent.
#pragma once
#include "app/app.h"
#include "app/audio.h"

inline void playSound(const std::string& name) {
  if (APP && APP->audio) APP->audio->play(name);
}
