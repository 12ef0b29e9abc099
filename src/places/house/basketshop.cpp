/*
 * Offers a basket in a popup and unlocks it when it is paid. The price follows from how many
 * baskets the house owns, not from the one chosen. The coin counters open together with the popup,
 * and the bank's is hidden again after a purchase or on cancelling.
 */
#include "places/house/basketshop.h"
#include "app/app.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/housedata.h"
#include "data/modelhouse.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "items/iteminfo.h"
#include "items/purchase.h"
#include "ui/inks.h"
#include "ui/popups.h"

namespace {

/// Which basket of the house the next one is.
int nextNumber(const modelHouse& house) {
  // A house owning baskets 1 and 4 is offered its third, at priceBasket3, even if the chosen index
  // is 5. With none or one counted the answer is 2, because priceOf has no entry for 1.
  const auto owned = std::count_if(house.baskets.begin(), house.baskets.end(),
                                   [](int n) { return n >= 1 && n <= modelHouse::basketMax; });
  return std::clamp(static_cast<int>(owned) + 1, 2, modelHouse::basketMax);
}

int priceOf(int number) {
  const std::array prices{B.priceBasket2, B.priceBasket3, B.priceBasket4, B.priceBasket5, B.priceBasket6};
  // Number 2 is entry 0 and number 6 the last; a number beyond throws, so a higher basketMax needs
  // more prices.
  return prices.at(static_cast<std::size_t>(number - 2));
}

void showCoins(modelHouse& house, bool withBank) {
  APP->coind->showHouse({}, true);
  if (withBank)
    APP->coind->showBank(true);
  else
    APP->coind->setBankHide(true);
  house.showCoins(0, withBank);
}

}  // namespace

void buyBasket(const std::shared_ptr<modelHouse>& house, int index, std::function<void()> onBought) {
  const int number = nextNumber(*house), price = priceOf(number);
  const bool affordable = canAfford(price);
  // Captured by value, because the button is pressed after buyBasket has returned.
  const auto pay = [=] {
    const auto unlock = [&] { house->unlockBasket(index); };
    // If the purchase does not go through, the counters stay as they are and onBought is not
    // called.
    if (!buy({.price = price, .name = "basket#" + std::to_string(number), .bring = unlock})) return;
    showCoins(*house, false);
    onBought();
  };
  showCoins(*house, true);
  const auto p =
      openPopup(popups::Basket,
                {.title = L("buyBasketTitle"),
                 .body = L("buyBasketDesc"),
                 .icon = house->getHouseData().nursery.basketOwned,
                 .cost = N(price),
                 .cancel = [house] { showCoins(*house, false); },
                 .coin = pay,
                 .stands = besideCoins,
                 .onOpened = [] { APP->coind->ui->toFront(); },
                 .more = {{.name = "cost",
                           .children = {{.name = "label", .fontColor = affordable ? inks::text : inks::warning}}}}});
  p->piece("buttons.coin")->visible = affordable;
  p->piece("warning")->visible = !affordable;
}
