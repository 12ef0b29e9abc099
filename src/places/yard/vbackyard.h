// The backyard of a house, one yard at a time. The player leafs through the yards, collects gifts, carries creatures
// about and shakes them; a creature that has just hatched moves in here, or somebody makes room for it.
#pragma once
#include "places/placeview.h"

class button;
class infoPanel;
class releaseBox;
class yardCritter;
class yardHand;
class yardScene;
class yardShake;
struct CritterRecord;

class vBackyard : public placeView {
 public:
  explicit vBackyard(const viewArgs& a);

  void update() override;
  std::optional<std::string> handleABK() override;

  // Hide and show the menus; the first play's lesson uses them, too.
  void hidebuttons();
  void showbuttons();

  /// The backyard opens on this yard the next time. Nothing in the game calls it.
  void onEncycTouch();
  /// For a house that has room again: asks who shall come back from the zoo, and then lets a newcomer in who waits in
  /// the release box. False when there was nothing to ask.
  bool bringBackFromZoo();
  /// Ends a pending release with nobody leaving: the newcomer takes a free slot. Without one it stays pending.
  void afterHatchExpansion();

  std::shared_ptr<yardScene> scene;

 protected:
  void onStart() override;
  void onDestroy() override;

 private:
  void loadBackyard();
  void addArrows();
  void placeArrows();
  void offerValues();
  void lookForGifts();

  // Whether the player has to wait for something.
  bool moving() const;
  bool blocked() const;
  void showControls();

  bool swipe(touch& t);
  bool onCritTouch(yardCritter& c, touch& t);
  bool onAwardTouch(yardCritter& c, touch& t);
  bool carries(const touch& t);
  void clearTouchedCrit();
  bool showsGift(const yardCritter& c) const;
  void tapped(yardCritter& c);
  void collect(yardCritter& c);
  void hoverOverArrows();

  std::shared_ptr<CritterRecord> newcomer() const;
  void addCritterToUser(const std::shared_ptr<CritterRecord>& critter);
  /// Shows rays behind a creature that has just moved in.
  void shine(const std::shared_ptr<CritterRecord>& newcomer);
  void showReleaseDialog(const std::shared_ptr<CritterRecord>& critter);
  void hideReleaseDialog();
  void showNoMoreExpansionMessage();
  void release();
  void showItem(const std::string& id);
  void askAboutZoo();

  std::shared_ptr<yardHand> hand;
  std::shared_ptr<yardShake> shake;  // none while visiting
  std::shared_ptr<releaseBox> box;   // while a release is pending
  std::shared_ptr<infoPanel> panel;  // of an item that a newcomer leaves behind
  std::shared_ptr<button> bnLeft, bnRight;

  double swipeDist = 0;
  timer holding;                   // until a touch on a creature lifts it
  std::optional<int> finger;       // that may tap, hold or carry a creature
  std::optional<double> overTime;  // since when a carried creature is over an arrow
  moveHandle lowering;
};
