// Releases particles into a layer: how many, how often, where, and how they are pushed.
#pragma once
#include "framework/particle.h"

struct emitterArgs {
  std::string name = "emitter";
  std::vector<std::string> classes;    // one of them is drawn for each particle
  double rate = 500;                   // milliseconds between two particles; 0 = no wait
  double count = -1;                   // less than 0 = no limit
  double duration = 0;                 // milliseconds; 0 = no limit
  double x = 0, y = 0, z = 0;          // in the layer's units; may change while it emits
  std::weak_ptr<qvSpriteBase> target;  // whose place is added
  // Ranges of whole numbers, both ends included.
  vector3 offset{};                       // added to the place
  std::optional<vector3> offMin, offMax;  // instead of the fixed offset
  vector3 forMin{}, forMax{};             // of the first push
  std::optional<vector3> gMin, gMax;      // of gravity; else the class's own
  std::array<double, 2> scale{1, 1};
  std::optional<double> timek;            // else the layer's
  bool autostart = true, emitDie = true;  // stopping also ends it
  particleOrder pargs;
  std::function<void(const std::shared_ptr<qvParticleBase>&)> efn;  // gets every new particle
};

class qvParticleEmitterBase : public emitterArgs, public qvMIXEnableDisable {
 public:
  qvParticleEmitterBase(emitterArgs a, const std::shared_ptr<qv2DLayer>& into);

  void start();
  void stop();
  void die() { dead = true; }
  void update();
  void emit();
  bool emitting() const { return running; }  // nothing in the game calls it
  long long left() const { return countend; }

  bool dead = false;

 private:
  void onEnabled() override;
  vector3 startPoint() const;
  std::weak_ptr<qv2DLayer> layer;
  std::vector<particleMaker> makers;
  bool running = false;
  long long countend = 0;
  double durend = 0, time = 0;
};
