// Buttons that post `click` and `clickend` on their group.
#pragma once
#include <functional>
#include <string>
#include "framework/sprite.h"
#include "stage/touch.h"

namespace stage {
class image;
class sprite;
}  // namespace stage

struct click {
  std::shared_ptr<qvSpriteBase> target;
  double x = 0, y = 0;    // of the touch
  int repeated = 0;       // so many times since the button is held
  bool selected = false;  // of a toggle
};
struct clickend {
  std::shared_ptr<qvSpriteBase> target;
  int repeated = 0;
};

struct buttonArgs {
  std::string img;
  bool flipped = false;
  place at;
  bool enabled = true;
  bool endclick = false;    // fires when the touch that began on the button ends on it, else when it begins
  bool repeatable = false;  // goes on while it is held
  double rdelay = 250, rtick = 100;
  std::function<void(const click&)> clickFunc;
};

class qvButtonBase : public qvSpriteBase {
 public:
  using Args = buttonArgs;
  explicit qvButtonBase(const buttonArgs& a);

  /// As if it were touched. A disabled button does nothing.
  void click(touch t);
  void hide() { ui->visible = false; }
  void show() { ui->visible = true; }
  void setLoc(std::optional<double> toX, std::optional<double> toY);

 protected:
  /// True when the touch is taken.
  virtual bool onClick(touch& t);
  void fire(const touch& t);

 private:
  struct beginning {
    int id;
    point at;
    bool operator==(const beginning&) const = default;
  };
  bool whileHeld(const touch& t);
  void hold(const touch& t);
  void repeat();
  void letGo();

  const bool endclick, repeatable;
  const double rdelay, rtick;
  std::optional<beginning> pressed;  // by the touch whose end is awaited
  std::optional<touch> held;
  timer next;
  double due = 0;
  int repeated = 0;
};

/// Shows one picture.
class qvImageButton : public qvButtonBase {
 public:
  explicit qvImageButton(const buttonArgs& a);
  const std::shared_ptr<image> icon;
};

/// Turns over at each touch, with a picture for either state.
class qvTwoImageButton : public qvButtonBase {
 public:
  struct Args {
    std::string imgoff, imgon;
    bool selected = false;
    bool touchDeselect = true;  // a touch can also turn it off
    place at;
    std::function<void(const ::click&)> clickFunc;
  };
  explicit qvTwoImageButton(const Args& a);

  bool selected() const { return on; }
  void select(bool quietly = false) { set(true, quietly); }
  void deselect(bool quietly = false) { set(false, quietly); }
  void toggle(bool quietly = false) { set(!on, quietly); }

 protected:
  bool onClick(touch& t) override;

 private:
  void set(bool toOn, bool quietly);
  const std::shared_ptr<image> ioff, ion;
  const bool canTouchDeselect;
  bool on = false;
};

/// Plays the sequence "down" of its sprite when touched, and "up" again shortly after.
class qvTwoStateButton : public qvButtonBase {
 public:
  struct Args {
    std::shared_ptr<stage::sprite> sprite;
    double updelay = 50;
    place at;
    std::function<void(const ::click&)> clickFunc;
  };
  explicit qvTwoStateButton(const Args& a);

 protected:
  bool onClick(touch& t) override;

 private:
  const std::shared_ptr<stage::sprite> body;
  const double updelay;
  timer back;
};
