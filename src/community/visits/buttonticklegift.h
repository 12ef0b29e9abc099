// The gift that tickling earns on the care screen: now and then a ticket at home, and from each egg that the player
// visits one box with coins and mostly an item. It jumps out of the middle of the screen and opens when it is touched.
#pragma once
#include "app/wyndholm.h"
#include "framework/touchbutton.h"

class modelEgg;
class modelHouse;
class tumbkinactor;

struct tickleGift {
  int coins = 0;
  std::string item = "ticket";  // or "none", or an item's id
  std::string giftBoxType;      // the paper of the box
};
tickleGift drawVisitingGift();

class ButtonTickleGift : public qvButtonBase {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    std::shared_ptr<modelHouse> house;
    std::shared_ptr<tumbkinactor> actor;
    std::function<bool()> playing;  // a tickling game runs
    double xDest = 0;
    std::shared_ptr<group> parent;
  };
  explicit ButtonTickleGift(const Args& a);
  void update() override;

  tickleGiftState giftState = kTickleGiftStateNotGifted;

 protected:
  bool onClick(touch& t) override;

 private:
  int* stateInVisit() const;
  void setState(tickleGiftState to);
  void beginGame();
  void count(double mood);
  void fly(double share);
  void openBox();
  void openTicket();
  void floatText();

  const Args args;
  const bool visiting;
  const tickleGift gift;
  std::shared_ptr<sprite> ticket;
  double tickleValue = 0;
  bool tickleactive = false, giftNow = false;  // a game runs; it may earn the gift
};
