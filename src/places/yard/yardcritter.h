// A creature in the backyard: it floats around its place, flies to another one, and shows its gift.
#pragma once
#include "egg/critter.h"

class yardGift;

class yardCritter : public Critter {
 public:
  explicit yardCritter(const Args& a);

  enum class states { standing, held, flying, boxed };
  using enum states;
  states state() const { return now; }
  point rest;                    // around which it floats
  std::weak_ptr<yardGift> gift;  // also while that flies away

  /// Its size at scale 1.
  point size() const;
  std::string title() const;

  void standAt(point at);
  /// Stands where it is, and floats on from there.
  void settle();
  void lift();
  /// Sits still, and small.
  void sitAt(point at, double scale);

  struct flight {
    point to;
    double scale = 1, time = 0;
    easing ease;
    std::function<void()> onComplete;
  };
  void fly(const flight& f);

  void update() override;

 private:
  void become(states s, double scale);
  double floated() const;

  states now = standing;
  double rd = 0, wd = 0;  // so that no two float alike
};
