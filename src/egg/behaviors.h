// What a creature does when it is left alone: it blinks, then pulls faces and sways, as its most pressing need has it.
// The performances stand in assets/data/behaviors.json.
#pragma once
#include <functional>
#include <string>

class modelEgg;
class tumbkinactor;

/// Plays one behaviour, unless one plays. `onEnd` is called after its cool-down, but not when it was cut short:
///   showBehavior(*actor, whileHere([this] { inactiveTimer = APP->gtime; }));
void showBehavior(tumbkinactor& actor, std::function<void()> onEnd = {});

/// The behaviour for a throw from 1 to 100; empty for a tier that has none.
std::string chooseBehavior(const modelEgg& egg, int percent);
/// Returns how many milliseconds the blinks take.
double preBlink(int least, int most, tumbkinactor& actor);
