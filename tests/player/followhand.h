// A player who knows the first play: in each step of a lesson the hand makes the motion that is asked for.
#pragma once

/// A lesson waits for a motion, and nothing covers the screen.
bool lessonWaits();
/// False when none waits. `share` of the way, for one who lets go too early.
bool followHand(double share = 1);
