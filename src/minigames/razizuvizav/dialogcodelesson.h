// One of the four pages of razizuvizav's tutorial.
#pragma once
#include "minigames/razizuvizav/codeart.h"
#include "ui/dialog.h"

class dialogCodeLesson : public dialogPlain {
 public:
  struct Args {
    int page = 1;
    objectSheet objects;
    std::function<void()> onNext;
  };
  explicit dialogCodeLesson(const Args& a);

 private:
  void showThinkingEgg(const objectSheet& objects);
  void showSlot(const objectSheet& objects);
  void explainPin(pinFrame pin, const std::string& token, double below);
};
