// The neighbourhood: the player's houses and the station stand on a large wheel that turns under the finger. What comes
// to rest on top is chosen, and a tap on the house, its gate or its signpost leads there.
#pragma once
#include "data/events/places.h"
#include "framework/view.h"
#include "places/nhood/slot.h"
#include "places/tap.h"

class nhoodClouds;
class nhoodFestivities;
class placeMenu;
class shelfmenu;
class signpost;

class vNhood : public qvViewBase {
 public:
  explicit vNhood(const viewArgs& a);

  void update() override;
  std::optional<std::string> handleABK() override;

  std::vector<std::shared_ptr<nhoodSlot>> slots;
  // Switches for the first play's lesson: taps on houses and gates count; not on gates; not on houses.
  bool benabled = false, disablegates = false, disablehouse = false;

 protected:
  void onStart() override;
  void onDestroy() override;

 private:
  void fillWindow();
  void build();
  void logVisit() const;
  void offerValues();
  void addShelf();
  void watchSettings();
  void showWaitingGifts();
  void showGift(const critteritem& e);

  bool turn(touch& t);
  void turnWheel();
  void arrive();
  nhoodSlot* chosen() const;
  void raiseSign();
  void lowerSign();
  void fadePlaces(double alpha, double time);

  bool answers(const nhoodSlot& s) const { return benabled && ready && &s == chosen(); }
  bool houseTouched(nhoodSlot& s, touch& t);
  bool gateTouched(nhoodSlot& s, touch& t);
  void enter(const nhoodSlot& s);
  void buyNewHouse();

  nhoodWheel wheel;
  std::shared_ptr<image> sky;
  std::shared_ptr<group> bgui, gui;  // what turns behind the clouds, and before them
  std::shared_ptr<nhoodClouds> clouds;
  std::shared_ptr<nhoodFestivities> festivities;
  std::shared_ptr<signpost> sign;
  std::shared_ptr<shelfmenu> shelf;
  std::shared_ptr<placeMenu> locationnav;  // none in the first play
  std::shared_ptr<group> visitor;
  bool reminders = true;  // as the shelf shows them
  moveHandle signMove, placesFade;
  tap tapped;
  bool ready = false;  // a slot is chosen: it answers taps until the next drag
  int lastHouseIdx = 0;
};
