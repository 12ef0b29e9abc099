#include "egg/tumbkinactor.h"
#include "app/app.h"
#include "data/events/egg.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "egg/accel.h"
#include "egg/eggshell.h"
#include "egg/filth.h"
#include "egg/needface.h"
#include "egg/shellmarks.h"
#include "egg/shinehelpers.h"
#include "egg/statuspriority.h"
#include "egg/watchedegg.h"
#include "framework/log.h"

namespace {
constexpr double SPINNER_SCALE = 2;

std::string typeOf(const tumbkinactor::Args& a) {
  if (!a.eggtype.empty()) return a.eggtype;
  return a.model ? a.model->eggtype : "normal";
}

bool inCommunity() { return APP->currentView && APP->currentView->name == "vSocial"; }
}  // namespace

std::shared_ptr<tumbkinactor> getFreshActor(const std::shared_ptr<modelEgg>& egg, tumbkinactor::Args a) {
  if (!egg || !egg->loaded) return nullptr;
  a.model = egg;
  return make<tumbkinactor>(std::move(a));
}

std::shared_ptr<tumbkinactor> getActor(const std::shared_ptr<modelEgg>& egg, tumbkinactor::Args a) {
  if (!egg) return nullptr;
  if (auto own = egg->actor.lock(); own && !own->destroyed()) return own;
  auto made = getFreshActor(egg, std::move(a));
  egg->actor = made;
  return made;
}

tumbkinactor::tumbkinactor(const Args& a)
    : qvSpriteBase(spriteArgs{.at = a.at, .z = a.z}),
      model(a.model),
      eggtype(typeOf(a)),
      bodydata(eggshell::typeNamed(eggtype)),
      shiny(bodydata.shiny && (a.gloss || !inCommunity())),
      engine([this](const std::string& mood) { setMood(mood); }),
      pengine([this](double angle) { setPose(angle); }) {
  buildBody(a);
  dress();
  if (model) {
    marks = std::make_unique<shellmarks>(model, bodyui, partui, eggtype == "sparkler");
    vermin = makeFrom<filth>(fleaui, stinkui);
    if (model->status != eggstate::hatched) marks->restore();
  }
  if (shiny) tilt = make<accel>();
  fitMask();
  hearEvents();
}

tumbkinactor::~tumbkinactor() = default;

std::shared_ptr<tumbkinactor> tumbkinactor::clone(Args a) const {
  a.eggtype = eggtype;
  a.at.scale = ui->xScale;
  return make<tumbkinactor>(std::move(a));
}

void tumbkinactor::buildBody(const Args& a) {
  const place top{.y = -eggshell::height};
  eui = ui->add<group>({});
  for (auto* made : {&clothbgui, &bodyui, &partui, &clothui, &stinkui}) *made = eui->add<group>({.at = top});
  fleaui = ui->add<group>({.at = top});
  fleaui->touchable = stinkui->touchable = false;
  setBody();
  overlay = eggshell::addOverlay(*clothui);
  boutline = eggshell::addOutline(*clothui, bodydata);
  if (shiny) shine = shineInit(*bodydata.shiny, {.parent = bodyui});
  if (!a.noShadow) updateShadow();
  if (a.nospinner) return;
  spinner = ui->add<image>({.file = "art/menus/referral/RewardSpinner.png",
                            .at = {.y = top.y / 2, .scale = SPINNER_SCALE, .alpha = 0, .index = 1, .visible = false}});
  spinner->touchable = false;
}

void tumbkinactor::hearEvents() {
  listeners.push_back(hear<evtActivityReset>([this] { endIdleBehavior(); }));
  if (!model) return;
  listeners.push_back(hear<eggStatus>([this](auto& e) {
    if (e.egg == model && hearsEggStatus) updateFace();
  }));
  listeners.push_back(hear<evtAchAttributeChange>([this](auto& e) {
    if (e.egg == model) tintBody();
  }));
}

void tumbkinactor::onDestroy() {
  if (isPuking()) stopPuke(true);
  if (tilt) tilt->stopAccel();
  if (vermin) vermin->destroy();
  if (model && !broken) model->actor.reset();
  qvSpriteBase::onDestroy();
}

void tumbkinactor::update() {
  if (destroyed()) return;
  qvSpriteBase::update();
  engine.update(APP->gtime);
  pengine.update(APP->gtime);
  eyes->update();
  if (senabled) {
    rsp.update();
    if (rsp.isClose(.001)) rsp.snap(rsp.tv);
    setRotation(rsp.cv);
  }
  updateStates();
  if (model && model->status != eggstate::hatched) updateDirts();
  updateFace();
  if (shine) {
    shineUpdate(*shine, *tilt);
    raiseDirt();
  }
  fitMask();
}

