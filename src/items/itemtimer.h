// A hold indicator of eight steps that go once around its middle. Only the gallery shows it.
#pragma once
#include "framework/sprite.h"

class itemtimer : public qvSpriteBase {
 public:
  struct Args {
    place at;
  };
  explicit itemtimer(const Args& a) : qvSpriteBase(a.at) {}

  /// True, and nothing is added, when it is full.
  bool add();
  void clear() { ui->clear(); }
};
