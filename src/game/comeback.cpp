// The rewards for coming back after days away: three, each paid once in a player's life. Whoever leaves is promised the
// first one that is still unpaid, and gets it on coming back later than its time.
#include <fmt/format.h>
#include "app/settings.h"
#include "app/store.h"
#include "app/tuning.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "game/workings.h"
#include "stage/clock.h"
#include "stage/notices.h"

namespace {

/// What the session store holds for a reward, besides the time from which a promised one is due.
constexpr int unpromised = 0, paid = -1;

struct comeBackReward {
  int number, coins, duration;
  std::string key() const { return "comeBack" + std::to_string(number); }
  double state() const { return getLSItem<double>(key(), unpromised); }
  bool promised() const { return state() > 0; }
  std::string words(const std::string& where) const {
    return fill(L("notifComeBack" + std::to_string(number) + where), {N(coins)});
  }
};

std::array<comeBackReward, 3> rewards() {
  return {{{1, B.notifComeBack1Reward, B.notifComeBack1Duration},
           {2, B.notifComeBack2Reward, B.notifComeBack2Duration},
           {3, B.notifComeBack3Reward, B.notifComeBack3Duration}}};
}

}  // namespace

bool Application::checkForComeBackAward() {
  session.timeAway = clock::wallExact() - manager->lastupdatetime;
  const json tutorial = session.user ? session.user->sess("tutAll") : json("notdone");
  if (!tutorial.is_null() && tutorial != "done") return false;

  const auto all = rewards();
  const auto due = std::find_if(all.rbegin(), all.rend(),
                                [](auto& r) { return r.promised() && r.state() < static_cast<double>(wallTime()); });
  if (due == all.rend()) return false;
  awardDialog({.title = L("notifComBackTitle"),
               .text = due->words("GameMessage"),
               .reward = due->coins,
               .lsitem = due->key(),
               .lsvalue = paid});
  return true;
}

void Application::scheduleComeBackNotifications() {
  const auto all = rewards();
  for (auto& r : all)
    if (r.promised()) setLSItem(r.key(), unpromised);
  if (!remindersOn()) return;
  if (!session.user->playedThrough()) return Log::debug("Tutorial is active, skipping come-back notifications");

  const auto next = std::find_if(all.begin(), all.end(), [](auto& r) { return r.state() != paid; });
  if (next == all.end()) return;
  const auto due = clock::wall() + next->duration;
  notices::schedule(next->duration,
                    {.alert = next->words("LocalMessage"), .badge = 1, .custom = {{"comeback", next->number}}});
  setLSItem(next->key(), due);
  Log::debug("Come back {} notification scheduled for {}", next->number, clock::format("%Y/%m/%d %H:%M", due));
}
