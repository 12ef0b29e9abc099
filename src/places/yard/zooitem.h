// One creature in the zoo panel's list: when it hatched, its picture, its name and its kind.
#pragma once
#include "stage/node.h"

struct EncyclopediaEntry;

class zooitem : public stage::group {
 public:
  struct Args {
    std::shared_ptr<EncyclopediaEntry> entry;
    stage::place at;
  };
  explicit zooitem(const Args& a);

  const std::shared_ptr<EncyclopediaEntry> entry;
  void setChosen(bool on) { outline->visible = on; }

 private:
  std::shared_ptr<stage::node> outline;
};

/// The creature's picture in a group, no larger than a square.
void addPortrait(stage::group& into, const EncyclopediaEntry& entry, stage::point at, double side);
