// What a player without a graphics card waits for, by the clock on the wall: the first picture, the next screen and
// every frame of the scenes in scenes.txt, in a window of 1280 x 720 on four processors. It wants a quiet machine.
//
//   bench-scenes [WORD [FOLDER]]    only the walks with that word in them; leaves a picture of each scene in FOLDER
#include <fmt/format.h>
#include <sched.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>
#include <deque>
#include <fstream>
#include <iostream>
#include <numeric>
#include <sstream>
#include "app/app.h"
#include "framework/inspector.h"
#include "ingame.h"
#include "lategame.h"
#include "player/hand.h"
#include "player/player.h"

namespace fs = std::filesystem;

namespace {

constexpr double firstPicture = 500, nextScreen = 333, stall = 200;  // ms

struct scene {
  std::string floor, name;  // without them it only leads to the next, and isn't measured
  std::deque<std::string> commands;
};
using walk = std::vector<scene>;

/// Milliseconds.
struct timing {
  double busiest = 0;     // the slowest pace that lasts: the middle one of five frames in a row
  double processors = 0;  // what all threads together spend on such a frame
  double second = 0;      // the slowest thirty frames in a row, which also tells of frames that are slow by turns
  double longest = 0;     // single frame, apart from a screen's first
  double opening = 0;     // the longest wait for a frame, from the tap until the new screen is uncovered
  double show = 0;        // of animations between that tap and the new screen
};

double now() { return bench::spent(CLOCK_MONOTONIC) * 1000; }

std::deque<std::string> pieces(const std::string& text, char between) {
  std::deque<std::string> all;
  std::istringstream in(text);
  for (std::string piece; std::getline(in >> std::ws, piece, between);)
    all.push_back(piece.erase(piece.find_last_not_of(' ') + 1));
  return all;
}

std::vector<walk> readWalks() {
  std::vector<walk> all(1);
  std::ifstream in(SCENES);
  for (std::string line; std::getline(in, line);) {
    if (line.starts_with('#')) continue;
    const auto cells = pieces(line, '|');
    if (cells.empty()) all.emplace_back();
    if (cells.size() == 1) all.back().push_back({.commands = pieces(cells[0], ';')});
    if (cells.size() == 3) all.back().push_back({cells[0], cells[1], pieces(cells[2], ';')});
  }
  std::erase_if(all, [](auto& w) { return w.empty(); });
  return all;
}

/// The tutorial's scenes are played on new saves.
bool newcomer(const walk& scenes) { return scenes.front().floor == "tutorial"; }

gameOptions optionsFor(const fs::path& data, bool tutorial) {
  return {.assets = GAME_ASSETS,
          .data = data,
          .language = "en",
          .country = "US",
          .width = 1280,
          .height = 720,
          .tutorial = tutorial};
}

double theDay() { return static_cast<double>(stage::clock::parse("2026-10-30T12:00:00")); }

bool playUntilFarOn(const fs::path& data) {
  for (const bool first : {true, false}) {  // the second start puts the new files away, as a player's have long been
    stage::clock::simulate(theDay());
    if (!startGame(optionsFor(data, false))) return false;
    bench::frames(10);
    if (first) bench::comeFar();
    endGame();
  }
  return true;
}

/// Times the frames of a scene, each from the end of the one before until its last pixel is in the window.
class stopwatch {
 public:
  void tapped() { late = latest = sinceTap = 0; }
  void frame() {
    stage::step();
    stage::screen::draw();
    stage::screen::present();
    bench::finish();
    const double took = now() - wall;
    const bool isNew = std::exchange(built, screenNow()) != screenNow();
    if (!isNew) notePace(took, (bench::spent() - spent) * 1000);
    latest = std::max(latest, late + took);
    if (!APP->loading() && std::exchange(uncovered, built) != built && latest > result.opening) {
      result.opening = latest;
      result.show = sinceTap;
    }
    late = std::max(late + took - stage::frameTime, 0.), sinceTap += stage::frameTime;
    wall = now(), spent = bench::spent();
  }
  timing result;

