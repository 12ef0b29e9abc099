/*
 * Keeps at most one mark, dirt, rash or sparkles, on each of four zones of the shell. `update`
 * compares each zone's cleanliness with the value last seen, `updateDirt` picks the kind, and the
 * adding methods prepare an entry for `show`. `show` draws it and shares the entry between the
 * zone and the egg's own record, from which `restore` can draw it again.
 */
#include "egg/shellmarks.h"
#include "app/tuning.h"
#include "egg/eggshell.h"
#include "egg/sparkles.h"
#include "stage/clock.h"

using namespace stage;

namespace {

int whole(int low, int high) { return static_cast<int>(stage::random().whole(low, high)); }

/// Top, left, right, bottom.
point zonePoint(int zone) {
  // Zones count from 1, so 1 is taken off; a zone outside 1 to 4 throws.
  static constexpr std::array<point, 4> shares = {{{0, .2}, {-.3, .6}, {.3, .6}, {0, .85}}};
  const point share = shares.at(static_cast<std::size_t>(zone - 1));
  return {share.x * eggshell::width, share.y * eggshell::height};
}

// The two tiers just above the dirt levels stand for the other kinds: with 5 levels, 6 is sparkles
// and 7 a rash. `kindOf` relies on this for records without a kind.
double sparkleTier() { return B.NUM_DIRT_LEVELS + 1; }
double rashTier() { return B.NUM_DIRT_LEVELS + 2; }
double dirtAlpha(double amount) { return amount * .7 + .3; }

/// Old records name no kind.
std::string kindOf(const DirtEntry& mark) {
  if (!mark.kind.empty()) return mark.kind;
  if (mark.tier == rashTier()) return "rash";
  if (mark.tier == sparkleTier()) return "sprk";
  return mark.tier >= 1 && mark.tier <= B.NUM_DIRT_LEVELS ? "dirt" : "";
}

DirtEntry freshDirt(int zone) {
  const point p = zonePoint(zone) + scatter(20);
  const int frame = B.cleanAlphaDirts ? whole(11, 30) : whole(25, 30);
  return {.frame = frame, .x = p.x, .y = p.y, .rotation = static_cast<double>(whole(0, 360)), .kind = "dirt"};
}

// A step counted from the base one, or 0 for a body without steps. Index -1 from the base gives
// the upper bound `vup`, and +1 the lower bound `vdown`.
double stepValue(const StatSpec& clean, int fromBase) {
  return clean.has() ? clean.step(clean.baseidx + fromBase).val : 0;
}

}  // namespace

shellmarks::shellmarks(std::shared_ptr<modelEgg> of, std::shared_ptr<group> shell, std::shared_ptr<group> above,
                       bool alwaysSparkles)
    : egg(std::move(of)),
      shell(std::move(shell)),
      above(std::move(above)),
      alwaysSparkles(alwaysSparkles),
      vup(stepValue(egg->bodydata().clean, -1)),
      vdown(stepValue(egg->bodydata().clean, 1)),
      sweetbase(egg->bodydata().clean.base) {}

// Draws what the egg has on record first, then lets `update` adjust it to the present values. Each
// record is copied, so filling in its kind does not alter the old one.
void shellmarks::restore() {
  for (int zone = 1; zone <= 4; ++zone) {
    const auto saved = egg->dirts[index(zone)];
    if (!saved) continue;
    DirtEntry mark = *saved;
    mark.kind = kindOf(mark);
    if (mark.kind == "dirt" || mark.kind == "sprk" || mark.kind == "rash") show(zone, mark);
  }
  update(false);
}

bool shellmarks::update(bool force) {
  bool changed = false;
  for (int zone = 1; zone <= 4; ++zone) {
    zoneMark& z = zones[index(zone)];
    const double value = egg->at(cleanZone(zone)).value;
    if (value == z.seen && !force) continue;
    const auto before = z.picture;
    updateDirt(zone, value, std::exchange(z.seen, value));
    // Judged by the picture's identity: dirt that merely darkens keeps its picture and does not
    // count as a change.
    changed = changed || z.picture != before;
  }
  return changed;
}

void shellmarks::updateDirt(int zone, double value, double old) {
  // True just when the value rises past the sweet spot, not while it stays above.
  const bool wave = value > sweetbase && old <= sweetbase;
  if (alwaysSparkles) return addSparkle(zone, wave);
  if (!egg->bodydata().clean.has()) return;
  // The order of the tests matters: `vup` must be tried before `sweetbase`, or a rash would end up
  // as sparkles. With `vdown` at 4000, a value of 1000 gives an amount of .75. From `vdown` up to
  // `sweetbase` the zone is bare.
  if (value < vdown) return addDirt(zone, std::min((vdown - value) / vdown, 1.));
  if (value > vup) return addRash(zone);
  if (value > sweetbase) return addSparkle(zone, wave);
  remove(zone);
}

