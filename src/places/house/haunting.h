// The haunted house's visitors: the phantom egg of a running haunting, and the ghosts of dead eggs, which can be
// brought back to life or laid to rest. They take the baskets that hold no egg.
#pragma once
#include "places/house/housebasket.h"

class haunting : public life {
 public:
  struct Args {
    std::shared_ptr<modelHouse> house;
    std::vector<std::shared_ptr<houseBasket>> baskets;
  };
  explicit haunting(const Args& a);

  std::shared_ptr<node> ghost;  // the nearest one, when they came

  /// The player has turned the phantom egg down.
  void decline();
  /// Asks what is to become of the ghost in this basket.
  void offerRevival(const houseBasket& b);

 private:
  bool runs() const;
  std::shared_ptr<houseBasket> freeBasket() const;
  void placePhantom();
  void placeGhosts();

  const Args args;
};
