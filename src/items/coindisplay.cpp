#include "items/coindisplay.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/events/records.h"
#include "data/housedata.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/inspector.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "ui/control.h"
#include "ui/inks.h"
#include "ui/popup.h"
#include "ui/sounds.h"

namespace {

constexpr double hiddenPlace = -80, firstPlace = -1, secondPlace = 63;
constexpr double gainDelay = 260, gainTogether = 300;

int stepsFor(std::int64_t spent) {
  const double share =
      (static_cast<double>(spent) - B.BANK_MIN_UPDATE_COINS) / (B.BANK_MAX_UPDATE_COINS - B.BANK_MIN_UPDATE_COINS);
  return static_cast<int>(std::lerp(B.BANK_MIN_UPDATE_COUNT, B.BANK_MAX_UPDATE_COUNT, std::clamp(share, 0., 1.)));
}

const inspector::entry coindOffered("coind", [] {
  const auto read = [](const coinToast& t) { return t.visible ? json(t.amount()) : json(); };
  return json{{"house", read(*APP->coind->housec)}, {"bank", read(*APP->coind->bankc)}};
});

}  // namespace

coinToast::coinToast(const Args& a)
    : group({.at = a.at}),
      args(a),
      bg(add<image>({.file = a.background, .at = {.scale = 1.111}})),
      digits(add<label>({.font = face::AndesExtraBold, .size = 42, .ink = inks::text, .at = {.x = -8, .y = 31}})),
      goal(hiddenPlace) {
  bg->anchorX = digits->anchorX = 1;
  bg->anchorY = 0;
  y = hiddenPlace;
  visible = false;
  eachFrame([this] { alpha = besideStrips(*this); });
}

void coinToast::write() {
  digits->write(N(std::max<std::int64_t>(0, amount())));
  digits->setScale(std::min(1., (bg->boundsInParent().width() - 80) / digits->width()));
}

void coinToast::set(std::int64_t coins) {
  total = coins;
  coming = 0;
  write();
}

/// What an earlier count-down has not counted yet is counted with this one.
void coinToast::spend(std::int64_t coins, std::int64_t spent) {
  total = coins;
  coming = 0;
  counting.cancel();
  const int steps = stepsFor(leaving + spent);
  countDown(leaving + spent, steps, steps);
}

void coinToast::countDown(std::int64_t spent, int step, int steps) {
  playSound("coinpickup");
  leaving = spent * step / steps;
  write();
  dropIcon();
  if (step > 0) counting = after(B.BANK_UPDATE_TIME, [=, this] { countDown(spent, step - 1, steps); });
}

void coinToast::dropIcon() {
  const box plate = bg->boundsInParent();
  const auto icon =
      add<image>({.file = args.icon, .at = {.x = plate.left + 35, .y = plate.centre().y, .scale = args.iconScale}});
  const box size = icon->boundsInParent();
  const double time = B.BANK_ICON_FADE_TIME;
  move(*icon, {.x = args.flight.x * size.width(), .time = time, .ease = ease::outCubic, .by = true});
  move(*icon, {.y = args.flight.y * size.height(), .time = time, .ease = ease::inCubic, .by = true});
  move(*icon, {.alpha = 0, .time = time, .onComplete = [icon] { icon->destroy(); }});
}

void coinToast::letHide(bool hides) {
  stays = !hides;
  hideTime = hides ? std::optional(APP->gtime + B.coinHideTime) : std::nullopt;
}

void coinToast::slideTo(double top) {
  if (std::exchange(goal, top) == top) return;
  sliding.cancel();
  visible = true;
  sliding = move(*this, {.y = top, .time = 100, .onComplete = [this] { visible = out; }});
}

coinDisplay::coinDisplay(const Args& a)
    : qvSpriteBase(a.at),
      housec(ui->add<group>({})->add<coinToast>({.background = "art/menus/bgcoind.png",
                                                 .icon = "art/menus/bank/b1.png",
                                                 .iconScale = .4,
                                                 .flight = {-1, 1}})),
      bankc(housec->parent()->add<coinToast>({.background = "art/menus/bgpigd.png",
                                              .icon = "art/menus/icon_piggy.png",
                                              .iconScale = .3,
                                              .flight = {-.5, .7},
                                              .at = {.index = 1}})),
      hitx(AS::width - housec->width() - 10) {
  followWindow(*this, [this](const box&) { toCorner(); });
  hear<coinupdate>([this](auto& e) { follow(e); });
  eachFrame([this] { update(); });
}

void coinDisplay::toCorner() {
  housec->parent()->x = AS::screen().right;
  housec->parent()->y = AS::screen().top;
}

coinDisplay& coinDisplay::enableHouse(const std::shared_ptr<modelHouse>& h, std::optional<std::int64_t> coins) {
  if (h && h != house.lock()) {
    housec->bg->show(h->getHouseData().bankicon);
    housec->counting.cancel();
    housec->leaving = 0;
    housec->set(h->coins);
  }
  house = h;
  henabled = true;
  housec->first = !coins;
  if (coins) housec->set(*coins);
  return *this;
}

coinDisplay& coinDisplay::disableHouse() {
  house.reset();
  henabled = false;
  return hideHouse();
}

