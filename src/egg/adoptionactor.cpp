#include "egg/adoptionactor.h"
#include <stdexcept>
#include "app/tuning.h"
#include "data/eggbody.h"
#include "egg/accel.h"
#include "egg/eggshell.h"
#include "egg/needface.h"
#include "egg/placeditem.h"
#include "egg/propitem.h"
#include "egg/shinehelpers.h"
#include "framework/coverflow.h"
#include "stage/clock.h"

namespace {

template <class Part>
std::shared_ptr<Part> addFace(group& layer, const std::string& id) {
  const auto def = findClothes(id);
  if (!def) throw std::runtime_error("no such face item exists: " + id);
  const PlacedItem item(def);
  const point at = item.free ? point{} : slotPoint(item.mslot, def->dx, def->dy);
  return layer.add<Part>({.def = *def, .at = {.x = at.x, .y = at.y}});
}

template <class T>
bool giveBack(std::shared_ptr<T>& picture) {
  if (!picture) return false;
  std::exchange(picture, nullptr)->destroy();
  return true;
}

color lowColor(const StatSpec& stat) { return stat.colors ? stat.colors->min : color{}; }

}  // namespace

adoptionactor::adoptionactor(const Args& a)
    : qvSpriteBase(a.at), eggtype(a.eggtype), edata(eggshell::typeNamed(eggtype)) {
  const double ground = eggshell::addShadow(*ui)->y;
  eui = ui->add<group>({.at = {.y = ground}});
  bodyui = eui->add<group>({.at = {.y = -eggshell::height}});
  outlineui = eui->add<group>({.at = {.y = -eggshell::height}});
  if (edata.shiny) {
    shine = shineInit(*edata.shiny, {.parent = bodyui});
    eggshell::mask(*bodyui, {1, 1});
    tilt = make<accel>();
  }
  eggshell::addOverlay(*bodyui);
  eggshell::addOutline(*outlineui, edata);
  while (buildNext()) {
  }
  hear<showItem>(ui->events(), [this] { begin(LoadStates::LOADING); });
  hear<hideItem>(ui->events(), [this] { begin(LoadStates::UNLOADING); });
}

void adoptionactor::onDestroy() {
  if (tilt) tilt->stopAccel();
  qvSpriteBase::onDestroy();
}

void adoptionactor::begin(LoadStates work) {
  if (std::exchange(loadState, work) == work) return;
  ui->visible = work == LoadStates::LOADING;
  nextStep.cancel();
  step();
}

void adoptionactor::step() {
  if (loadState == LoadStates::LOADING ? buildNext() : freeNext())
    nextStep = after(LOAD_TIME_DELTA, [this] { step(); });
  else
    loadState = LoadStates::IDLE;
}

bool adoptionactor::buildNext() {
  if (!body)
    body = eggshell::addBody(*bodyui, edata.bodyimg);
  else if (!eyes)
    eyes = addFace<tkeyes>(*bodyui, edata.face[0]);
  else if (!mouth)
    mouth = addFace<tkmouth>(*bodyui, edata.face[1]);
  else
    return false;
  return true;
}

bool adoptionactor::freeNext() { return giveBack(mouth) || giveBack(eyes) || giveBack(body); }

void adoptionactor::setMood(const std::string& name) {
  if (name == cmood) return;
  const eggMood& mood = moodNamed(name);
  cmood = name;
  if (eyes) eyes->gotoState(mood.left, mood.right);
  if (mouth) mouth->gotoState(mood.mouth);
}

void adoptionactor::update() {
  if (destroyed()) return;
  qvSpriteBase::update();
  if (eyes) eyes->update();
  if (!body) return;
  cycleColor();
  if (shine) shineUpdate(*shine, *tilt);
}

void adoptionactor::cycleColor() {
  const std::array<color, 4> colors = {color{}, lowColor(edata.food), lowColor(edata.mood), lowColor(edata.energy)};
  const std::size_t next = (colorStage + 1) % colors.size();
  if (!blendStart) blendStart = clock::now();
  const double share = std::min((clock::now() - *blendStart) / (B.MOOD_EGG_CYCLE_TIME * 1000), 1.);
  body->tint = colors[colorStage].mixed(colors[next], static_cast<float>(share));
  if (share < 1) return;
  colorStage = next;
  blendStart.reset();
}
