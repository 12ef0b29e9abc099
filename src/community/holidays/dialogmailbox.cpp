#include "community/holidays/dialogmailbox.h"
#include "app/app.h"
#include "app/tuning.h"
#include "community/pieces.h"
#include "framework/appsize.h"
#include "framework/layer.h"
#include "framework/localizer.h"
#include "items/rewardicon.h"
#include "stage/clock.h"
#include "stage/scrollview.h"
#include "ui/button.h"

namespace {

constexpr double TAG_SPACING = 10, pitch = 110 + TAG_SPACING;
constexpr color TAG_TEXT_COLOR{.392f, .259f, .192f};
constexpr double GIFT_ICON_OFFSET_X = 130;
constexpr point LOVE_TEXT_OFFSET{210, 30}, SENDER_TEXT_OFFSET{210, 60};
constexpr box SCROLLVIEW_OFFSET{55, 50, -50, -110};
constexpr double COLLECT_BOTTOM_OFFSET_Y = -66;

double placeOf(std::size_t row) { return (static_cast<double>(row) + .5) * pitch; }

/// A text over the community's emblem; the place is the middle of its upper edge.
std::shared_ptr<group> addNote(group& to, const char* text, double width, double emblemSize, point at) {
  const auto note = to.add<group>({.at = {.x = at.x, .y = at.y}});
  const auto words =
      note->add<label>({.text = L(text), .font = face::AndesExtraBold, .size = 24, .width = width, .ink = inks::white});
  const auto emblem = note->add<image>({.file = "art/menus/icon_wyndholm.png",
                                        .width = emblemSize,
                                        .height = emblemSize,
                                        .at = {.y = words->height() + 10}});
  words->anchorY = emblem->anchorY = 0;
  return note;
}

void drawTag(const std::shared_ptr<group>& tag, const MailboxGift& gift) {
  const box paper = tag->add<image>({.file = "art/menus/mailbox/tag_mailbox.png"})->bounds();
  const auto icon = make<rewardicon>(
      {.item = gift.item, .background = false, .at = {.parent = tag, .x = paper.left + GIFT_ICON_OFFSET_X}});
  icon->ui->setScale(.8 * paper.height() / std::max({icon->ui->width(), icon->ui->height(), 1.}));
  const point corner{paper.left, paper.top + 8}, love = corner + LOVE_TEXT_OFFSET;
  const auto greeting = tag->add<label>({.text = L("TAG_LOVE_TEXT"),
                                         .font = face::Andes,
                                         .size = 20,
                                         .ink = TAG_TEXT_COLOR,
                                         .at = {.x = love.x, .y = love.y}});
  greeting->anchorX = 0;
  addName(*tag, {gift.sender, face::AndesExtraBold, 24, paper.width() - SENDER_TEXT_OFFSET.x - 25, 0, TAG_TEXT_COLOR,
                 corner + SENDER_TEXT_OFFSET});
}

}  // namespace

dialogMailbox::dialogMailbox(const Args& a) : dialogBase({}), onEmptied(a.onEmptied) {
  createBackground("art/menus/mailbox/bg_mailbox.png", 1);
  const box inside{left + SCROLLVIEW_OFFSET.left, top + SCROLLVIEW_OFFSET.top, right + SCROLLVIEW_OFFSET.right,
                   bottom + SCROLLVIEW_OFFSET.bottom};
  empty = addNote(*gui, "MAILBOX_NO_GIFTS_PENDING", .8 * dw, 140, {AS::w50, top + .375 * dh - 70});
  list = gui->add<scrollview>(
      {.width = inside.width(), .height = inside.height(), .at = {.x = inside.left, .y = inside.top}});
  prompt = addNote(*list->content(), "MAILBOX_WYNDHOLM_PROMPT", .6 * dw, 100, {inside.width() / 2, 0});
  lip = gui->add<image>({.file = "art/menus/mailbox/bg_mailbox_mask.png", .at = {.x = inside.centre().x}});
  lip->y = inside.bottom + 4 - lip->height() / 2;
  collectButton = gui->add<button>({.defaultFile = "art/menus/btn_green.png",
                                    .label = L("ACHIEVEMENT_PANEL_FIRSTTAP_BUTTON"),
                                    .labelYOffset = 3,
                                    .onRelease = [this] { collectAll(); },
                                    .at = {.x = AS::w50, .y = bottom + COLLECT_BOTTOM_OFFSET_Y, .id = "collect"}});
  gui->add<button>({.defaultFile = "art/menus/bcancel.png",
                    .onRelease = [this] { close(); },
                    .at = {.x = right - 22, .y = top + 36, .scale = .8, .id = "cancel"}});
  particles = make<qv2DLayer>({.at = {.parent = ui}, .timek = 2.5});

  for (auto& gift : pendingGifts(a.housename)) addGift(gift, false);
  showWhetherEmpty(0);
  hear<scrollTouch>(list->events(), [this](const scrollTouch& e) { listTouched(e); });
  hear<evtGiftArrived>([this, house = a.housename](const evtGiftArrived& e) {
    if (e.gift.house == house) addGift(e.gift, true);
  });
}

