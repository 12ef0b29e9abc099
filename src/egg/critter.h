// The figure of a creature. It stands with its feet on its place.
#pragma once
#include "framework/sprite.h"
#include "stage/image.h"

class modelEgg;
struct CritterKind;
struct CritterRecord;

class Critter : public qvSpriteBase {
 public:
  struct Args {
    std::shared_ptr<CritterRecord> data;
    const CritterKind& def;
    place at{.loose = true};
  };
  explicit Critter(const Args& a);

  const std::shared_ptr<CritterRecord> data;  // the yard's own; none when only the kind is shown
  const CritterKind& def;
  std::shared_ptr<image> icon;

  /// Another picture of the kind.
  std::shared_ptr<image> getImage(const std::shared_ptr<group>& parent = {}) const;
  void refreshImage();
  void removeImage();
  /// A second figure of the same creature.
  std::shared_ptr<Critter> clone(const std::shared_ptr<group>& parent = {}) const;
};

/// Nothing for an unknown kind. A figure that stands nowhere is ended by the one who asked for it.
std::shared_ptr<Critter> getCritter(const std::shared_ptr<CritterRecord>& record, const place& at = {.loose = true});
std::shared_ptr<Critter> getCritter(const std::string& kind, const place& at = {.loose = true});
namespace critterdata {
/// Of any kind, without a record. Nothing in the game calls it.
std::shared_ptr<Critter> getRandom(const place& at = {.loose = true});
}  // namespace critterdata
/// What hatches from the egg, with a new record.
std::shared_ptr<Critter> getCritterFromEgg(const modelEgg& egg);
