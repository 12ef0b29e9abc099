/*
 * Runs two sequences side by side: the coin flip and the chart. An item event makes `itemChanged`
 * pick the flip side and play the first turn; each ended animation then calls `flipOn` for the
 * next, until `endFlip` puts everything back to rest. The chart goes through closed, opening, open
 * and closing, moved on by taps and events at one end and by finished moves at the other.
 */
#include "egg/personalityemblem.h"
#include <stdexcept>
#include "app/app.h"
#include "app/store.h"
#include "app/tuning.h"
#include "data/events/egg.h"
#include "data/events/items.h"
#include "data/events/records.h"
#include "data/itemdef.h"
#include "data/modelegg.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/log.h"
#include "ui/transitions.h"

namespace {

constexpr double turnTime = 500, fadeTime = 500, chartTime = 500;
// The coin seen from its edge, shared by all traits: each turn out ends on it and each turn in
// begins with it, so the face can change there unseen.
constexpr int edgeOn = 1;

// An egg wins over a kind. "cloudnerdy" gives "nerdy"; a kind that ends in no known trait gets the
// first in the list.
std::string traitOf(const personalityemblem::Args& a) {
  if (a.source) return a.source->getPersonality();
  if (a.kind.empty()) throw std::invalid_argument("Caller must specify an egg");
  for (const char* trait : lookupPerst)
    if (a.kind.ends_with(trait)) return trait;
  return lookupPerst[0];
}

/// Of the traits that the item touches, the one that lies closest below the shown one, if any is close.
std::optional<std::string> runnerUp(const modelEgg& egg, const std::string& shown, const ItemDef& item) {
  std::optional<std::string> found;
  // Starts as the largest gap allowed and then shrinks to the best found. With a limit of 100 and
  // gaps of 80, 50 and 120, the trait at 50 wins. A gap of zero or less, as for the shown trait
  // itself, does not count.
  double least = B.PERSONALITY_EMBLEM_PERSONALITY_THRESHOLD;
  for (auto& [trait, points] : item.person) {
    const double gap = traitPoints(egg, shown) - traitPoints(egg, trait);
    if (gap > 0 && gap <= least) {
      found = trait;
      least = gap;
    }
  }
  return found;
}

}  // namespace

// Both sides start as the resting trait. A badge made from a kind has no egg to chart, so it is
// not enabled even when asked to be.
personalityemblem::personalityemblem(const Args& a)
    : sprite({.file = a.image, .at = a.at}),
      personality(traitOf(a)),
      source(a.source),
      host(a.host),
      sheetFile(a.image),
      enabled(a.enabled && a.source),
      slide(a.slide),
      oy(a.at.y),
      frontSide(personality),
      flipSide(personality) {
  if (id.empty()) id = "emblem";
  setFrame(emblemFace(personality));
  const auto onItem = [this](auto& e) {
    if (source && e.egg == source) itemChanged(e.item);
  };
  hear<evtItemUsed>(onItem);
  hear<evtItemRemoved>(onItem);
  hear<spriteEvent>(events(), [this](spriteEvent& e) {
    if (e.phase == spriteEvent::ended) flipOn();
  });
  if (!enabled) return;
  onTouch([this](touch& t) { return touched(t); });
  hear<evtPersonalityChartScrimTouch>([this] { closeChart(); });
  // The inventory closes even a chart that is still coming in, which a touch beside the card does
  // not.
  hear<evtInventoryOpened>([this] { closeChart(true); });
  hear<evtStartedReading>([this] { suspended = true; });
  hear<evtStoppedReading>([this] { suspended = false; });
}

void personalityemblem::onDestroy() {
  // The edge hangs in the host and not in the emblem, so it has to be ended here; the chart hangs
  // in it.
  if (edge) edge->destroy();
  sprite::onDestroy();
}

// Needs a source, which the listener has checked. A new strongest trait starts a lasting change;
// otherwise an item that touches traits causes a peek at the runner-up.
void personalityemblem::itemChanged(const ItemDef& item) {
  const std::string strongest = source->getPersonality();
  const bool changes = strongest != personality;
  if (item.person.empty() && !changes) return;
  if (changes) {
    flipSide = strongest;
    changedPersonality = true;
    Log::debug("Personality Changed!");
    for (auto& [trait, points] : source->person) Log::debug("{}: {}", trait, points);
  } else if (!changedPersonality) {
    // Skipped while a change is under way, since a peek would overwrite the new face that the flip
    // is to end on.
    flipSide = runnerUp(*source, personality, item).value_or(flipSide);
  }
  // `personality` takes the new trait at once, while the turn begins with the old face, which is
  // still on show.
  turnOut(std::exchange(personality, strongest));
  if (enabled) return;
  fading.cancel();
  fading = move(*this, {.alpha = 1, .time = fadeTime});
}

