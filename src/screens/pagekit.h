// What the screens of an egg's life lay themselves out with.
#pragma once
#include <functional>
#include "app/fonts.h"
#include "stage/image.h"
#include "stage/label.h"
#include "ui/button.h"

class backdrop;

/// A strip as wide as the window, with its lower edge at `bottom`.
std::shared_ptr<backdrop> addStrip(group& into, const std::string& file, double bottom);

/// Where the back button of this size rests, in the window's lower left corner.
point backCorner(const node& back);
/// It stays in its corner when the window changes.
std::shared_ptr<button> addBackButton(group& into, std::function<void()> onRelease, double scale = 1);
/// Under the loading overlay, to the screen before this one.
void goBack();

struct shadowedArgs {
  std::string text;
  std::string font = face::BangoPro;
  double size = 46;
  double width = 0;     // wraps there
  double mostWide = 0;  // or gets smaller until it fits
  double mostHigh = 0;  // a wrapped text does
  double offset = 2;    // of the shadow
  color ink{1, 1, 1};
  color shadow{.169f, .106f, .22f};
  point anchor{0, 0};  // by its upper left corner
  place at;
};
/// A text on its shadow.
std::shared_ptr<group> addShadowed(group& into, const shadowedArgs& a);
