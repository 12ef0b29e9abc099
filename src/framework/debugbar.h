// A line of white text on a black strip, in front of everything.
#pragma once
#include <deque>
#include "framework/sprite.h"

namespace stage {
class label;
}

/// The font of developers' screens; it is there before the game's own are.
const std::string& systemFont();

class qvDebugTextBar : public qvSpriteBase {
 public:
  struct Args {
    double width = 440, height = 35, fontsize = 20;
    std::string text;
    place at;  // of the strip's top left corner
  };
  explicit qvDebugTextBar(const Args& a);
  void setText(const std::string& text);
  /// How fast the frames come, and the memory in use. `idiff`: since the last frame, in milliseconds.
  void showFigures(double idiff);

 private:
  const double room;  // for the text
  std::deque<double> rates;
  std::shared_ptr<label> line;
};
