// What lies behind the dream game: the sky and the turning world of the egg's strongest trait, clouds, and the meter of
// its energy. Its owner calls `update`.
#pragma once
#include "stage/node.h"

using namespace stage;

class meterBar;
class modelEgg;

class dreamScenery : public group {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    place at;
  };
  explicit dreamScenery(const Args& a);

  std::string eggPerson;  // whose world is shown

  void update();
  /// Changes sky and world when another trait has taken the lead.
  void followPersonality();

 private:
  void show(const std::string& person);
  void fit(const box& window);

  const std::shared_ptr<modelEgg> egg;
  std::shared_ptr<group> skies, worlds;
  std::shared_ptr<node> bg, spinning, clouds;
  std::shared_ptr<meterBar> meterenergy;
};
