#include "framework/transition.h"

qvTransitionBase::qvTransitionBase(const transitionArgs& a)
    : qvSpriteBase(place{.parent = a.parent}), vout(a.vout), args(a) {
  args.vout.reset();
  hearing = hear<viewStateChange>([this](const viewStateChange& e) { changed(e); });
}

void qvTransitionBase::makeVin() {
  vin = makeViewNamed(args.vin, args.vinargs);
  if (vin) vin->start();
}

void qvTransitionBase::run() {
  if (std::exchange(started, true)) return;
  if (vout)
    vout->stop();
  else
    voutdone = true;
  makeVin();
}

void qvTransitionBase::update() {
  if (vin) vin->update();
  if (vout) vout->update();
}

void qvTransitionBase::changed(const viewStateChange& e) {
  if (e.target == vout && e.now == qvViewBase::OFF)
    outIsOff();
  else if (e.target == vin && e.now == qvViewBase::ON)
    inIsOn();
}

void qvTransitionBase::outIsOff() {
  std::exchange(vout, nullptr)->destroy();
  voutdone = true;
  complete();
}

void qvTransitionBase::inIsOn() {
  vindone = true;
  complete();
}

void qvTransitionBase::complete() {
  if (!voutdone || !vindone) return;
  hearing.cancel();
  after(10, [this] { tell(); });
}

void qvTransitionBase::tell() { ui->postHere(done{vin}); }

void qvBreakTransition::run() {
  if (std::exchange(started, true)) return;
  if (vout)
    vout->stop();
  else
    makeVin();
}

void qvBreakTransition::outIsOff() {
  std::exchange(vout, nullptr)->destroy();
  makeVin();
}

void qvBreakTransition::inIsOn() {
  after(1, [this] { tell(); });
}
