#include "items/dialogbuy.h"
#include "app/fonts.h"
#include "data/events/records.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/layer.h"
#include "framework/localizer.h"
#include "items/itemlook.h"
#include "stage/image.h"
#include "stage/label.h"
#include "ui/sounds.h"

namespace {
constexpr double cointime = 50, blinktime = 500, coinWorth = 500;
}

/// An amount in a box, with an icon before it.
class moneyLine : public group {
 public:
  struct Args {
    std::string icon;
    double iconScale = 1;
    bool boxed = true;
    std::int64_t coins = 0;
    place at;
  };
  explicit moneyLine(const Args& a) : group({.at = a.at}) {
    const box room = add<image>({.file = "art/menus/bgnumber.png", .at = {.x = 10, .scale = 1.1, .visible = a.boxed}})
                         ->boundsInParent();
    widest = room.width() - 30;
    double start = room.left;
    if (!a.icon.empty())
      start = add<image>({.file = "art/menus/" + a.icon + ".png", .at = {.x = room.left - 25, .scale = a.iconScale}})
                  ->boundsInParent()
                  .right;
    number = add<label>({.font = face::AndesExtraBold,
                         .size = 46,
                         .ink = a.boxed ? inks::white : inks::text,
                         .at = {.x = a.boxed ? room.right - 14 : start + 6, .y = -1}});
    number->anchorX = a.boxed ? 1 : 0;
    show(static_cast<double>(a.coins));
  }

  void show(double coins) {
    counting.cancel();
    write(coins);
  }
  void countDown(double to, double step) {
    counting = every(.9 * cointime, [=, this] {
      if (now - step <= to)
        show(to);
      else
        write(now - step);
    });
  }
  std::shared_ptr<label> number;

 private:
  void write(double coins) {
    now = coins;
    number->write(N(static_cast<long long>(coins)));
    number->setScale(std::min(1., widest / number->width()));
  }
  double now = 0, widest = 0;
  timer counting;
};

dialogBuy::dialogBuy(const Args& a)
    : dialogBase({.callback = [this, tell = a.callback](const std::string& key) { pressed(key, tell); }}),
      useshouse(a.coinsource == "house"),
      cost(a.cost) {
  const auto& now = APP->session;
  house.has = useshouse ? a.total : now.house ? now.house->coins : 0;
  bank.has = now.user ? now.user->coins : 0;
  createBackground("art/menus/bgbuydialog.png", 1.714285714);
  showPicture(a);
  gui->add<moneyLine>({.icon = "icontag", .boxed = false, .coins = cost, .at = {.x = left + 231, .y = top + 350}});
  const double column = left + 580;
  house.line = gui->add<moneyLine>(
      {.icon = "bbuy", .iconScale = .68, .coins = house.has, .at = {.x = column, .y = top + 84, .id = "houseline"}});
  bank.line = gui->add<moneyLine>(
      {.icon = "bbank", .iconScale = .65, .coins = bank.has, .at = {.x = column, .y = top + 150, .id = "bankline"}});
  outg = gui->add<moneyLine>({.at = {.x = column, .y = top + 350, .id = "paidline"}});
  partlayer = make<qv2DLayer>({.at = {.parent = gui}, .timek = 2.5});
  share();
  bui->alpha = 0;
  after(100, [this] { pay(house, 20, 260, [this] { pay(bank, 25, 160, [this] { finish(); }); }); });
  hear<coinupdate>([this](auto& e) {
    if (e.house && e.house == APP->session.house && useshouse && !answered) houseChanged(e.coins);
  });
}

void dialogBuy::showPicture(const Args& a) {
  const auto holder = gui->add<group>({.at = {.x = left + 190, .y = top + 180}});
  if (a.itemsrc) holder->insert(a.itemsrc);
  if (!a.itemfile.empty()) holder->add<image>({.file = a.itemfile, .fine = true});
  fitInto(*holder, 260, 260);
}

void dialogBuy::share() {
  house.pays = useshouse ? std::min(house.has, cost) : 0;
  bank.pays = std::min(bank.has, cost - house.pays);
  offer();
}

void dialogBuy::offer() {
  std::vector<dialogButton> row{"cancel"};
  if (covered() == cost) row.push_back({"buy", "art/menus/bok.png", 1.4});
  if (row.size() != buttons.size()) createButtons(row, 200, -16);
}

void dialogBuy::pay(purse& from, double mostCoins, double height, std::function<void()> then) {
  from.begun = true;
  if (from.pays <= 0) {
    after(1, std::move(then));
    return;
  }
  const double n = std::clamp(static_cast<double>(from.pays) / coinWorth, 1., mostCoins);
  const double each = static_cast<double>(from.pays) / n;
  from.line->countDown(static_cast<double>(from.has - from.pays), each);
  flying += std::llround(n);
  partlayer->emit({.classes = {"partrewardcoin"},
                   .rate = cointime,
                   .count = std::round(n),
                   .x = outg->x - 110,
                   .y = outg->y - 10,
                   .offset = {0, 0, height},
                   .forMin = {10, 20, 200},
                   .forMax = {75, 20, 200},
                   .gMin = vector3{0, 0, -600},
                   .gMax = vector3{0, 0, -600},
                   .scale = {.35, .35},
                   .pargs = {.value = each,
                             .maxy = outg->y - 38,
                             .bounce = .5,
                             .notouch = true,
                             .fn = whileHere([this, each](qvParticleBase&, bool, bool) { landed(each); })}});
  after(n * 1.1 * cointime, std::move(then));
}

void dialogBuy::landed(double value) {
  playSound("coinpickup");
  const auto all = static_cast<double>(covered());
  paid = --flying == 0 && (bank.begun || bank.pays == 0) ? all : std::min(paid + value, all);
  outg->show(paid);
}

void dialogBuy::finish() {
  if (!std::exchange(finished, true)) move(*bui, {.alpha = 1, .time = 300, .delay = 500});
  blinking.cancel();
  outg->number->ink = inks::white;
  if (covered() == cost) return;
  blinking = every(blinktime, [this, red = true]() mutable {
    red = !red;
    outg->number->ink = red ? color{1, .686f, .686f} : inks::white;
  });
}

void dialogBuy::houseChanged(std::int64_t coins) {
  house.has = coins;
  share();
  for (const purse* p : {&house, &bank}) p->line->show(static_cast<double>(p->has - (p->begun ? p->pays : 0)));
  if (house.begun) outg->show(paid = static_cast<double>(covered()));
  if (finished) finish();
}

void dialogBuy::pressed(const std::string& key, const std::function<void(const std::string&)>& tell) {
  if (std::exchange(answered, true)) return;
  playSound(key == "buy" ? "chaching" : "uibeep");
  if (tell) tell(key);
}

void dialogBuy::update() {
  dialogBase::update();
  partlayer->update();
}
