/*
 * Books rewards in the house at once and lets the counter catch up as the coins land. `rewardCoin`
 * books and hands the sum to `emitCoins`, which spreads it over flying coins; `onCoinDone` takes
 * each to the counter, where `ringUp` announces its value. `unshown` ties this together: it grows
 * when coins leave, shrinks when they are rung up, and limits what may still be announced.
 */
#include "care/payouts.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/events/care.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/appsize.h"
#include "items/coindisplay.h"
#include "stage/clock.h"

namespace {
double handful(double count) {
  while (count > 15) count /= 10;
  return count;
}
}  // namespace

std::vector<int> splitCoins(int amount) {
  // The amount must be at least 1, or there would be no coins to divide by. 150 gives 15 coins of
  // 10, but 160 shrinks to 1.6 and gives a single coin of 160.
  const int count = static_cast<int>(handful(amount));
  std::vector<int> coins(static_cast<std::size_t>(count), amount / count);
  coins.front() += amount % count;
  return coins;
}

int showCoins(int coins, double factor) {
  return static_cast<int>(std::lround(handful(coins * std::max(0., factor - 1))));
}

void payouts::payAhead(int earned) {
  // `earned` is the round's total so far, not an addition: 10 and then 25 books 10 and then 15.
  if (earned <= ahead.amount) return;
  const std::int64_t before = args.house->coins;
  rewardCoin(earned - ahead.amount, false);
  ahead = {earned, ahead.paid + args.house->coins - before};
}

void payouts::rewardCoin(int amount, bool fromMinigame) {
  if (amount <= 0 || APP->session.visiting) return;
  const bool duringMinigame = APP->coind->mgeventsonly;
  const bool flies = !destroyed() && (fromMinigame || !duringMinigame);
  const std::int64_t before = args.house->coins;
  // A minigame's results use up what was paid ahead, so only the rest is booked: of 40 with 25
  // paid ahead, 15.
  const auto booked = fromMinigame ? std::exchange(ahead, {}) : advance();
  const int rest = amount - booked.amount;
  // When coins fly, `ringUp` tells the counter as they land, so the booking itself asks for no
  // event.
  if (rest > 0) book([&] { args.house->adjustCoins({.coins = rest, .basketId = args.egg->slot, .noevent = flies}); });
  if (!flies) return;
  source = duringMinigame ? "minigame" : "";
  emitCoins(amount, booked.paid + args.house->coins - before);
}

emitterArgs payouts::fountain(const std::string& name, const std::string& particle) const {
  return {.name = name,
          .classes = {particle},
          .rate = 100,
          .x = args.from->x,
          .y = args.from->y - 20,
          .forMin = {-300, 20, 800},
          .forMax = {300, 20, 800},
          .gMin = vector3{0, 0, -commonGravity}};
}

/// Each coin carries its share of what the house got, the bonus included.
void payouts::emitCoins(int amount, std::int64_t paid) {
  unshown += paid;
  const auto emit = [this](const std::string& name, int count, std::int64_t value) {
    emitterArgs a = fountain(name, "partrewardcoin");
    a.count = count;
    a.pargs = {.id = "coin",
               .value = static_cast<double>(value),
               .fn = whileHere([this](qvParticleBase& coin, bool immediate, bool) { onCoinDone(coin, immediate); })};
    if (count > 0) args.layer->emit(a);
  };
  const std::vector<int> coins = splitCoins(amount);
  const std::int64_t each = coins.back() * paid / amount;
  int even = static_cast<int>(coins.size());
  // Division may leave a remainder, which one odd coin takes: 37 coins paid as 74 give 24 each for
  // three, 72 in all, so two carry 24 and one carries 26.
  if (each * even != paid) {
    --even;
    emit("coinEmitter2", 1, paid - each * even);
  }
  emit("coinEmitter", even, each);
  const bool gilded = args.house->isBasketGilded(args.egg->slot);
  emit("coinEmitter",
       showCoins(even, gilded ? B.GOLDEN_BASKET_COIN_MULTIPLIER : std::min(2., args.house->coinMultiplier)), 0);
}

void payouts::onCoinDone(qvParticleBase& coin, bool immediate) {
  if (coin.destroyed()) return;
  coin.onground = true;  // it falls no further
  // The counter's place on the screen, in the coordinates of the coin's parent, in which the move
  // is made.
  const point counter = coin.ui->parent()->toLocal({AS::screen().right - 30, AS::screen().top + 50});
  move(*coin.ui, {.x = counter.x,
                  .y = counter.y,
                  .scale = .3,
                  .time = 500,
                  .delay = immediate ? 0 : static_cast<double>(stage::random().whole(100, 300)),
                  .ease = ease::inOutQuad,
                  .onComplete = [this, &coin] {
                    ringUp(std::llround(coin.pargs.value));
                    coin.die();
                  }});
}

void payouts::ringUp(std::int64_t coins) {
  // After `allCounted` nothing is left to show, so coins still landing announce nothing.
  coins = std::min(coins, unshown);
  if (coins <= 0) return;
  unshown -= coins;
  // What is still in the air is held back: with 100 in the house and 26 unshown, a coin of 24
  // makes the counter show 98.
  const std::int64_t shown = std::max<std::int64_t>(0, args.house->coins - unshown);
  post(coinupdate{.coins = shown, .delta = coins, .house = args.house, .customsrc = source});
}

void payouts::settle() {
  args.layer->completeAllEmitters(true);
  std::int64_t carried = 0;
  for (auto& coin : coinsInFlight()) {
    coin->ui->visible = true;
    carried += std::llround(coin->pargs.value);
  }
  // Coins in flight ring up their own share on landing; with 74 unshown and 50 in flight, 24 are
  // rung up now.
  ringUp(unshown - carried);  // what had not left the creature yet
}

std::vector<std::shared_ptr<qvParticleBase>> payouts::coinsInFlight() const {
  std::vector<std::shared_ptr<qvParticleBase>> coins;
  for (auto& member : args.layer->members()) {
    const auto particle = std::dynamic_pointer_cast<qvParticleBase>(member);
    if (particle && !particle->dead && particle->pargs.id == "coin") coins.push_back(particle);
  }
  return coins;
}

void payouts::emitIcons(const evtEggAttributeChange& e) {
  emitterArgs a = fountain("attributeEmitter", "parteggattribute");
  a.rate = e.rate;
  a.count = e.count;
  a.pargs = {.id = "attributeIcon", .value = e.value, .icon = e.icon, .fn = e.donecb};
  a.efn = e.emitcb;
  args.layer->emit(a);
}
