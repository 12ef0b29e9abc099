// What the calendar tells the rest of the game.
#pragma once

/// The phantom egg comes to the haunted house, and leaves it.
struct evtHauntingStarted {};
struct evtHauntingEnded {};
