// Covers the screen while the game changes it: a dark veil that takes every touch, two turning eggs and a text.
#pragma once
#include "framework/sprite.h"
#include "stage/image.h"
#include "stage/label.h"

class eggload : public qvSpriteBase {
 public:
  struct Args {
    std::string text;
    double eggx = 0, eggy = 0, eggscale = 1;  // the eggs keep their distance to the window's right edge
    double fontsize = 80;
    double spinrate = 6;  // degrees on each frame
    place at;
  };
  explicit eggload(const Args& a);

  void setText(const std::string& text);
  /// A new fade replaces a running one, whose `then` is not called any more.
  void fadein(std::function<void()> then = {});
  void fadeout(std::function<void()> then = {});
  void update() override;
  bool shown() const { return ui->visible; }

 private:
  void cover();
  const double fontsize, spinrate;
  std::shared_ptr<node> veil;
  std::shared_ptr<image> egg, eggbg;
  std::shared_ptr<label> text;
  double faderate = 0;  // opacity added on each frame
  std::function<void()> infn, outfn;
};
