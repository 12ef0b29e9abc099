// What a filthy egg gives off: fleas that jump from it in waves, and plumes of stink that rise above it.
#pragma once
#include "stage/image.h"

class filth : public stage::life {
 public:
  filth(std::shared_ptr<stage::group> fleaui, std::shared_ptr<stage::group> stinkui);

  /// One frame. `strength` runs from 0 to 1, and is none for an egg that is not filthy; `angle` is the body's lean.
  void update(std::optional<double> strength, double angle);

 private:
  struct flea {
    std::shared_ptr<stage::image> picture;
    double tInit = 0, sign = 1;
  };
  struct plumeWave {
    std::vector<std::shared_ptr<stage::image>> plumes;
    double tInit = 0;
  };
  void startFleaWave();
  void addFlea();
  void updateFleas();
  void updatePlumes(plumeWave& wave, double start, double strength, double angle);
  void clear();

  const std::shared_ptr<stage::group> fleaui, stinkui;
  double fleaTime;  // when the last wave began
  std::vector<flea> fleas;
  std::array<plumeWave, 2> stink;
};
