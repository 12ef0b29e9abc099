// A plain picture that answers a tap: unlike a button it neither moves nor sounds.
#pragma once
#include "stage/node.h"
#include "stage/touch.h"
#include "ui/handler.h"

/// Calls `then` when a touch that began on the picture ends on it.
inline void whenTapped(stage::node& picture, handler<stage::touch&> then) {
  picture.onTouch([then = std::move(then)](stage::touch& t) {
    if (!t.keep()) return false;
    if (t.phase == stage::touch::ended && t.target->contentBounds().contains(t.at())) then(t);
    return true;
  });
}
