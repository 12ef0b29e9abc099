// The creature thinks of its secret: three bubbles rise one after the other, a folder appears in the largest and slides
// down behind the desk, where it stays.
#pragma once
#include "stage/image.h"

using namespace stage;

class thoughtBubbles : public group {
 public:
  struct Args {
    point foot;  // of the creature
    std::function<void()> onDone;
    place at;
  };
  explicit thoughtBubbles(Args a);

 private:
  std::shared_ptr<sprite> addBubble(const std::string& picture, int loops);
  void revealAfter(sprite& bubble, std::function<void()> reveal);
  void fileAway();

  const Args args;
  std::shared_ptr<sprite> small, medium, large;
  std::shared_ptr<image> secretSprite;
};
