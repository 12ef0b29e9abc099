// The menu of places in the lower left corner of neighbourhood, house and backyard: home, neighbourhood, backyard and
// the train.
//   ui->add<placeMenu>({.toggle = "art/menus/btn_LocNav_backyard.png"});
#pragma once
#include "ui/radialmenu.h"

class button;

radialMenuDefinition locationnav();

class placeMenu : public group {
 public:
  struct Args {
    std::string toggle;  // the picture of its button; else that of the house that the player is in
    place at;
  };
  explicit placeMenu(const Args& a);

  /// True when it was not closed.
  bool closeIfOpen();

  std::shared_ptr<radialmenu> radial;
  std::shared_ptr<::button> button;
};
