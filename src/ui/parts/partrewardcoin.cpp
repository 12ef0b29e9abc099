#include "ui/parts/pickup.h"

namespace {

struct partrewardcoin : pickup {
  explicit partrewardcoin(const particleArgs& a) : pickup(a, "art/coin.png") {}
};
const particleEntry partrewardcoinEntry("partrewardcoin", makeParticle<partrewardcoin>);

}  // namespace
