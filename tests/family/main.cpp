// tests/family/live [--days 60] [--seed 1] [--start 2026-09-20] [--habit ordinary|once|keen] [--language en]
//                   [--suspend] [--data DIR]
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>
#include <fstream>
#include <span>
#include "../player/eyes.h"
#include "../player/order.h"
#include "diary.h"
#include "errands.h"
#include "game/game.h"
#include "stage/picture.h"

namespace {

namespace fs = std::filesystem;

struct plan {
  gameOptions game{.assets = GAME_ASSETS, .language = "en", .country = "US", .tutorial = true};
  int days = 60;
  std::uint64_t seed = 1;
  std::string start = "2026-09-20", habit = "ordinary";
  bool suspend = false;  // one process lives through all visits
  fs::path folder;       // of saves and diary
};

// Every word but --suspend needs a value after it. A last word without one is refused before ++i
// could step past the end.
plan planned(const std::vector<std::string>& words) {
  plan p;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string& w = words[i];
    if (w == "--suspend")
      p.suspend = true;
    else if (i + 1 == words.size())
      throw std::runtime_error("what is " + w + "?");
    else if (w == "--days")
      p.days = std::stoi(words[++i]);
    else if (w == "--seed")
      p.seed = std::stoull(words[++i]);
    else if (w == "--start")
      p.start = words[++i];
    else if (w == "--habit")
      p.habit = words[++i];
    else if (w == "--language")
      p.game.language = words[++i];
    else if (w == "--data")
      p.folder = fs::absolute(words[++i]);
    else
      throw std::runtime_error("what is " + w + "?");
  }
  return p;
}

// The clock goes beside the saves because the game runs in simulated time, which the copy's own
// file dates would not show.
void keepCopy(const plan& p, const std::string& name) {
  fs::copy(p.game.data, p.folder / name, fs::copy_options::recursive);
  std::ofstream(p.folder / name / "clock.txt") << stage::clock::format("%FT%T\n", stage::clock::wall());
}

/// From one start of the game to its end.
bool runGame(const plan& p, std::span<const visit> visits) {
  diary book(p.folder / "diary.json");
  // Each start draws from a row of its own, as the visit's time is added to the seed, yet the same
  // plan runs the same way again.
  stage::random().reseed(p.seed + static_cast<std::uint64_t>(visits.front().time));
  stage::picture::readAhead = false;
  stage::clock::simulate(visits.front().time);
  noteComplaints();
  if (!startGame(p.game)) return false;
  bool fine = true;
  try {
    for (const visit& v : visits) {
      // Set anew for each visit, so 300 real seconds are the limit of one visit and not of the
      // whole process. The signal ends the child, and runInOwnProcess() reports it.
      alarm(300);  // ends a game that hangs
      if (stage::suspended()) {
        // The clock is moved only forward: if the last visit ran beyond the time of this one, the
        // shift is 0. It happens before resume(), so the game wakes at the new hour.
        stage::clock::shift(std::max(0., v.time - stage::clock::wallExact()));
        stage::resume();
      }
      const double began = stage::clock::wallExact();
      errands(habitNamed(p.habit), v, book, p.seed * 1000003 + static_cast<std::uint64_t>(v.time)).run();
      book.played(stage::clock::wallExact() - began);
      stage::suspend();
      // Thrown inside the try, so disorder ends the run with a picture and a description just as a
      // stuck player does.
      if (const std::string wrong = disorder(); !wrong.empty()) throw stuck(wrong);
      if (v.last) book.closeDay(v, p.game.data);
      if (v.last && v.day % 10 == 0) keepCopy(p, fmt::format("day{}", v.day));
    }
  } catch (const std::exception& e) {
    const std::string picture = fmt::format("family-{}-{}.failed.png", p.habit, p.seed);
    fmt::print("{}: {}\nOn screen ({}):\n{}", stage::clock::format("%FT%T", stage::clock::wall()), e.what(), picture,
               describe());
    stage::screen::shot(picture);
    fine = false;
  }
  // Reached after a failure too, so the diary in the folder holds the notes up to the trouble.
  book.keep();
  endGame();
  return fine;
}

bool runInOwnProcess(const plan& p, std::span<const visit> visits) {
  // The child inherits what is still buffered and would print it a second time at its exit.
  std::fflush(stdout);
  const pid_t child = fork();
  if (child == 0) std::exit(runGame(p, visits) ? 0 : 1);
  int status = 0;
  waitpid(child, &status, 0);
  if (WIFSIGNALED(status))
    fmt::print("From day {} on: the game ended with signal {}\n", visits.front().day, WTERMSIG(status));
  // Zero means an ordinary exit with code 0; a signal or a failed run gives something else.
  return status == 0;
}

/// In memory where there is such a folder: waiting for the disk would be most of the run.
fs::path scratch() { return fs::is_directory("/dev/shm") ? "/dev/shm" : fs::temp_directory_path(); }

bool live(plan p) {
  const auto begin = stage::clock::parse(p.start + "T00:00:00");
  if (!begin || p.days < 1) throw std::runtime_error("--start takes a date, --days a number from 1");
  const auto visits = calendarOf(habitNamed(p.habit), static_cast<double>(begin), p.days, p.seed);
  const bool kept = !p.folder.empty();
  if (!kept) p.folder = scratch() / fmt::format("family{}", getpid());
  // Saves or a diary of an earlier run would otherwise be carried on by this one.
  if (fs::exists(p.folder) && !fs::is_empty(p.folder)) throw std::runtime_error(p.folder.string() + " is not empty");
  fs::create_directories(p.game.data = p.folder / "now");

  diary::printHead();
  // Without --suspend three visits make three processes, which hand on their state only through
  // the saves and diary.json. With it one process takes the whole span.
  const std::size_t atOnce = p.suspend ? visits.size() : 1;
  for (std::size_t i = 0; i < visits.size(); i += atOnce)
    if (!runInOwnProcess(p, std::span(visits).subspan(i, atOnce))) {
      fmt::print("The saves lie in {}\n", p.game.data.string());
      return false;
    }
  diary(p.folder / "diary.json").printSummary();
  // Only a folder made here is removed, and only after success; a failure returns earlier and
  // leaves the saves to look at.
  if (!kept) fs::remove_all(p.folder);
  return true;
}

}  // namespace

int main(int count, char** words) try {
  // The last 0 lets a value already set in the environment stand, so a run can be shown on a real
  // screen. They are set before the fork, and each child inherits them.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("ALSOFT_DRIVERS", "null", 0);
  setenv("TZ", "UTC", 0);
  return live(planned({words + 1, words + count})) ? 0 : 1;
} catch (const std::exception& e) {
  fmt::print(stderr, "{}\n", e.what());
  return 2;
}
