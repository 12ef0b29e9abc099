// All badges in a grid that scrolls, those that are furthest along first. A tap collects what waits, or tells of the
// badge.
#pragma once
#include <map>
#include "stage/scrollview.h"

class dynamicbadge;

class badgeWall : public stage::scrollview {
 public:
  struct Args {
    double width = 0, height = 0;
    double top = 0;  // so much of it lies under the panel's banner
    stage::place at;
  };
  explicit badgeWall(const Args& a);

  /// The names of the badges, as they stand on the wall.
  static std::vector<std::string> order();
  void arrange(const std::vector<std::string>& order);

 private:
  void tapped(const stage::touch& t);
  const double top;
  std::map<std::string, std::shared_ptr<dynamicbadge>> badges;
};
