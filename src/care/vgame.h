// The care screen: the player looks after the session's egg. It is the host of one room at a time (care/roombase.h) and
// of one running activity (care/microbase.h), and keeps the drawer, the menu and the meters around them. What belongs
// to a part that is missing just now (no menu during a visit, no drawer in a minigame) does nothing. Its operations
// stand in vgame.cpp (life and frame), vgamerooms.cpp (rooms and activities) and vgamedisplay.cpp.
#pragma once
#include "care/microbase.h"
#include "care/payouts.h"
#include "care/roombase.h"
#include "care/seenrecord.h"
#include "framework/layer.h"
#include "framework/view.h"
#include "items/invitem.h"

class button;
class ButtonTickleGift;
class devPanel;
class eggBanner;
class inventory;
class meterBase;
class modelHouse;
class perfectHealthOffer;
class superNav;
struct eggStatus;
namespace stage {
class image;
}

/// Post this from anywhere to have particles on the care screen's layer.
struct emit : emitterArgs {};

struct roomChange {
  bool immediate = false;  // else under the loading overlay
  std::string mood = "default";
  double energy = 0;  // is given to the egg
};

class vGame : public qvViewBase, public newItemMarks {
 public:
  explicit vGame(const viewArgs& a);

  const std::shared_ptr<modelEgg> egg;
  const std::shared_ptr<modelHouse> house;
  std::shared_ptr<tumbkinactor> actor;
  static constexpr double oax = 480, oay = 614;  // where the creature is at home

  // From the back to the front; rooms come after them, below `mui` and `camui`.
  std::shared_ptr<image> bg;
  std::shared_ptr<group> bui;
  std::shared_ptr<qv2DLayer> gamelayer;                   // the creature and all particles
  std::shared_ptr<group> dbui, mui, camui, giftui, fgui;  // for developers; meters and banner; camera; gift; foreground
  std::shared_ptr<image> fg;

  // Rooms
  std::shared_ptr<roomBase> sv;
  std::string curroom;  // the tag of the open room, or of one that is about to open
  void gotoRoom(const std::string& tag, const roomChange& how = {});
  /// What a button of the menu does.
  void onNavClick(const std::string& id);
  bool inMinigame() const;
  /// False, and the player is told why, when the egg is not fit to play.
  bool minigameAvailable();
  /// A picture below art/menus/; without a name, the house's for this room.
  std::shared_ptr<image> setBG(const std::string& name = {});
  std::shared_ptr<image> setFG(const std::string& name = {});
  void removeFG();
  bool sleepmgDisabled = false;  // the dream has switched the buttons off; the bedroom switches them on again

  // Activities
  std::shared_ptr<microBase> mg;  // the running one; a room may put its own here
  std::shared_ptr<microBase> ticklemg, pokemg;
  /// Ends the running one. Unless `silent`, the room may start its own again.
  void clearMG(bool silent = false);
  /// Sets who hears of dragged food.
  void setDragFn(std::function<void(const itemDrag&)> fn = {}) { tmpDFN = std::move(fn); }
  /// The player has done something: the creature stops passing the time.
  void resetIdle();
  double inactiveTimer = 0;  // since when nothing has happened, on the game clock

  // What stands around the room. Each may be missing.
  std::shared_ptr<inventory> inv;
  std::shared_ptr<superNav> nav;
  std::shared_ptr<button> btnBack, screenCapButton, heartButton;
  std::shared_ptr<ButtonTickleGift> gift;
  void showMeters();
  void hideMeters();
  void showCamera();
  void hideCamera();
  /// Enables or disables the back, camera and heart buttons.
  void enableButtons(bool on);
  void showInv(bool noInfo = false);
  void hideInv();
  void minNav();  // nothing in the game calls it
  void maxNav();

  /// Books the coins at once and lets them fly afterwards. With `fromMinigame`, at a round's results, it books only
  /// what was not paid ahead, and lets all of them fly.
  void rewardCoin(int amount, bool fromMinigame = false);
  /// Books, without any show, what is still missing of the coins that a minigame's round has earned.
  void payAhead(int earned);
  /// Clears the air: coins go straight to the counter, and all else that flies vanishes.
  void settleParticles();
  /// Only calls `then`, since the screen has no counter of its own to hide. Nothing in the game calls it.
  void hideCoin(const std::function<void()>& then = {});
  /// Shows an amount that sinks and fades. Nothing in the game calls it.
  void hitCoin(int amount, point at, std::optional<color> ink = {});
  /// "camera" or "seasonal_camera".
  void takePicture(const std::string& theme);
  bool noPhotoPrompt = false;

  bool needsBadge(const std::string& id) const override { return saveData.needsBadge(id); }
  bool getBeenThere(const std::string& id) const override { return saveData.getBeenThere(id); }
  void setBeenThere(const std::string& id) override { saveData.setBeenThere(id); }

  void update() override;
  std::optional<std::string> handleABK() override;

 protected:
  void onStart() override;
  void onStop() override;
  void onDestroy() override;

 private:
  void begin();
  void hearNews();
  void statusChanged(eggStatus& e);
  void updateEggLock(bool locked, bool silent = false);
  void passTime();
  void leave();

  std::string firstRoom() const;
  void prepareFor(const std::string& tag);
  void openRoom(const std::string& tag, const std::string& mood);
  void closeRoom();
  void fitPictures();
  void dragged(const itemDrag& e);
  void startActivity(const itemDrag& e);
  void clearSoon();
  void enableTouching(bool on);

  void createInvPanel();
  void destroyInvPanel();
  void createSuperNav();
  void destroySuperNav();
  void addButtons();
  void capture(const std::string& theme);

  const seenRecord saveData;  // the items that are new
  std::shared_ptr<payouts> pay;
  std::vector<std::shared_ptr<meterBase>> meters;
  std::shared_ptr<eggBanner> banner;
  std::shared_ptr<perfectHealthOffer> perfectHealth;
  std::shared_ptr<devPanel> developer;
  std::shared_ptr<node> touchbg, activityScrim;  // hear touches behind everything, and in front of it
  std::shared_ptr<node> shutter;                 // takes them while a photo is prepared
  std::function<void(const itemDrag&)> tmpDFN;
  std::optional<double> egglooktime;  // when the creature turns to the open drawer
  int frames = 0;
};
