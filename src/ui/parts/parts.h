// What the particle effects of this folder share. Each stands in a file of its own name; emitters call for it by that
// name, and so does who releases a single one:
//   auto heart = makePart("partheart", {.at = {.x = 480, .y = 300}, .timek = 1.5});
//   heart->applyImpulseV({40, -300, 0});
//   layer->add(heart);
#pragma once
#include "framework/layer.h"
#include "stage/clock.h"
#include "stage/image.h"

/// What a layer may want to draw in front of the rest.
enum class partKind { plain, confetti, sparkle, smoke };

class part2D : public qv2DParticle {
 public:
  explicit part2D(const particleArgs& a, partKind kind = partKind::plain) : qv2DParticle(a), kind(kind) {}
  const partKind kind;

 protected:
  /// It leaves the screen only when nothing of the picture is left on it.
  void show(const std::shared_ptr<node>& picture, bool onItsFoot = false);
  std::shared_ptr<image> show(const std::string& file, bool onItsFoot = false);
  std::shared_ptr<node> picture;
};

/// For the layer of a show: smoke in front of sparkles, those in front of confetti, then all else by its place.
depth showOrder(const qvSpriteBase& s);

/// Not on the stage until a layer gets it.
std::shared_ptr<qvParticleBase> makePart(const std::string& name, particleArgs a);

/// Loads the pictures of these effects ahead; they stay loaded for as long as the answer is kept.
std::shared_ptr<void> preloadParts(const std::vector<std::string>& names);

/// The game clock: it stands still while the game is paused.
double gameClock();
long long anyOf(long long low, long long high);
std::string anyOf(const std::vector<std::string>& names);
/// The picture of a bit of food: one of those that are asked for.
std::string crumb(const particleOrder& order);
