// A visitor picks the Valentine gift for one of another player's houses.
#pragma once
#include "ui/dialog.h"

class rewardicon;

class dialogSelectGift : public dialogBase {
 public:
  struct Args {
    std::string receiver, housename;
    std::vector<std::string> gifts;  // six items at most
    std::function<void()> onSent;
  };
  explicit dialogSelectGift(const Args& a);

 private:
  void addIcon(std::size_t n);
  void bounceLater(const std::shared_ptr<node>& icon, double delay);
  bool iconTouched(std::size_t n, const touch& t);
  void hold(std::optional<std::size_t> n);
  void send(std::size_t n);

  const Args wish;
  std::vector<std::shared_ptr<rewardicon>> icons;
  std::optional<std::size_t> held;
};
