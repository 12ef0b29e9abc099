/*
 * Translates the steps of a hint into timers and moves of the engine, from seconds into
 * milliseconds. Arguments are checked when a step is made, so a misuse throws inside the action
 * and not when the delay is over. Work on an object mostly goes through later(), which holds it
 * weakly and skips it if it has gone by then. Scale effects, turns and resets share defaultScales,
 * the size to which an object returns; shine() and putOutLights() share the lamps in lights.
 */
#include "tutorial/hints/tutorialactions.h"
#include "app/app.h"
#include "app/audio.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/dbtable.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/reward.h"
#include "items/inventory.h"
#include "items/rewardicon.h"
#include "tutorial/hints/hintengine.h"
#include "ui/popups.h"

namespace {

template <class A>
moveArgs timing(const A& a) {
  return {.time = 1000 * a.time, .delay = 1000 * a.delay};
}

tutorialactions::spot resolved(const tutorialactions::spot& s) {
  // An object that is missing or destroyed leaves the plain coordinates, and either of these may
  // be empty too.
  if (!s.of || s.of->destroyed()) return {.x = s.x, .y = s.y};
  const point middle = s.of->contentBounds().centre();
  return {.x = middle.x, .y = middle.y};
}

void putAt(node& object, const tutorialactions::spot& where, point offset = {}) {
  const tutorialactions::spot s = resolved(where);
  // An axis without a coordinate keeps its present value, but the offset is added all the same.
  object.x = s.x.value_or(object.x) + offset.x;
  object.y = s.y.value_or(object.y) + offset.y;
}

void unlockNextBasket(modelHouse& house) {
  // Takes the lowest number not yet owned: with baskets 1, 2 and 4 it unlocks 3, and with all of
  // them it does nothing.
  for (int n = 1; n <= modelHouse::basketMax; ++n)
    if (std::ranges::count(house.baskets, n) == 0) return house.unlockBasket(n);
}

void stock(const std::shared_ptr<modelHouse>& house, const RewardEntry& reward) {
  payReward(reward, house);
  const auto care = std::dynamic_pointer_cast<vGame>(APP->currentView);
  // The tile needs redrawing only if the player is looking at this very house; otherwise paying
  // the reward is enough.
  const auto tile = care && care->inv && care->house == house ? care->inv->tile(reward.item) : nullptr;
  if (!tile) return;
  tile->refresh();
  care->inv->layout();
}

void give(const tutorialactions::gift& a) {
  const RewardEntry reward{a.item, a.quantity};
  // The order of the cases matters: tickets and potions ignore the house, and coins without a
  // house go to the purse before the loop looks at any house.
  if (a.item == "ticket" || a.item == "lifepotion") return payReward(reward, nullptr);
  if (a.item == "coins" && a.house.empty()) {
    APP->manager->currentuser->adjustCoins(reward.count());
    return;
  }
  // Each house of the type gets the gift, not just the first. A basket is given one at a time,
  // whatever the quantity.
  for (auto& [id, house] : APP->manager->home.houses) {
    if (house->housetype != a.house) continue;
    if (a.item == "coins")
      house->adjustCoins({.coins = reward.count()});
    else if (a.item == "basket")
      unlockNextBasket(*house);
    else
      stock(house, reward);
  }
}

}  // namespace

void insist(bool so, const char* otherwise) {
  if (!so) throw std::logic_error(otherwise);
}

tutorialObjects& tutorialactions::objects() const { return *engine.objects; }

void tutorialactions::later(double delay, std::function<void()> f, maker by) {
  engine.createTimer(1000 * delay, std::move(f), by);
}

void tutorialactions::later(double delay, const thing& object, std::function<void(node&)> f, maker by) {
  // No step is made at all, so a run with nothing else in it is over at once.
  if (!object) return;
  const auto doIt = [meant = std::weak_ptr(object), f = std::move(f)] {
    if (const auto it = meant.lock(); it && !it->destroyed()) f(*it);
  };
  // Passing `by` on makes the trace name the public action instead of this helper.
  later(delay, doIt, by);
}

// Showing and moving

void tutorialactions::show(const showing& a) {
  if (!a.object) return;
  moveArgs fade = timing(a);
  fade.alpha = 1;
  later(a.delay, a.object, [position = a.position, offset = a.offset](node& it) {
    it.visible = true;
    it.alpha = 0;
    putAt(it, position, offset);
  });
  // createTimer() waits at least 1 ms, so the fade must not be due earlier: the timer sets alpha
  // to 0 and places the object, and the fade rises from there.
  fade.delay = std::max(1., fade.delay);
  engine.createTransitionTo(*a.object, fade);
}

