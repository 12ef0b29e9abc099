#include "places/tap.h"
#include "app/tuning.h"

using namespace stage;

bool tap::by(const touch& t, node& on) {
  if (t.phase == touch::moved) return false;
  const bool lifted =
      t.phase == touch::ended && t.id == finger && thing.lock().get() == &on && fingers::wouldReach(on, t.at());
  forget();
  if (t.phase == touch::began) press(t, on);
  if (lifted) fingers::countOnce(t, B.BUTTON_DELAY_TIME);
  return lifted;
}

void tap::press(const touch& t, node& on) {
  thing = on.self();
  finger = t.id;
  // The finger may be lifted elsewhere, or begin a drag.
  watch = on.eachFrame([this] {
    const auto owner = focusOf(finger);
    if (!fingers::down(finger) || (owner && owner != thing.lock())) forget();
  });
}

void tap::forget() {
  watch.cancel();
  thing.reset();
}
