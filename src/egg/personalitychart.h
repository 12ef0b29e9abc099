// An egg's six traits as a radar chart on a card. It only builds the picture, and tells of touches beside the card with
// `evtPersonalityChartScrimTouch`; the personality emblem brings it in and takes it away.
#pragma once
#include "stage/image.h"

class modelEgg;

inline constexpr const char* emblemSheet = "art/microgames/persons/emblems.png";
/// The frame of that sheet with the trait's full face.
int emblemFace(const std::string& trait);
double traitPoints(const modelEgg& egg, const std::string& trait);

class personalitychart : public stage::group {
 public:
  struct Args {
    const modelEgg& egg;
    std::string image = emblemSheet;
    bool slide = false;     // the card stands on its side, and the picture on its lower half
    std::string titleFont;  // else the game's text faces
    stage::place at;
  };
  explicit personalitychart(const Args& a);

  std::shared_ptr<stage::group> chartui;  // the card

  /// Clockwise from the top, about the hexagon's middle: athletic, cute, dark, nerdy, normal, pretty.
  static std::vector<stage::point> radarCorners(const modelEgg& egg);
};
