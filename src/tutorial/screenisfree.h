// Hints and the pointing hand keep out of the way of whatever else talks to the player.
#pragma once
#include "app/app.h"
#include "ui/addondialog.h"
#include "ui/popup.h"

/// No popup but `own` is up, no dialog, and no loading overlay.
inline bool screenIsFree(const std::shared_ptr<popup>& own = {}) {
  const auto open = getActivePopup();
  return (!open || open == own) && APP->dialogs->dialogs().empty() && !APP->loading() && !APP->changingView();
}
