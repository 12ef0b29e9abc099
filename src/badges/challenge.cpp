// The tracker's timed challenge: one of the active tasks pays more when it is finished in time.
#include "app/mathx.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "badges/badgerules.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "stage/notices.h"

using namespace stage;

namespace {

std::string dateAndTime(std::int64_t when) { return clock::format("%Y/%m/%d %H:%M:%S", when); }

void logChallenge(const char* what, const BadgeTask& task, std::int64_t expiry) {
  Log::debug("{} CHALLENGE : {}", what, task.title());
  Log::debug("  Expires on {}", dateAndTime(expiry));
}

void remind(std::int64_t when, const std::string& alert, const char* name) {
  if (when <= clock::wall()) return;
  notices::schedule(double(when - clock::wall()), {.alert = alert, .badge = 1});
  Log::debug("{} notification scheduled : {}", name, dateAndTime(when));
}

/// No challenge has more time left than its task gives: the clock may have been set back.
void limitExpiry(const ChallengeRecord& running) {
  const BadgeTask* task = AchievementData::task(running.badge, running.taskId);
  if (!task || !running.expiry) return;
  const std::int64_t latest = clock::wall() + task->challenge.time;
  if (*running.expiry > latest) badgeCounter::user().challenge["expiry"] = latest;
}

}  // namespace

ChallengeRecord addonAchievementTracker::getActiveChallenge() const {
  ChallengeRecord challenge;
  json tree = badgeCounter::user().challenge;
  recordReader::read(tree, challenge);
  return challenge;
}

bool addonAchievementTracker::isChallenge(const BadgeTask& task) const {
  const ChallengeRecord running = getActiveChallenge();
  return running.expiry && running.badge == task.badge && running.taskId == task.id;
}

/// A window that runs over New Year is open from its first day to the end of that year.
bool addonAchievementTracker::isChallengeEnabledForTask(const BadgeTask& task) {
  const auto order = [](dayOfYear d) { return d.month * 100 + d.day; };
  const std::tm now = clock::local(clock::wall());
  const int today = order({now.tm_mon + 1, now.tm_mday});
  const int first = order(task.challenge.earlyDate), last = order(task.challenge.lateDate);
  return first <= today && (today <= last || last < first);
}

bool addonAchievementTracker::challengeViewed() const {
  return badgeCounter::user().more.value("challengeViewed", json()) == true;
}
void addonAchievementTracker::setChallengeViewed(bool viewed) { badgeCounter::user().more["challengeViewed"] = viewed; }

void addonAchievementTracker::selectChallenge() {
  challengetimer.cancel();
  std::vector<const BadgeTask*> eligible, fallback;
  for (auto& [badge, tasks] : AchievementData::badges())
    if (const BadgeTask* task = getActiveTaskForBadge(badge)) {
      const bool fits = !isChallenge(*task) && task->challenge.time > 0 && isChallengeEnabledForTask(*task);
      (fits ? eligible : fallback).push_back(task);
    }
  const auto& choice = eligible.empty() ? fallback : eligible;
  if (choice.empty()) {
    badgeCounter::user().challenge.erase("expiry");
    return;
  }

  const BadgeTask& task = *math::choose(choice, dice);
  ChallengeRecord challenge{task.badge, task.id, clock::wall() + task.challenge.time};
  badgeCounter::user().challenge = recordWriter::write(challenge);
  setChallengeViewed(false);
  watchChallenge();
  post(evtAchievementNewChallenge{challenge});
  logChallenge("NEW", task, *challenge.expiry);
}

void addonAchievementTracker::setupChallengeTimers() {
  limitExpiry(getActiveChallenge());
  const ChallengeRecord running = getActiveChallenge();
  const BadgeTask* task = getActiveTaskForBadge(running.badge);
  if (!task || !isChallenge(*task) || *running.expiry <= clock::wall()) return selectChallenge();
  watchChallenge();
  logChallenge("RESUMING", *task, *running.expiry);
}

/// By the player's clock, which may jump: a computer sleeps without suspending the game.
void addonAchievementTracker::watchChallenge() {
  const auto secondsLeft = [this] { return getActiveChallenge().expiry.value_or(0) - clock::wall(); };
  challengetimer.cancel();
  challengetimer = every(1000, [this, secondsLeft, before = std::make_shared<std::int64_t>(secondsLeft())] {
    limitExpiry(getActiveChallenge());
    const std::int64_t left = secondsLeft();
    if (left <= 0) return selectChallenge();
    const int warning = B.CHALLENGE_EXPIRY_WARNING_TIME;
    if (std::exchange(*before, left) <= warning || left > warning) return;
    const ChallengeRecord running = getActiveChallenge();
    if (const BadgeTask* task = AchievementData::task(running.badge, running.taskId))
      Log::debug("CHALLENGE WARNING : {} seconds left to complete {}", warning, task->title());
    post(evtAchievementChallengeWarning{running});
  });
}

void addonAchievementTracker::scheduleNotifications() const {
  const auto expiry = getActiveChallenge().expiry;
  if (!expiry) return;
  const int warning = B.CHALLENGE_EXPIRY_WARNING_TIME;
  remind(*expiry, L("CHALLENGE_NOTIFICATION_EXPIRY"), "New challenge");
  remind(*expiry - warning, fill(L("CHALLENGE_NOTIFICATION_WARNING"), {std::to_string(warning / 60)}),
         "Challenge expiration warning");
}
