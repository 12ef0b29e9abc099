#include "data/purse.h"
#include "app/app.h"
#include "app/audio.h"
#include "data/booking.h"
#include "data/events/records.h"
#include "data/modeluser.h"

void bookGift(int coins, const std::function<void()>& mark) {
  book([&] {
    mark();
    APP->session.user->adjustCoins(coins, true);
  });
}

void ringUpGift(int coins, double delay) {
  APP->after(delay, [coins] {
    APP->audio->play("coinpickup");
    stage::post(coinupdate{.coins = APP->session.user->coins, .delta = coins});
  });
}
