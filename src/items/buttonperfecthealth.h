// The button that spends one of the player's perfect-health medicines on an egg, at once.
#pragma once
#include "framework/appsize.h"
#include "ui/button.h"

class modelEgg;
class qv2DLayer;
class tumbkinactor;

class ButtonPerfectHealth : public button {
 public:
  struct Args {
    std::string defaultFile = "art/menus/btn_PerfectMed.png";
    std::string label;  // at its lower right
    std::shared_ptr<modelEgg> egg;
    std::shared_ptr<tumbkinactor> actor;
    std::shared_ptr<qv2DLayer> gamelayer;
    place at{.x = AS::w50, .y = AS::h50};
  };
  explicit ButtonPerfectHealth(const Args& a);
};

/// Nothing happens when there is none in stock.
void perfectHealthTapped(modelEgg& egg, tumbkinactor& actor, const std::shared_ptr<qv2DLayer>& layer);
/// The cure and the creature's joy, without the cost.
void applyPerfectHealth(modelEgg& egg, tumbkinactor& actor, const std::shared_ptr<qv2DLayer>& layer);
