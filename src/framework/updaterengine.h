// Things that are updated together and dropped when they are dead.
#pragma once
#include <memory>
#include <vector>
#include "framework/switches.h"

/// T has `update`, `enable`, `disable` and `dead`.
template <class T>
class qvUpdaterEngine : public qvMIXEnableDisable {
 public:
  /// Holds `most` members; 0 = any number.
  explicit qvUpdaterEngine(std::size_t most = 0) : max(most) {}

  /// False when there is no room.
  bool add(const std::shared_ptr<T>& member) {
    if (destroyed || (max > 0 && inside.size() >= max)) return false;
    inside.push_back(member);
    return true;
  }
  /// Updates the newest member first. One that is added meanwhile waits for the next call.
  void update() {
    if (!enabled()) return;
    updateAll();
    std::erase_if(inside, [](auto& m) { return m->dead; });
  }
  const std::vector<std::shared_ptr<T>>& members() const { return inside; }
  /// Lets go of all, after a last update.
  void destroy() {
    if (std::exchange(destroyed, true)) return;
    updateAll();
    inside.clear();
  }

 protected:
  void onEnabled() override {
    for (auto& m : inside) m->enable();
  }
  void onDisabled() override {
    for (auto& m : inside) m->disable();
  }

 private:
  void updateAll() {
    for (std::size_t i = inside.size(); i-- > 0;)
      if (i < inside.size()) std::shared_ptr<T>(inside[i])->update();
  }
  const std::size_t max;
  std::vector<std::shared_ptr<T>> inside;
  bool destroyed = false;
};