// A trait's four turning frames stand before its face.
void personalityemblem::turnIn(const std::string& trait) {
  const int full = emblemFace(trait);
  // For "cute", whose face is 21, the frames are 1, 17, 18, 21; turning out plays 21, 20, 19, 1.
  play({.name = trait + "_animated_in", .frames = {edgeOn, full - 4, full - 3, full}, .time = turnTime, .loops = 1});
}

void personalityemblem::turnOut(const std::string& trait) {
  const int full = emblemFace(trait);
  play({.name = trait + "_animated_out", .frames = {full, full - 1, full - 2, edgeOn}, .time = turnTime, .loops = 1});
}

/// A peek shows the flip side once and returns; a change goes on to it a second time, and stays.
void personalityemblem::flipOn() {
  // `itemChanged` has played the first turn out. A peek then goes flip side in, out, front in, and
  // ends at 3. A change turns the front out again at 3, brings the flip side in at 4 and ends at
  // 5.
  switch (flipPos++) {
    case 0:
    case 4: return turnIn(flipSide);
    case 1: return turnOut(flipSide);
    case 2: return turnIn(frontSide);
    case 3:
      if (changedPersonality) return turnOut(frontSide);
      return endFlip();
    default: return endFlip();
  }
}

void personalityemblem::endFlip() {
  flipPos = 0;
  frontSide = flipSide = personality;
  setFrame(emblemFace(personality));
  const bool changed = std::exchange(changedPersonality, false);
  if (changed) transitions::badgeCollect(*this);
  // After a change, the fade waits 500 longer, so that the new badge stays in view.
  if (!enabled) fading = move(*this, {.alpha = 0, .time = fadeTime, .delay = changed ? 500. : 0.});
}

bool personalityemblem::touched(const touch& t) {
  if (suspended || !t.keep()) return false;
  // Only the start of a first tap counts. While the chart is moving in or out, `closeChart`
  // ignores the call, so the tap is taken without effect.
  if (t.phase == touch::began && !t.again) {
    if (state == states::closed)
      openChart();
    else
      closeChart();
  }
  return true;
}

void personalityemblem::openChart() {
  state = states::opening;
  // Made once and kept for later charts, so the window is followed by a single listener.
  if (!edge) {
    edge = make<group>({.at = {.parent = host.lock()}});
    followWindow(*edge, [this](const box& window) { edge->y = slide ? window.top : window.top / 2; });
  }
  edge->toFront();
  bg = make<personalitychart>({.egg = *source, .image = sheetFile, .slide = slide, .at = {.parent = edge}});
  moveArgs arrive{.time = chartTime, .ease = ease::outCubic, .onComplete = [this] { opened(); }};
  if (slide) {
    // The card starts centred half its height above the edge and ends centred 25 below it, leaving
    // its lower half in view: at a height of 800 it goes from -400 to 25. The emblem travels the
    // same 425 with the same time and easing, so the two move as one.
    const double way = bg->chartui->height() / 2 + 25;
    bg->x = AS::w50 + x + bg->chartui->width() / 2 - 70;
    bg->y = -bg->chartui->height() / 2;
    arrive.y = bg->y + way;
    riding = move(*this, {.y = oy + way, .time = chartTime, .ease = ease::outCubic});
  } else {
    bg->x = AS::w50, bg->y = AS::h50, bg->alpha = 0;
    arrive.alpha = 1;
  }
  move(*bg, arrive);
}

void personalityemblem::opened() {
  state = states::open;
  const std::string event = "personalitychartmenuopened";
  const bool first = !getLSItem(event, false);
  if (first) setLSItem(event, true);
  // The first opening reports the number of runs so far, later ones 0; the stored flag tells them
  // apart.
  APP->AT(event, {{"logins", first ? getLSItem("runs", 0) : 0}});
}

void personalityemblem::closeChart(bool force) {
  if (state != states::open && !(force && state == states::opening)) return;
  state = states::closing;
  // A forced close can come during the arrival, whose move would otherwise work against the
  // leaving one.
  moves().cancel(*bg);
  riding.cancel();
  // The state stays at closing until the card is gone, so no second chart can be opened over it.
  // `bg` is emptied before the card is destroyed.
  moveArgs leave{.time = chartTime, .ease = ease::inOutCubic, .onComplete = [this] {
                   std::exchange(bg, nullptr)->destroy();
                   state = states::closed;
                 }};
  if (slide) {
    leave.y = -bg->chartui->height() / 2;
    // Back to the stored resting height, not by a relative step, so a close in mid-arrival leaves
    // no offset.
    riding = move(*this, {.y = oy, .time = chartTime, .ease = ease::inOutCubic});
  } else {
    leave.alpha = 0;
  }
  move(*bg, leave);
}
