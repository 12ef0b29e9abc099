// What the creature and its personality emblem hear from the screens that show them.
#pragma once

/// The player has done something: the creature stops amusing itself.
struct evtActivityReset {};

/// While a book is open the emblem takes no taps.
struct evtStartedReading {};
struct evtStoppedReading {};

/// A touch has begun beside the open personality chart.
struct evtPersonalityChartScrimTouch {
  double x = 0, y = 0;
};
