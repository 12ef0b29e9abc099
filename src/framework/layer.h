// Holds game objects that stand before and behind one another, and the particles that fly among them.
#pragma once
#include "framework/emitter.h"
#include "framework/updaterengine.h"

class qv2DLayer : public qvSpriteBase {
 public:
  struct Args {
    place at;
    bool sort = true;                                 // false: in the order of adding
    double timek = 1;                                 // of the particles
    std::function<depth(const qvSpriteBase&)> order;  // else by y alone
    std::function<void(const std::shared_ptr<qvSpriteBase>&)>
        removeCallback;  // takes what died instead of destroying it
  };
  explicit qv2DLayer(const Args& a);

  double timek;

  /// One frame of the members. The layer's own place does not move its group.
  void update() override;
  void add(const std::shared_ptr<qvSpriteBase>& member);
  /// Destroys the member unless it is to be kept; its group then stays here until another takes it. False when it was
  /// none.
  bool remove(const std::shared_ptr<qvSpriteBase>& member, bool keep = false);
  /// From the back to the front. While the layer updates them, a place may be empty.
  const std::vector<std::shared_ptr<qvSpriteBase>>& members() const { return inside; }

  std::shared_ptr<qvParticleEmitterBase> emit(emitterArgs a);
  /// Particles are drawn in this group, in front of what covers the layer; with none, among the members again.
  void flyIn(const std::shared_ptr<group>& sky);
  /// Ends all emitters. Particles that still fly are hidden, and their `fn` is called.
  void completeAllEmitters(bool atOnce = false);

  // Finds the members near a place. Nothing in the game calls these.
  using filter = std::function<bool(const qvSpriteBase&)>;
  std::vector<std::shared_ptr<qvSpriteBase>> getByXYDist(point at, double distance, const filter& f = {}) const;
  /// Members that touch the square which reaches `half` to each side; each is found only with this chance.
  std::vector<std::shared_ptr<qvSpriteBase>> getAllInArea(point at, double half, double chance = 1,
                                                          const filter& f = {}) const;

 protected:
  void onEnabled() override;
  void onDisabled() override;
  void onDestroy() override;

 private:
  depth depthOf(const qvSpriteBase& s) const;
  void sortMembers();
  void arrange();
  void drop(std::size_t i);

  const bool sorted;
  const std::function<depth(const qvSpriteBase&)> order;
  const std::function<void(const std::shared_ptr<qvSpriteBase>&)> removeCallback;
  std::vector<std::shared_ptr<qvSpriteBase>> inside;
  std::weak_ptr<group> sky;
  qvUpdaterEngine<qvParticleEmitterBase> PE;
  bool walking = false;
};

/// An order for layers in which flat particles fly in front of everything that stands on the ground.
depth flatParticlesInFront(const qvSpriteBase& s);
