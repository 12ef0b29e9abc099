// A piece of a shell that bursts: it takes the picture that is given to it along.
//   auto piece = makeFrom<parteggpiece>(particleArgs{.at = {.x = 480, .y = 300, .loose = true}}, shellPicture);
#pragma once
#include "ui/parts/parts.h"

class parteggpiece : public part2D {
 public:
  parteggpiece(const particleArgs& a, const std::shared_ptr<node>& img) : part2D(a) {
    img->x = img->y = 0;
    part2D::show(img);
  }
};
