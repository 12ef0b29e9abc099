#include "ui/listview.h"
#include "app/app.h"
#include "app/fonts.h"
#include "framework/appsize.h"
#include "stage/label.h"
#include "stage/scrollview.h"
#include "ui/backdrop.h"
#include "ui/button.h"

vUsersListBase::vUsersListBase(const viewArgs& a, const frame& f) : qvViewBase(a) {
  constexpr double awningEdge = 106;
  make<backdrop>(
      {.file = "art/menus/social/friendpg_bkg.png", .at = {.parent = ui, .x = AS::w50, .y = (AS::height - 80) / 2}});
  scrollView = make<scrollview>({.width = scrollViewWidth,
                                 .height = f.scrollViewHeight,
                                 .at = {.parent = ui, .x = (AS::width - scrollViewWidth) / 2, .y = awningEdge}});
  make<backdrop>({.file = "art/menus/social/friendbanner.png",
                  .stretches = true,
                  .anchorY = 1,
                  .at = {.parent = ui, .x = AS::w50, .y = awningEdge}});

  const auto title = make<label>({.text = f.viewTitle,
                                  .font = face::BangoPro,
                                  .size = f.titleSize,
                                  .ink = ink,
                                  .at = {.parent = ui, .x = AS::w50, .y = f.titleTop}});
  title->anchorY = 0;
  make<button>({.defaultFile = "art/menus/btn_back.png",
                .onRelease = [this] { APP->loadView("PREV", goingBack()); },
                .at = {.parent = ui, .x = 80, .y = 52, .id = "back"}});
}

void vUsersListBase::onStart() {
  APP->hideLoad({}, 100);
  startDone();
}
