// The care screen with a content egg, and a hand that carries items as the drawer would.
#pragma once
#include <numbers>
#include "care/vgame.h"
#include "egg/tumbkinactor.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "items/itembase.h"
#include "withegg.h"

struct onCareScreen : withEgg {
  std::shared_ptr<vGame> view;
  std::shared_ptr<invitem> carried;

  onCareScreen() { open(); }
  void open() {
    APP->gotoView("vGame");
    pass(300);
    view = std::dynamic_pointer_cast<vGame>(APP->currentView);
    REQUIRE(view);
    egg->sweettick += 3600;  // it pays no coins by itself meanwhile
  }

  void lift(const std::string& item, point at = {480, 114}) {
    carried = make<invitem>({.item = APP->items->getItem(item), .large = true});
    tell(at, {.started = true});
  }
  void carryTo(point at) { tell(at, {}); }
  void dropAt(point at) {
    tell(at, {.ended = true});
    carried->destroy();
  }
  /// Around the creature from above its head; below 0 against the clock.
  void circle(double turns) {
    for (int degrees = 10; degrees <= std::abs(turns) * 360 + 20; degrees += 10) {
      const double angle = std::copysign(degrees * std::numbers::pi / 180, turns);
      carryTo({480 + 250 * std::sin(angle), 364 - 250 * std::cos(angle)});
    }
  }
  point mouth() const { return {480, view->actor->getMouthY() - 20}; }

 private:
  void tell(point at, drag e) {
    carried->x = at.x, carried->y = at.y;
    carried->update();
    e.item = carried;
    e.ev = touch{.x = at.x, .y = at.y};
    view->inv->ui->postHere(e);
  }
};
