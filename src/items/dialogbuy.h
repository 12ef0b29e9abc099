// Asks before a purchase and plays the payment: the house pays first, the piggy bank the rest. It offers "buy" only
// while both together have enough, and moves no coins itself.
//   APP->dialogs->open<dialogBuy>({.total = house->coins, .cost = 750, .itemsrc = icon, .callback = …});
#pragma once
#include "ui/dialog.h"

class moneyLine;
class qv2DLayer;

class dialogBuy : public dialogBase {
 public:
  struct Args {
    std::string coinsource = "house";  // any other: the piggy bank pays all
    std::int64_t total = 0, cost = 0;  // what the house has, and the price
    std::shared_ptr<node> itemsrc;
    std::string itemfile;                                  // instead of it
    std::function<void(const std::string& key)> callback;  // "buy" or "cancel"
  };
  explicit dialogBuy(const Args& a);
  void update() override;

 private:
  struct purse {
    std::int64_t has = 0, pays = 0;
    std::shared_ptr<moneyLine> line;
    bool begun = false;
  };
  void showPicture(const Args& a);
  void share();
  void offer();
  void pay(purse& from, double mostCoins, double height, std::function<void()> then);
  void landed(double value);
  void finish();
  void houseChanged(std::int64_t coins);
  void pressed(const std::string& key, const std::function<void(const std::string&)>& tell);
  std::int64_t covered() const { return house.pays + bank.pays; }

  const bool useshouse;
  const std::int64_t cost;
  purse house, bank;
  std::shared_ptr<moneyLine> outg;  // what has been paid
  std::shared_ptr<qv2DLayer> partlayer;
  double paid = 0;
  long long flying = 0;
  bool finished = false, answered = false;
  timer blinking;
};
