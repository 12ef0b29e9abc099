// An egg that waits to be adopted: a light figure of its type, with a face but no needs, clothes or dirt. In a carousel
// it gives its pictures back while it is out of sight (`hideItem`, `showItem` on its group), one at a time.
//   const auto egg = make<adoptionactor>({.eggtype = "cloud", .at = {.y = 560}});
#pragma once
#include "egg/tkeyes.h"
#include "egg/tkmouth.h"
#include "framework/sprite.h"

class accel;
class gloss;

class adoptionactor : public qvSpriteBase {
 public:
  struct Args {
    std::string eggtype = "normal";
    place at;  // the front edge of its shadow
  };
  explicit adoptionactor(const Args& a);
  /// Once a frame: it blinks, shines, and the mood egg changes its colour.
  void update() override;
  /// A mood of assets/data/moods.json, at once. Throws std::invalid_argument for an unknown name.
  void setMood(const std::string& name);

  const std::string eggtype;
  const eggBody& edata;
  std::string cmood;
  std::shared_ptr<group> eui, bodyui, outlineui;
  // Absent while it is out of sight.
  std::shared_ptr<image> body;
  std::shared_ptr<tkeyes> eyes;
  std::shared_ptr<tkmouth> mouth;

  enum class LoadStates { IDLE, LOADING, UNLOADING };
  static constexpr double LOAD_TIME_DELTA = 33;  // ms between two pictures
  LoadStates loadState = LoadStates::IDLE;

 protected:
  void onDestroy() override;

 private:
  void begin(LoadStates work);
  void step();
  /// False when there was nothing left to do.
  bool buildNext();
  bool freeNext();
  void cycleColor();

  std::shared_ptr<accel> tilt;
  std::shared_ptr<gloss> shine;
  timer nextStep;
  std::size_t colorStage = 0;
  std::optional<double> blendStart;
};
