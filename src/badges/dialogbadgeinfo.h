// Tells of one task of a badge: what to do, how far the player is, and what it pays. Arrows lead through the tasks up
// to the active one.
#pragma once
#include "ui/dialog.h"

class dialogBadgeInfo : public dialogBase {
 public:
  struct Args {
    std::string badge;
    std::optional<int> taskId;  // else the active one
  };
  explicit dialogBadgeInfo(const Args& a);

 private:
  int activeTask() const;
  void createBody();
  void onNavClick(int to);

  const std::string badge;
  int taskId;
  std::shared_ptr<group> pages, page;
  std::shared_ptr<button> bnext, bprev;
};
