// What the player does in a visit, all by the finger. The models are only read, to decide.
#pragma once
#include <memory>
#include "habits.h"
#include "senses.h"

class diary;
class modelEgg;
class modelHouse;
struct ItemDef;

/// As they stand on the neighbourhood's wheel.
enum lot { castle = 1, cottage, haunted, station };
std::shared_ptr<modelHouse> houseAt(lot where);
/// With the purse.
std::int64_t coinsAt(const modelHouse& house);

class errands {
 public:
  errands(const habit& h, const visit& v, diary& d, std::uint64_t seed) : habits(h), now(v), book(d), luck(seed) {}

  /// From whatever the game shows, until the player stands in the neighbourhood again.
  void run();

 private:
  // errands.cpp: the round through the houses
  void passTitle();
  void learn();
  void toStreet(lot where);
  void enter(lot where, const std::string& view);
  void tapBasket(lot where, int basket);
  void keepHouse(lot where);
  void lookIn(lot where, const std::shared_ptr<modelEgg>& egg);
  void mourn();
  void hatch();
  void meetGhosts();
  void fillBaskets(lot where);
  std::string wantedEgg(lot where, int freeBaskets);
  void adopt(lot where, int basket, const std::string& type);
  void collectGifts(lot where);
  void collectBadges();

  // caring.cpp: on the care screen
  void care(modelEgg& egg);
  void toRoom(const std::string& room);
  bool pickUp(const ItemDef& item, const std::string& tab);
  void heal(modelEgg& egg);
  void feed(modelEgg& egg);
  void wash(modelEgg& egg);
  void tickle(const std::function<bool()>& enough);
  void read();
  void dress();
  void rockToSleep(modelEgg& egg);

  // pastimes.cpp: minigames and the train
  void playSomething();
  void pattyEgg();
  void razizuvizav();
  void eggBalance();
  void dream();
  void travel();
  void signUp();
  void payVisit();
  void knockAtDoors();

  template <class T>
  const T& anyOf(const std::vector<T>& all) {
    return all.at(static_cast<std::size_t>(luck.whole(0, std::ssize(all) - 1)));
  }

  const habit& habits;
  const visit now;
  diary& book;
  stage::dice luck;
  bool wantsToPlay = false, wantsToShop = false;
};
