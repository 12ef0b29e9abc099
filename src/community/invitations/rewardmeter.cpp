#include "community/invitations/rewardmeter.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "community/icons.h"
#include "community/invitations/referrals.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "items/rewardicon.h"
#include "stage/clock.h"
#include "stage/shape.h"
#include "ui/popups.h"
#include "ui/sounds.h"

namespace {

constexpr double OUTLINE_WIDTH = 12, MIN_FILL_OFFSET = 38, MARKER_OFFSET = 80, MARKER_WIDTH = 15, TEXT_Y_OFFSET = 20;
constexpr double FILL_SPEED = 125, SPINNER_ROTATION_SPEED = 90;  // in a second
constexpr double DIALOG_OPEN_DELAY = 300, SPINNER_DURATION = 1000, CASTLE_SPINNER_DURATION = 2900,
                 SPINNER_FADE_TIME = 200;
constexpr color MARKER_COLOR{.678f, .38f, .278f, .7f}, FILL_COLOR{.525f, .318f, .427f, .6f};

double& savedProgress() { return APP->session.user->rewardMeterPercentage; }
double progressOf(int invites) { return static_cast<double>(invites) / lastTierInvites(); }
bool passes(double progress, const rewardTier& tier) { return progress > progressOf(tier.invites) - .0001; }
bool isCastle(const rewardTier& tier) { return tier.reward == "tumbkin.enchantedcastle"; }

/// Along straight lines from mark to mark.
double lookUp(const std::vector<point>& marks, double value, double point::*known, double point::*wanted) {
  const auto to = std::find_if(marks.begin() + 1, marks.end() - 1, [&](point p) { return p.*known >= value; });
  const point a = *(to - 1), b = *to;
  return a.*wanted + (b.*wanted - a.*wanted) * (value - a.*known) / (b.*known - a.*known);
}

void drawPrize(group& into, const rewardTier& tier, bool locked) {
  const bool coins = tier.coins > 0 && !isCastle(tier);
  if (tier.reward.empty()) {
    into.add<image>({.file = locked ? referralArt("CoinLocked") : "art/coin.png", .at = {.x = 5}});
    return;
  }
  if (coins)
    into.add<image>({.file = locked ? referralArt("CoinBagLocked") : "art/iap/iconcoins.png",
                     .at = {.x = 5, .y = 15, .scale = .7}});
  into.add<sprite>({.file = locked ? referralArt("RewardsSpriteSheetLocked") : REWARD_ICON_SHEET,
                    .frame = rewardFrame(tier.reward),
                    .fine = isCastle(tier)});
}

}  // namespace

std::string referralArt(const std::string& name) { return "art/menus/referral/" + name + ".png"; }

bool isReached(const rewardTier& tier) { return tier.invites <= std::ssize(acceptedInvites()); }

std::string rewardText(const rewardTier& tier) {
  if (!isReached(tier))
    return fill(L(tier.invites == 1 ? "REWARD_SINGULAR_LOCKED_DIALOG_TEXT" : "REWARD_PLURAL_LOCKED_DIALOG_TEXT"),
                {N(tier.invites)});
  const std::string text = fill(L(B.REWARD_UNLOCKED_TEXT.at(std::to_string(tier.invites))), {N(tier.invites)});
  if (tier.reward.empty()) return text;
  return text + " " + fill(L("REWARD_ALT_DIALOG_TEXT"), {L(B.REWARD_ALTERNATE_NAMES.at(tier.reward))});
}

std::shared_ptr<group> addCoinHeap(group& to, int coins, double fontSize, double outline) {
  const auto heap = to.add<group>({});
  const box picture = heap->add<image>({.file = "art/menus/bank/b1.png"})->bounds();
  const auto sum = heap->add<formattedText>({.text = "{" + N(coins) + "}",
                                             .font = face::AndesExtraBold,
                                             .fontSize = fontSize,
                                             .strokeColor = {1, 1, 1},
                                             .strokeWidth = outline});
  sum->x = picture.width() / 4 + sum->width() / 2;
  sum->y = picture.bottom - sum->height() / 2;
  return heap;
}

RewardMeter::RewardMeter(const Args& a) : group(a) {
  const box wood = add<image>({.file = referralArt("RewardMeterWood")})->bounds();
  inner = {wood.left + OUTLINE_WIDTH, wood.top + OUTLINE_WIDTH, wood.right - OUTLINE_WIDTH,
           wood.bottom - OUTLINE_WIDTH};
  const auto trough = add<group>({});
  trough->setMask({.file = referralArt("RewardMeterMask")});
  spinners = add<group>({});

  marks = {{0, MIN_FILL_OFFSET}};
  const double pitch = (inner.width() - 2 * MARKER_OFFSET) / static_cast<double>(B.REWARD_TIERS.size() - 1);
  for (auto& tier : B.REWARD_TIERS) {
    const double length = MARKER_OFFSET + pitch * static_cast<double>(prizes.size()), atX = inner.left + length;
    marks.push_back({static_cast<double>(tier.invites), length});
    trough->add<rectangle>(
        {.width = MARKER_WIDTH, .height = inner.height(), .look = {.fill = MARKER_COLOR}, .at = {.x = atX}});
    addPrize(tier, atX);
  }
  filling = trough->add<group>({.at = {.x = inner.left}});
  filling->add<rectangle>(
      {.width = inner.width(), .height = inner.height(), .look = {.fill = FILL_COLOR}, .at = {.x = inner.right}});
  setProgress(savedProgress());
  if (!APP->session.lastNumAcceptedInvites) APP->session.lastNumAcceptedInvites = acceptedCount();
}

