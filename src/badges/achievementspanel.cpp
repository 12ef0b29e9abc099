#include "badges/achievementspanel.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "badges/badgelook.h"
#include "badges/badgewall.h"
#include "badges/challengepage.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/cover.h"
#include "stage/shape.h"
#include "ui/banner.h"
#include "ui/popup.h"
#include "ui/sounds.h"
#include "ui/transitions.h"

namespace {

constexpr double panelWidth = 500, BG_STROKE_WIDTH = 6.5;
constexpr double tabWidth = 92, tabHeight = 112;
constexpr double tabScale = .85;  // they end above the backyard's arrow

void slideBanner(group& banner, moveHandle& running, double y, double delay) {
  running.cancel();
  running = banner.move(banner, {.y = y, .time = B.invMoveTime, .delay = delay});
}

/// The picture is clear but for its upper, left and lower edge: only those are drawn. The left one is as long as
/// needed.
void addOverlay(group& panel, double high) {
  constexpr double tall = 640, upper = 102, lower = 16, border = 10;
  std::vector<sheetFrame> edges;
  for (const box& b :
       {box{0, 0, panelWidth, upper}, box{0, upper, border, tall - lower}, box{0, tall - lower, panelWidth, tall}})
    edges.push_back({"", b.left, b.top, b.width(), b.height(), b.left, b.top, panelWidth, tall});
  const auto overlay = sheet::of(badgeArt("bg_bdg_mask"), edges);
  const double stretch = (high - upper - lower) / (tall - upper - lower);
  const auto draw = [&](int edge, double y, double yScale) {
    panel.add<sprite>({.sheet = overlay, .frame = edge, .at = {.x = panelWidth / 2, .y = y, .yScale = yScale}});
  };
  draw(1, tall / 2, 1);
  draw(2, upper + (tall / 2 - upper) * stretch, stretch);
  draw(3, high - tall / 2, 1);
}

}  // namespace

achievementspanel::achievementspanel(const Args& a) : group(a), window(AS::screen()) {
  x = window.right, y = window.top;
  const double high = window.height();
  const place middle{.x = panelWidth / 2, .y = high / 2};

  outc = add<touchArea>({window.width() + panelWidth, high, {.x = (panelWidth - window.width()) / 2, .y = high / 2}});
  outc->touchable = false;
  outc->onTouch([this](touch& t) {
    if (!t.keep() || t.phase != touch::began || t.again) return true;
    fingers::countOnce(t, B.navDoubleClickTime);
    close();
    return true;
  });
  paper = add<group>({});
  paper->add<cover>({.area = {0, 0, panelWidth, high}});
  paper->add<image>({.file = badgeArt("bg_bdg"), .width = panelWidth, .height = high, .at = middle});
  paper->onTouch([](touch&) { return true; });
  addOverlay(*this, high);

  addTab(pages::challenge, "tab_icon_challenge", "ACHIEVEMENT_PANEL_CHALLENGE_TITLE", "tabChallenge");
  addTab(pages::badges, "tab_icon_achievement", "ACHIEVEMENT_PANEL_BADGE_TITLE", "tabBadges");
  sticker = tabOf(pages::challenge)
                .ui->add<image>({.file = "art/menus/nav_badge.png",
                                 .at = {.x = 6 - tabWidth / 2, .y = 6 - tabHeight / 2, .id = "newChallenge"}});
  updateChallengeSticker();
  updateBadges();

  hear<evtAchievementNewChallenge>([this] { updateChallengeSticker(); });
  const auto soon = [this] {  // many may come at once
    if (!updating.running()) updating = after(1, [this] { updateBadges(); });
  };
  hear<evtAchievementTaskProgress>(soon);
  hear<evtAchievementTaskComplete>(soon);
  hear<evtAchievementRewardsCollected>(soon);
}

