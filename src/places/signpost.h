// The sign at the lower right of the neighbourhood: how many eggs live in the chosen house, and the moon over the
// haunted one. A tap leads into the house.
#pragma once
#include "framework/sprite.h"
#include "places/nhood/lot.h"
#include "places/tap.h"
#include "stage/image.h"

class signpost : public group {
 public:
  struct Args {
    nhoodLot lot;
    place at;
  };
  explicit signpost(const Args& a);
  /// Whether this place has a sign at all.
  static bool stands(const nhoodLot& lot);

 private:
  void addEggs(double x, double y);
  void addMoon();
  const nhoodLot lot;
  std::shared_ptr<image> bg;
  tap tapped;
};