void tutorialactions::hide(const timed& a) {
  if (!a.object) return;
  moveArgs fade = timing(a);
  fade.alpha = 0;
  // Alpha goes back to 1 once the object is hidden, so that code which merely sets visible finds
  // it opaque.
  fade.onComplete = [it = a.object.get()] { it->visible = false, it->alpha = 1; };
  engine.createTransitionTo(*a.object, fade);
}

void tutorialactions::travel(node& object, const spot& to, const easings& how, moveArgs a, maker by) {
  // x and y have their own easings, so each axis is a separate move and a separate step. The copy
  // is taken before y is set, which keeps `across` to x alone.
  moveArgs across = a;
  across.x = to.x, across.ease = how.x;
  a.y = to.y, a.ease = how.y;
  if (to.x) engine.createTransitionTo(object, across, by);
  if (to.y) engine.createTransitionTo(object, a, by);
}

void tutorialactions::move(const moving& a) {
  if (!a.object) return;
  spot to = resolved(a.target);
  if (to.x) *to.x += a.offset.x;
  if (to.y) *to.y += a.offset.y;
  travel(*a.object, to, a.transition, timing(a));
}

void tutorialactions::floatingText(const floating& a) {
  insist(!a.look.text.empty(), "Must specify text to float.");
  // The box is taken and placed now but stays hidden until the fade starts. Travel and fade share
  // delay and time, so the text vanishes as it arrives and the box is then free for another.
  const auto box = engine.acquireTextbox(a.look);
  putAt(*box, a.position);
  box->alpha = 1;
  travel(*box, resolved(a.target), a.transition, timing(a));
  moveArgs fade = timing(a);
  fade.alpha = 0;
  fade.onStart = [box] { box->visible = true; };
  fade.onComplete = [this, box] { engine.releaseTextbox(box); };
  engine.createTransitionTo(*box, fade);
}

// Sizes and light

point& tutorialactions::defaultScale(node& object) {
  std::erase_if(defaultScales, [](auto& entry) { return entry.first.expired(); });
  // Keeps the scale found at the first call and never overwrites it, so an object enlarged from 1
  // to 1.2 is still remembered as 1. It must therefore be called before a step changes the scale.
  return defaultScales.try_emplace(object.self(), point{object.xScale, object.yScale}).first->second;
}

void tutorialactions::turn(const timed& a, bool across, maker by) {
  const auto doIt = [this, across](node& it) {
    // The remembered scale is turned as well, or a later reset would undo the turn. It is fetched
    // before the object changes; fetched afterwards, a first entry would already be turned and be
    // negated twice.
    point& usual = defaultScale(it);
    (across ? usual.x : usual.y) *= -1;
    if (auto* bubble = dynamic_cast<infobubble*>(&it)) {
      if (across) return bubble->mirror();
      return bubble->flip();
    }
    auto& scale = across ? it.xScale : it.yScale;
    scale = -scale;
  };
  later(a.delay, a.object, doIt, by);
}

void tutorialactions::applyEffect(const effect& a) {
  if (!a.object) return;
  if (a.effect == effects::reset) return rest(a);
  if (a.effect == effects::brighten || a.effect == effects::glow) return shine(a);
  const point usual = defaultScale(*a.object);
  moveArgs grow = timing(a);
  grow.xScale = usual.x * a.scale, grow.yScale = usual.y * a.scale;
  if (a.effect == effects::pulse) {
    grow.ease = ease::thereAndBack;
    grow.repeats = 0;
    // Each stroke starts from the exact usual size. The pulse has no end of its own and goes on
    // until something cancels it.
    grow.onRepeat = [it = a.object.get(), usual] { it->xScale = usual.x, it->yScale = usual.y; };
  }
  engine.createTransitionTo(*a.object, grow);
}

void tutorialactions::shine(const effect& a, maker by) {
  group* const around = a.object->parent();
  if (!around) return;
  std::erase_if(lights, [](auto& entry) { return entry.second.expired(); });
  auto lamp = lights[a.object].lock();
  // The lamp goes directly above its object in the same group, which owns it; `lights` only
  // remembers it, so that a second effect reuses the lamp.
  if (!lamp) lamp = around->add<light>({.on = a.object, .at = {.index = around->indexOf(*a.object) + 1}});
  lights[a.object] = lamp;
  lamp->halo = a.effect == effects::glow ? 8 : 0;
  lamp->visible = true;
  lamp->alpha = 0;
  moveArgs rise = timing(a);
  // A brightness of 0 gives 0, .5 gives about .41 and 1 gives 1; the clamp holds anything above
  // that at 1.
  rise.alpha = std::clamp(std::exp2(a.brightness) - 1, 0., 1.);
  engine.createTransitionTo(*lamp, rise, by);
}

