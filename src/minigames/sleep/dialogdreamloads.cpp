/*
 * Fills a plain dialog with three rows of pictures and text, each placed by addRow, and ends it
 * with "next" from a touch area that covers the dialog.
 */
#include "minigames/sleep/dialogdreamloads.h"
#include "app/fonts.h"
#include "framework/localizer.h"
#include "minigames/sleep/dreambindle.h"
#include "stage/label.h"
#include "stage/shape.h"

dialogDreamLoads::dialogDreamLoads(const Args& a)
    : dialogPlain({.title = L("smgTutorialPopup2Title"), .buttons = {"next"}, .callback = a.onRead}) {
  const auto addBag = [this](const std::string& name, point at, double scale) {
    gui->add<image>({.file = dreambindle::bagFile(name), .at = {.x = at.x, .y = at.y, .scale = scale}});
  };
  addBag("zzz", addRow(1), 1);
  const point middle = addRow(2);
  for (int i = 0; const char* person : dreambindle::bagPersons) {
    // Two rows of three: i = 4 gives column 4 % 3 - 1 = 0 and the lower row, so the bag stands at
    // middle + (0, 30).
    addBag(person, middle + point{(i % 3 - 1) * 54., i < 3 ? -30. : 30.}, .55);
    ++i;
  }
  const point bomb = addRow(3);
  dreambindle::addBomb(*gui, {.x = bomb.x + 15, .y = bomb.y, .scale = .5});

  gui->add<touchArea>({.width = dw, .height = dh, .at = {.x = dbg->x, .y = dbg->y}})->onTouch([this](touch& t) {
    if (t.keep() && t.phase == touch::ended) close("next");
    return true;
  });
  // The touch area was added later and would otherwise lie over bui.
  bui->toFront();
}

point dialogDreamLoads::addRow(int row) {
  const double middle = top + 46 + 132 * row, start = left + 260;
  // The third row is level with bui, so its text has to end 10 short of it.
  const double end = row == 3 ? bui->boundsInParent().left - 10 : right - 80;
  const auto words = makeBodyText(L("smgTutorialPopup2Body" + std::to_string(row)), start, middle, end - start, 0, 24);
  words->setFont(face::AndesExtraBold);
  words->anchorY = .5;
  return {left + 155, middle};
}
