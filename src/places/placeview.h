// What the inside of a house and its backyard share: the house's coins, the badges, the shelf and the menu of places.
#pragma once
#include "framework/view.h"

class achievementspanel;
class modelHouse;
class placeMenu;
class shelfmenu;

class placeView : public qvViewBase {
 public:
  const std::shared_ptr<modelHouse> house;
  std::shared_ptr<shelfmenu> shelf;  // none while visiting
  std::shared_ptr<placeMenu> locationnav;
  std::shared_ptr<achievementspanel> achievements;  // none while visiting, and in the first play

  void update() override;

 protected:
  explicit placeView(const viewArgs& a);

  /// In front of all that is there. `toggle` is the picture of the place menu's button, else that of the house.
  void addMenus(const std::string& toggle = {});
  /// For the back key: true when one was open.
  bool closeMenus();
  void showHouseCoins();
  /// Lets scripted plays look at the view for as long as it lasts.
  void offer(const std::string& as, std::function<nlohmann::json()> values);

 private:
  void updateAchievementPanel();
  void addAchievementPanel();
  std::string defaultHouse;  // as the shelf shows it
};
