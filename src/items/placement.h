// What the two editors of a worn item share: every change goes to its picture and to its entry in the egg's record.
#pragma once
#include "egg/placeditem.h"

class tumbkinactor;

namespace placement {

/// From where it was when the touch began, as far as the finger goes while that is on the body.
void follow(PlacedItem& item, stage::point from, const stage::touch& t, const tumbkinactor& actor);
void keepRotation(PlacedItem& item);
void keepScale(PlacedItem& item);

}  // namespace placement
