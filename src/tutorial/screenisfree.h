// Hints keep out of the way of whatever else talks to the player.
#pragma once
#include "app/app.h"
#include "ui/addondialog.h"
#include "ui/popup.h"

/// No popup is up, no dialog, and no loading overlay.
inline bool screenIsFree() {
  return !getActivePopup() && APP->dialogs->dialogs().empty() && !APP->loading() && !APP->changingView();
}
