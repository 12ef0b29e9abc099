// The needs of an egg as the game's first design had them: five small numbers. No player reaches it.
#pragma once
#include <functional>

class eggstats {
 public:
  struct values {
    double shell = 6, hp = 10, clean = 0, food = 0, mood = 0;
  };
  /// Where the numbers are shown.
  struct meters {
    std::function<double(double shell, double hp)> hp;  // returns the health that it accepts
    std::function<void(double)> mood, food, clean;
  };
  using eggDisplay = std::function<void(double clean)>;

  eggstats() = default;
  explicit eggstats(const values& v, eggDisplay egg = {}) : data(v), gegg(std::move(egg)) {}
  const values& get() const { return data; }

  /// Health and shell never fall below 0; the others stay between -4 and 4.
  void setAll(const values& to);
  void setShell(double value);
  void setHP(double value);
  void setMood(double value);
  void setFood(double value);
  void setClean(double value);

  /// Adds each change, times the factor.
  void adjustAll(const values& by, double factor = 1);
  void adjustShell(double by) { setShell(data.shell + by); }
  void adjustHP(double by) { setHP(data.hp + by); }
  void adjustMood(double by) { setMood(data.mood + by); }
  void adjustFood(double by) { setFood(data.food + by); }
  void adjustClean(double by) { setClean(data.clean + by); }

  void setMeters(meters m) { show = std::move(m); }
  void setGEgg(eggDisplay egg) { gegg = std::move(egg); }
  /// Shows what has changed since the last time.
  void update();
  void print() const;
  /// Shows nothing any more.
  void destroy();

 private:
  values data;
  meters show;
  eggDisplay gegg;
  bool dirty = true, firstrun = true;
};
