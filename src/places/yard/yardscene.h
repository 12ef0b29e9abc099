// One yard on screen with its creatures and their gifts, and the slide to another one. It shows the house's records and
// never changes them.
#pragma once
#include "places/yard/yardcritter.h"
#include "stage/image.h"

class modelHouse;
class qv2DLayer;

class yardScene : public group {
 public:
  struct Args {
    std::shared_ptr<modelHouse> house;
    int yard = 1;
    std::function<bool(yardCritter&, touch&)> onCritTouch, onGiftTouch;  // without it no gifts are shown
    place at;
  };
  explicit yardScene(const Args& a);

  std::shared_ptr<group> mgui;   // all but the sky
  std::shared_ptr<group> front;  // in it, what does not slide with the yard: the release box, a carried creature
  std::vector<std::shared_ptr<yardCritter>> critters;

  int currentYard() const { return yard; }
  bool switching() const { return sliding.running(); }
  bool anyFlying() const { return any(yardCritter::flying); }
  /// Lets the creatures float.
  void update();

  void switchYard(int to, std::function<void()> then = {});

  /// Where the creature with this record has its feet.
  point restOf(const CritterRecord& record) const;
  /// The last slot whose outline holds the point, or 0.
  int slotAt(point p) const;
  std::shared_ptr<yardCritter> figureOf(const std::shared_ptr<CritterRecord>& record) const;

  /// A figure that stands nowhere yet; none for an unknown kind.
  std::shared_ptr<yardCritter> makeCritter(const std::shared_ptr<CritterRecord>& record);
  /// Puts it among the others, in its depth.
  void placeCritter(yardCritter& c, point at);
  /// Fades in the creatures that have moved into this yard since it was shown.
  void showNewRecords();
  /// Takes all who stand here off the screen, and shows the creatures of yard `n` as their records have them.
  void reloadCritters(int n);
  void layoutCritters();

  /// Shows the gifts that wait. A creature that does not live in the house yet gives none.
  void checkForRewards();
  void hideGifts(bool hidden);

  /// The outlines of all slots, and the light on one of them.
  void showSlots(bool on, int lit = 0);
  /// The rays behind a creature that has just moved in.
  void spinBehind(const yardCritter& c);
  void hideSpinner();

 private:
  struct page {
    std::shared_ptr<group> all, creatures, gifts;
  };
  struct marker {
    std::shared_ptr<image> glow, spot;
  };

  bool any(yardCritter::states s) const;
  std::shared_ptr<group> addGround(double x);
  void addMarkers();
  void fillWindow();
  void loadCritters(int n, double shift);
  void stand(yardCritter& c, point at);
  std::shared_ptr<yardCritter> show(const std::shared_ptr<CritterRecord>& record);
  void addReward(yardCritter& c);

  const Args args;
  int yard;
  std::shared_ptr<image> sky, spin;
  std::shared_ptr<group> slider, grounds, marks;
  std::shared_ptr<qv2DLayer> stars;
  page cui;  // the newest yard's
  std::vector<marker> slotCircles;
  moveHandle sliding;
  bool giftsHidden = false;
};
