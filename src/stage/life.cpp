#include "stage/life.h"

namespace stage {

namespace {
struct graveyard {
  std::vector<std::shared_ptr<void>> kept;
  std::vector<std::unique_ptr<life>> ended;
  void clear() {
    while (!kept.empty() || !ended.empty()) {  // what goes may take more with it
      const auto k = std::exchange(kept, {});
      const auto e = std::exchange(ended, {});
    }
  }
  ~graveyard() { clear(); }
};
graveyard& ground() {
  static graveyard g;
  return g;
}
}  // namespace

life::life() { ground(); }  // so that the ground is there for longer than anything that ends
life::~life() { span->lasts = false; }

void life::destroy() {
  if (ending) return;
  ending = true;
  if (auto me = weak_from_this().lock()) keepForThisFrame(std::move(me));
  span->lasts = false;
  onDestroy();
}

void keepForThisFrame(std::shared_ptr<void> thing) { ground().kept.push_back(std::move(thing)); }

void releaseEnded() { ground().clear(); }

void detail::lastReferenceGone(life* thing) {
  thing->destroy();
  ground().ended.emplace_back(thing);
}

}  // namespace stage
