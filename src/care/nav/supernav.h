// The care screen's menu of rooms. It has no button: a finger that rests on the room opens it, and so does a double
// tap. The hatch meter and the quick-hatch button come and go with it.
#pragma once
#include <optional>
#include <vector>
#include "care/seenrecord.h"
#include "framework/sprite.h"

class meterHatch;
class radialmenu;
struct radialItem;

class superNav : public qvSpriteBase {
 public:
  struct Args {
    std::function<void(const std::string& id)> fn;  // gets the chosen button
    std::shared_ptr<node> touchbg;                  // touches on this open the menu, which never takes them
    bool fixed = false;                             // a copy to be looked at: once shown it stays, without a scrim
    place at;
  };
  explicit superNav(const Args& a);

  /// Ends the menu. If it is open, its picture stays behind and folds away.
  void retire();

  void addHatchMeter(const std::shared_ptr<meterHatch>& meter);
  void addInstaHatchButton(const std::shared_ptr<node>& button);
  /// Sets where the menu fans out; without a place, in the middle of the room.
  void setOrigin(std::optional<point> at = {});

  /// Opens the menu at its origin, or this time at another place.
  void show(std::optional<point> at = {});
  void hide();
  /// Forgets a gesture that has begun, and closes an open menu.
  void clear();
  void update() override;
  bool isOpen() const;

  using buttonIds = std::optional<std::vector<std::string>>;
  /// Gestures count again. With a list, only these buttons answer. `disable()` leaves an open menu open.
  void enable(buttonIds only = {});
  void disabled();  // nothing in the game calls it
  void min() { mode = {{"exit"}}; }
  void max() { mode.reset(); }
  /// Dims the button of the room that the player is in.
  void ignoreTag(const std::string& id = {});
  bool isButtonEnabled(const std::string& id) const;

  // For its menus.
  void showState(radialItem& item) const;
  void onBTouch(const std::string& id);

  std::shared_ptr<::radialmenu> radialmenu;
  std::shared_ptr<meterHatch> hmeter;
  buttonIds mode;
  bool tutorialMode;  // the hatch meter and the quick-hatch button stay hidden
  const seenRecord saveData;

 private:
  void feel(const touch& t);
  void began(const touch& t);
  void showHatching(bool shown);
  bool offersQuickHatch() const;

  struct moment {
    double time;
    touch finger;
  };
  const std::function<void(const std::string&)> fn;
  const bool fixed;
  std::shared_ptr<node> instahatch;
  point origin;
  std::string ignoretag;
  std::optional<moment> resting, firstTap;
  std::optional<double> openedTime;  // without it the buttons do nothing
  timer comingBack;
};
