#include "ui/listview.h"
#include "app/app.h"
#include "app/fonts.h"
#include "framework/followwindow.h"
#include "stage/image.h"
#include "stage/label.h"
#include "stage/scrollview.h"
#include "ui/backdrop.h"
#include "ui/button.h"

namespace {

/// The cloth reaches up to the window's edge, and the hem below it keeps its height.
void addAwning(group& into, double edge) {
  constexpr double wide = 1204, high = 186, hem = 8;
  const auto parts = sheet::of(
      "art/menus/social/friendbanner.png",
      {{"", 0, 0, wide, high - hem, 0, 0, wide, high - hem}, {"", 0, high - hem, wide, hem, 0, 0, wide, hem}});
  const auto cloth = into.add<sprite>({.sheet = parts, .at = {.x = AS::w50, .y = edge - hem}});
  const auto seam = into.add<sprite>({.sheet = parts, .frame = 2, .at = {.x = AS::w50, .y = edge}});
  cloth->anchorY = seam->anchorY = 1;
  followWindow(*cloth, [cloth = cloth.get(), seam = seam.get()](const box& window) {
    cloth->xScale = seam->xScale = std::max(1., window.width() / wide);
    cloth->yScale = std::max(1., (cloth->y - window.top) / (high - hem));
  });
}

}  // namespace

vUsersListBase::vUsersListBase(const viewArgs& a, const frame& f) : qvViewBase(a) {
  constexpr double awningEdge = 106;
  ui->add<backdrop>({.file = "art/menus/social/friendpg_bkg.png", .growsFrom = .5});
  scrollView = make<scrollview>({.width = scrollViewWidth,
                                 .height = f.scrollViewHeight,
                                 .at = {.parent = ui, .x = (AS::width - scrollViewWidth) / 2, .y = awningEdge}});
  addAwning(*ui, awningEdge);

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
