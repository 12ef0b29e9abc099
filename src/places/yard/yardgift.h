// What a creature has for the player: a heap of coins or an item that bobs above its head, and flies off once taken.
#pragma once
#include "stage/node.h"

struct critterGift;

class yardGift : public stage::group {
 public:
  struct Args {
    const critterGift& gift;
    stage::box giver;  // where the creature rests
    stage::place at;
  };
  explicit yardGift(const Args& a);

  /// An item that the game does not know can't be shown.
  static bool shows(const critterGift& gift);
  bool taken() const { return !bobbing.running(); }
  /// Drops to the ground, and leaves the screen: coins to their counter, an item to the other side.
  void flyOff();

 private:
  const bool coins;
  const double ground;
  stage::timer bobbing;
};
