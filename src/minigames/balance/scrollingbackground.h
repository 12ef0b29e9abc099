// The road of egg balance. Strips of ground widen towards the viewer and are used again at the far end; mushrooms,
// grass and trees grow at the horizon and slide out to the sides. It fills the window, and runs by itself.
#pragma once
#include "minigames/balance/roadsettings.h"
#include "stage/clock.h"
#include "stage/image.h"

using namespace stage;

class scrollingBackground : public group {
 public:
  struct Args {
    roadSettings settings;
    double speed = 0;
    place at;
  };
  explicit scrollingBackground(const Args& a);

  double speed;                       // road units a second
  double tilt = 0, scrollFactor = 3;  // kept for the callers; the picture does not depend on them

  static constexpr double horizon = 440;
  /// What is seen of each strip of ground, from the far end to the near one: its upper edge and its lower.
  std::vector<std::pair<double, double>> strips() const;
  std::size_t propCount() const { return props.size(); }

 private:
  struct roadside {
    std::shared_ptr<sprite> picture;
    int side = 1;  // -1 left, 1 right
    double offsetX = 0, y = 0, scale = .1;
    bool mirrored = false, begun = false;
  };

  void initScroll();
  void populateInitialProps();
  void fitWindow(const box& window);
  void updateScroll();

  double stripHeight(const image& chunk) const;
  void checkGroundList();
  void shape(image& chunk) const;

  /// Tries its luck `outOf` against `scale` times the frequency of a prop that is drawn at random.
  roadside* trySpawn(int outOf, double scale);
  void moveProp(roadside& prop, double amount);
  void growProp(roadside& prop, double amount);
  static void show(const roadside& prop);

  const roadSettings settings;
  const double yDistortScale;  // the share of its height that a strip is squeezed by
  dice luck;
  std::shared_ptr<image> meadow, sky;
  std::vector<std::shared_ptr<image>> chunks;  // they stand by their upper edge
  std::shared_ptr<group> propui;
  std::vector<std::shared_ptr<sheet>> sheets;
  std::vector<roadside> props;
  int lastSide = 0;
};
