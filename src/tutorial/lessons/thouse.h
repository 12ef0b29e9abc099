// The house's lesson: the first basket is a gift, and leads to the adoption or to the egg that lies in it.
#pragma once
#include "tutorial/lessons/tbase.h"

class vHouse;

class tHouse : public tBase {
 public:
  explicit tHouse(vHouse& host);

 private:
  void onStart() override;
  void onQMark() override { (this->*phase)(); }
  void begin(const std::string& name, void (tHouse::*which)(), bool baskets);

  void phase1();  // welcome
  void phase2();  // the basket is given
  void phase3();  // the egg waits
  void phase4();  // the basket is still empty

  vHouse& host;
  void (tHouse::*phase)() = &tHouse::phase1;
};
