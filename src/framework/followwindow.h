// What stands against the window's edges follows them.
#pragma once
#include <functional>
#include "framework/appsize.h"
#include "stage/node.h"
#include "stage/stage.h"

/// Calls `put` with the window's box, now and whenever it changes, for as long as the owner lasts.
inline void followWindow(stage::life& owner, std::function<void(const stage::box& window)> put) {
  put(AS::screen());
  owner.hear<stage::windowResized>([put = std::move(put)] { put(AS::screen()); });
}
