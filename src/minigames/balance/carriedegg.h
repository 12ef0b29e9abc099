// The care screen's creature on its spoon or wand. It is taken out of the screen's layer for as long as this lasts, and
// goes back as it was.
#pragma once
#include "stage/image.h"

using namespace stage;

class balanceRound;
class qv2DLayer;
class tumbkinactor;

class carriedEgg : public group {
 public:
  struct Args {
    std::shared_ptr<tumbkinactor> actor;
    std::shared_ptr<qv2DLayer> home;
    place at;
  };
  explicit carriedEgg(const Args& a);

  /// Comes up from below on the round's implement.
  void enter(const balanceRound& round);
  void show(const balanceRound& round);
  static constexpr double fallTime = 850;
  void topple(const balanceRound& round);
  /// Out of sight, upright and without an implement.
  void putAway();
  /// One frame of the creature, with this face.
  void live(const std::string& mood);

 protected:
  void onDestroy() override;

 private:
  struct snapshot {
    double x, y, z, xScale, yScale, euiy;
    bool spring, busy, shadow;
  };
  void restore(double scale);

  const std::shared_ptr<tumbkinactor> actor;
  const std::shared_ptr<qv2DLayer> home;
  const snapshot entry;
  const std::shared_ptr<group> playGroup;  // sways with the walk
  std::shared_ptr<image> implement;
  bool standing = false;  // else moves carry the figure, and only its eyes live
};
