// The two counters at the upper right, `APP->coind`: the coins of one house, and the player's own in the piggy bank.
// They follow `coinupdate`, slide in when their amount changes and stay through a change of screens.
//   APP->coind->enableHouse(house).showHouse({}, true).setBankHide(true);
#pragma once
#include "framework/sprite.h"

namespace stage {
class image;
class label;
}  // namespace stage
class control;
class formattedText;
class modelHouse;
struct coinupdate;

class coinToast : public group {
 public:
  struct Args {
    std::string background, icon;  // the icon flies out when coins are spent
    double iconScale = 1;
    point flight;  // of the icon, in its own widths and heights
    place at;
  };
  explicit coinToast(const Args& a);

  std::int64_t amount() const { return total - coming + leaving; }  // as it is written

 private:
  friend class coinDisplay;
  void set(std::int64_t coins);
  void spend(std::int64_t coins, std::int64_t spent);
  void countDown(std::int64_t spent, int step, int steps);
  void dropIcon();
  void write();
  void letHide(bool hides);
  void slideTo(double top);

  const Args args;
  const std::shared_ptr<image> bg;
  const std::shared_ptr<label> digits;
  std::int64_t total = 0;                // the newest that it was told
  std::int64_t coming = 0, leaving = 0;  // of it: gained but not shown yet, spent but still shown
  std::weak_ptr<formattedText> figure;   // the gain that floats beside it
  std::int64_t gained = 0;               // the newest gain, with all that came together with it
  double gainedAt = -1e9;
  bool out = false, stays = false, first = true;
  std::optional<double> hideTime;  // on the game clock
  double goal;
  timer counting;
  moveHandle sliding;
};

class coinDisplay : public qvSpriteBase {
 public:
  struct Args {
    place at;
  };
  explicit coinDisplay(const Args& a);

  /// Follows this house only. Without `coins` its next update is shown without ado.
  coinDisplay& enableHouse(const std::shared_ptr<modelHouse>& house, std::optional<std::int64_t> coins = {});
  coinDisplay& disableHouse();
  /// Shows the given house's coins, else the followed one's, else the session's. `hides`: goes by itself after a while.
  coinDisplay& showHouse(const std::shared_ptr<modelHouse>& house = {}, std::optional<bool> hides = {});
  coinDisplay& showBank(std::optional<bool> hides = {});
  coinDisplay& hideHouse();
  coinDisplay& hideBank();
  coinDisplay& setHouseHide(bool hides);
  coinDisplay& setBankHide(bool hides);
  /// Hides both counters; `then` is called a moment later.
  coinDisplay& hide(std::function<void()> then = {});

  /// Keeps a button in the upper right corner out from under the counters. `steady`: it leaves the place of the first
  /// one free all the time, and so does not bob with every coin. `inset`: so much further left.
  static void keepClear(control& button, bool steady, double inset = 0);

  /// An amount that floats and fades, its right edge at x.
  std::shared_ptr<formattedText> hitCoin(std::int64_t amount, double x, double y, std::optional<color> ink = {});
  void update() override;

  const std::shared_ptr<coinToast> housec, bankc;
  const double hitx;          // just left of the counters
  bool mgeventsonly = false;  // while a minigame runs, only its own coins are shown

 private:
  void follow(const coinupdate& e);
  bool ignores(const coinupdate& e) const;
  void reveal(coinToast& toast, const coinupdate& e);
  void gain(coinToast& toast, const coinupdate& e);
  void showGain(coinToast& toast, std::int64_t amount);
  void putAway(coinToast& toast);
  void layout();
  void toCorner();

  std::weak_ptr<modelHouse> house;
  bool henabled = false;
};
