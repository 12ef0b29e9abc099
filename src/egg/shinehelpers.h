// The gloss of shiny egg types: a highlight that slides over the shell as the device tilts, and glints while it moves.
#pragma once
#include "stage/image.h"

class accel;
struct ShineSpec;

class gloss : public stage::group {
 public:
  gloss(const ShineSpec& spec, const stage::place& at);

  std::shared_ptr<stage::sprite> shine;
  std::vector<std::shared_ptr<stage::sprite>> sparkle;  // of a sparkly type
  const stage::point rest;
};

/// It belongs into the masked body group of a figure, whose origin is the top of the egg.
std::shared_ptr<gloss> shineInit(const ShineSpec& spec, const stage::place& at);
/// Once a frame. Many may follow one filter.
void shineUpdate(gloss& g, const accel& tilt);
