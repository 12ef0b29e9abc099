// The five pieces into which every shell breaks, numbered from 1: the top, the left side, below left and right, the
// right side.
#pragma once
#include <memory>
#include "stage/image.h"

namespace eggcrackpieces {

inline constexpr int total = 5;

/// The middle of a piece in a figure's layers.
stage::point placeOf(int piece);
/// Draws the cracks around a piece just above the body picture of a figure's `bodyui`.
std::shared_ptr<stage::sprite> getPiece(int piece, stage::group& bodyui);
/// The piece by itself, cut out of this body; it stands by its middle, and nowhere yet.
std::shared_ptr<stage::group> cutOut(int piece, const std::string& bodyimg, stage::color tint);
/// The pictures stay loaded for as long as the answer is kept.
std::shared_ptr<void> preload();

}  // namespace eggcrackpieces
