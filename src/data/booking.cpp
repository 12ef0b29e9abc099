#include "data/booking.h"
#include "data/bookkeeper.h"

void book(const std::function<void()>& changes) {
  const auto keeper = bookkeeper::onDuty();
  if (!keeper) return changes();
  keeper->together(changes);
  keeper->save();
}

bool bookAndWait(const std::function<void()>& changes) {
  const auto keeper = bookkeeper::onDuty();
  if (!keeper) {
    changes();
    return true;
  }
  keeper->together(changes);
  return keeper->saveAndWait();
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
