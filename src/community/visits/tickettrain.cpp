#include "community/visits/tickettrain.h"
#include <numeric>
#include "app/app.h"
#include "app/audio.h"
#include "community/visits/ticketcounter.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "stage/shape.h"
#include "ui/popups.h"

namespace {

constexpr int trainChannel = 9;
constexpr double ripTime = 1417, sparkleAt = 875, leavingTime = 150;

/// One ride on screen. Each has its own, so that one that is fading never takes the next one with it.
class ride : public group {
 public:
  ride() {
    constexpr double vast = 8000;
    ticketBackground = add<rectangle>({.width = vast, .height = vast, .look = {.fill = color{.84f, .87f, .82f}}});
    ticketBackground->hitTestable = true;
    ticketBackground->onTouch([](touch&) { return true; });
    sparkle = addSprite("sparkle", 13, 542, 1, 2);
    ticket = addSprite("ticketsolo", 34, ripTime, 1, 2);
    train = addSprite("trainloading", 10, 667, 0, 619. / 512);
  }

  std::shared_ptr<node> ticketBackground;
  std::shared_ptr<sprite> sparkle, ticket, train;

  void showTrain(double fade) {
    moves().cancel(*ticketBackground);
    ticketBackground->alpha = 1;
    ticket->visible = sparkle->visible = false;
    train->visible = true;
    train->play();
    if (fade > 0) move(*train, {.alpha = 0, .time = fade, .from = true});
    APP->audio->stop(trainChannel);
    APP->audio->loadStream("train");
    APP->audio->play("train", {.channel = trainChannel, .loops = -1, .fadein = 300});
  }

  void leave() {
    moves().cancelInside(*this);
    move(*train, {.alpha = 0, .time = 50});
    move(*ticketBackground, {.alpha = 0, .time = leavingTime, .onComplete = [this] { destroy(); }});
    APP->audio->fadeOut(trainChannel, leavingTime);
  }

 private:
  std::shared_ptr<sprite> addSprite(const std::string& name, int count, double time, int loops, double scale) {
    sequence all{
        .name = name, .frames = std::vector<int>(static_cast<std::size_t>(count)), .time = time, .loops = loops};
    std::iota(all.frames.begin(), all.frames.end(), 1);
    const auto one = add<sprite>({.file = "art/menus/social/" + name + "_spritesheet.png",
                                  .sequences = {all},
                                  .fine = true,
                                  .at = {.x = AS::w50, .scale = scale, .visible = false}});
    followWindow(*one, [it = one.get()](const box& window) { it->y = window.centre().y; });
    return one;
  }
};

class ticketTrain : public life, public loadingTrain {
 public:
  bool active() const override { return trainGroup != nullptr; }

  void startTicketAnim(std::function<void()> then) override {
    if (active() || !tryToUseTicket()) return;
    createTrainGroup();
    onEnded = std::move(then);
    ride& r = *trainGroup;
    r.move(*r.ticketBackground, {.alpha = 0, .time = ripTime, .from = true});
    r.ticket->visible = true;
    r.ticket->play();
    r.after(sparkleAt, [&r] {
      if (!r.ticket->visible) return;
      r.sparkle->visible = true;
      r.sparkle->play();
      APP->audio->play("ticket");
    });
    r.after(ripTime, [this] { skipTicketAnim(false); });
  }

  void skipTicketAnim(bool skipFade) override {
    if (!trainGroup || !trainGroup->ticket->visible) return;
    trainGroup->showTrain(skipFade ? 0 : 300);
    if (const auto then = std::exchange(onEnded, {})) then();
  }

  void startTrainAnim(std::function<void()> then) override {
    const bool running = active();
    if (!running) {
      createTrainGroup();
      trainGroup->showTrain(500);
    }
    after(running ? 10 : 500, [this, meant = trainGroup, then] {
      if (then && trainGroup == meant) then();
    });
  }

  void stopTrainAnim(std::function<void()> then) override {
    skipTicketAnim(true);  // it is paid for
    if (const auto old = std::exchange(trainGroup, nullptr)) old->leave();
    if (then) after(leavingTime, then);
  }

 private:
  static bool tryToUseTicket() {
    bool spent = false;
    book([&] { spent = APP->session.user->useTicket(); });
    if (!spent)
      openPopup(popups::Ok, {.title = L("wyndholmNoTicketTitle"),
                             .body = fill(L("wyndholmNoTicketBody"), {timeToNextTicket()}),
                             .icon = "art/menus/icon_wyndholm.png"});
    return spent;
  }

  void createTrainGroup() {
    if (APP->loading()) APP->hideLoad();
    trainGroup = makeFrom<ride>();
    comeInFront();
  }

  std::shared_ptr<ride> trainGroup;
  std::function<void()> onEnded;  // of the ticket that is being torn
};

}  // namespace

std::shared_ptr<loadingTrain> makeTicketTrain() { return makeFrom<ticketTrain>(); }
