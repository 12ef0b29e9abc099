// Small things that fly: each moves itself by its speed and its gravity, and asks its layer to drop it when it is done.
// A class enters itself under its name, by which emitters and data files call for it:
//   const particleEntry partheartEntry("partheart", makeParticle<partheart>);
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>
#include "framework/qvvector.h"
#include "framework/sprite.h"

class qvParticleBase;

using vector3 = qvVector3;  // x, y, height

/// What every particle falls with unless it is told otherwise, in points per second squared.
inline constexpr double commonGravity = 600;

/// What the one who releases particles tells each of them. Every class reads the fields that concern it.
struct particleOrder {
  std::string id = "idParticle";
  double value = 1;  // what it stands for: coins, points
  std::optional<double> maxy, bounce;
  bool notouch = false;
  std::string icon;               // a picture instead of the class's own
  std::vector<std::string> imgs;  // names of pictures to choose from
  /// Called once, when the particle comes to its end.
  std::function<void(qvParticleBase& particle, bool touched, bool atOnce)> fn;
};

struct particleArgs {
  place at;
  double z = 0;
  std::optional<double> gx, gy, gz;
  double timek = 1;  // how much faster than the clock it lives
  particleOrder pargs;
};

class qvParticleBase : public qvSpriteBase {
 public:
  using Args = particleArgs;
  /// Hidden until a layer, or whoever keeps it, shows it.
  explicit qvParticleBase(const particleArgs& a);

  double gx, gy, gz;
  double mass = 1;
  double rot = 0, rotRate = 1;  // degrees per second; the share of them that is left after each frame
  double alphaRate = 0;         // per frame
  bool alphaDie = true, onground = false;
  double timek;
  particleOrder pargs;

  void update() override;
  virtual void applyImpulseV(const vector3& impulse);
  /// Acts during the next frame. Nothing in the game uses it.
  void applyForceV(const vector3& force);
  virtual void die() { dead = true; }
  /// Calls `pargs.fn`, unless it has been called.
  void complete(bool touched = false, bool atOnce = false);
};

/// Flat: falls down the screen and ends beside or below it.
class qv2DParticle : public qvParticleBase {
 public:
  explicit qv2DParticle(const particleArgs& a);
  void update() override;

 protected:
  virtual void updateScreen();
  box edges;
  point parentOffset;  // of the units in which it moves
  bool ignoreTop = true;
};

/// With a height above the ground, on which it bounces until it rests.
class qv3DParticle : public qvParticleBase {
 public:
  explicit qv3DParticle(const particleArgs& a);
  void update() override;

 protected:
  virtual void update3D();
  virtual void onSettle();
  double sizew = 0, size = -1;  // half of its width and height, taken at its first step

 private:
  double lastz = 100000;
};

using particleMaker = std::function<std::shared_ptr<qvParticleBase>(const particleArgs&)>;
struct particleEntry {
  particleEntry(const std::string& name, particleMaker make);
};
template <class T>
std::shared_ptr<qvParticleBase> makeParticle(const particleArgs& a) {
  return makeFrom<T>(a);
}
/// Throws std::invalid_argument when there is no such class.
const particleMaker& particleClass(const std::string& name);
