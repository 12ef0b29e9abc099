#include "egg/behaviors.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/modelegg.h"
#include "egg/needface.h"
#include "egg/statuspriority.h"
#include "egg/tumbkinactor.h"
#include "framework/log.h"
#include "stage/clock.h"

namespace {

using range = std::array<int, 2>;  // whole numbers, both ends included

struct action {
  std::vector<std::string> expression;
  std::vector<range> expressionHold, position, positionHold;
  template <class F>
  void fields(F& f) {
    f("expression", expression);
    f("expressionHold", expressionHold);
    f("position", position);
    f("positionHold", positionHold);
  }
};

struct choices {
  std::vector<std::string> behavior;
  std::vector<int> chance;
  template <class F>
  void fields(F& f) {
    f("behavior", behavior);
    f("chance", chance);
  }
};

struct behaviorTables {
  std::map<std::string, action> actions;
  std::map<std::string, std::vector<std::string>> behaviors;
  std::map<std::string, choices> mood, food, energy;  // by tier
  template <class F>
  void fields(F& f) {
    f("actions", actions);
    f("behaviors", behaviors);
    f("mood", mood);
    f("food", food);
    f("energy", energy);
  }
};

const behaviorTables& tables() {
  static const auto all = readData<behaviorTables>("data/behaviors.json");
  return all;
}

/// The actions of a behaviour in a row. A hold belongs to what stands at its place, whichever action it came from.
struct performance {
  std::vector<std::string> moods;
  std::vector<double> moodHolds, poses, poseHolds;
};

void draw(const std::vector<range>& ranges, std::vector<double>& into) {
  for (auto [low, high] : ranges) into.push_back(static_cast<double>(stage::random().whole(low, high)));
}

performance rehearse(const std::string& behavior) {
  performance p;
  for (auto& name : tables().behaviors.at(behavior)) {
    const action& a = tables().actions.at(name);
    p.moods.insert(p.moods.end(), a.expression.begin(), a.expression.end());
    draw(a.expressionHold, p.moodHolds);
    draw(a.position, p.poses);
    draw(a.positionHold, p.poseHolds);
  }
  return p;
}

/// Hands the steps to `set`, each with the wait before it, and then the state of rest. Answers how long it all takes.
template <class T, class F>
double queue(const std::vector<T>& steps, const std::vector<double>& holds, const T& rest, double wait, F set) {
  double total = wait;
  for (std::size_t i = 0; i < steps.size(); ++i) {
    set(steps[i], wait);
    total += wait = holds.at(i);
  }
  set(rest, wait);
  return total;
}

}  // namespace

std::string chooseBehavior(const modelEgg& egg, int percent) {
  const eggstat meter = prioritizedMeter(egg);
  const auto& tiers = meter == eggstat::food ? tables().food : meter == eggstat::mood ? tables().mood : tables().energy;
  const auto tier = tiers.find(tierOf(meterOf(egg.bodydata(), meter), egg.at(meter).value));
  if (tier == tiers.end()) return {};
  for (std::size_t i = 0; i < tier->second.behavior.size(); ++i)
    if ((percent -= tier->second.chance.at(i)) <= 0) return tier->second.behavior[i];
  return {};
}

double preBlink(int least, int most, tumbkinactor& actor) {
  const double time = 300. * static_cast<double>(stage::random().whole(least, most));
  for (double at = 0; at < time; at += 300) {
    actor.idleTimers.push_back(actor.after(at, [&actor] { actor.eyes->gotoState(eyestate::closed); }));
    actor.idleTimers.push_back(actor.after(at + 100, [&actor] { actor.eyes->gotoState(eyestate::open); }));
  }
  return time;
}

void showBehavior(tumbkinactor& actor, std::function<void()> onEnd) {
  if (actor.idleBehavior || !actor.model) return;
  const std::string name = chooseBehavior(*actor.model, static_cast<int>(stage::random().whole(1, 100)));
  if (name.empty()) return;
  Log::debug("This behavior is {}", name);
  actor.idleBehavior = true;
  actor.engine.clear();
  actor.pengine.clear();
  actor.idleTimers.clear();
  Log::debug("Idle Behavior has started at {}", APP->gtime);

  const double blink = preBlink(B.BLINK_NUM_MIN, B.BLINK_NUM_MAX, actor);
  const performance p = rehearse(name);
  const double moodTime = queue(p.moods, p.moodHolds, std::string("default"), blink, [&](auto& mood, double wait) {
    Log::debug("Mood {} after {}", mood, wait);
    actor.setMood(mood, wait);
  });
  const double poseTime = queue(p.poses, p.poseHolds, 0., blink, [&](double pose, double wait) {
    Log::debug("Pose {} after {}", pose, wait);
    actor.setPose(pose, wait);
  });
  const double time = blink + std::max(moodTime, poseTime) + B.IDLE_BEHAVIOR_COOL_DOWN;
  actor.idleTimers.push_back(actor.after(time, [&actor, onEnd = std::move(onEnd)] {
    if (!std::exchange(actor.idleBehavior, false)) return;
    Log::debug("Idle Behavior has finished at {}", APP->gtime);
    if (onEnd) onEnd();
  }));
}
