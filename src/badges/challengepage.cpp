#include "badges/challengepage.h"
#include <fmt/format.h>
#include "app/textbox.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "badges/badgelook.h"
#include "badges/dialogbadgeinfo.h"
#include "badges/dynamicbadge.h"
#include "framework/localizer.h"
#include "items/rewardicon.h"
#include "stage/shape.h"
#include "ui/addondialog.h"
#include "ui/fontclocknumbers.h"
#include "ui/sounds.h"
#include "ui/tap.h"

namespace {

constexpr double SPACING = 16, stepHeight = 64, rewardSize = 110;
constexpr std::int64_t hurry = 1800;  // seconds left from which the digits are red

void showTimeLeft(group& digits) {
  const auto left =
      std::max<std::int64_t>(0, APP->achievements->getActiveChallenge().expiry.value_or(0) - clock::wall());
  const std::string time =
      fmt::format("{:02}:{:02}:{:02}", std::min<std::int64_t>(left / 3600, 99), left / 60 % 60, left % 60);
  if (std::exchange(digits.says, time) == time) return;
  digits.clear();
  constexpr double digitRoom = 56, colonRoom = 28;
  double x = -(6 * digitRoom + 2 * colonRoom) / 2;
  for (const char sign : time) {
    const double room = sign == ':' ? colonRoom : digitRoom;
    digits.insert(fontClockNumbers::get(sign, {.x = x + room / 2, .loose = true}));
    x += room;
  }
  digits.tint = left < hurry ? color{1, .25f, .25f} : color{};
}

/// Its place in the order of the cracking, and how far it is pushed aside.
struct shard {
  int order;
  double push;
};
constexpr std::array<shard, 5> shards = {{{2, 0}, {1, -200}, {4, 200}, {3, -100}, {5, 100}}};
constexpr double crackTime = 250, burstTime = crackTime * shards.size();

void fall(group& piece, double push, double ground) {
  constexpr double time = 500, delay = burstTime + 66;
  auto& dice = stage::random();
  piece.move(piece, {.x = piece.x + push + dice.between(-25, 25), .time = time, .delay = delay});
  piece.move(piece, {.rotation = dice.between(-540, 540), .time = time, .delay = delay, .ease = ease::inSine});
  piece.move(
      piece,
      {.y = ground + piece.contentHeight(), .time = time, .delay = delay, .ease = ease::inQuad, .onComplete = [&piece] {
         piece.destroy();
       }});
}

}  // namespace

challengePage::challengePage(const Args& a) : group({.at = a.at}), wide(a.width), high(a.height), top(a.top) {
  for (auto* sound : {"explosion", "cracking"}) APP->audio->loadSound(sound);
  rebuild();
  hear<evtAchievementNewChallenge>([this] { rebuild(); });
  hear<evtAchievementTaskComplete>([this] {
    if (challengeicon && APP->achievements->isTrophyUnlocked()) rebuild();
  });
}

void challengePage::rebuild() {
  const auto old = std::exchange(terms, add<group>({}));
  if (old) {
    move(*old, {.alpha = 0, .time = B.invMoveTime, .onComplete = [old] { old->destroy(); }});
    move(*terms, {.alpha = 0, .time = B.invMoveTime, .from = true});
  }
  if (challengeicon) shatter(std::exchange(challengeicon, nullptr));
  const ChallengeRecord running = APP->achievements->getActiveChallenge();
  const BadgeTask* task = AchievementData::task(running.badge, running.taskId);
  if (running.expiry && task)
    showChallenge(*task);
  else
    showTrophy();
}

void challengePage::showChallenge(const BadgeTask& task) {
  if (!countdown) addCountdown();
  const double room = addTerms(task) - SPACING - top;
  const double width = std::min(room * dynamicbadge::resolution / dynamicbadge::fullHeight, wide - 2 * SPACING);
  challengeicon = add<dynamicbadge>({.badge = task.badge,
                                     .taskId = task.id,
                                     .width = width,
                                     .at = {.x = wide / 2, .y = top + room / 2, .index = 1, .id = "challengeBadge"}});
  whenTapped(*challengeicon, [this, badge = task.badge](touch& t) {
    if (!shown()) return;
    fingers::countOnce(t, B.BUTTON_DELAY_TIME);
    APP->dialogs->open<dialogBadgeInfo>({.badge = badge});
  });
}

