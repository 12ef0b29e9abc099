#include "community/holidays/dialogselectgift.h"
#include "app/tuning.h"
#include "community/holidays/valentines.h"
#include "community/profanityfilter.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "items/rewardicon.h"
#include "stage/shape.h"
#include "ui/button.h"
#include "ui/inks.h"

namespace {
constexpr double ICON_SPACING = 10, ICON_BOUNCE_OFFSET = 8, ICON_BOUNCE_TIME_MS = 150, ICON_BOUNCE_DELAY_MS = 75;
}

dialogSelectGift::dialogSelectGift(const Args& a) : dialogBase({.title = L("MAILBOX_SEND_GIFT_TITLE")}), wish(a) {
  if (a.gifts.size() > 6) throw std::logic_error("Gift selection popup only supports up to 6 gifts");
  createBackground("art/menus/popup_valentine.png", 1);
  createTitleText(title);
  const auto beside =
      gui->add<touchArea>({.width = 3 * AS::width, .height = 3 * AS::height, .at = {.x = AS::w50, .y = AS::h50}});
  beside->onTouch([this](touch&) {
    hold({});
    return true;
  });
  body = gui->add<label>({.text = fill(L("MAILBOX_SEND_GIFT_BODY"), {censorWord(a.receiver)}),
                          .font = face::Andes,
                          .size = 36,
                          .width = .8 * dw,
                          .ink = inks::text,
                          .at = {.x = AS::w50, .y = top + 105}});
  body->anchorY = 0;
  for (std::size_t n = 0; n < a.gifts.size(); ++n) addIcon(n);
  gui->add<button>({.defaultFile = "art/menus/bcancel.png",
                    .onRelease = [this] { close(); },
                    .at = {.x = right - 40, .y = top + 40, .scale = .8, .id = "cancel"}});
}

void dialogSelectGift::addIcon(std::size_t n) {
  const double from = body->boundsInParent().bottom, pitch = (bottom - 100 - from) / 2;
  const double column = static_cast<double>(n % 3), row = static_cast<double>(n / 3);
  const auto icon = make<rewardicon>({.item = wish.gifts[n],
                                      .at = {.parent = gui,
                                             .x = AS::w50 + (column - 1) * pitch,
                                             .y = from + 25 + (row + .5) * pitch,
                                             .id = "gift_" + wish.gifts[n]}});
  icon->ui->setScale((pitch - ICON_SPACING) / icon->bg->height());
  icon->ui->onTouch([this, n](touch& t) { return iconTouched(n, t); });
  bounceLater(icon->ui, 300 + static_cast<double>(n) * ICON_BOUNCE_DELAY_MS);
  icons.push_back(icon);
}

void dialogSelectGift::bounceLater(const std::shared_ptr<node>& icon, double delay) {
  move(*icon, {.y = -ICON_BOUNCE_OFFSET,
               .time = ICON_BOUNCE_TIME_MS,
               .delay = delay,
               .ease = ease::hop,
               .by = true,
               .onComplete = [this, icon] { bounceLater(icon, 2000); }});
}

bool dialogSelectGift::iconTouched(std::size_t n, const touch& t) {
  if (t.phase == touch::ended && held) {
    fingers::countOnce(t, B.BUTTON_DELAY_TIME);
    send(n);
  } else {
    hold(t.phase == touch::began || t.phase == touch::moved ? std::optional(n) : std::nullopt);
  }
  return true;
}

void dialogSelectGift::hold(std::optional<std::size_t> n) {
  if (held == n) return;
  if (held) move(*icons[*held]->bg, {.scale = 1, .time = 100});
  if (n) move(*icons[*n]->bg, {.scale = .9, .time = 100});
  held = n;
}

void dialogSelectGift::send(std::size_t n) {
  close();
  sendValentine(wish.receiver, wish.housename, wish.gifts[n]);
  wish.onSent();
}
