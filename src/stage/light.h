// Light on an object: its own colours once more, added to it. It stands just in front of the object, follows it and
// ends with it; its alpha is its strength. No player sees it: it serves the hints' effects `brighten` and `glow`, which
// no rule asks for.
#pragma once
#include "stage/node.h"

namespace stage {

class light : public node {
 public:
  struct Args {
    std::shared_ptr<node> on;
    place at;
  };
  explicit light(const Args& a);

  box bounds() const override;
  void draw(painter& p) override;

  double halo = 0;  // points by which it shines beyond the object's edges

 private:
  const std::weak_ptr<node> on;
};

}  // namespace stage
