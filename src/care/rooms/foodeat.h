// Food that is eaten away bite by bite. Each bite gives the egg its share of the effects. Only the gallery shows it.
#pragma once
#include "data/itemdef.h"
#include "framework/sprite.h"

class foodeat : public qvSpriteBase {
 public:
  struct Args {
    std::string img;
    double time = 2000;  // of the whole meal, ms
    ItemDef effect;
    std::function<void(const ItemDef& effect, double share)> adjustAll;
    place at;
  };
  explicit foodeat(const Args& a);

 private:
  void bite();
  const Args args;
  const int step;  // tenths that one bite takes
  int eaten = 0;
  std::shared_ptr<group> food;
  timer biting;
};
