// Saves drawing what nobody sees: it stands right behind something large and opaque, and within its box the pictures
// that lie further back are left out. It counts while it is neither faded nor turned; no mask or clip box may cut it.
#pragma once
#include <vector>
#include "stage/node.h"

namespace stage {

class cover : public node {
 public:
  struct Args {
    box area;
    place at;
  };
  explicit cover(const Args& a);
  ~cover() override;

  /// Those that count now.
  static std::vector<const cover*> inForce();

  box bounds() const override { return area; }
  void draw(painter& p) override;

 private:
  bool counts() const;
  const box area;
};

}  // namespace stage
