#include "app/app.h"

namespace {
std::shared_ptr<Application>& holder() {
  static std::shared_ptr<Application> one;
  return one;
}
}  // namespace

const std::shared_ptr<Application>& theApplication::get() { return holder(); }
void theApplication::set(std::shared_ptr<Application> app) { holder() = std::move(app); }
