// Shows the perfect-health button while the egg is in a bad way and the player has the medicine.
#pragma once
#include "framework/sprite.h"

class button;
class vGame;

class perfectHealthOffer : public qvSpriteBase {
 public:
  explicit perfectHealthOffer(vGame& host);
  void update() override;

 private:
  bool wanted() const;
  void show();
  void hide();
  void pulse();

  vGame& host;
  std::shared_ptr<button> offer;
  double pulseTime = 0;
};
