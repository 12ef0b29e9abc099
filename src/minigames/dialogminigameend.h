// The slate on which razizuvizav and patty egg show their results. The room fills `rui`, then calls `startWithDelay`.
#pragma once
#include "minigames/dialogresults.h"

class dialogMinigameEnd : public dialogResults {
 public:
  explicit dialogMinigameEnd(const Args& a);

  /// A white line in the middle of the slate.
  std::shared_ptr<label> addLabel(const std::string& text, double y);
  /// Shows the whole amount in the field, when there is one, and pays it at once.
  void startWithDelay(const std::shared_ptr<valueField>& destination = {});
};
