// The base of the referral view and the guest list: the square in the evening, with ribbon, counter and two buttons.
#pragma once
#include "framework/view.h"

class button;
class formattedText;

class vTownSquare : public qvViewBase {
 public:
  struct square {
    std::string title;   // the key of its text
    bool counts = true;  // false: the counter keeps its first numbers
  };
  vTownSquare(const viewArgs& a, const square& s);
  void update() override;

 protected:
  static constexpr double TRANSITION_TIME = 125;

  virtual void goBack() = 0;
  static std::shared_ptr<button> addInviteButton(group& to, point at);
  /// In the light letters that can be read on the square.
  static std::shared_ptr<formattedText> addStory(group& to, const std::string& key, double size, const box& room);

  std::shared_ptr<group> middle;  // between the square and the controls
  std::shared_ptr<button> binvite;

 private:
  std::shared_ptr<node> greenLight;  // the mist that lifts when the last tier is reached
};
