// The frame of every screen that shows a long list: a wall, an awning with the title, the way back, and a window 940
// points wide onto the list. A screen builds on it, puts its list into `scrollView->content()` and says how high that
// is.
#pragma once
#include "framework/view.h"

namespace stage {
class scrollview;
}  // namespace stage

class vUsersListBase : public qvViewBase {
 public:
  static constexpr double scrollViewWidth = 940;
  static constexpr color ink{.314f, .118f, .118f};

  struct frame {
    std::string viewTitle;  // none: the screen has a ribbon of its own
    double titleSize = 42, titleTop = 32;
    double scrollViewHeight = 540;
  };
  vUsersListBase(const viewArgs& a, const frame& f);

  std::shared_ptr<scrollview> scrollView;

 protected:
  void onStart() override;
  /// What the screen below is told when the player goes back with the button.
  virtual viewArgs goingBack() const { return {}; }
};
