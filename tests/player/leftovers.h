// What a screen has opened leaves with it, and does not act on the next one. This watches for that, frame by frame.
#pragma once
#include <functional>
#include <string>
#include "app/app.h"
#include "app/events.h"
#include "app/store.h"
#include "app/train.h"
#include "app/tuning.h"
#include "community/station/dialogsocialregistration.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "ui/addondialog.h"
#include "ui/popup.h"

class leftoverWatch : public stage::life {
 public:
  using rule = std::function<void(bool holds, const std::string& otherwise)>;

  explicit leftoverWatch(rule complain) : must(std::move(complain)) {
    hear<evtViewClosed>([this] { left(); });
    hear<evtPopupOpened>([this](const evtPopupOpened& e) { popupOpened(e.title); });
    hear<evtPopupClosed>([this](const evtPopupClosed& e) { popupClosed(e.title); });
    eachFrame([this] {
      if (!APP || !APP->currentView) return;
      checkWhatIsOpen();
      checkOverlay();
    });
  }

 private:
  static constexpr int framesToLeave = 20;

  void left() {
    ofFormerScreens.clear();
    for (auto& d : APP->dialogs->dialogs()) ofFormerScreens.push_back(d->id);
    wayChosen = false;
  }

  /// What is open where it does not belong; empty when nothing is.
  std::string misplaced(const std::string& view) const {
    for (auto& d : APP->dialogs->dialogs()) {
      if (view != "vSocial" && dynamic_cast<dialogSocialRegistration*>(d.get())) return "the sign-up form";
      if (std::ranges::count(ofFormerScreens, d->id)) return "the dialog \"" + d->title + "\"";
    }
    const bool revives = view == "vResurrect" || view == "vHouse";  // a ghost is revived in its house
    if (const auto p = getActivePopup(); p && !revives && p->title == L("TumbkinResurrection_and_t"))
      return "the offer of a second chance";
    return "";
  }

  void checkWhatIsOpen() {
    const std::string& view = APP->currentView->name;
    const std::string what = misplaced(view);
    framesMisplaced = what.empty() ? 0 : framesMisplaced + 1;
    if (framesMisplaced > framesToLeave) must(false, what + " has outlived its screen and stands over " + view);
  }

  /// An overlay that turns back before it has covered the screen has dropped the way that the player chose.
  void checkOverlay() {
    double now = 0;
    for (auto& n : APP->ui->children())
      if (n->id == "loading") now = n->alpha;
    const double before = std::exchange(overlay, now);
    if (now > before) wayChosen = now < 1;
    if (APP->train->active()) wayChosen = false;
    if (now < before && APP->currentView->name != "vResurrect")  // an egg's death comes before any way
      must(!wayChosen, "a way is lost: the overlay lifts before it has covered the screen");
  }

  static bool thanks(const std::string& title) { return title == L("rateDoneTitle"); }

  void popupOpened(const std::string& title) {
    if (!thanks(title)) return;
    coinsWhenThankedAgain.reset();
    if (getLSItem("reviewed", "") == "paid") coinsWhenThankedAgain = APP->session.user->coins;
  }

  void popupClosed(const std::string& title) {
    if (thanks(title) && coinsWhenThankedAgain)
      must(APP->session.user->coins < *coinsWhenThankedAgain + B.rateUsReward,
           "the thanks for a rating are paid twice");
  }

  const rule must;
  std::vector<int> ofFormerScreens;  // dialogs that were open when the last one was left
  int framesMisplaced = 0;
  double overlay = 0;  // its opacity
  bool wayChosen = false;
  std::optional<std::int64_t> coinsWhenThankedAgain;
};
