// What the title shows: a morning landscape into which an egg rises, the letters of the game's name fall, and the sun
// comes out.
#pragma once
#include <vector>
#include "framework/spring.h"
#include "stage/image.h"

class titleScene : public stage::group {
 public:
  struct Args {
    stage::place at;
  };
  explicit titleScene(const Args& a);
  /// Begins to read its large pictures in the background.
  static void expect();

  /// Where the sun's rays come from.
  void setSource(stage::point p);
  void begin();
  /// Makes room for a question.
  void putAway();
  /// One frame.
  void update();

 private:
  void fall();
  struct letter {
    std::shared_ptr<stage::sprite> picture;
    qvSpring spring;
    bool falls = false;
  };
  std::vector<letter> letters;
  std::shared_ptr<stage::image> sun, rays, egg;
  std::shared_ptr<stage::node> shadow;
  std::vector<stage::moveHandle> dawn;
};
