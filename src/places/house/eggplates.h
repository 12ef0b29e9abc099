// What the house tells of the egg in front: its name on a ribbon, and for the player's own egg its health, the time
// until it hatches and the button that cuts that short.
#pragma once
#include "stage/node.h"

class meterHatch;
class meterHP;
class modelEgg;

class eggPlates : public stage::group {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    stage::place at;
  };
  explicit eggPlates(const Args& a);

  void update();
  /// Slides and fades away, and ends.
  void leave();

 private:
  void addRibbon();
  void addMeters();

  const std::shared_ptr<modelEgg> egg;
  std::shared_ptr<group> title, meters;
  std::shared_ptr<meterHatch> hatchmeter;
  std::shared_ptr<meterHP> hpmeter;
  std::shared_ptr<node> instahatch;
};
