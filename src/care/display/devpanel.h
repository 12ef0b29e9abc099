// For developers: the egg's values in a bar along the lower edge, and buttons that cheat.
#pragma once
#include <optional>
#include "data/eggstats.h"
#include "framework/sprite.h"

class vGame;
namespace stage {
class label;
}

class devPanel : public qvSpriteBase {
 public:
  explicit devPanel(vGame& host);
  void update() override;

 private:
  struct reading {
    eggstat stat;
    std::string title;
    std::shared_ptr<label> text;
    std::optional<double> shown;
  };
  void addReading(eggstat stat, const std::string& title, point at);
  void addCheat(const std::string& title, point at, std::function<void()> act);
  void floatChange(const label& from, double change);
  /// Sets all needs so many steps beside their sweet spots, and health to `hp`.
  void setAll(int stepsOff, double beyond, double hp);
  void addHearts();

  vGame& host;
  std::vector<reading> readings;
};
