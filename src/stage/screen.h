// The window and how the content area lies in it: 960 x 640 points at the lower middle. A larger window shows more at
// the left, the right and the top.
#pragma once
#include <memory>
#include <string>
#include "stage/geometry.h"

struct SDL_Renderer;
struct SDL_Window;

namespace stage {

class picture;

namespace screen {

inline constexpr double width = 960, height = 640;

/// Content coordinates of the window's top-left corner: 0 or less.
point origin();
/// The whole window in content coordinates.
box whole();
/// Pixels that a point covers.
double scale();

struct windowArgs {
  std::string title = "Tumbkin";
  std::string icon = {};          // a picture among the resources
  int width = 960, height = 640;  // points of the desktop
  bool bySight = false;           // on a dense screen the window takes more of them, on a small one fewer
  bool hidden = false;
};
/// False when no window can be had; the reason is reported.
bool open(const windowArgs& a);
void close();
void resize(int width, int height);
/// Takes over the size that the desktop has given to the window.
void measure();
SDL_Renderer* renderer();
SDL_Window* window();
/// Which window this is: 1 for the first, 2 for the one after it was closed … and 0 while none is open.
int opened();
/// Content coordinates of a place in the window.
point fromWindow(double x, double y);
/// Where a box of content coordinates lies in the window, for the desktop's input method.
box toWindow(const box& content);

void draw();
void present();
/// Saves what the window shows as a PNG file.
bool shot(const std::string& file);
/// What the window shows, as a picture for the stage. When a file is named, it is also saved as PNG, in the background.
std::shared_ptr<picture> capture(const std::string& file = {});
/// Waits until the last of these files is written; false when it could not be.
bool captureSaved();

}  // namespace screen
}  // namespace stage
