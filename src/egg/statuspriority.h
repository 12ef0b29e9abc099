// Which of food, mood and energy the egg's face speaks for: health that is being lost, then health that soon will be,
// then too much of something, else the mood. Cleanliness never takes part.
#pragma once
#include "data/eggstats.h"

struct eggBody;
class modelEgg;

eggstat prioritizedMeter(double food, double mood, double energy, const eggBody& body);
/// By the settled values.
eggstat prioritizedMeter(const modelEgg& egg);
