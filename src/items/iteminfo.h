// The popup that describes an item and sells more of it. Destroying this closes the popup, and the other way round.
#pragma once
#include "ui/popup.h"

class ItemBase;

/// For `stands`, here and of other popups: left of the middle, clear of the coin counters.
point besideCoins(const box& window);

class iteminfo : public life {
 public:
  struct Args {
    std::shared_ptr<ItemBase> item;
    handler<popup&> coin, cancel;                    // `coin` is called when the item has been paid for
    std::function<point(const box& window)> stands;  // where its middle is; else in the middle of the window
    handler<popup&> onOpened;
    popupLayout more;
  };
  explicit iteminfo(const Args& a);
  void made();

  std::shared_ptr<popup> window;
  void setQuantity(int wanted);

 protected:
  void onDestroy() override;

 private:
  popupLayout contents();
  layoutPiece arrow(const std::string& name, int step);
  void feelArrow(const touch& t, int step);
  void count(int step, int n);
  bool buy(popup& p);
  void showPrice();

  const Args args;
  int quantity = 0;
  timer counting;  // while an arrow is held
};
