/*
 * Puts into words why something must wait or is refused, and shows it in a popup or dialog.
 */
#include "care/refusals.h"
#include <fmt/format.h>
#include "app/app.h"
#include "data/modelegg.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/image.h"
#include "ui/addondialog.h"
#include "ui/button.h"
#include "ui/popups.h"

// Gives the two largest units and cuts off the rest: 7384 seconds become 2 hours 03 minutes. A
// negative time reads as 0 seconds.
std::string waitingTimeText(long long s) {
  const auto two = [](long long large, const char* unit, long long small, const char* lesser) {
    return fmt::format("{} {} {:02} {}", large, L(unit), small, L(lesser));
  };
  if (s >= 86400) return two(s / 86400, "days", s / 3600 % 24, "hours");
  if (s >= 3600) return two(s / 3600, "hours", s / 60 % 60, "minutes");
  if (s >= 60) return two(s / 60, "minutes", s % 60, "seconds");
  return fmt::format("{} {}", std::max(s, 0LL), L("seconds"));
}

void tellLock(const modelEgg& egg, bool locked) {
  if (!locked) {
    openPopup(popups::Ok, {.title = L("eggUnlockedTitle"), .body = L("eggUnlockedDesc")});
    return;
  }
  // For a locked egg `updated` is read as the moment when the lock ends; once that has passed, the
  // text says 0 seconds.
  const std::string left = waitingTimeText(std::llround(egg.updated - wallTime()));
  openPopup(popups::Ok, {.title = L("eggLockedTitle"), .body = L("eggLockedDesc") + " " + left + "."});
}

std::string complaintsText(const std::vector<complaint>& all) {
  std::string text = L("minigameIneligibleBody");
  // English puts a comma before the last of three or more, as in "a, b, and c"; two are joined
  // without one.
  const bool commaBeforeLast = all.size() > 2 && localizer().code() == "en";
  for (std::size_t i = 0; i < all.size(); ++i) {
    if (i > 0) text += i + 1 < all.size() ? ", " : (commaBeforeLast ? ", " : " ") + L("minigameIneligibleAnd") + " ";
    text += L(all[i].token);
  }
  return text + ".";
}

void tellComplaints(const std::vector<complaint>& all) {
  const auto dialog = APP->dialogs->openDialog(
      dialogArgs{.title = L("minigameIneligibleTitle"), .text = complaintsText(all), .buttons = {"next"}});
  const box paper = dialog->dbg->boundsInParent();
  const auto row = dialog->gui->add<group>({.at = {.y = paper.centre().y + .28 * paper.height()}});
  for (double x = 0; auto& c : all) {
    const auto icon = row->add<image>({.file = "art/minigames/statuscheck/" + c.icon, .at = {.x = x}});
    // With the anchor at the left edge, `x` can add up widths: icons 40 and 30 wide stand at 0 and
    // 48.
    icon->anchorX = 0;
    x += icon->width() + 8;
  }
  // The row can be centred only now, when all icons count towards its width.
  row->x = AS::w50 - row->width() / 2;
  dialog->bui->x = paper.right - dialog->buttons.front().button->contentWidth();
}
