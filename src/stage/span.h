// The span of an object's life, shared by everything that was started for it.
#pragma once
#include <memory>

namespace stage {

struct spanOfLife {
  bool lasts = true;
};
using lifespan = std::shared_ptr<spanOfLife>;

}  // namespace stage
