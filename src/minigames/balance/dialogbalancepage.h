// One of the three pages that teach egg balance: a text, a moving picture and the key "next".
#pragma once
#include "ui/dialog.h"

class dialogBalancePage : public dialogPlain {
 public:
  enum class pages { steering = 1, speed, wind };
  struct Args {
    pages page;
    std::function<void()> onClosed;
  };
  explicit dialogBalancePage(Args a);
  void appear() override;

 private:
  void addPicture(const place& at);
  void rock(node& picture, double angle);
  bool fadeOut();

  const Args wish;
  bool leaving = false;
};
