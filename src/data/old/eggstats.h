// The needs of an egg as the game's first design had them: five small numbers. Nothing in the game uses them any more.
#pragma once
#include <functional>

class eggstats {
 public:
  struct values {
    double shell = 6, hp = 10, clean = 0, food = 0, mood = 0;
  };
  eggstats() = default;
  explicit eggstats(const values& v) : data(v) {}

  /// Adds each change, times the factor.
  void adjustAll(const values& by, double factor = 1);
  /// Health and shell never fall below 0; the others stay between -4 and 4.
  void setAll(const values& to);
  const values& get() const { return data; }

  /// Where the numbers are shown. The health meter answers the health that it accepts.
  struct meters {
    std::function<double(double shell, double hp)> hp;
    std::function<void(double mood, double food, double clean)> others;
    std::function<void(double clean)> dirt;
  } show;
  /// Shows what has changed since the last time.
  void update();

 private:
  values data;
  bool dirty = true;
};
