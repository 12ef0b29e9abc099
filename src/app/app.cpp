#include "app/app.h"

namespace {
/// It outlives main: where a library calls exit() in the middle of a frame, as Xlib does after an error, nothing is
/// torn down that still needs its tables.
std::shared_ptr<Application>& holder() {
  static auto& one = *new std::shared_ptr<Application>;
  return one;
}
}  // namespace

const std::shared_ptr<Application>& theApplication::get() { return holder(); }
void theApplication::set(std::shared_ptr<Application> app) { holder() = std::move(app); }
