// What the neighbourhood, the house and the care screen show during a visit:
//   if (APP->session.visiting) ui->add<visitorsControls>({});
#pragma once
#include "community/visits/visiting.h"
#include "ui/button.h"

/// The arrow to the next player, in the window's upper right corner; hidden when there is nobody to go on to.
class ButtonVisitNext : public button {
 public:
  struct Args {
    userChangedListener changed;
    place at;
  };
  explicit ButtonVisitNext(const Args& a);
};

/// The visited player's badge, with the button that makes them a friend.
class wyndholmprofile : public group {
 public:
  struct Args {
    int avatar = 0;
    std::string username;
    int hearts = 0;
    place at;
  };
  explicit wyndholmprofile(const Args& a);
};

/// The arrow and the badge, each in its place.
class visitorsControls : public group {
 public:
  struct Args {
    userChangedListener changed;
    bool guestList = false;  // at an invited player's, the way back to that list in the upper left corner
    bool besideEgg = false;  // in a narrow window the badge is smaller, so as not to lie on the egg
    place at;
  };
  explicit visitorsControls(const Args& a);

  std::shared_ptr<ButtonVisitNext> arrow;
  std::shared_ptr<wyndholmprofile> badge;
};
