// Several players have the address that was to be invited: the player marks those who shall be friends.
#pragma once
#include "community/profile.h"
#include "ui/dialog.h"

class dialogAddUserAccounts : public dialogBase {
 public:
  struct Args {
    std::vector<playerRow> userNames;  // six at most
    std::string body;
    std::function<void(const std::vector<playerRow>& selected)> fn;  // nobody, when it is cancelled
  };
  explicit dialogAddUserAccounts(const Args& a);

 private:
  void addChoice(const playerRow& player);
  std::vector<playerRow> selected() const;

  struct choice {
    playerRow player;
    std::shared_ptr<node> mark;
  };
  std::vector<choice> choices;
};
