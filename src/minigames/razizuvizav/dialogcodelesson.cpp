#include "minigames/razizuvizav/dialogcodelesson.h"
#include "app/fonts.h"
#include "framework/localizer.h"
#include "stage/label.h"

namespace {
std::string words(int page, const std::string& part) { return L("emTutorial0" + std::to_string(page) + part); }
}  // namespace

dialogCodeLesson::dialogCodeLesson(const Args& a)
    : dialogPlain({.title = words(a.page, "Title"),
                   .text = words(a.page, "Body"),
                   .bodyfontsize = a.page == 4 ? 35. : 28.,
                   .buttons = {"next"},
                   .callback = a.onNext}) {
  if (a.page == 1) showThinkingEgg(a.objects);
  if (a.page == 2) showSlot(a.objects);
  if (a.page != 3) return;
  explainPin(exactPin, "emTutorial03Green", -25);
  explainPin(misplacedPin, "emTutorial03Yellow", 55);
}

void dialogCodeLesson::showThinkingEgg(const objectSheet& objects) {
  const auto egg = gui->add<image>({.file = "art/menus/loadingegg1.png", .at = {.x = dbg->x}});
  egg->y = bottom - egg->height();
  const auto cloud = gui->add<sprite>({.file = codeArt("largecloud"), .at = {.x = dbg->x, .scale = .85}});
  cloud->y = egg->boundsInParent().top - cloud->contentHeight() / 2;
  objects.addRow(*gui, {2, 1, 3}, 3 * 1.2 * .65 * 96, {.x = cloud->x, .y = cloud->y, .scale = .65});
}

void dialogCodeLesson::showSlot(const objectSheet& objects) {
  const auto slot =
      gui->add<sprite>({.file = codeArt("itemslots"), .at = {.x = dbg->x, .y = dbg->y + 100, .scale = .85}});
  objects.add(*gui, noObject, {.x = slot->x, .y = slot->y + 10});
  const auto arrow =
      gui->add<image>({.file = codeArt("selectionarrow"), .at = {.x = slot->x, .y = slot->boundsInParent().top}});
  const double rest = arrow->y, dip = arrow->height() / 4;
  tween({.from = -1, .to = 1, .time = 1000, .repeats = 0, .step = [arrow, rest, dip](double swing) {
           arrow->y = rest - dip * std::abs(swing);
         }});
}

void dialogCodeLesson::explainPin(pinFrame pin, const std::string& token, double below) {
  const auto text = makeBodyText(L(token), left + .2 * dw, dbg->y + below, .65 * dw, 0, 24);
  text->setFont(face::AndesExtraBold);
  gui->add<sprite>(
      {.file = codeArt("pins"), .frame = pin, .fine = true, .at = {.x = text->x - 40, .y = text->y + 16, .scale = 2}});
}