double challengePage::addTerms(const BadgeTask& task) {
  double x = wide / 2 + rewardSize / 2, y = high - SPACING - rewardSize;
  const auto addAll = [&](const std::vector<RewardEntry>& rewards, bool bonus) {
    for (auto& r : rewards) {
      make<rewardicon>({.item = r.item,
                        .quantity = r.count(),
                        .challenge = bonus,
                        .at = {.parent = terms, .x = x, .y = y + rewardSize / 2}});
      x += rewardSize + SPACING / 2;
    }
  };
  addAll(task.rewards, false);
  addAll(task.challenge.rewards, true);

  y -= SPACING + stepHeight;
  addFitted(*terms,
            {.text = task.nextStep(),
             .font = face::Andes,
             .size = 24,
             .width = .8 * wide,
             .ink = badgeInks::dark,
             .at = {.x = wide / 2, .y = y + stepHeight / 2}},
            stepHeight);
  const auto title = terms->add<formattedText>({.text = "{" + task.title() + "}",
                                                .font = face::BangoPro,
                                                .fontSize = 34,
                                                .fontColor = {},
                                                .strokeColor = badgeInks::dark,
                                                .strokeWidth = 3.5});
  title->fitInto(wide - 2 * SPACING, 0);
  title->x = wide / 2, title->y = y - title->height() / 2;
  return y - title->height();
}

void challengePage::addCountdown() {
  countdown = add<group>({.at = {.x = wide / 4 + 3, .y = high - SPACING - rewardSize / 2}});
  countdown->add<image>({.file = badgeArt("bg_timer")});  // clear at its left end, so the digits stand further right
  group& digits = *countdown->add<group>({.at = {.x = 4, .scale = .44, .id = "countdown"}});
  showTimeLeft(digits);
  digits.every(250, [&digits] {
    if (digits.shown()) showTimeLeft(digits);
  });
}

void challengePage::showTrophy() {
  if (countdown) std::exchange(countdown, nullptr)->destroy();
  std::int64_t won = 0;
  for (auto& [badge, tasks] : AchievementData::badges())
    won = std::max(won, APP->achievements->getCompletionDateForBadge(badge));

  double y = high;
  for (const std::string& line : {shortDate(won), L("ACHIEVEMENT_PANEL_TROPHY")}) {
    const auto text = terms->add<formattedText>({.text = "{" + line + "}",
                                                 .font = face::AndesExtraBold,
                                                 .fontSize = 32,
                                                 .fontColor = badgeInks::yellow,
                                                 .strokeColor = badgeInks::dark,
                                                 .width = .9 * wide,
                                                 .align = alignment::centre});
    y -= SPACING + text->height();
    text->x = wide / 2, text->y = y + text->height() / 2;
  }
  const double room = std::floor(y - SPACING - top), size = std::min(room, wide - 2 * SPACING);
  const point middle{wide / 2, top + room / 2};
  addSpinner(*terms, "art/menus/referral/RewardSpinner.png", wide, middle)->toBack();
  terms->add<image>({.file = badgeArt(room <= 512 ? "icon_trophy_512" : "icon_trophy_1024"),
                     .width = size,
                     .height = size,
                     .at = {.x = middle.x, .y = middle.y, .id = "trophy"}});
}

void challengePage::shatter(const std::shared_ptr<dynamicbadge>& old) {
  old->touchable = false;
  old->toFront();
  const double size = old->xScale;
  int n = 0;
  for (const shard& s : shards) {
    const auto piece = add<group>({.at = {.x = old->x, .y = old->y + dynamicbadge::frameY * size, .scale = size}});
    const auto shell = piece->add<group>({.at = {.alpha = 0}});
    shell->add<image>({.file = badgeArt("bdg_frame_noprogress_256")});
    shell->setMask({.file = badgeArt("bdg_crack_mask_" + std::to_string(++n))});
    const auto crack = piece->add<sprite>({.file = badgeArt("bdg_crack"), .frame = n, .at = {.alpha = 0}});
    move(*crack, {.alpha = 1, .time = 100, .delay = s.order * crackTime});
    move(*shell, {.alpha = 1, .time = 66, .delay = burstTime});
    fall(*piece, s.push, high);
  }
  const auto sound = [this](const char* name) {
    if (shown()) playSound(name);
  };
  after(crackTime, [sound] { sound("cracking"); });
  after(burstTime, [sound, old] {
    sound("explosion");
    old->destroy();
  });
}
