// One offer on a black screen, with a button to buy it and one to leave. It decides nothing itself. Only the gallery
// shows it.
#pragma once
#include "framework/sprite.h"

class invitem;

class storeitminfo : public qvSpriteBase {
 public:
  struct offer {
    std::string name = "Name of Item", desc = "description of item.";
    int cost = 25;
  };
  struct Args {
    std::shared_ptr<invitem> invitm;  // whose picture is shown
    offer data;
    std::function<void(const offer&)> callback;  // it is to be bought; the popup has gone by then
    place at;
  };
  explicit storeitminfo(const Args& a);

  void close() { destroy(); }
};
