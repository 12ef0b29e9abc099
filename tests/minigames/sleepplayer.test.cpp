// A scripted player of the dream game. `DREAM_ROUNDS=100` prints how rounds go for three degrees of skill;
// `-sc=middling` picks one.
#include <fmt/format.h>
#include <cstdlib>
#include "indream.h"

namespace {

struct skill {
  const char* name;
  double reaction;  // ms between looking and swiping
  double lead;      // how much of the rope's way meanwhile it foresees
  double shake;     // points by which it misses
  double reach;     // of the swipe to each side
  double care;      // how often it sees a bomb in the way
};
constexpr skill beginner{"beginner", 650, .6, 45, 140, .5}, middling{"middling", 400, .8, 28, 110, .85},
    practised{"practised", 220, .95, 14, 80, .98};

struct player : inDream {
  dice hand{7};
  struct result {
    double seconds, points;
    bool rested;
  };

  static point middleOf(const dreambindle& b, double seconds) {
    const auto body = physics::of(*b.rope[b.rope.size() / 2].picture);
    return body->place() + body->velocity() * seconds;
  }

  /// A rope shows before its load does.
  static bool known(const dreambindle& b) { return b.item->y < 660; }

  std::optional<point> aim(const skill& s) {
    const double ahead = s.lead * (s.reaction + 100) / 1000;
    for (auto& b : room->bindle) {
      if (b->isReleased() || b->style == bindleStyle::BOMB || !known(*b)) continue;
      const point at = middleOf(*b, ahead);
      if (at.y < 30) continue;
      const bool risky = std::ranges::any_of(room->bindle, [&](auto& other) {
        if (other->isReleased() || (known(*other) && other->style != bindleStyle::BOMB) || other == b) return false;
        const point apart = middleOf(*other, ahead) - at;
        return std::abs(apart.x) < s.reach + 60 && std::abs(apart.y) < 140;
      });
      if (!risky || !hand.chance(s.care)) return at;
      pass(100);
      break;
    }
    return {};
  }

  result round(const skill& s, double limit = 1e9) {
    fallAsleep();
    const double began = APP->gtime;
    const auto miss = [&] { return s.shake * (hand.between(-1, 1) + hand.between(-1, 1)); };
    while (room->playState == svSleepMinigame::STATE_PLAYING && APP->gtime < began + limit) {
      const auto at = aim(s);
      pass(at ? s.reaction : 100);
      if (!at) continue;
      const point from{at->x - s.reach + miss(), at->y + miss()}, to{at->x + s.reach + miss(), at->y + miss()};
      swipe(from, to, 1400);
    }
    const bool rested = room->playState == svSleepMinigame::STATE_RESTED;
    const double seconds = (APP->gtime - began) / 1000;
    view->gotoRoom("bedroom", {.immediate = true});
    return {seconds, gained(), rested};
  }
};

}  // namespace

TEST_CASE_FIXTURE(player, "in the dream, practice pays") {
  const double first = round(beginner, 20000).points;
  CHECK(first > 50);
  CHECK(round(practised, 20000).points > 1.3 * first);
}

TEST_CASE_FIXTURE(player, "how dreams go" * doctest::skip(!std::getenv("DREAM_ROUNDS"))) {
  const int rounds = std::atoi(std::getenv("DREAM_ROUNDS"));
  for (const skill& s : {beginner, middling, practised}) SUBCASE(s.name) {
      std::vector<double> times;
      double points = 0, rested = 0;
      for (int i = 0; i < rounds; ++i) {
        for (eggstat need : {eggstat::food, eggstat::mood}) egg->setRaw(need, egg->spec(need).base);
        const result r = round(s);
        times.push_back(r.seconds), points += r.points, rested += r.rested;
      }
      std::ranges::sort(times);
      fmt::print("{:10} lasts {:.0f} s ({:.0f} to {:.0f}), gains {:.0f} energy, ends rested in {:.0f} %\n", s.name,
                 times[times.size() / 2], times.front(), times.back(), points / rounds, 100 * rested / rounds);
      std::fflush(stdout);
    }
}
