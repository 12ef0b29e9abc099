// One of a house's six baskets, and who sits in it: an egg, a ghost, or the phantom egg of a haunting.
#pragma once
#include "stage/node.h"

using namespace stage;

class modelEgg;
class modelHouse;
class tumbkinactor;
namespace stage {
class image;
}

class houseBasket : public group {
 public:
  struct Args {
    std::shared_ptr<modelHouse> house;
    int index = 1;
    place at;
  };
  explicit houseBasket(const Args& a);

  const int index;
  bool owns() const;
  /// It has been bought: the price tag fades away.
  void showOwned();

  enum class guests { nobody, egg, ghost, phantom };
  guests guest() const { return who; }
  const std::shared_ptr<modelEgg>& data() const { return egg; }  // also a ghost's

  void seatEgg(const std::shared_ptr<modelEgg>& e);
  /// Returns the ghost's picture.
  std::shared_ptr<node> seatGhost(const std::shared_ptr<modelEgg>& dead);
  void seatPhantom();
  void dismissPhantom();

  void update();

 private:
  std::string picture() const;
  void seat(tumbkinactor& figure);
  void showSleep();
  void hitz();

  const std::shared_ptr<modelHouse> house;
  guests who = guests::nobody;
  std::shared_ptr<modelEgg> egg;
  std::shared_ptr<image> img;
  std::shared_ptr<tumbkinactor> actor;
  timer snoring;
};
