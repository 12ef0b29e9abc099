// One slot of the wheel with all that stands on it: ground, building with its smoke, gate with the animal that tells of
// gifts. It is drawn upright, as it looks on top of the wheel, and turned into its place; its origin is the wheel's
// centre.
#pragma once
#include "framework/sprite.h"
#include "places/nhood/lot.h"
#include "places/nhood/wheel.h"
#include "stage/image.h"

namespace nhood {
inline constexpr double radius = 1980, centreX = 480, centreY = 2270;
/// Degrees to the right of straight up.
point onWheel(double degrees, double radius);
}  // namespace nhood

/// The gate to the backyard. While a creature has a gift, the house's animal looks over it.
class nhoodGate : public group {
 public:
  struct Args {
    nhoodLot lot;
    place at;
  };
  explicit nhoodGate(const Args& a);

  /// Has the house's animal look over the gate. Only the first call counts.
  void showAnimal();
  bool animal() const { return head != nullptr; }

 private:
  std::shared_ptr<image> add(const std::string& file, double degrees, double radius);
  void sway();
  const nhoodLot lot;
  std::shared_ptr<image> head, sign;
  double direction = 1;
};

class nhoodSlot : public group {
 public:
  struct Args {
    nhoodLot lot;
    int number = 1;
    std::shared_ptr<group> sky;  // turns with the wheel, behind the clouds
    place at;
  };
  explicit nhoodSlot(const Args& a);

  const nhoodLot lot;
  const int number;
  std::shared_ptr<image> building;
  std::shared_ptr<nhoodGate> gate;  // of houses

 private:
  void addDebugTitle();
  void addSmoke(const artPoint& chimney);
  void addMoon(group& sky);
  void fly(const std::shared_ptr<sprite>& silhouette);
  double high = 0;  // of the building
};

/// A piece of ground without a building, for what lies beyond the ends.
std::shared_ptr<group> nhoodMeadow(int number, const std::shared_ptr<group>& wheel);
