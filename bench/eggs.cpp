// Eggs that were left alone, and eggs that are watched.
#include <cstdlib>
#include <new>
#include "allocations.h"
#include "app/tuning.h"
#include "bench.h"
#include "data/stattables.h"
#include "egg/eggstep.h"
#include "egg/statengine.h"
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/stage.h"

namespace {

constexpr double monday = 1767596400, day = 86400;
using eggs = std::vector<std::shared_ptr<modelEgg>>;

/// As many as three houses hold, one of nearly every type, with everything that they need.
eggs household() {
  eggs all;
  for (auto& type : lookupTypes()) {
    if (all.size() == 18) break;
    const auto egg = stage::make<modelEgg>({.eggtype = type, .noSave = true});
    if (egg->bodydata().tutorial) continue;
    egg->status = eggstate::idle;
    for (int i = 0; i < bandedStats; ++i)
      egg->at(static_cast<eggstat>(i)).value = egg->spec(static_cast<eggstat>(i)).base;
    all.push_back(egg);
  }
  return all;
}

/// Everybody comes back after `days`.
void catchUpAll(const eggs& all, double days) {
  for (auto& egg : all) {
    WatchedEgg watched{egg};
    catchUp(watched, monday + days * day);
  }
}

/// The same time second by second, as a watched egg lives.
void live(const eggs& all, double days) {
  for (auto& egg : all) {
    WatchedEgg watched{egg};
    eggNews news;
    for (double t = 0; t < days * day; ++t) stepEgg(watched, monday + t, news);
  }
}

/// Measures a pass alone, without the making of its eggs.
auto timed(void (*pass)(const eggs&, double), double days) {
  return [=] {
    const eggs all = household();
    const double begin = bench::spent();
    pass(all, days);
    return bench::spent() - begin;
  };
}

}  // namespace

int main() {
  stage::files::setFolders({.resources = GAME_ASSETS});
  stage::clock::simulate(monday);
  loadTuning();
  loadStatTables();

  const auto frame = [] { return stage::frameTime / 1000; };
  bench::figure("a month away with eighteen eggs, against one frame", bench::ratio(timed(catchUpAll, 30), frame), 1);
  bench::figure("a day away, against living through it", bench::ratio(timed(catchUpAll, 1), timed(live, 1), 10), .3);

  const auto engine = stage::make<statengine>();
  engine->start();
  for (auto& egg : household()) engine->add(egg);
  for (int i = 0; i < 300; ++i) stage::step();
  const long long before = allocations;
  for (int i = 0; i < 100; ++i) stage::step();
  bench::figure("allocations in a frame with eighteen watched eggs, against none", double(allocations - before) / 100,
                0);
  engine->destroy();
  stage::close();
  return bench::result();
}