void RewardMeter::addPrize(const rewardTier& tier, double atX) {
  add<formattedText>({.text = "{" + N(tier.invites) + "}",
                      .font = face::AndesExtraBold,
                      .fontSize = 30,
                      .fontColor = {1, 1, .5f},
                      .strokeColor = communityInk,
                      .strokeWidth = 3,
                      .at = {.x = atX, .y = inner.bottom + OUTLINE_WIDTH / 2 + TEXT_Y_OFFSET}});
  const auto at = add<group>({.at = {.x = atX, .id = "tier" + std::to_string(prizes.size() + 1)}});
  const auto& p = prizes.emplace_back(prize{at, at->add<group>({}), at->add<group>({})});
  drawPrize(*p.reached, tier, false);
  drawPrize(*p.locked, tier, true);
  if (isCastle(tier)) at->setScale((inner.height() + OUTLINE_WIDTH) / at->height());
  at->onTouch([this, tier](touch&) {
    if (!telling() && !APP->loading()) openRewardDialog(tier);
    return false;
  });
}

double RewardMeter::inviteNumToPixel(double invites) const {
  if (invites >= marks.back().x) return inner.width() + OUTLINE_WIDTH;
  return lookUp(marks, invites, &point::x, &point::y);
}

double RewardMeter::pixelToInviteNum(double length) const {
  return lookUp(marks, std::min(length, marks.back().y), &point::y, &point::x);
}

void RewardMeter::setProgress(double progress) {
  filling->xScale = inviteNumToPixel(std::clamp(progress, 0., 1.) * lastTierInvites()) / inner.width();
  for (std::size_t i = 0; i < prizes.size(); ++i) {
    const bool reached = passes(progress, B.REWARD_TIERS[i]);
    prizes[i].reached->visible = reached;
    prizes[i].locked->visible = !reached;
  }
}

void RewardMeter::onTransitionInDone() {
  eachFrame([this] { update(); });
}

bool RewardMeter::isAnimating() const {
  return savedProgress() < std::min(1., progressOf(acceptedCount())) || spinners->count() > 0;
}

void RewardMeter::update() {
  const bool rises = savedProgress() < progressOf(acceptedCount());
  if (rises) advance();
  stillFor = rises || spinners->count() > 0 ? 0 : stillFor + frameTime;
  if (stillFor >= DIALOG_OPEN_DELAY && !telling() && !APP->loading()) tellNext();
}

void RewardMeter::advance() {
  if (!std::exchange(expandPlayed, true)) playSound("yeah1");
  const double before = savedProgress(), step = FILL_SPEED / framesPerSecond / (inner.width() - MIN_FILL_OFFSET);
  const double now = std::min(before + step, progressOf(acceptedCount()));
  std::vector<std::size_t> reached;
  for (std::size_t i = 0; i < prizes.size(); ++i)
    if (!passes(before, B.REWARD_TIERS[i]) && passes(now, B.REWARD_TIERS[i])) reached.push_back(i);
  savedProgress() = now;
  if (!reached.empty())
    book([&] {
      for (const auto tier : reached) unlockReward(tier);
    });
  for (const auto tier : reached) celebrate(tier);
  setProgress(now);
}

void RewardMeter::unlockReward(std::size_t index) {
  const rewardTier& tier = B.REWARD_TIERS[index];
  Log::debug("Referral system is unlocking {}", tier.reward.empty() ? N(tier.coins) + " coins" : tier.reward);
  APP->session.user->adjustCoins(tier.pays(), true);
  APP->session.unlockedRewards.push_back(index);
}

void RewardMeter::celebrate(std::size_t tier) {
  const bool castle = isCastle(B.REWARD_TIERS[tier]);
  const double stays = castle ? CASTLE_SPINNER_DURATION : SPINNER_DURATION, lasts = stays + SPINNER_FADE_TIME;
  playSound(castle ? "harpin" : "coinpickup");
  const auto light = spinners->add<image>(
      {.file = referralArt("RewardSpinner"), .at = {.x = prizes[tier].at->x, .scale = .5, .alpha = 0}});
  move(*light, {.alpha = 1, .time = SPINNER_FADE_TIME});
  move(*light, {.rotation = SPINNER_ROTATION_SPEED * lasts / 1000, .time = lasts});
  move(*light, {.alpha = 0, .time = SPINNER_FADE_TIME, .delay = stays, .onComplete = [light] { light->destroy(); }});
}

bool RewardMeter::telling() const {
  const auto open = rewardDialog.lock();
  return open && !open->destroyed();
}

void RewardMeter::tellNext() {
  if (auto& queue = APP->session.unlockedRewards; !queue.empty()) {
    openRewardDialog(B.REWARD_TIERS.at(queue.front()));
    queue.erase(queue.begin());
    return;
  }
  const int count = acceptedCount(), untold = count - *std::exchange(APP->session.lastNumAcceptedInvites, count);
  if (untold > 0) openRewardDialog({.coins = untold * B.REFERRAL_INVITEE_REWARD});
}

void RewardMeter::openRewardDialog(const rewardTier& tier) {
  const bool reached = isReached(tier), two = !reached && !tier.reward.empty();
  popupArgs says{.title = L("REWARD_UNLOCKED_DIALOG_TITLE"),
                 .body = rewardText(tier),
                 .signature = reached ? L("REWARD_UNLOCKED_DIALOG_SIGNATURE_TEXT") : "",
                 .rewards = {{"coins", reached ? tier.pays() : tier.coins}}};
  if (two) says.rewards.push_back({tier.reward});
  playSound("signup");
  rewardDialog = openPopup(two ? popups::TwoReward() : popups::OneReward(), says);
}
