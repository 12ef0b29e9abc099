#include "minigames/balance/dialogbalancepage.h"
#include "framework/localizer.h"
#include "minigames/balance/balancetuning.h"
#include "minigames/balance/windvane.h"

namespace {
constexpr double pageFadeTime = 200;

std::string textOf(const std::string& token, dialogBalancePage::pages page) {
  return L(token + std::to_string(static_cast<int>(page)));
}
}  // namespace

dialogBalancePage::dialogBalancePage(Args a)
    : dialogPlain({.title = textOf("mgebTitleTutorial", a.page),
                   .text = textOf("mgebDescTutorial", a.page),
                   .bodyfontsize = 30,
                   .buttons = {"next"},
                   .callback = [this] { return fadeOut(); }}),
      wish(std::move(a)) {
  addPicture({.x = dbg->x, .y = dbg->y + 120, .scale = .9});
}

void dialogBalancePage::addPicture(const place& at) {
  switch (wish.page) {
    case pages::steering: return rock(*gui->add<image>({.file = "art/tut/minipod.png", .at = at}), 15);
    case pages::speed:
      return gui->add<sprite>({.file = balanceArt("mg_eb_tilting_device"), .at = at})
          ->play(sequence{.frames = {1, 2, 3, 2, 1, 4, 5, 4}, .time = 1600});
    case pages::wind: {
      const auto vane = gui->add<windVane>({.at = {.x = at.x, .y = at.y + 50}});
      vane->spinner->setFrame(1);
      return vane->arrow->play(sequence{.frames = {2, 3, 4, 5, 6, 7, 8}, .time = 1000, .bounce = true});
    }
  }
}

void dialogBalancePage::rock(node& picture, double angle) {
  const auto back = [this, &picture, angle] { rock(picture, -angle); };
  move(picture, {.rotation = angle, .time = 750, .delay = 50, .onComplete = back});
}

void dialogBalancePage::appear() {
  move(*ui, {.alpha = 0, .time = pageFadeTime, .delay = wish.page == pages::wind ? 0. : 200., .from = true});
}

bool dialogBalancePage::fadeOut() {
  if (std::exchange(leaving, true)) return false;
  enableButtons(false);
  moves().cancel(*ui);
  move(*ui, {.alpha = 0, .time = pageFadeTime, .onComplete = [this] {
               close();
               wish.onClosed();
             }});
  return false;
}
