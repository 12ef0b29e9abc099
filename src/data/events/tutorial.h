// What the tutorial tells the rest of the game.
#pragma once

/// The first play is over; the user's mark "tutAll" already reads "done".
struct evtTutorialComplete {};
