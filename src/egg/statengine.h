// The stat engine, `APP->eggtimer`: keeps the needs of the eggs running that a screen shows, and makes up for the time
// in which nobody saw them. All that it knows of an egg stands in the egg's record.
#pragma once
#include "data/eggkeeper.h"
#include "egg/watchedegg.h"
#include "stage/life.h"

/// Post one of these to have the egg with this id hatch, or be ready to. The engine must hold it.
struct forcehatch {
  std::string id;
};
struct makehatchable {
  std::string id;
};

class statengine : public stage::life, public eggKeeper {
 public:
  statengine();

  void start();
  void stop();  // nothing in the game calls it

  void add(const std::shared_ptr<modelEgg>& egg) override;
  void remove(const modelEgg& egg, bool noSave = false) override;
  void removeAll();
  bool has(const modelEgg& egg) const { return get(egg) != nullptr; }
  std::shared_ptr<WatchedEgg> get(const modelEgg& egg) const;
  const std::vector<std::shared_ptr<WatchedEgg>>& eggs() const { return held; }

  std::optional<double> getStat(const modelEgg& egg, eggstat stat) const override;
  void setPoints(const modelEgg& egg, eggstat stat, double value) override;
  void adjustPoints(const modelEgg& egg, eggstat stat, double delta, bool clampAtZero = false) override;
  void dropPoints(const modelEgg& egg, eggstat stat) override;

  /// Opens the hatching ceremony of an egg; a higher floor sets it.
  std::function<void(const std::shared_ptr<modelEgg>& egg)> hatch;

 protected:
  void onDestroy() override;

 private:
  void followClock();
  void frame();
  void settle();
  void loopUpdate(WatchedEgg& egg);
  void reward(WatchedEgg& egg, int coins);
  std::shared_ptr<WatchedEgg> find(const std::string& id) const;

  std::vector<std::shared_ptr<WatchedEgg>> held;  // in the order in which they came
  stage::timer running;
  double lastLook;  // at the wall clock
};
