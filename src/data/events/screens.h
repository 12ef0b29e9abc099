// The turning points of an egg's life, as the screens tell them.
#pragma once
#include <memory>
#include <string>

class modelEgg;
class modelHouse;

struct evtEggAdopted {
  std::shared_ptr<modelHouse> house;
  std::shared_ptr<modelEgg> egg;
  std::string eggToBuy;   // when only this type was on offer
  bool haunting = false;  // the offer was that of a running haunting
};

/// Posted once for each egg, just before its shell bursts.
struct evtEggHatched {
  std::shared_ptr<modelEgg> egg;
};

/// The egg has left its house for good, or its ghost was laid to rest.
struct evtEggDied {
  std::shared_ptr<modelEgg> egg;
};
