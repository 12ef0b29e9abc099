#include "stage/bus.h"
#include <algorithm>

namespace stage {

void bus::circle::strikeOff() {
  if (!calling) std::erase_if(all, [](auto& l) { return !l->lasts(); });
}

void bus::enrol(std::type_index type, std::shared_ptr<detail::listening> l) {
  circle& c = heard[type];
  if (c.all.size() == c.all.capacity()) c.strikeOff();  // listeners of an event that never comes don't pile up
  c.all.push_back(std::move(l));
}

void bus::deliver(std::type_index type, void* event) {
  const auto found = heard.find(type);
  if (found == heard.end()) return;
  // Listeners may come and go while they are called: who comes now does not hear this event.
  circle& c = found->second;
  c.strikeOff();
  ++c.calling;
  for (std::size_t i = 0, n = c.all.size(); i < n; ++i)
    if (const auto l = c.all[i]; l->lasts()) l->call(event);
  --c.calling;
}

bus& applicationBus() {
  static bus b;
  return b;
}

}  // namespace stage
