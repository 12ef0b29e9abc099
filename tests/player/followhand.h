// A player who does just what the tutorial's hand shows.
#pragma once
#include "framework/inspector.h"
#include "hand.h"
#include "stage/touch.h"

/// False when it shows nothing. `share` of the way, for one who lets go too early.
inline bool followHand(double share = 1) {
  const nlohmann::json way = inspector::get("tutorial.way");
  for (std::size_t i = 0; static_cast<double>(i) < share * static_cast<double>(way.size()); ++i) {
    const stage::point p{way[i][0].get<double>(), way[i][1].get<double>()};
    i == 0 ? stage::fingers::press(0, p) : stage::fingers::moveTo(0, p);
    hand::frame();
  }
  stage::fingers::lift(0);
  hand::frame();
  return !way.empty();
}
