// The dark behind popups, dialogs and menus. It reaches beyond any window.
#pragma once
#include "stage/shape.h"

std::shared_ptr<stage::shape> makeVeil(const stage::place& at, stage::color ink);
/// A black one that takes every touch.
std::shared_ptr<stage::shape> makeScrim(double alpha, const stage::place& at);
