// What the two editors of a worn item share: every change goes to its picture and to its entry in the egg's record.
#pragma once
#include "egg/placeditem.h"

class tumbkinactor;

namespace placement {

/// Moves the item from where it stood by the finger's way since the touch began, but not off the body.
void follow(PlacedItem& item, stage::point from, const stage::touch& t, const tumbkinactor& actor);
void keepRotation(PlacedItem& item);
void keepScale(PlacedItem& item);

}  // namespace placement
