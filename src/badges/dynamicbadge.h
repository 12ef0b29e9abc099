// One badge at one of its tasks: its picture in a ring that fills, and a ribbon with a star for each task. It stands by
// its middle.
#pragma once
#include "badges/achievementdata.h"
#include "stage/node.h"

class dynamicbadge : public stage::group {
 public:
  static constexpr double resolution = 256;  // the frame's width
  static constexpr double fullHeight = 310;  // with the ribbon
  static constexpr double frameY = (resolution - fullHeight) / 2;

  struct Args {
    std::string badge;
    std::optional<int> taskId;  // else the first one whose rewards wait, or the active one
    double width = resolution;
    bool ignoreProgress = false;     // stays as it is made
    bool allowDesaturation = false;  // pale while it is untouched
    bool allowCollectIcon = false;   // blinks and bobs while rewards wait
    stage::place at;
  };
  explicit dynamicbadge(const Args& a);

  const std::string badge;
  const BadgeTask* task = nullptr;  // that is shown
  std::vector<std::shared_ptr<stage::node>> filledStars;

  /// To be called when what the badge shows has changed.
  void recreateBadge();

 private:
  struct state {
    int taskId = 0;
    double progress = 0;
    bool waiting = false;
    bool operator==(const state&) const = default;
  };
  void build();
  void addIcon(group& body);
  void addStars();
  std::shared_ptr<group> addWedge();
  void beckon(std::vector<std::shared_ptr<group>> bobbing);
  stage::place starPlace(int id) const;

  const Args args;
  const bool fine;
  state shown;
};
