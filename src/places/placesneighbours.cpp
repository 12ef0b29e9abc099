#include "places/placesneighbours.h"

placesNeighbours& placesneighbours() {
  static placesNeighbours all;
  return all;
}
