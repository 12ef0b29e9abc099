// The room for washing. The creature leaves its clothes at the door.
#include "app/app.h"
#include "app/audio.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "ui/parts/partbubbles.h"

namespace {

/// From 0 up; 1 is as clean as it should be.
double cleanliness(const modelEgg& egg) {
  const double base = egg.spec(eggstat::clean).base;
  if (egg.eggtype == "sparkler" || base <= 0) return 1;
  double sum = 0;
  for (int zone = 1; zone <= 4; ++zone) sum += egg.stat(cleanZone(zone));
  return sum / (4 * base);
}

class svBathroom : public roomBase {
 public:
  explicit svBathroom(vGame& h) : roomBase(h) {
    furnish({"hygene", "medicine"});
    for (const char* pop : {"pop1", "pop2", "pop3"}) APP->audio->loadSound(pop);
    APP->AT("svbathroom");
    actor->hideProps();
    bubbleCleanliness = [this] { return cleanliness(*egg); };
  }

 protected:
  void onDestroy() override {
    bubbleCleanliness = {};
    host.settleParticles();
    roomBase::onDestroy();
    actor->showProps();
  }
};

const roomEntry bathroomEntry("bathroom", makeRoom<svBathroom>);

}  // namespace
