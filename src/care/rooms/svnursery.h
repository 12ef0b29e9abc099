// The everyday room, where the creature is fed: food that is carried around it twice opens its mouth. Four circles make
// it dizzy and five sick; what lands on its shell is wasted.
#pragma once
#include "care/roombase.h"
#include "care/rooms/feedring.h"

class invitem;
class ItemBase;
class qvParticleEmitterBase;
struct emitterArgs;
struct itemDrag;

class svNursery : public roomBase {
 public:
  explicit svNursery(vGame& host);
  void update() override;
  /// For a tile of food outside the drawer: a touch that begins on it carries a copy of it. Nothing in
  /// the game calls it.
  bool onITouch(const invitem& tile, const touch& t);

  std::shared_ptr<node> swirl;  // the ring: there while food is carried
  bool ischewing() const { return chewing.running(); }

 protected:
  void onDestroy() override;

 private:
  void onSelectedMove(const itemDrag& e);
  void carry(const itemDrag& e);
  void circled(const ItemBase& food);
  void release(const itemDrag& e);
  void eat(const std::shared_ptr<ItemBase>& food);
  void waste(const std::shared_ptr<ItemBase>& food, point at);
  void splat(const ItemBase& food, point at);
  void resetMotion(bool keepMood = false);
  void showSwirl();
  void hideSwirl();
  emitterArgs fromMouth(const std::string& particle) const;

  feedRing ring;
  bool carrying = false;
  bool wasDizzy = false;
  std::optional<double> readytimer;  // when the open mouth closes, on the game clock
  std::shared_ptr<qvParticleEmitterBase> sickness;
  timer chewing;
  moveHandle fading;
};
