// The choice of "easy", "medium" or "hard". It has no keys, so the back key closes it, and the room is told by
// `notifyDialogClosing`. The chosen picture bounces three times; then the dialog fades out and closes.
#pragma once
#include "ui/dialog.h"

class dialogDifficulty : public dialogPlain {
 public:
  struct Args {
    std::string title;
    std::string text;                                      // above the board
    std::array<std::string, 3> descriptions;               // or one below each picture
    std::function<void(const std::string& key)> onChosen;  // when the bouncing is over
    std::function<void(const std::string& key)> onClosed;  // when the dialog has gone after a choice
  };
  explicit dialogDifficulty(Args a);
  void appear() override;

 private:
  void choose(node& picture);
  void bounceDiffButton(node& picture, double delay, int count);
  void fadeOut(const std::string& key);

  const Args wish;
  bool chosen = false;
};
