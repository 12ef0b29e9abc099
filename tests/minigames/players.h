// How people of different skill play the four minigames.
#pragma once
#include "../player/hand.h"
#include "minigames/razizuvizav/coderules.h"
#include "minigames/sleep/dreambindle.h"
#include "minigames/sleep/svsleepminigame.h"
#include "stage/physics.h"

/// Patty egg: sure of as many pads as `span`; beyond them every tap is a growing risk.
inline bool forgetsPad(int level, int span, stage::dice& luck) {
  return luck.chance(.005 + .04 * std::max(0, level - span));
}

/// Razizuvizav: thinks through up to `patience` changes of the last guess, for one that fits the newest `memory` notes.
struct guesser {
  const difficultyRow& row;
  std::size_t memory;
  int patience;
  code guess;
  std::vector<std::pair<code, pins>> notes{};

  const code& think(stage::dice& dice) {
    for (int thought = 0, least = notes.empty() ? 0 : 99; thought < patience && least > 0; ++thought) {
      const code idea = varied(guess, dice);
      if (std::ranges::any_of(notes, [&](auto& note) { return note.first == idea; })) continue;
      if (const int now = doubts(idea); now <= least + dice.chance(.1)) {
        least = now;
        guess = idea;
      }
    }
    return guess;
  }
  void note(pins got) { notes.emplace_back(guess, got); }

 private:
  int doubts(const code& idea) const {
    int sum = 0;
    for (std::size_t i = notes.size() - std::min(memory, notes.size()); i < notes.size(); ++i) {
      const pins would = scoreGuess(idea, notes[i].first), got = notes[i].second;
      sum += std::abs(would.exact - got.exact) + std::abs(would.exact + would.misplaced - got.exact - got.misplaced);
    }
    return sum;
  }

  /// Two objects change places, or another one comes in.
  code varied(code idea, stage::dice& dice) const {
    const auto anySlot = [&] { return idea.begin() + dice.whole(0, row.slots - 1); };
    const auto slot = anySlot();
    const int object = static_cast<int>(dice.whole(1, row.objects));
    if (dice.chance(.4) || (!row.duplicates && std::ranges::count(idea, object)))
      std::iter_swap(slot, anySlot());
    else
      *slot = object;
    return idea;
  }
};

/// Egg balance: sees the egg late, 300 ms at best, misjudges it, and now and then looks elsewhere.
struct walker {
  double reaction;   // ms
  double error;      // share by which a correction misses
  double lapse;      // ms of not looking, about every eight seconds
  double foresight;  // how much of its lateness, and of the pace's effect, it makes up for

  double correction(double lean, double drift, stage::dice& luck) const {
    return -(lean + drift * foresight * (reaction + 300) / 1000) * (1 + luck.between(-error, error));
  }
  /// Where it takes the egg to be by now.
  double guess(double lean, double drift) const { return lean + drift * foresight * reaction / 1000; }
  /// Degrees, to be held for 400 ms.
  static double tiltFor(double correction) { return std::copysign(3 + .42 * std::abs(correction), correction); }
  double pause(stage::dice& luck) const {
    return reaction + (luck.chance(.1) ? luck.between(0, 2 * lapse) : stage::frameTime);
  }
};
inline constexpr walker newWalker{450, .6, 1200, 0}, middlingWalker{360, .4, 800, .4}, masterWalker{300, .2, 400, .8};

struct dreamer {
  const char* name;
  double reaction;  // ms between looking and swiping
  double lead;      // how much of the rope's way meanwhile it foresees
  double shake;     // points by which it misses
  double reach;     // of the swipe to each side
  double care;      // how often it sees a bomb in the way

  /// One look at the sky, and a swipe if there is a rope to cut.
  void play(const svSleepMinigame& room, stage::dice& luck) const {
    const auto miss = [&] { return shake * (luck.between(-1, 1) + luck.between(-1, 1)); };
    const auto at = aim(room, luck);
    hand::wait(at ? reaction : 100);
    if (!at) return;
    const stage::point from{at->x - reach + miss(), at->y + miss()}, to{at->x + reach + miss(), at->y + miss()};
    hand::drag(from, to, (to - from).length() / 1.4 + stage::frameTime / 2, 0);
    hand::frames(2);
  }

 private:
  static stage::point middleOf(const dreambindle& b, double seconds) {
    const auto body = stage::physics::of(*b.rope[b.rope.size() / 2].picture);
    return body->place() + body->velocity() * seconds;
  }

  /// A rope shows before its load does.
  static bool known(const dreambindle& b) { return b.item->y < 660; }

  std::optional<stage::point> aim(const svSleepMinigame& room, stage::dice& luck) const {
    const double ahead = lead * (reaction + 100) / 1000;
    for (auto& b : room.bindle) {
      if (b->isReleased() || b->style == bindleStyle::BOMB || !known(*b)) continue;
      const stage::point at = middleOf(*b, ahead);
      if (at.y < 30) continue;
      const bool risky = std::ranges::any_of(room.bindle, [&](auto& other) {
        if (other->isReleased() || (known(*other) && other->style != bindleStyle::BOMB) || other == b) return false;
        const stage::point apart = middleOf(*other, ahead) - at;
        return std::abs(apart.x) < reach + 60 && std::abs(apart.y) < 140;
      });
      if (!risky || !luck.chance(care)) return at;
      hand::wait(100);
      break;
    }
    return {};
  }
};
inline constexpr dreamer newDreamer{"beginner", 650, .6, 45, 140, .5},
    middlingDreamer{"middling", 400, .8, 28, 110, .85}, practisedDreamer{"practised", 220, .95, 14, 80, .98};
