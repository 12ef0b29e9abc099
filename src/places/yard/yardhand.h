// Carries a creature under the finger and puts it down: on a slot, on another creature, into the release box, or back.
// The records change at the drop; flights only show it.
#pragma once
#include "places/yard/yardscene.h"

class releaseBox;

class yardHand : public life {
 public:
  struct Args {
    std::shared_ptr<modelHouse> house;
    std::shared_ptr<yardScene> scene;
  };
  explicit yardHand(const Args& a) : house(a.house), scene(a.scene) {}

  std::shared_ptr<releaseBox> box;  // while a release is pending

  const std::shared_ptr<yardCritter>& selected() const { return held; }
  /// Where the finger that carries the creature is on screen.
  point finger() const { return at; }

  void pickUp(const std::shared_ptr<yardCritter>& c, point where);
  void follow(point where);
  /// While the yard slides, the creature is kept until it has arrived.
  void letGo() { open = true; }
  /// The yard has changed under the carried creature.
  void arrived() const;
  void update();

 private:
  /// The record that says where a figure stands: its own, or the newcomer's stand-in.
  std::shared_ptr<CritterRecord> seatOf(const yardCritter& c) const;
  std::shared_ptr<yardCritter> figureOn(int slot) const;
  bool fromBox() const;
  bool overBox() const;
  void carry();
  void showTarget();

  void stopDrag();
  void dropOn(int slot);
  void dropNowhere();
  void swapWithBox(const std::shared_ptr<yardCritter>& other, point offset);
  point settleOn(int slot);

  void flyHome(yardCritter& c);
  void flyToBox(yardCritter& c);
  void flyAway(yardCritter& c, std::function<void()> then = {});
  void fly(yardCritter& c, point to, double scale, std::function<void()> then);

  const std::shared_ptr<modelHouse> house;
  const std::shared_ptr<yardScene> scene;
  std::shared_ptr<yardCritter> held;
  point at;
  bool open = false;
  moveHandle rising;
};
