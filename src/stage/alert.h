// A message of the device itself: it stands above everything and waits for an answer.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace stage {

class group;

struct alertArgs {
  std::string title, message;
  std::vector<std::string> buttons{"OK"};
  /// Gets the number of the button, from 1; 0 when the back key sent the alert away.
  std::function<void(int)> onAnswer;
  std::string font = "system", boldFont = "system bold";
};
std::shared_ptr<group> showAlert(const alertArgs& a);
bool alertShows();

}  // namespace stage
