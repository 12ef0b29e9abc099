// A scripted player of the dream game. `DREAM_ROUNDS=100` prints how rounds go for three degrees of skill;
// `-sc=middling` picks one.
#include <fmt/format.h>
#include <cstdlib>
#include "indream.h"
#include "players.h"

namespace {

struct player : inDream {
  dice luck{7};
  struct result {
    double seconds, points;
    bool rested;
  };

  result round(const dreamer& s, double limit = 1e9) {
    fallAsleep();
    const double began = APP->gtime;
    while (room->playState == svSleepMinigame::STATE_PLAYING && APP->gtime < began + limit) s.play(*room, luck);
    const bool rested = room->playState == svSleepMinigame::STATE_RESTED;
    const double seconds = (APP->gtime - began) / 1000;
    view->gotoRoom("bedroom", {.immediate = true});
    return {seconds, gained(), rested};
  }
};

}  // namespace

TEST_CASE_FIXTURE(player, "in the dream, practice pays") {
  const double first = round(newDreamer, 20000).points;
  CHECK(first > 50);
  CHECK(round(practisedDreamer, 20000).points > 1.3 * first);
}

TEST_CASE_FIXTURE(player, "how dreams go" * doctest::skip(!std::getenv("DREAM_ROUNDS"))) {
  const int rounds = std::atoi(std::getenv("DREAM_ROUNDS"));
  for (const dreamer& s : {newDreamer, middlingDreamer, practisedDreamer}) SUBCASE(s.name) {
      std::vector<double> times;
      double points = 0, rested = 0;
      for (int i = 0; i < rounds; ++i) {
        for (eggstat need : {eggstat::food, eggstat::mood}) egg->setRaw(need, egg->spec(need).base);
        const result r = round(s);
        times.push_back(r.seconds);
        points += r.points;
        rested += r.rested;
      }
      std::ranges::sort(times);
      fmt::print("{:10} lasts {:.0f} s ({:.0f} to {:.0f}), gains {:.0f} energy, ends rested in {:.0f} %\n", s.name,
                 times[times.size() / 2], times.front(), times.back(), points / rounds, 100 * rested / rounds);
      std::fflush(stdout);
    }
}
