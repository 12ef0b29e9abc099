#include "screens/workshop/dialogdeviceselect.h"
#include "app/tuning.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "screens/title/saveselector.h"
#include "stage/label.h"

DialogDeviceSelect::DialogDeviceSelect(const Args& a)
    : dialogPlain({.title = a.title.empty() ? L("CLOUDSAVE_POPUP_CHOOSESAVE_TITLE") : a.title,
                   .text = a.body.empty() ? L("CLOUDSAVE_POPUP_CHOOSESAVE_BODY") : a.body,
                   .bodyfontsize = 30,
                   .buttons = a.buttons,
                   .callback = a.callback}),
      saves(a.saves) {
  const double y = B.CLOUDSAVE_DEVICESELECT_SELECTION_BOX_Y;
  selector = gui->add<saveSelector>({.saves = saves, .at = {.x = AS::w50, .y = y}});
  body->fitHeight(y - selector->height() / 2 - body->boundsInParent().top);
}

int DialogDeviceSelect::saveIndex() const { return selector->saveIndex(); }
void DialogDeviceSelect::selectSave(int index) { selector->selectSave(index); }
