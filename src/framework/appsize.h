// The content area and its percentages, by which every screen lays itself out: AS::w50 is half its width.
#pragma once
#include <limits>
#include "stage/screen.h"

namespace stage {
class node;
}

namespace AS {

inline constexpr double width = stage::screen::width, height = stage::screen::height;

inline constexpr double w1 = width * .01, w5 = width * .05, w10 = width * .1, w15 = width * .15, w20 = width * .2,
                        w25 = width * .25, w30 = width * .3, w35 = width * .35, w40 = width * .4, w45 = width * .45,
                        w50 = width * .5, w55 = width * .55, w60 = width * .6, w65 = width * .65, w70 = width * .7,
                        w75 = width * .75, w80 = width * .8, w85 = width * .85, w90 = width * .9, w95 = width * .95,
                        w100 = width;
inline constexpr double h1 = height * .01, h5 = height * .05, h10 = height * .1, h15 = height * .15, h20 = height * .2,
                        h25 = height * .25, h30 = height * .3, h35 = height * .35, h40 = height * .4,
                        h45 = height * .45, h50 = height * .5, h55 = height * .55, h60 = height * .6,
                        h65 = height * .65, h70 = height * .7, h75 = height * .75, h80 = height * .8,
                        h85 = height * .85, h90 = height * .9, h95 = height * .95, h100 = height;

/// The middle of the picture behind a screen, which is 80 points higher than the content area and ends with it.
inline constexpr double sceneryY = (height - 80) / 2;

/// The whole window in content coordinates; it changes with the window.
inline stage::box screen() { return stage::screen::whole(); }
inline constexpr stage::box content{0, 0, width, height};

/// Tells the terminal the content area's size, once.
void processAppSize();

/// What makes `size` as long as `target`, but no more than `most`; 1 when there is nothing to scale.
double scaleTo(double size, double target, double most = std::numeric_limits<double>::infinity());
/// Scales the object by it, too.
double scaleTo(stage::node& n, double size, double target, double most = std::numeric_limits<double>::infinity());

}  // namespace AS
