// Lets the player choose who comes back from the zoo: exactly five or six of a longer list. It changes no record.
#pragma once
#include "ui/dialog.h"

class zooitem;
struct EncyclopediaEntry;

class zoopanel : public dialogBase {
 public:
  using entries = std::vector<std::shared_ptr<EncyclopediaEntry>>;
  struct Args {
    int numToReturn = 6;
    entries releasedCritters;
    std::function<void(const entries& chosen)> callback;  // in the order of the slots; the back key calls nothing
  };
  explicit zoopanel(const Args& a);

 private:
  struct slot {
    std::shared_ptr<group> ui;
    std::shared_ptr<zooitem> row;  // none: it is empty
  };

  void addList(entries all);
  void toggle(const std::shared_ptr<zooitem>& row);
  void fillSlot(slot& s, const std::shared_ptr<zooitem>& row);
  void ask();

  const std::function<void(const entries&)> callback;
  std::vector<slot> slots;
  std::shared_ptr<button> confirm;
  std::weak_ptr<zooitem> touched;
};

void sortNewestFirst(zoopanel::entries& all);
