#include "community/invitations/dialogreward.h"
#include "app/textbox.h"
#include "community/invitations/rewardmeter.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "items/rewardicon.h"
#include "stage/image.h"

dialogReward::dialogReward(const Args& a) : dialogBase({}) {
  const bool reached = isReached(a.tier);
  createBackground(args.background, 1.052631579);
  if (reached) createTitleText(L("REWARD_UNLOCKED_DIALOG_TITLE"));
  createButtons({"ok"});
  const auto signature =
      gui->add<formattedText>({.text = L("REWARD_UNLOCKED_DIALOG_SIGNATURE_TEXT"), .at = {.x = AS::w50, .y = bui->y}});
  const auto words = gui->add<formattedText>(
      {.text = rewardText(a.tier), .width = AS::w80, .align = alignment::centre, .at = {.x = AS::w50}});
  words->y = top + 120 + words->height() / 2;
  addPicture(a.tier, reached, words->boundsInParent().bottom, signature->boundsInParent().top);
}

void dialogReward::addPicture(const rewardTier& tier, bool paid, double from, double to) {
  const auto picture = gui->add<group>({});
  const double end = addCoinHeap(*picture, paid ? tier.pays() : tier.coins, 44, 3)->bounds().right;
  if (!paid && !tier.reward.empty()) {
    picture->add<label>({.text = "+", .font = face::AndesExtraBold, .size = 52, .at = {.x = end + 35}});
    picture->add<sprite>({.file = REWARD_ICON_SHEET,
                          .frame = rewardFrame(tier.reward),
                          .fine = true,
                          .at = {.x = end + 140, .scale = 1.3}});
    picture->add<image>({.file = "art/iap/storelockbtn.png", .at = {.x = end + 190, .y = 50, .scale = .6}});
  }
  AS::scaleTo(*picture, picture->height(), 1.5 * (to - from), 1);
  const point middle = picture->boundsInParent().centre();
  picture->x = AS::w50 - middle.x;
  picture->y = (from + to) / 2 - middle.y;
}