 private:
  static std::string screenNow() {
    const auto care = inspector::get("care");
    return inspector::get("view").dump() + (care.is_null() ? "" : care["room"].dump());
  }
  void notePace(double took, double processors) {
    result.longest = std::max(result.longest, took);
    lastSecond.push_back(took);
    if (std::ssize(lastSecond) > stage::framesPerSecond) lastSecond.pop_front();
    result.second = std::max(result.second, std::accumulate(lastSecond.begin(), lastSecond.end(), 0.));
    last.emplace_back(took, processors);
    if (last.size() < 5) return;
    auto sorted = last;
    std::ranges::sort(sorted);
    if (sorted[2].first > result.busiest) std::tie(result.busiest, result.processors) = sorted[2];
    last.pop_front();
  }
  std::string built = screenNow(), uncovered = built;  // by the loading overlay or the train
  std::deque<std::pair<double, double>> last;
  std::deque<double> lastSecond;
  double wall = now(), spent = bench::spent(), late = 0, latest = 0, sinceTap = 0;
};

/// Plays a walk on the saves in `data`; each of its scenes leaves its timing.
bool play(walk scenes, const fs::path& data, timing* timings, const fs::path& pictures) {
  session state{.wall = theDay()};
  player puppet(optionsFor(data, newcomer(scenes)), state);
  scenes.insert(scenes.begin(), {.commands = {"wait 10f"}});
  std::optional<stopwatch> watch;
  std::size_t at = 0;
  hand::frame = [&] {
    if (watch)
      watch->frame();
    else
      stage::step();
  };
  puppet.play([&](std::string& command) {
    if (scenes[at].commands.empty()) {
      if (watch) timings[at - 1] = std::exchange(watch, {})->result;
      if (!pictures.empty() && !scenes[at].name.empty()) stage::screen::shot(pictures / (scenes[at].name + ".png"));
      if (++at == scenes.size()) return false;
      bench::paint();
      if (!scenes[at].name.empty()) watch.emplace();
    }
    command = scenes[at].commands.front();
    scenes[at].commands.pop_front();
    if (watch && !command.starts_with("wait")) watch->tapped();
    return true;
  });
  return !state.failed && at == scenes.size();
}

/// In a process of its own, which has read no picture yet.
bool apart(const std::function<bool()>& work) {
  std::fflush(stdout);
  if (fork() == 0) {
    std::freopen("/dev/null", "w", stdout);  // the game's log
    std::cout.rdbuf(std::cerr.rdbuf());      // what the puppet complains of
    std::_Exit(work() ? 0 : 1);
  }
  int status = 0;
  return wait(&status) > 0 && status == 0;
}

/// Does what main.cpp does, notes when the title is in the window, and ends.
int startAndLeave(const fs::path& data) {
  if (!startGame(optionsFor(data, true))) return 1;
  APP->eachFrame([data] {
    if (inspector::get("view") != "vTitle") return;
    stage::screen::draw();
    stage::screen::present();
    bench::finish();
    std::ofstream(data / "shown") << std::fixed << now();
    std::_Exit(0);
  });
  stage::run();
  return 1;
}

/// The middle one of five starts of this program, each on a copy of the saves.
double starting(const fs::path& saves) {
  std::array<double, 5> times;
  for (double& took : times) {
    const bench::folder data;
    fs::copy(saves, data.path, fs::copy_options::recursive);
    const double begin = now();
    apart([&] { return execl("/proc/self/exe", "", "--start", data.path.c_str(), nullptr) == 0; });
    double shown = 0;
    took = std::ifstream(data.path / "shown") >> shown ? shown - begin : INFINITY;
  }
  std::ranges::sort(times);
  return times[2];
}

void keepToFourProcessors() {
  cpu_set_t set;
  sched_getaffinity(0, sizeof set, &set);
  for (int i = 0; CPU_COUNT(&set) > 4; ++i) CPU_CLR(i, &set);
  sched_setaffinity(0, sizeof set, &set);
  setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
  setenv("SDL_RENDER_VSYNC", "0", 1);
  setenv("LP_NUM_THREADS", "4", 1);
}

using results = std::vector<std::pair<scene, timing>>;

void measure(const walk& scenes, const fs::path& saves, const fs::path& pictures, results& all) {
  const bench::folder data;
  fs::copy(saves, data.path, fs::copy_options::recursive);
  const std::size_t size = scenes.size() * sizeof(timing);
  auto* timings = static_cast<timing*>(mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  if (!apart([&] { return play(scenes, data.path, timings, pictures); }))
    bench::figure("walks that don't get to \"" + scenes.back().name + "\"", 1, 0);
  for (std::size_t i = 0; i < scenes.size(); ++i) {
    const timing& t = timings[i];
    if (scenes[i].name.empty()) continue;
    fmt::print("  {:<10} {:<44} {:7.1f} {:12.1f} {:8.0f}", scenes[i].floor, scenes[i].name, t.busiest, t.processors,
               t.longest);
    fmt::print("{}\n", t.opening > 0 ? fmt::format(" {:8.0f} {:11.0f}", t.opening, t.show) : "");
    all.emplace_back(scenes[i], t);
  }
  munmap(timings, size);
}

/// Judges the worst of the scenes, or of those of one floor.
void judge(const results& all, const std::string& what, double timing::*time, double limit,
           const std::string& floor = {}) {
  const results::value_type* worst = nullptr;
  for (auto& r : all)
    if ((floor.empty() || r.first.floor == floor) && (!worst || r.second.*time > worst->second.*time)) worst = &r;
  if (worst) bench::figure(what + ", ms: " + worst->first.name, worst->second.*time, limit);
}

}  // namespace

int main(int count, char** words) {
  const std::string word = count > 1 ? words[1] : "";
  if (word == "--start" && count > 2) return startAndLeave(words[2]);
  keepToFourProcessors();
  const auto walks = readWalks();
  const bench::folder fresh, farOn;
  if (!apart([&] { return playUntilFarOn(farOn.path); })) return 1;

  results all;
  fmt::print("  {:<55} {:>7} {:>12} {:>8} {:>8} {:>11}\n", "ms", "busiest", "all threads", "longest", "opening",
             "after show");
  for (auto& scenes : walks)
    if (std::ranges::any_of(scenes, [&](auto& s) { return (s.floor + s.name).find(word) != std::string::npos; }))
      measure(scenes, newcomer(scenes) ? fresh.path : farOn.path, count > 2 ? words[2] : "", all);

  for (auto& floor : pieces(FLOORS, ' '))
    judge(all, "busiest frame of " + floor + "/", &timing::busiest, std::ceil(stage::frameTime * 10) / 10, floor);
  judge(all, "thirty frames in a row", &timing::second, 1000);
  judge(all, "longest single frame", &timing::longest, stall);
  judge(all, "next screen, apart from its fades", &timing::opening, nextScreen);
  if (std::string("first picture").find(word) == std::string::npos) return bench::result();
  bench::figure("first picture, ms: a new player", starting(fresh.path), firstPicture);
  bench::figure("first picture, ms: full houses and backyards", starting(farOn.path), firstPicture);
  return bench::result();
}
