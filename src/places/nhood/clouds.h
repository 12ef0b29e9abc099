// The clouds that drift over the neighbourhood from right to left, five at most.
#pragma once
#include <optional>
#include "stage/image.h"

class nhoodClouds : public stage::group {
 public:
  struct Args {
    stage::place at;
  };
  explicit nhoodClouds(const Args& a);
  /// One frame.
  void update();

 private:
  void makeCloud(bool anywhere);
  struct cloud {
    std::shared_ptr<stage::image> picture;
    double speed = 0, half = 0;  // points a frame; half of its width
  };
  std::vector<cloud> clouds;
  std::optional<double> due;  // the next one, by the game clock
};
