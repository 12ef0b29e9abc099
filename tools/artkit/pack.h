// Lays rectangles close together. It knows nothing of pictures, so sheets of any kind can use it.
#pragma once
#include <vector>
#include "frames.h"

namespace artkit {

struct Parcel {
  int width = 0, height = 0;
  int x = -1, y = -1;  ///< x below 0: pack() finds the place
};

struct Sheet {
  int width = 0, height = 0;
};

/// Gives every parcel its place, `space` points from its neighbours and from the edge; fixed ones stay.
Sheet pack(std::vector<Parcel>& parcels, int space);

}  // namespace artkit
