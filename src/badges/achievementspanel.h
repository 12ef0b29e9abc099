// The panel that slides in from the window's right edge, in the house and the backyard. Its two tabs stick out while it
// is closed: the running challenge, and the wall of badges. It is made for the window as it is.
#pragma once
#include "stage/node.h"

class badgeWall;

class achievementspanel : public stage::group {
 public:
  enum class states { closed, opening, open, closing };
  enum class pages { challenge, badges };
  /// Posted on the panel's own events.
  struct statechange {
    states state;
    achievementspanel& target;
  };

  explicit achievementspanel(const Args& a);

  states state() const { return now; }
  std::optional<pages> page() const { return activetab; }  // none while it is closed
  void open(pages page);
  double scrolledTo() const;  // on the page of badges
  /// As it was before the window changed: without sliding and its sound.
  void openAtOnce(pages page, double scrolled);
  void close();

 private:
  struct tab {
    std::shared_ptr<group> ui, banner, page;  // a page is made when it is first shown
    double ty = 0;                            // where its banner comes to rest
    stage::moveHandle sliding;
  };
  tab& tabOf(pages page) { return tabs[static_cast<std::size_t>(page)]; }
  void addTab(pages page, const char* picture, const char* title, const char* name);
  void slide(double to, states during, states then);
  void setState(states to);
  void switchTab(std::optional<pages> page);
  std::shared_ptr<group> makePage(pages page);
  void updateChallengeSticker();
  void updateBadges();

  const stage::box window;
  states now = states::closed;
  std::optional<pages> activetab;
  std::array<tab, 2> tabs;
  std::shared_ptr<group> paper, collectSticker;
  std::shared_ptr<badgeWall> wall;
  std::shared_ptr<node> sticker, outc;
  stage::moveHandle sliding;
  stage::timer updating;
};
