#include "data/booking.h"
#include "app/app.h"
#include "data/eggmanager.h"

void book(const std::function<void()>& changes) {
  static bool booking = false;
  const bool inner = std::exchange(booking, true);
  changes();
  booking = inner;
  if (!inner) APP->manager->saveAll();
}
