/*
 * Finds the deciding meter in up to three rounds of decide, each with its own way of weighing. A
 * meter's level is the round it takes part in: one flagged meter answers at once, a round without
 * any lifts its meters to the next, and a tie for the best weight lifts only the tied ones. If no
 * round answers, the final levels choose between food and mood.
 */
#include "egg/statuspriority.h"
#include "data/modelegg.h"

namespace {

struct meter {
  eggstat stat;
  const StatSpec& spec;
  double value;
  int level = 0;
  bool flagged = false;
  double weight = 0;  // what flagged meters are compared by
};
using meters = std::array<meter, 3>;

/// Health lost in a second.
void loss(meter& m) {
  if (m.spec.decayrate == 0) return;
  for (auto& step : m.spec.steps) {
    // Later steps overwrite the weight, so the last one not below the value counts. With steps at
    // 100, 50 and 20 and a value of 30, that is the step at 50.
    if (step.val < m.value) continue;
    m.weight = std::abs(step.hpe / m.spec.decayrate);
    m.flagged |= m.weight > 0;
  }
}

/// Seconds from the top of the low band down to the next one that costs health.
void timeToLoss(meter& m) {
  const auto& steps = m.spec.steps;
  for (auto j = static_cast<std::size_t>(m.spec.baseidx); j < steps.size(); ++j) {
    if (steps[j].val < m.value) continue;
    m.flagged = true;
    if (steps[j].hpe != 0) continue;
    for (auto k = j + 1; k < steps.size(); ++k)
      if (steps[k].hpe != 0) {
        // Steps at 40 and 10 with a decay of 2 and a decayrate of 5 give 30 / 2 * 5 = 75. The
        // smallest weight wins this round, as the loss is nearest.
        m.weight = std::abs((steps[j].val - steps[k].val) / m.spec.decay) * m.spec.decayrate;
        break;
      }
  }
}

void overfull(meter& m) {
  const int above = m.spec.baseidx - 1;
  for (int j = 1; j <= above; ++j) {
    if (m.spec.step(j).val > m.value) continue;
    m.flagged = true;
    // The 1 taken off keeps the step at `above` from weighing 0, which decide passes over when
    // several meters are flagged. With a decay of 2 and a decayrate of 6 it weighs 3.
    m.weight = std::abs((m.spec.step(j).val - (m.spec.step(above).val - 1)) / m.spec.decay) * m.spec.decayrate;
  }
}

/// Looks at the meters of one level. Answers the one that decides, or lifts some to the next level.
const meter* decide(meters& all, int level, void (*weigh)(meter&), bool greatestFirst) {
  const auto here = [&](const meter& m) { return m.level == level; };
  const auto flagged = [&](const meter& m) { return here(m) && m.flagged; };
  for (auto& m : all) {
    m.flagged = false;
    m.weight = 0;
    if (here(m)) weigh(m);
  }
  const auto count = std::count_if(all.begin(), all.end(), flagged);
  if (count == 1) return &*std::find_if(all.begin(), all.end(), flagged);
  if (count == 0) {
    for (auto& m : all) m.level += here(m);
    return nullptr;
  }
  double best = 0;
  // A best of 0 means that none has been found yet, which works because only weights above 0 are
  // let in.
  for (auto& m : all)
    if (flagged(m) && m.weight > 0 && (best == 0 || (greatestFirst ? m.weight > best : m.weight < best)))
      best = m.weight;
  const meter* first = nullptr;
  int equal = 0;
  for (auto& m : all)
    if (flagged(m) && m.weight > 0 && m.weight == best) {
      // Meters that lost stay at this level and so sit out the later rounds.
      ++m.level;
      if (!equal++) first = &m;
    }
  return equal == 1 ? first : nullptr;
}

}  // namespace

eggstat prioritizedMeter(double food, double mood, double energy, const eggBody& body) {
  meters all = {
      {{eggstat::food, body.food, food}, {eggstat::mood, body.mood, mood}, {eggstat::energy, body.energy, energy}}};
  // No round looks at level -1, so a need that this body lacks can't be picked by one.
  for (auto& m : all)
    if (!m.spec.has()) m.level = -1;
  if (auto m = decide(all, 0, loss, true)) return m->stat;
  if (auto m = decide(all, 1, timeToLoss, false)) return m->stat;
  if (auto m = decide(all, 2, overfull, true)) return m->stat;
  // Levels of 3, 0 and 3 mean that food and energy stayed level and left mood behind, which gives
  // food; 3, 3 and 3 give mood.
  const int f = all[0].level, m = all[1].level, e = all[2].level;
  return f == e && m != f ? eggstat::food : eggstat::mood;
}

eggstat prioritizedMeter(const modelEgg& egg) {
  return prioritizedMeter(egg.at(eggstat::food).value, egg.at(eggstat::mood).value, egg.at(eggstat::energy).value,
                          egg.bodydata());
}