void shellmarks::addDirt(int zone, double amount) {
  const zoneMark& z = zones[index(zone)];
  const double levels = B.NUM_DIRT_LEVELS;
  // With 5 levels, an amount of .5 gives tier 3; an amount of 1 would give 6 and is held at 5.
  const double tier = B.cleanAlphaDirts ? amount : std::min(std::floor(amount * levels) + 1, levels);
  const bool grows = z.is("dirt");
  if (grows && B.cleanAlphaDirts) {
    // The entry is shared with the egg, so this updates its record as well.
    z.entry->tier = amount;
    z.picture->alpha = dirtAlpha(amount);
    return;
  }
  if (grows && z.entry->tier == tier) return;
  // Growing dirt keeps its frame and place and is only turned and enlarged, so it reads as the
  // same spot.
  DirtEntry mark = grows ? *z.entry : freshDirt(zone);
  if (grows) mark.rotation += (whole(-1, 1) == 1 ? 1 : -1) * B.DIRT_SPOT_ROTATION_PER_TIER;
  mark.tier = tier;
  // Dirt that darkens never grows, so it has a middle size from the start.
  mark.scale = (B.cleanAlphaDirts ? levels / 2 : tier) * B.DIRT_SPOT_SCALE_PER_TIER;
  show(zone, mark);
}

void shellmarks::addRash(int zone) {
  // A rash keeps its random frame and angle for as long as it lasts.
  if (zones[index(zone)].is("rash")) return;
  const point p = zonePoint(zone);
  DirtEntry mark{.frame = whole(1, 5), .x = p.x, .y = p.y, .kind = "rash", .tier = rashTier()};
  mark.rotation = whole(0, 360);
  show(zone, mark);
}

void shellmarks::addSparkle(int zone, bool wave) {
  if (zones[index(zone)].is("sprk")) return;
  const point p = zonePoint(zone);
  show(zone, {.x = p.x, .y = p.y, .kind = "sprk", .tier = sparkleTier()}, wave);
}

void shellmarks::show(int zone, const DirtEntry& mark, bool wave) {
  // The old mark must go first, because `remove` also clears the entry and the egg's record that
  // are filled in below.
  remove(zone);
  zoneMark& z = zones[index(zone)];
  z.picture = draw(mark, wave);
  egg->dirts[index(zone)] = z.entry = std::make_shared<DirtEntry>(mark);
}

std::shared_ptr<node> shellmarks::draw(const DirtEntry& mark, bool wave) const {
  place at{.x = mark.x, .y = mark.y, .rotation = mark.rotation, .scale = mark.scale};
  if (mark.kind == "sprk")
    return above->add<sparkles>({.wave = wave, .origin = {mark.x / 10, mark.y / 10 - 20}, .at = at});
  if (mark.kind == "rash") {
    at.index = 2;  // right on the body
    return shell->add<sprite>({.file = "art/particles/rashes.png", .frame = mark.frame, .at = at});
  }
  if (B.cleanAlphaDirts) at.alpha = dirtAlpha(mark.tier);
  group& layer = B.cleanAlphaDirts ? *above : *shell;
  const auto dirt = layer.add<sprite>({.file = "art/particles/dirts.png", .frame = mark.frame, .at = at});
  dirt->blend = blending::multiply;
  // The more dirt, the stronger the tint: a product of tier and tuning of 0 gives .5, .4 gives .7,
  // and 1 gives 1.
  dirt->tint = color{.a = static_cast<float>(1 - (1 - mark.tier * B.DIRT_SPOT_TINT_PER_TIER) * .5)};
  return dirt;
}

bool shellmarks::remove(int zone) {
  zoneMark& z = zones.at(index(zone));
  // Without a picture nothing is touched, so a record that was not drawn stays with the egg.
  if (!z.picture) return false;
  std::exchange(z.picture, nullptr)->destroy();
  egg->dirts[index(zone)] = z.entry = nullptr;
  return true;
}

bool shellmarks::isDirt(const node& n) const {
  return std::ranges::any_of(zones, [&](auto& z) { return z.picture.get() == &n && z.is("dirt"); });
}

// None unless the mean of the four zones is at or below half of `vdown`. With `vdown` at 4000, a
// mean of 2000 gives 0, 500 gives .75 and 0 gives 1. The first test also keeps the division from
// meeting zero.
std::optional<double> shellmarks::filthiness() const {
  if (alwaysSparkles || vdown <= 0) return {};
  double mean = 0;
  for (int zone = 1; zone <= 4; ++zone) mean += egg->at(cleanZone(zone)).value / 4;
  if (mean > vdown / 2) return {};
  return 1 - mean / (vdown / 2);
}
