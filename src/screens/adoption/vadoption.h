// Choosing the next egg: the types stand on a carousel, a tap on the one in the middle opens its page, and there it is
// adopted. Opened with an `adoptionWish` it holds one egg only; in the first play, the tutorial's.
#pragma once
#include "care/seenrecord.h"
#include "data/wishes/adoption.h"
#include "framework/view.h"
#include "screens/adoption/adoption.h"

class adoptionactor;
class dialogBase;
class eggPanel;
class qvCoverFlow;

class vAdoption : public qvViewBase {
 public:
  explicit vAdoption(const viewArgs& a);

  bool benabled = true;  // eggs and the back button answer

  void update() override;
  /// The type in the middle; empty while the companion app's signpost stands there.
  std::string centredType() const;

 protected:
  void onStart() override;
  void onDestroy() override;

 private:
  struct candidate {
    eggOffer offer;
    std::shared_ptr<adoptionactor> figure;
    std::shared_ptr<node> newBadge;
  };

  bool viewOnly() const { return !wish.eggToView.empty(); }
  bool fromEncyclopedia() const { return fromView == "encyclopedia"; }
  void buildCarousel();
  void buildSigns();
  void showHouseCoins();
  void leave();

  std::vector<eggOffer> chooseList();
  void addCompanionSign();
  void loadBatch(const std::vector<eggOffer>& list);
  void addItem(const eggOffer& offer);
  void onTap(const std::shared_ptr<group>& item, std::function<void()> tapped);
  void eggsLoaded();

  /// By its place on the carousel, counted from 1.
  std::optional<std::size_t> eggAt(int idx) const;
  const node* centredItem() const;
  void centreChanged(int idx, int oldidx);
  void changeMoods();

  void onEggTouched(std::size_t egg);
  void closeEggStat();
  void returnEgg();
  void nameEgg();
  void adoptEgg(const std::string& name);
  void refuse(const char* reason);

  const adoptionWish wish;
  const std::shared_ptr<modelHouse> house;
  const seenRecord saveData;
  std::shared_ptr<qvCoverFlow> scroll;
  std::shared_ptr<qv2DLayer> gamelayer;
  std::shared_ptr<node> sign, signD, signB;  // the title; the companion app's banner and glade
  std::shared_ptr<qvSpriteBase> companion;
  std::vector<candidate> eggs;
  std::weak_ptr<node> touched;

  // While an egg is off the carousel.
  std::optional<std::size_t> selectegg;
  std::shared_ptr<eggPanel> egui;
  std::weak_ptr<dialogBase> namingDialog;
};
