// The pointing hand with which a lesson shows a motion. It takes no touches; without a parent it stands in front of
// all that is on the stage.
#pragma once
#include "framework/appsize.h"
#include "framework/sprite.h"

class finger : public qvSpriteBase {
 public:
  struct Args {
    bool autod = true;  // the hand goes when its motion stops
    bool flipped = false;
    place at;
  };
  explicit finger(const Args& a);

  /// From the hand's middle to the tip of its finger.
  static constexpr point tip{-48, -70};

  struct circling {
    point centre{AS::w50, AS::h50};
    double radius = 250, start = 0;  // degrees, clockwise from the right
    double time = 1000;              // of one lap, on the game clock
    int loop = 0;                    // laps after the first; -1 = without end
    bool flipped = false;
    std::function<void()> fn;  // called a moment after it has stopped
  };
  void circle(circling c);

  struct travelling {
    point from{AS::w50, AS::h50}, to{AS::w50, AS::h50};
    double time = 1000, delay = 0;
    std::optional<double> hold;  // ms between arriving and stopping
    bool flipped = false;
    std::function<void()> fn;
  };
  void travel(travelling t);

  void flip();
  void stop();

  const std::shared_ptr<node> hand;

 private:
  void begin(bool flipped, std::function<void()> then);
  void put(point p) { hand->x = p.x, hand->y = p.y; }

  const bool autod;
  std::function<void()> fn;
  timer ticking;
  moveHandle moving;
};
