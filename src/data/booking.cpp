#include "data/booking.h"
#include "data/bookkeeper.h"

bool book(const std::function<void()>& changes) {
  const auto keeper = bookkeeper::onDuty();
  if (!keeper) {
    changes();
    return true;
  }
  keeper->together(changes);
  return keeper->save();
}

void bookSoon(const std::function<void()>& changes) {
  const auto keeper = bookkeeper::onDuty();
  if (!keeper) return changes();
  keeper->together(changes);
  keeper->saveSoon();
}

void saveSoon() {
  if (const auto keeper = bookkeeper::onDuty()) keeper->saveSoon();
}
