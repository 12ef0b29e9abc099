#include "screens/encyclopedia/creaturepage.h"
#include <stdexcept>
#include "app/app.h"
#include "app/tuning.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "items/itemlook.h"

namespace {

const CritterKind& kindNamed(const std::string& id) {
  const CritterKind* kind = critterdata::getData(id);
  if (!kind) throw std::invalid_argument("There is no creature of the kind " + id + ".");
  return *kind;
}

std::string giftName(const critterGift& gift) {
  if (gift.item.empty()) return fill(L("giftCoins"), {N(gift.coins)});
  const auto item = loadDatabaseForId(gift.item);
  return item ? itemTitle(*item) : "";
}

}  // namespace

std::string minutesText(double minutes) {
  const auto whole = static_cast<long long>(std::max(0., minutes));
  return whole < 60 ? fill(L("timeMinutes"), {N(whole)}) : fill(L("timeHoursMinutes"), {N(whole / 60), N(whole % 60)});
}

creaturePage::creaturePage(const viewArgs& a, const std::string& kind) : qvViewBase(a), def(kindNamed(kind)) {}

void creaturePage::beginColumn() {
  column = ui->add<group>({});
  followWindow(*column, [this](const box& window) { column->x = window.left / 2, column->y = window.top / 2; });
}

void creaturePage::onStart() {
  APP->coind->hide();
  APP->hideLoad({}, B.appMinLoadSpinTime);
  startDone();
}

void creaturePage::write(shadowedArgs text, double gap, double indent) {
  text.at = {.x = margin + indent, .y = pen + gap};
  pen = addShadowed(*column, text)->boundsInParent().bottom;
}

void creaturePage::writeGift(double gap, double right) {
  write({.text = L("giftNamePre") + giftName(def.gift), .font = face::Andes, .size = 24, .width = right - margin}, gap);
  write({.text = L("rewardEvery") + minutesText(def.update), .font = face::Andes, .size = 24});
}

std::shared_ptr<image> creaturePage::addPortrait(double width, double height) {
  const auto picture = ui->add<image>({.file = "art/critters/" + def.id + ".png", .fine = true});
  fitInto(*picture, width, height);
  return picture;
}
