// Counts down to the hatching, and then shows the button that leads to it. It stands on the middle of its plate's lower
// edge; its owner calls `update`.
#pragma once
#include <optional>
#include "framework/sprite.h"

class button;
class modelEgg;
namespace stage {
class sprite;
}

/// "2d07h", "2h05m", "2m05s", "45s"; "0" when the time is up.
std::string countdownText(long long seconds);

class meterHatch : public qvSpriteBase {
 public:
  struct Args {
    bool ingame = false;  // in the menu of the care screen, where the count stands higher
    double hatchbuttonscale = 1;
    place at;
  };
  explicit meterHatch(const Args& a);

  void setEgg(const std::shared_ptr<modelEgg>& shown);
  /// Shows the button whatever the count says; with `fn`, a press calls that and does not open the hatching.
  void forceButton(bool force, std::function<void()> fn = {});
  void hatchButtonPressed();
  void show();
  void hide() { ui->visible = false; }
  /// Counts again, from the egg's own time or another. `forced`: the time is up at once.
  /// Nothing in the game calls these two.
  void enableTimer(std::optional<double> seconds = {}, bool forced = false);
  void disableTimer();
  void update() override;

  bool counting() const { return bg->visible; }
  /// The hatch button is up.
  bool ready() const;

  std::shared_ptr<modelEgg> egg;
  std::shared_ptr<node> bg;
  std::shared_ptr<button> hatchEggAnimation;  // `touchable = false` switches it off
  std::function<void()> hatchcallback;

 private:
  void takeTimes();
  void setTime();
  void showCount(const std::string& text);
  void showButton(bool up);
  std::shared_ptr<group> writeTime(const std::string& text);

  const bool ingame;
  std::shared_ptr<sprite> wobble;
  std::shared_ptr<group> timeg;
  double hatchtime = 0;
  std::optional<double> createtime;
  std::optional<long long> lasttime;  // seconds that were left when it was last drawn
  bool timerenabled = true, forcebutton = false;
};
