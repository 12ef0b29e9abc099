// What the community's screens are put together from.
#pragma once
#include <functional>
#include <string>
#include "stage/node.h"

/// "Heart" is art/menus/social/Heart.png.
std::string socialArt(const std::string& name);

/// A player's avatar as a square around a point, with the trophy in its corner when it is held. Without a picture for
/// the number it shows the placeholder, if one is named.
void addAvatar(stage::group& to, int avatar, stage::point middle, double size, const std::string& placeholder = {});

/// Another player's name, censored and cut to fit. `anchorX` 0 puts its left end on the point.
struct nameLine {
  std::string name, font;
  double size = 24, width = 220, anchorX = .5;
  stage::color ink;
  stage::point at;
};
void addName(stage::group& to, const nameLine& line);

/// A heart and a number; the point is the heart's left edge.
void addHearts(stage::group& to, int hearts, stage::point left, double size, stage::color ink);

/// Fills a group with a number in picture digits, around its origin and at most so wide.
void writeDigits(const std::shared_ptr<stage::group>& digits, int count, double width);

/// Keeps something in a corner of the window, so far from its edges.
enum class corner { topLeft, topRight, bottomLeft, bottomRight };
void keepIn(corner where, stage::node& n, double margin);