void tumbkinactor::setBody(const std::string& name) {
  if (body) body->destroy();
  body = eggshell::addBody(*bodyui, name.empty() ? bodydata.bodyimg : name);
  tintBody();
}

void tumbkinactor::tintBody() {
  if (model) model->applyAttributeColors(*body);
}

void tumbkinactor::setDark(double alpha) {
  if (!dark) {
    dark = eggshell::addBody(*bodyui, bodydata.bodyimg, 0);
    dark->tint = {0, 0, 0};
  }
  dark->alpha = alpha;
}

void tumbkinactor::clearDark() {
  if (const auto old = std::exchange(dark, nullptr)) old->destroy();
}

void tumbkinactor::updateShadow() {
  if (shadow) return;
  shadow = eggshell::addShadow(*ui);
  if (spinner) spinner->toBack();
  euix = 0;
  eui->y = euiy = shadow->y;
}

/// A mask is dear, and only what reaches over the shell's edge needs one. Dirt and gloss would hang in the air without
/// it: while stickers are edited, they are put away.
void tumbkinactor::fitMask() {
  if (editing || !bodyui->masked())
    for (auto& part : bodyui->children())
      if (part != body && !wearerOf(*part)) part->visible = !editing;
  const auto reachesOver = [this](auto& part) { return part != body && !eggshell::holds(part->boundsInParent()); };
  const bool wanted = !editing && std::ranges::any_of(bodyui->children(), reachesOver);
  if (wanted == bodyui->masked()) return;
  if (wanted)
    eggshell::mask(*bodyui);
  else
    bodyui->removeMask();
}

/// The gloss lies over the stickers, and the dirt over both.
void tumbkinactor::raiseDirt() {
  const auto rank = [this](const node& n) { return &n == shine.get() ? 1 : marks && marks->isDirt(n) ? 2 : 0; };
  bodyui->sort([&](const node& a, const node& b) { return rank(a) < rank(b); });
}

tumbkinactor& tumbkinactor::setMood(const std::string& name, double delay, bool rememberOld, bool forceDefault) {
  if (forceDefault) return setMood("default", delay);
  const eggMood* mood = name == "default" ? nullptr : &moodNamed(name);
  if (delay > 0) {
    engine.add(delay, name);
  } else if (!mood) {
    busy = unwell = false;
    cmood = name;
    updateFace(true);
  } else if (name != cmood) {
    const std::string before = std::exchange(cmood, name);
    if (rememberOld) oldmood = before;
    eyes->gotoState(mood->left, mood->right);
    mouth->gotoState(mood->mouth);
  }
  return *this;
}

void tumbkinactor::updateFace(bool force) {
  if (busy || unwell || !model) return;
  if (model->isDead()) {
    setMood("dead");
    return;
  }
  if (cmood == "dead") {
    setMood("default");
    return;
  }
  const eggstat meter = prioritizedMeter(*model);
  const double value = model->at(meter).value;
  eyes->gotoEyes(value, force, meter);
  mouth->gotoMouth(value, force, meter);
}

double tumbkinactor::getMouthY() const { return ui->y + bodyui->y + mouth->y + mouth->dy; }

tumbkinactor& tumbkinactor::setPose(double angle, double delay) {
  if (delay > 0)
    pengine.add(delay, angle);
  else
    rsp.goTo(angle);
  return *this;
}

void tumbkinactor::setRotation(double angle) {
  angle = std::clamp(angle, -60., 60.);
  eui->rotation = angle;
  eui->y = euiy - std::abs(angle) * 36 / 30;
}

void tumbkinactor::endIdleBehavior() {
  if (!std::exchange(idleBehavior, false)) return;
  for (auto& t : std::exchange(idleTimers, {})) t.cancel();
  engine.clear();
  pengine.clear();
  setMood("default").setPose(0);
  Log::debug("Cleared idle behavior!");
}

void tumbkinactor::updateDirts(bool force) {
  if (!model) return;
  if (marks->update(force)) modified = true;
  vermin->update(marks->filthiness(), eui->rotation);
  fitMask();
}

void tumbkinactor::removeDirt(int zone) {
  if (marks && marks->remove(zone)) modified = true;
}

std::shared_ptr<const DirtEntry> tumbkinactor::getDirt(int zone) const { return marks ? marks->at(zone) : nullptr; }

bool tumbkinactor::fleaNow() const { return marks && marks->filthiness(); }