void achievementspanel::addTab(pages page, const char* picture, const char* title, const char* name) {
  tab& t = tabOf(page);
  t.banner = add<Banner>({.text = L(title),
                          .fontcolor = {.36f, .27f, .79f},
                          .shadowcolor = {.26f, .29f, .47f},
                          .noshadow = true,
                          .maxtextwidth = panelWidth + Banner::TEXTBOX_PADDING - 2 * BG_STROKE_WIDTH});
  t.ty = t.banner->y;
  t.banner->x = panelWidth / 2, t.banner->y = -t.banner->height();
  t.ui = add<group>({.at = {.x = BG_STROKE_WIDTH - tabScale * tabWidth / 2,
                            .y = t.banner->height() + tabScale * tabHeight * (.5 + 1.1 * static_cast<int>(page)),
                            .scale = tabScale,
                            .id = name}});
  t.ui->eachFrame([it = t.ui.get()] { it->alpha = besideStrips(*it); });
  t.ui->add<image>({.file = badgeArt(picture)});
  t.ui->onTouch([this, page](touch& finger) {
    if (!finger.keep()) return false;
    if (finger.phase != touch::began || finger.again) return true;
    fingers::countOnce(finger, B.navDoubleClickTime);
    if (now == states::open) playSound("cork");
    open(page);
    return true;
  });
}

void achievementspanel::open(pages page) {
  if (now == states::closed || now == states::closing) {
    playSound("swoosh2");
    outc->touchable = true;
    slide(window.right - panelWidth, states::opening, states::open);
  }
  switchTab(page);
}

double achievementspanel::scrolledTo() const { return wall ? wall->scrolledTo() : 0; }

void achievementspanel::openAtOnce(pages page, double scrolled) {
  outc->touchable = true;
  x = window.right - panelWidth;
  setState(states::open);
  switchTab(page);
  tab& t = tabOf(page);
  t.sliding.cancel();
  t.banner->y = t.ty;
  if (wall) wall->scrollTo(scrolled);
}

void achievementspanel::close() {
  if (now == states::closed || now == states::closing) return;
  playSound("swoosh3");
  outc->touchable = false;
  slide(window.right, states::closing, states::closed);
  switchTab({});
}

void achievementspanel::slide(double to, states during, states then) {
  setState(during);
  sliding.cancel();
  sliding = move(*this, {.x = to, .time = B.invMoveTime, .onComplete = [this, then] { setState(then); }});
}

void achievementspanel::setState(states to) {
  if (std::exchange(now, to) != to) postHere(statechange{to, *this});
}

void achievementspanel::switchTab(std::optional<pages> page) {
  if (page == activetab) return;
  if (activetab) {
    tab& old = tabOf(*activetab);
    old.page->visible = false;
    insert(old.ui, indexOf(*outc) + 1);
    slideBanner(*old.banner, old.sliding, -old.banner->height(), 0);
  }
  activetab = page;
  if (!page) return;
  tab& t = tabOf(*page);
  if (!t.page) t.page = makePage(*page);
  t.page->visible = true;
  t.ui->toFront();
  slideBanner(*t.banner, t.sliding, t.ty, B.invMoveTime);
  updateChallengeSticker();
}

std::shared_ptr<group> achievementspanel::makePage(pages page) {
  const double top = tabOf(page).banner->height();
  if (page == pages::challenge) return paper->add<challengePage>({panelWidth, window.height(), top});
  return wall = paper->add<badgeWall>({panelWidth, window.height(), top});
}

void achievementspanel::updateChallengeSticker() {
  if (activetab == pages::challenge) APP->achievements->setChallengeViewed(true);
  sticker->visible = !APP->achievements->challengeViewed();
}

void achievementspanel::updateBadges() {
  const auto order = badgeWall::order();
  if (wall) wall->arrange(order);
  const auto waiting = std::ranges::count_if(
      order, [](auto& badge) { return APP->achievements->isBadgeWaitingForRewardCollection(badge); });
  if (collectSticker) std::exchange(collectSticker, nullptr)->destroy();
  if (waiting == 0) return;
  collectSticker =
      tabOf(pages::badges).ui->add<group>({.at = {.x = 6 - tabWidth / 2, .y = tabHeight / 2 - 6, .id = "rewardsWait"}});
  collectSticker->add<image>({.file = "art/menus/inventory/icon_stacking.png"});
  collectSticker->add<label>({.text = std::to_string(waiting), .font = face::AndesExtraBold, .size = 20, .ink = {}});
  collectSticker->after(B.BADGE_COLLECT_POP_DELAY, [it = collectSticker.get()] { transitions::badgeCollect(*it); });
}