coinDisplay& coinDisplay::showHouse(const std::shared_ptr<modelHouse>& given, std::optional<bool> hides) {
  henabled = true;
  if (hides) housec->stays = !*hides;
  const auto shown = given ? given : house.expired() ? APP->session.house : house.lock();
  if (shown) reveal(*housec, {.coins = shown->coins, .house = shown});
  return *this;
}

coinDisplay& coinDisplay::showBank(std::optional<bool> hides) {
  if (hides) bankc->stays = !*hides;
  if (APP->session.user) reveal(*bankc, {.coins = APP->session.user->coins});
  return *this;
}

coinDisplay& coinDisplay::hideHouse() {
  putAway(*housec);
  return *this;
}

coinDisplay& coinDisplay::hideBank() {
  putAway(*bankc);
  return *this;
}

coinDisplay& coinDisplay::setHouseHide(bool hides) {
  housec->letHide(hides);
  return *this;
}

coinDisplay& coinDisplay::setBankHide(bool hides) {
  bankc->letHide(hides);
  return *this;
}

coinDisplay& coinDisplay::hide(std::function<void()> then) {
  if (then) {
    if (destroyed())
      then();
    else
      after(1, std::move(then));
  }
  return hideHouse().hideBank();
}

void coinDisplay::putAway(coinToast& toast) {
  if (destroyed()) return;
  if (const auto figure = toast.figure.lock()) figure->destroy();
  toast.out = toast.stays = false;
  toast.hideTime.reset();
  layout();
}

bool coinDisplay::ignores(const coinupdate& e) const {
  if (destroyed() || APP->session.visiting || (mgeventsonly && e.customsrc != "minigame")) return true;
  return e.house && (!henabled || (!house.expired() && e.house != house.lock()));
}

void coinDisplay::reveal(coinToast& toast, const coinupdate& e) {
  if (ignores(e)) return;
  toast.letHide(!e.nohide && !toast.stays);
  toast.out = true;
  if (!e.delta) toast.set(e.coins);
  layout();
}

void coinDisplay::follow(const coinupdate& e) {
  if (ignores(e)) return;
  coinToast& toast = e.house ? *housec : *bankc;
  reveal(toast, e);
  const std::int64_t delta = e.delta.value_or(0);
  if (delta < 0) return toast.spend(e.coins, -delta);
  const double before = std::exchange(toast.gainedAt, clock::now());
  toast.gained = delta + (toast.gainedAt - before <= gainTogether ? toast.gained : 0);
  if (std::exchange(toast.first, false) || delta == 0) return toast.set(e.coins);
  gain(toast, e);
}

void coinDisplay::gain(coinToast& toast, const coinupdate& e) {
  toast.total = e.coins;
  toast.coming += *e.delta;
  toast.write();
  after(e.delay > 0 ? e.delay : gainDelay, [this, &toast, delta = *e.delta, sum = toast.gained] {
    toast.coming = std::max<std::int64_t>(0, toast.coming - delta);
    toast.write();
    if (toast.out) showGain(toast, sum);
  });
}

/// It takes the place of an earlier gain: two figures on one spot could not be read.
void coinDisplay::showGain(coinToast& toast, std::int64_t amount) {
  playSound("coinpickup");
  if (const auto old = toast.figure.lock()) old->destroy();
  toast.figure = hitCoin(amount, hitx, std::max(toast.goal, firstPlace) + 30);
}

/// Under the finger it stays where it is: who touches it beside the open drawer closes that, and the counters go.
void coinDisplay::keepClear(control& button, bool steady, double inset) {
  const auto put = [&button, steady, inset, half = point{button.width() / 2, button.height() / 2}] {
    if (button.getState() != control::states::idle) return;
    constexpr double row = secondPlace - firstPlace;
    const double taken = row + std::max<double>({steady ? 0 : -row, APP->coind->housec->y, APP->coind->bankc->y});
    button.x = AS::screen().right - half.x - B.edgeBuffer - inset;
    button.y = AS::screen().top + taken + half.y + B.edgeBuffer;
  };
  put();
  button.eachFrame(put);
}

std::shared_ptr<formattedText> coinDisplay::hitCoin(std::int64_t amount, double atX, double atY,
                                                    std::optional<color> ink) {
  const auto text = ui->add<formattedText>({.text = "{" + std::string(amount < 0 ? "" : "+") + N(amount) + "}",
                                            .font = face::AndesExtraBold,
                                            .fontSize = 42,
                                            .fontColor = ink.value_or(amount < 0 ? B.coinSubColor : B.coinAddColor),
                                            .strokeColor = inks::white});
  text->x = atX - AS::screen().left - text->width() / 2;
  text->y = atY + AS::screen().top;
  text->eachFrame([it = text.get()] { it->visible = besideStrips(*it) == 1; });
  move(*text, {.y = atY, .alpha = 0, .time = 2000, .delay = 250, .onComplete = [text] { text->destroy(); }});
  return text;
}

void coinDisplay::update() {
  for (auto& toast : {housec, bankc})
    if (toast->hideTime && APP->gtime > *toast->hideTime) putAway(*toast);
}

void coinDisplay::layout() {
  housec->slideTo(housec->out ? firstPlace : hiddenPlace);
  bankc->slideTo(!bankc->out ? hiddenPlace : housec->out ? secondPlace : firstPlace);
}
