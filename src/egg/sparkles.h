// The mark of a zone that is cleaner than it need be: stars that flash up now and then about a point.
#pragma once
#include "stage/image.h"

class sparkles : public stage::group {
 public:
  struct Args {
    bool wave = false;  // the zone has only just become so clean: two more stars, once
    stage::point origin;
    stage::place at;
  };
  explicit sparkles(const Args& a);

 private:
  std::shared_ptr<stage::sprite> addStar(double scale);
  void flash(stage::sprite& star) const;
  void twinkle();
  const stage::point origin;
  std::shared_ptr<stage::sprite> s, sHalf;
};
