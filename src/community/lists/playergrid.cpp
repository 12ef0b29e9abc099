#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "data/eggmanager.h"
#include "framework/localizer.h"
#include "stage/image.h"
#include "stage/scrollview.h"
#include "ui/banner.h"
#include "ui/button.h"
#include "ui/inks.h"
#include "ui/sounds.h"

void addRibbon(group& to, const std::string& title) {
  to.add<Banner>({.text = L(title),
                  .fontsize = 45,
                  .fontcolor = inks::ribbon,
                  .noshadow = true,
                  .maxtextwidth = 560,
                  .at = {.y = 18}});
}

vPlayerGrid::vPlayerGrid(const viewArgs& a, const grid& g) : vUsersListBase(a, {}), layout(g) {
  APP->manager->leaveVisitMode();  // the back key may have led here from a visit
  addRibbon(*ui, g.title);
  hear<scrollTouch>(scrollView->events(), [this](const scrollTouch& e) {
    if (e.scrolls || e.at.phase == touch::cancelled) touched = {};
    if (e.at.phase != touch::ended || !touched) return;
    playSound("uibeep");
    std::exchange(touched, {})();
  });
  hear<scrolled>(scrollView->events(), [this] {
    for (auto& cell : all) hideIfFar(*cell);
  });
}

/// What is out of sight costs no drawing.
void vPlayerGrid::hideIfFar(node& cell) const {
  const double top = cell.y - scrollView->scrolledTo();
  cell.visible = top > -rowHeight() && top < scrollView->height() + layout.margin;
}

std::shared_ptr<group> vPlayerGrid::addCell() {
  constexpr int columns = 4, columnGap = 38;
  const int column = cells() % columns, row = cells() / columns;
  all.push_back(
      scrollView->content()->add<group>({.at = {.x = scrollViewWidth / 2 + (column - 1.5) * (frameSize + columnGap),
                                                .y = layout.margin + row * rowHeight()}}));
  hideIfFar(*all.back());
  scrollView->setScrollHeight((row + 1) * rowHeight() + layout.margin + 32);
  return all.back();
}

void vPlayerGrid::addTitle(group& cell, const std::string& text) {
  addName(cell, {.name = text, .font = face::BangoPro, .width = nameWidth, .ink = ink, .at = {0, nameLine / 2 - 3}});
}

std::shared_ptr<node> vPlayerGrid::addPlayer(group& cell, const playerRow& player) {
  addTitle(cell, player.UN);
  const auto portrait = cell.add<image>({.file = socialArt("register/EggAvatar"), .at = {.y = frameMiddle}});
  addAvatar(cell, player.AI, {0, frameMiddle}, frameSize - 32);
  addHearts(cell, player.H, {-frameSize / 2, underFrame + heartLine / 2}, 24, ink);
  return portrait;
}

void vPlayerGrid::onTap(node& target, std::function<void()> action) {
  target.id = "cell" + std::to_string(cells());
  target.onTouch(lasting(), [this, action = std::move(action)](touch& t) {
    if (t.phase == touch::began) touched = action;
    return t.keep();
  });
}

std::shared_ptr<button> vPlayerGrid::addContextButton(const std::string& art, std::function<void()> action) {
  return ui->add<button>({.defaultFile = socialArt(art),
                          .onRelease = std::move(action),
                          .at = {.x = 896, .y = 52, .scale = .85, .id = "context"}});
}
