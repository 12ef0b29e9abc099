// The results of a round of egg balance: a board with time, distance, best results and coins, and beside it the meadow
// into which the creature has fallen.
#pragma once
#include "minigames/dialogresults.h"

class balanceRound;

class dialogEggBalanceEnd : public dialogResults {
 public:
  explicit dialogEggBalanceEnd(const Args& a);

  void showResults(const balanceRound& round);
  /// The figure drops in once the dialog is there.
  void borrow(const std::shared_ptr<group>& figure) { lend(figure, *eggui); }
  void appear() override;

 private:
  void fitWindow(const box& window);
  void addResult(const std::string& token, const std::string& bar, const std::string& value, double labelY);
  void addBest(const std::string& difficulty, double middle);
  void dropCreature();

  std::shared_ptr<group> eggui;
  std::shared_ptr<image> foreground, scoreArea;
};
