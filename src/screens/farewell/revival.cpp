#include "screens/farewell/revival.h"
#include "data/modelegg.h"

fate fateOf(const modelEgg& egg, int lifePotions) {
  if (egg.eggtype == "spring") return fate::freeRevival;
  const bool haunted = egg.house_id.find("haunted") != std::string::npos;
  return !haunted && lifePotions > 0 ? fate::potionRevival : fate::death;
}

void restoreLife(modelEgg& egg) {
  egg.status = eggstate::idle;
  egg.hp = egg.bodydata().maxhp;
  for (int i = 0; i < bandedStats; ++i) {
    const auto stat = static_cast<eggstat>(i);
    egg.at(stat) = {egg.spec(stat).base};
  }
  egg.countFromNow();
}
