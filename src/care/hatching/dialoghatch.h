// The hatching ceremony: the cracked shell bursts, the creature grows out of it in a shower of coins, and an arrow
// leads to the backyard. Only there does the egg become a creature in the saves; whoever leaves before finds the egg
// again, ready to hatch.
#pragma once
#include <optional>
#include "ui/dialog.h"

class Critter;
class modelEgg;
class modelHouse;
class qvParticleBase;
class tumbkinactor;

class dialogHatch : public dialogBase {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;      // else the session's
    bool fromHouse = false;             // the egg fades in first
    std::shared_ptr<modelHouse> house;  // else the session's
  };
  /// Throws std::runtime_error for an egg from which no known creature hatches.
  explicit dialogHatch(const Args& a);

  void update() override;
  bool opensSilently() const override { return true; }
  /// Lets one rise from there, else from anywhere below the window; it bursts into confetti.
  void balloon(std::optional<point> from = {});
  /// One piece or a burst of ten; without a place, anywhere.
  void confetti(std::optional<point> at = {}, bool burst = false);

 private:
  void writeTexts();
  void showEgg(bool fadesIn);
  void announce();
  void explode();
  void throwShell(point centre);
  void explodeSmoke(point at, int count, int spread);
  void showCritter();
  void offerArrow();
  void rewardCoin(int count);
  void onCoinDone(qvParticleBase& coin);
  void spark();
  void leave();

  const std::shared_ptr<modelEgg> egg;
  const std::shared_ptr<modelHouse> house;
  const std::shared_ptr<Critter> critter;
  std::shared_ptr<node> spin, line, title2;
  std::shared_ptr<qv2DLayer> gamelayer;
  std::shared_ptr<group> tui;
  std::shared_ptr<tumbkinactor> actor;  // until the burst
  std::vector<std::shared_ptr<void>> pictures;
};

/// Gives a particle to the layer, flying away from `centre`; to the right when it stands just there.
void pushAway(qv2DLayer& layer, const std::shared_ptr<qvParticleBase>& particle, point centre, double speed);
/// A place a little beside and above this one.
point closeTo(point at);
