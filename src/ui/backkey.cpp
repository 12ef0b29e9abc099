#include "ui/backkey.h"
#include "app/app.h"
#include "framework/log.h"
#include "ui/addondialog.h"
#include "ui/button.h"
#include "ui/popup.h"

bool answerBackKey() {
  if (const auto p = getActivePopup()) {
    for (const char* name : {"buttons.cancel", "buttons.ok"})
      if (const auto b = p->piece<button>(name)) {
        b->trigger();
        return true;
      }
    p->close();
    return true;
  }
  if (!APP || !APP->dialogs || APP->dialogs->dialogs().empty()) return false;
  const auto d = APP->dialogs->dialogs().back();
  Log::debug("inspect dialog buttons here, blocking nav for now");
  if (!d->answerBackKey()) {
    stage::post(dialogClosing{d});
    APP->dialogs->closeDialog(d->id);
  }
  return true;
}
