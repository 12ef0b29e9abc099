// A vertical list that follows the finger and runs on after it. It stands by its upper left corner; rows go into `sui`,
// and the owner calls `update` on every frame. Short touches stay taps: only after 20 points it takes the finger and
// posts `moving` on its group.
#pragma once
#include "framework/dragarea.h"

class iconscroller : public qvSpriteBase {
 public:
  struct Args {
    double width = 0, height = 0;
    double toppad = 10, bottompad = 80;
    double damp = .85;                      // what is left of the speed after each frame
    std::string maskfile;                   // of 256 x 256, stretched over the area
    bool mhide = false;                     // hides rows that are out of sight
    std::weak_ptr<iconscroller> sharewith;  // gets every touch too
    bool debug = false;                     // shows the area
    place at;
  };
  explicit iconscroller(const Args& a);

  const std::shared_ptr<group> sui;
  bool stopped = true;

  void update() override;
  void reset();
  void resize(double width, double height);
  /// While it is locked no finger moves it, and it keeps the speed `vy` that the owner gives it.
  void lock();
  void unlock();
  void disableScroll();
  void enableScroll() { scrolls = true; }
  bool isDragged() const { return grip && grip->drags; }

 private:
  bool feel(const touch& t);
  bool follow(const touch& t);
  void letGo();
  void coast();
  void hideFarRows();
  double extent() const { return frozen ? *frozen : sui->height(); }

  Args args;
  std::shared_ptr<node> area;
  struct finger {
    int id;
    point start;
    double offset;               // to the content
    std::vector<double> places;  // of the content in the last frames
    bool drags = false;
  };
  std::optional<finger> grip;
  std::optional<double> frozen;  // the extent, while it is locked
  bool scrolls = true;
};
