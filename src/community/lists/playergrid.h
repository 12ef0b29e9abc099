// The base of the community's lists: cells in four columns under a ribbon. A touch on a cell is a tap unless it
// scrolls.
#pragma once
#include "ui/listview.h"

class button;
struct playerRow;

class vPlayerGrid : public vUsersListBase {
 public:
  static constexpr double frameSize = 180, nameLine = 36, heartLine = 44, nameWidth = 200;
  static constexpr double frameMiddle = nameLine + frameSize / 2, underFrame = nameLine + frameSize;

  struct grid {
    std::string title;  // the key of its text
    double margin = 25;
    double cellHeight = underFrame + heartLine;
  };
  vPlayerGrid(const viewArgs& a, const grid& g);

 protected:
  /// The next cell; its origin is the middle of its upper edge. Scripts know it as "cell1", "cell2" …
  std::shared_ptr<group> addCell();
  int cells() const { return static_cast<int>(all.size()); }
  double rowHeight() const { return layout.margin + layout.cellHeight; }

  /// Name, framed avatar and hearts. Returns the frame.
  std::shared_ptr<node> addPlayer(group& cell, const playerRow& player);
  void addTitle(group& cell, const std::string& text);
  void onTap(node& target, std::function<void()> action);
  /// In the upper right corner.
  std::shared_ptr<button> addContextButton(const std::string& art, std::function<void()> action);

 private:
  void hideIfFar(node& cell) const;
  const grid layout;
  std::vector<std::shared_ptr<group>> all;
  std::function<void()> touched;
};

/// The ribbon of a community screen.
void addRibbon(group& to, const std::string& title);