void dialogMailbox::update() {
  dialogBase::update();
  particles->update();
}

void dialogMailbox::onDestroy() {
  if (APP && !giftRemoveList.empty()) APP->after(500, [taken = giftRemoveList] { redeem(taken); });
  dialogBase::onDestroy();
}

void dialogMailbox::addGift(const MailboxGift& gift, bool animate) {
  const std::string name = "tag" + std::to_string(gifts.size() + giftRemoveList.size() + 1);
  const auto paper =
      list->content()->add<group>({.at = {.x = list->width() / 2, .y = placeOf(gifts.size()), .id = name}});
  drawTag(paper, gift);
  paper->onTouch([this](touch& t) {
    if (t.phase == touch::began) touched = t.target->self();
    return false;
  });
  gifts.push_back({gift, paper});
  moves().cancel(*prompt);
  prompt->y = promptPlace();
  measureList();
  if (!animate) return;
  fadeIn(*paper);
  showWhetherEmpty(50);
}

/// Tags that arrive together appear one after the other.
void dialogMailbox::fadeIn(node& n) {
  lastFadeIn = std::max(lastFadeIn, clock::now()) + 50;
  move(n, {.alpha = 0, .time = 100, .delay = lastFadeIn - clock::now(), .from = true});
}

void dialogMailbox::showWhetherEmpty(double time) {
  const auto show = [&](node& n, bool shown) {
    if (time > 0)
      move(n, {.alpha = shown ? 1 : 0, .time = time});
    else
      n.alpha = shown ? 1 : 0;
  };
  show(*empty, gifts.empty());
  show(*prompt, !gifts.empty());
  collectButton->visible = !gifts.empty();
}

double dialogMailbox::promptPlace() const { return static_cast<double>(gifts.size()) * pitch + TAG_SPACING; }

void dialogMailbox::measureList() { list->setScrollHeight(prompt->y + prompt->height() + TAG_SPACING + lip->height()); }

void dialogMailbox::listTouched(const scrollTouch& e) {
  if (e.scrolls || e.at.phase == touch::cancelled) touched.reset();
  if (e.at.phase != touch::ended) return;
  const auto tapped = std::exchange(touched, nullptr);
  const auto it = std::find_if(gifts.begin(), gifts.end(), [&](auto& g) { return g.ui == tapped; });
  if (it == gifts.end()) return;
  fingers::countOnce(e.at, B.BUTTON_DELAY_TIME);
  burstHearts(*particles, e.at.at());
  collect(static_cast<std::size_t>(it - gifts.begin()));
}

void dialogMailbox::collect(std::size_t n) {
  takeOut(gifts[n].gift);
  giftRemoveList.push_back(gifts[n].gift);
  gifts[n].ui->destroy();
  gifts.erase(gifts.begin() + static_cast<std::ptrdiff_t>(n));

  for (auto& s : std::exchange(slides, {})) s.cancel();
  for (std::size_t row = 0; row < gifts.size(); ++row) slide(*gifts[row].ui, placeOf(row));
  slide(*prompt, promptPlace(), [this] { measureList(); });
  showWhetherEmpty(50);
}

void dialogMailbox::slide(node& n, double to, std::function<void()> then) {
  if (n.y != to) slides.push_back(move(n, {.y = to, .time = 100 * (n.y - to) / pitch, .onComplete = std::move(then)}));
}

void dialogMailbox::collectAll() {
  while (!gifts.empty()) collect(gifts.size() - 1);
  onEmptied();
  after(50, [this] { close(); });
}
