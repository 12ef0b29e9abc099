// The letters that rise from a sleepy creature.
#pragma once
#include "stage/node.h"

class tumbkinactor;

/// One Z, which ends by itself. `scale` is the figure's size in that group.
void riseZ(stage::group& into, const tumbkinactor& from, double scale = 1);
