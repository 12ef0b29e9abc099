// The pictures and measures that all figures of an egg share. In a figure's layers x 0 is the egg's centre line and y 0
// the top of its body picture.
#pragma once
#include <string>
#include "data/itemdef.h"
#include "stage/image.h"

struct eggBody;

namespace eggshell {

inline constexpr double bodyScale = 0.9090909, maskScale = 2.259259259259259;
inline constexpr double width = 410 * bodyScale, height = 500 * bodyScale;

/// Throws std::runtime_error for an unknown type.
const eggBody& typeNamed(const std::string& eggtype);
/// A position word in layer units: "w-30" lies left of the centre line by 30 percent of the body's width.
double dim(const spot& where, double otherwise = 0);

std::string bodyFile(const std::string& bodyimg);
std::shared_ptr<stage::image> addBody(stage::group& layer, const std::string& bodyimg, int index = 1);
std::shared_ptr<stage::image> addOverlay(stage::group& layer);
std::shared_ptr<stage::image> addOutline(stage::group& layer, const eggBody& type);
/// At the back, its lower edge on the group's origin.
std::shared_ptr<stage::image> addShadow(stage::group& figure);
/// Whether a box lies on the shell with all its corners, clear of the edge.
bool holds(const stage::box& b);
/// Shows only what lies on the shell.
void mask(stage::group& layer, stage::point offset = {});

}  // namespace eggshell

/// Whole numbers up to `reach` to either side.
stage::point scatter(int reach);
