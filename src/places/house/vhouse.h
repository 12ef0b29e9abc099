// The inside of a house: six baskets on a ring that turns under the finger. The egg in front tells how it is; a tap
// leads to an egg, to the adoption of one, or to buying the basket.
#pragma once
#include "places/house/basketring.h"
#include "places/placeview.h"
#include "places/tap.h"

class eggPlates;
class haunting;
class houseBasket;

class vHouse : public placeView {
 public:
  explicit vHouse(const viewArgs& a);

  void update() override;
  std::optional<std::string> handleABK() override;

  std::vector<std::shared_ptr<houseBasket>> baskets;
  houseBasket& basket(int n) const { return *baskets.at(static_cast<std::size_t>(n - 1)); }
  std::shared_ptr<haunting> visitors;  // in the player's own haunted house

  // Switches for the first play's lesson: the ring turns; taps on baskets count; also on baskets for sale.
  bool senabled = false, benabled = false, emptyclick = false;
  /// Gives the house a basket for nothing.
  void addNewBasket(int n);

 protected:
  void onStart() override;
  void onStop() override;
  void onDestroy() override;

 private:
  void addBaskets();
  void addVisitorsSigns();
  void watchTouches();
  void offerValues();
  void enterHouse();
  void begin();
  void offerFreeCoins();
  void remindOfAdoption();
  bool isHouseEmpty() const;

  void layout();
  bool turn(touch& t);
  void tapped(houseBasket& b);
  void adoptInto(const houseBasket& b);
  void launchEgg(const houseBasket& b);

  const bool endHaunting;
  basketRing ring;
  std::shared_ptr<group> table;  // holds the baskets
  std::shared_ptr<eggPlates> plates;
  std::shared_ptr<houseBasket> front;  // whose egg the plates show
  tap tapping;
  std::optional<double> idleSince;  // none: the player has been reminded
};
