// A player who has come far: how long the saves take to load and to write, beside the same bytes without the game, and
// how the start grows with the years; and whether the picture waits for a slow disk.
#include <sys/syscall.h>
#include <unistd.h>
#include <atomic>
#include <chrono>
#include "app/app.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/stattables.h"
#include "egg/statengine.h"
#include "framework/dir.h"
#include "ingame.h"
#include "lategame.h"
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/stage.h"

namespace fs = std::filesystem;
namespace files = stage::files;

static std::atomic<double> flushTakes = 0;  // seconds

/// Stands before the system's own.
extern "C" int fsync(int file) {
  usleep(static_cast<useconds_t>(flushTakes * 1e6));
  return static_cast<int>(syscall(SYS_fsync, file));
}

namespace {

/// In seconds; coins come on every frame.
double longestFrame() {
  stage::clock::reset();  // a simulated clock waits for every save
  std::chrono::steady_clock::duration longest{};
  for (int i = 1; i <= 30; ++i) {
    const auto began = std::chrono::steady_clock::now();
    book([&] { APP->manager->getHouseByType("standard")->setCoins(i); });
    stage::step();
    longest = std::max(longest, std::chrono::steady_clock::now() - began);
  }
  return std::chrono::duration<double>(longest).count();
}

void playFor() {
  eggmanager& m = *APP->manager;
  for (auto type : {"standard", "enchanted", "haunted"})
    for (int basket = 1; basket <= 6; ++basket)
      m.createEgg({.name = "Egg", .house = m.getHouseByType(type), .basketid = basket});
  auto house = m.getHouseByType("standard");
  bench::fillBackyard(house);
  for (int i = 0; i < 300; ++i)
    house->adjustItem("item" + std::to_string(i), {.table = "food", .count = i + 1, .uses = 1, .skipvalidation = true});
  m.saveAll();
  m.reload([] {});
}

/// Creatures that left long ago, each with its egg's file.
void hatch(int count) {
  eggmanager& m = *APP->manager;
  book([&] {
    for (int i = 0; i < count; ++i) {
      const auto egg = m.createEgg({.eggtype = bench::eggKinds[i % 6], .name = "Old"});
      egg->status = eggstate::hatched;
      egg->save();
      m.home.eggs.erase(egg->_id);
    }
  });
}

}  // namespace

int main() {
  const bench::folder saves;
  files::setFolders(files::usual(GAME_ASSETS, saves.path));
  stage::clock::simulate(1767596400);
  loadTuning();
  loadStatTables();
  theApplication::set(stage::makeFrom<Application>(gameOptions{}));
  APP->manager = stage::makeFrom<eggmanager>();
  APP->manager->loadLocalSession([] {});
  bench::frames(4);
  playFor();
  bench::frames(4);

  const fs::path documents = files::where().documents, copies = saves.path / "copies";
  fs::create_directory(copies);
  std::map<std::string, std::string> bytes;
  for (auto& name : qvDir::list(documents)) bytes[name] = files::read(documents / name).value_or("");

  const auto load = [] {
    APP->manager->reload([] {});
    stage::step();
  };
  const auto read = [&] {
    for (auto& [name, text] : bytes) bytes[name] = files::read(documents / name).value_or(text);
  };
  bench::figure("loading 96 creatures, 18 eggs and 300 stacks, against reading the files", bench::ratio(load, read, 40),
                20);

  const auto save = [] { APP->manager->saveAll(true); };
  std::map<std::string, std::string> written;
  save();
  for (auto& name : qvDir::list(documents))
    if (name.ends_with("tmp")) written[name] = files::read(documents / name).value_or("");
  const auto write = [&] {
    for (auto& [name, text] : written) files::write(copies / name, text);
  };
  bench::figure("saving all of it, against writing the same bytes", bench::ratio(save, write, 40), 10);

  const bench::folder later;
  hatch(1000 - modelHouse::yardMax * modelHouse::critMax);
  fs::copy(documents, later.path / "saves");
  const auto loadFrom = [&](const bench::folder& data) {
    return [&] {
      files::setFolders(files::usual(GAME_ASSETS, data.path));
      return bench::cost(load);
    };
  };
  loadFrom(later)();
  hatch(5000);
  bench::figure("loading 6000 hatched creatures, against 1000", bench::ratio(loadFrom(later), loadFrom(saves), 10), 7);

  flushTakes = .5;
  bench::figure("the longest frame while saving, against a disk's flush of half a second", longestFrame() / .5, .5);
  flushTakes = 0;

  APP->manager->destroy();
  APP->destroy();
  theApplication::set(nullptr);
  stage::close();
  return bench::result();
}
