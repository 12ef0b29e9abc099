// A stage on which widgets can stand: fonts, texts, tuning and pictures are those of the game; no game runs.
#pragma once
#include "../framework/onstage.h"
#include "../freshfolders.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "framework/localizer.h"

struct withWidgets : freshFolders, onStage {
  withWidgets() : freshFolders(GAME_ASSETS) {
    loadTuning();
    localizer().load("en");
    defineFonts();
  }
};