void tutorialactions::putOutLights(const node& object) {
  for (auto& [on, entry] : lights) {
    const auto lit = on.lock();
    const auto lamp = entry.lock();
    // Covers the object and whatever lies inside it. Lamps are only hidden, so shine() can light
    // them again.
    if (lit && lamp && (lit.get() == &object || lit->isIn(object))) lamp->visible = false;
  }
}

void tutorialactions::rest(const effect& a, maker by) {
  moveArgs back = timing(a);
  // The way back is itself a move on the object and is created before the cancelling timer fires.
  // A fresh tag for each reset spares this move while the others are stopped, including that of an
  // earlier reset.
  back.tag = "hint reset " + std::to_string(++resets);
  // Looked up now and not after the delay, so the effect has to be applied before its reset is
  // made. Without an entry the scale is left alone, and only moves and lights are ended.
  if (const auto usual = defaultScales.find(a.object); usual != defaultScales.end())
    back.xScale = usual->second.x, back.yScale = usual->second.y;
  back.onComplete = [this, it = a.object.get()] { putOutLights(*it); };
  later(
      a.delay, a.object, [spared = back.tag](node& it) { moves().cancelInside(it, spared); }, by);
  engine.createTransitionTo(*a.object, back, by);
}

// What things say

void tutorialactions::setSequence(const thing& object, const std::string& sequence, double delay) {
  if (!object) return;
  insist(objects().hasSequences(*object) || dynamic_cast<sprite*>(object.get()),
         "Object must support setSequence function");
  insist(!sequence.empty(), "Must specify a sequence for the object");
  later(delay, object, [this, sequence](node& it) {
    auto* frames = dynamic_cast<sprite*>(&it);
    if (frames)
      frames->play(sequence);
    else
      objects().setSequence(it, sequence);
  });
}

void tutorialactions::setText(const thing& object, const std::string& text, const std::string& subText, double delay) {
  later(delay, object, [text, subText](node& it) {
    // The kind of object decides what is written; subText is used by a bubble alone, and other
    // kinds are left unchanged.
    if (auto* bubble = dynamic_cast<infobubble*>(&it)) bubble->setText(text, subText);
    if (auto* pressable = dynamic_cast<button*>(&it)) pressable->setLabel(text);
    if (auto* line = dynamic_cast<label*>(&it)) line->write(text);
  });
}

void tutorialactions::openPopup(const message& a) {
  later(a.delay, [a] {
    // A name without a layout falls back to the plain OK popup.
    const popupLayout* layout = popups::named(a.template_);
    const auto go = [view = a.viewToOpen] {
      if (!view.empty()) APP->loadView(view);
    };
    ::openPopup(layout ? *layout : popups::Ok(), {.title = a.title, .body = a.body, .icon = a.icon, .ok = go});
  });
}

void tutorialactions::closePopup(double delay) {
  later(delay, [] {
    if (const auto open = getActivePopup()) open->close();
  });
}

// Gifts and the rest

void tutorialactions::createItem(const std::string& item, double delay) {
  insist(!item.empty(), "Must specify an item to create");
  later(delay, [item, holder = objects().item] {
    // The group is shared, so the previous icon goes first. It is hidden again afterwards and
    // appears only when a later step shows it.
    holder->clear();
    make<rewardicon>({.item = item, .background = false, .at = {.parent = holder}});
    holder->visible = false;
  });
}

void tutorialactions::giveItem(const gift& a) {
  insist(!a.item.empty(), "Must specify an item to give to the user");
  // These go to the player and need no house; coins may still name one.
  const bool forPlayer = a.item == "coins" || a.item == "ticket" || a.item == "lifepotion";
  insist(forPlayer || !a.house.empty(), a.item == "basket" ? "Must specify a house to give the basket to"
                                                           : "Must specify a house to give the item to");
  later(a.delay, [a] { book([&] { give(a); }); });
}

void tutorialactions::playSound(const std::string& sound, double delay) {
  insist(!sound.empty(), "Must specify a sound to be played");
  later(delay, [sound] { APP->audio->play(sound); });
}

void tutorialactions::cancel(const std::string& rule, double delay) {
  insist(!rule.empty(), "Must specify an event to cancel");
  later(delay, [this, rule] { engine.cancel(rule); });
}

void tutorialactions::reset(const std::string& rule, double delay) {
  insist(!rule.empty(), "Must specify an event to reset");
  later(delay, [this, rule] { engine.reset(rule); });
}

void tutorialactions::lockControls(const thing& exclude, double delay) {
  // If the spared object has gone when the delay is over, lock() gives null and the whole screen
  // is locked.
  later(delay, [this, spared = std::weak_ptr(exclude)] { engine.lockControls(spared.lock()); });
}

void tutorialactions::unlockControls(double delay) {
  later(delay, [this] { engine.unlockControls(); });
}
