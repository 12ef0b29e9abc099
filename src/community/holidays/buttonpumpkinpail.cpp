#include "community/holidays/buttonpumpkinpail.h"
#include "app/app.h"
#include "community/pieces.h"
#include "community/visits/visiting.h"
#include "data/eggmanager.h"
#include "framework/localizer.h"
#include "ui/popups.h"

namespace {

bool refuse(const std::string& texts) {
  openPopup(popups::Ok, {.title = L(texts + "_TITLE"), .body = L(texts + "_BODY")});
  return false;
}

void goKnocking() {
  if (mayTrickOrTreat()) visitPlayer({kWyndholmVisitModeTrickOrTreat});
}

}  // namespace

ButtonPumpkinPail::ButtonPumpkinPail(const Args& a)
    : button({.defaultFile = socialArt("pumpkin_pail_btn"), .onRelease = [] { goKnocking(); }, .at = a.at}) {
  id = "pail";
}

bool mayTrickOrTreat() {
  if (APP->manager->home.eggs.empty()) return refuse("TRICK_OR_TREAT_NO_EGGS_DIALOG");
  if (APP->manager->updateCostumedEggList().empty()) return refuse("TRICK_OR_TREAT_FAIL_DIALOG");
  return true;
}
