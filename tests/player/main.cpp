// tests/puppet [--data DIR] [--clock 2026-03-10T09:00:00] [--seed N] [--language en] [--country US]
//              [--window 960x640] [--device android|ios|other] [--env 0..3] [--gallery] [--newcomer] [--again]
//              [--errors] [--trail FILE] [SCRIPT ...]
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <sstream>
#include "player.h"
#include "stage/clock.h"
#include "stage/picture.h"
#include "strayer.h"

namespace {

/// Reads byte by byte, so that the next session finds the script where this one left it.
bool readLine(int file, std::string& line) {
  line.clear();
  char c = 0;
  while (::read(file, &c, 1) == 1) {
    if (c == '\n') return true;
    line += c;
  }
  return !line.empty();
}

struct wishes {
  gameOptions game{.assets = GAME_ASSETS, .language = "en", .country = "US"};
  double begin = static_cast<double>(stage::clock::parse("2026-03-10T09:00:00"));
  std::uint64_t seed = 1;
  bool again = false;   // a game that quits by itself starts anew
  bool errors = false;  // the script provokes some
  std::string trail;    // a file for all lines that are played
  std::vector<std::string> scripts;
};

wishes wished(const std::vector<std::string>& words) {
  wishes o;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string& w = words[i];
    const auto next = [&]() -> std::string { return ++i < words.size() ? words[i] : ""; };
    if (w == "--data")
      o.game.data = next();
    else if (w == "--clock")
      o.begin = static_cast<double>(stage::clock::parse(next()));
    else if (w == "--seed")
      o.seed = std::stoull(next());
    else if (w == "--env")
      o.game.env = std::stoi(next());
    else if (w == "--language")
      o.game.language = next();
    else if (w == "--country")
      o.game.country = next();
    else if (w == "--device")
      o.game.device = next();
    else if (w == "--gallery")
      o.game.gallery = true;
    else if (w == "--newcomer")
      o.game.tutorial = true;
    else if (w == "--again")
      o.again = true;
    else if (w == "--errors")
      o.errors = true;
    else if (w == "--trail")
      o.trail = next();
    else if (w == "--window")
      std::sscanf(next().c_str(), "%dx%d", &o.game.width, &o.game.height);
    else
      o.scripts.push_back(w);
  }
  return o;
}

/// The options in a script's first line: "#! --language de".
std::vector<std::string> ownOptions(const std::string& script) {
  std::string first;
  if (std::ifstream in; std::filesystem::is_regular_file(script)) {
    in.open(script);
    std::getline(in, first);
  }
  if (!first.starts_with("#!")) return {};
  std::istringstream words(first.substr(2));
  return {std::istream_iterator<std::string>(words), {}};
}

/// The lines of a script, with those of the random player in place of `stray 400`.
class lineSource {
 public:
  lineSource(int script, strayMemory& memory, const std::string& trail) : script(script), stray(memory), trail(trail) {}

  bool next(std::string& line, bool gameRuns) {
    while (!stray.next(line, gameRuns)) {
      if (!readLine(script, line)) return false;
      if (!line.starts_with("stray ")) break;
      stray.begin(std::atoi(line.c_str() + 6));
    }
    trail << line << std::endl;
    return true;
  }

 private:
  const int script;
  strayer stray;
  std::ofstream trail;
};

/// Each session of the game lives in a process of its own, as it does for a player.
void playSession(lineSource& script, const wishes& o, session& s) {
  s.closed = false;
  const pid_t child = fork();
  if (child == 0) {
    stage::random().reseed(o.seed + static_cast<std::uint64_t>(s.line));
    stage::picture::readAhead = false;
    player(o.game, s).play([&](std::string& line) { return script.next(line, true); });
    std::exit(s.failed ? 1 : 0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  if (WIFSIGNALED(status))
    std::cout << "line " << s.line << ": the game ended with signal " << WTERMSIG(status) << "\n";
  if (status != 0) s.failed = true;
}

/// Without a game only time can pass and shell commands run.
void waitForStart(lineSource& script, session& s) {
  std::string line;
  try {
    while ((s.more = script.next(line, false))) {
      ++s.line;
      if (line.starts_with("run ")) {
        if (std::system(line.substr(4).c_str()) != 0) throw std::runtime_error("the command failed");
        continue;
      }
      const auto w = split(line);
      if (w.empty() || w == std::vector<std::string>{"expect", "closed"}) continue;
      if (w[0] == "start") return;
      if (w[0] != "clock" || w.size() < 2)
        throw std::runtime_error(s.closed ? "the game is closed" : "the game has quit");
      s.wall = clockAfter(w[1], s.wall);
    }
  } catch (const std::exception& e) {
    std::cout << "line " << s.line << ": " << line << "\n  " << e.what() << "\n";
    s.failed = true;
  }
}

/// In memory that all sessions share.
template <class T>
std::shared_ptr<T> outliving(const T& value) {
  void* memory = mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  return {std::construct_at(static_cast<T*>(memory), value), [](T* p) { munmap(p, sizeof(T)); }};
}

bool playScript(int file, const wishes& o) {
  const auto s = outliving(session{.wall = o.begin, .errorsMeant = o.errors});
  const auto memory = outliving(strayMemory{.luck = stage::dice(o.seed)});
  lineSource script(file, *memory, o.trail);
  while (s->more && !s->failed) {
    const int before = s->line;
    playSession(script, o, *s);
    const bool anew = o.again && !s->closed && s->line > before;  // one that quits as it starts would do so for ever
    if (s->more && !s->failed && !anew) waitForStart(script, *s);
  }
  return !s->failed;
}

/// Without a data folder the script plays on a new one, which goes afterwards.
bool playFile(const std::string& script, wishes o) {
  const int file = open(script.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    std::cout << script << " can't be read\n";
    return false;
  }
  const bool mine = o.game.data.empty();
  if (mine) {
    std::string folder = (std::filesystem::temp_directory_path() / "puppetXXXXXX").string();
    if (!mkdtemp(folder.data())) return false;
    o.game.data = folder;
  }
  setenv("PUPPET_DATA", o.game.data.c_str(), 1);
  const bool passed = playScript(file, o);
  if (!passed) std::cout << script << ": failed\n";
  close(file);
  if (mine) std::filesystem::remove_all(o.game.data);
  return passed;
}

}  // namespace

/// The sanitizer guesses where the graphics driver's thread-local data lie, now and then wrongly, and its search for
/// leaks then crashes. It finds them without that guess, too.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

int main(int count, char** words) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("ALSOFT_DRIVERS", "null", 0);
  setenv("TZ", "UTC", 0);
  std::cout << std::unitbuf;  // a program at the other end waits for each answer
  const std::vector<std::string> given(words + 1, words + count);
  auto scripts = wished(given).scripts;
  if (scripts.empty()) scripts.push_back("/dev/stdin");
  bool fine = true;
  for (auto& script : scripts) {
    auto all = ownOptions(script);
    all.insert(all.end(), given.begin(), given.end());
    fine = playFile(script, wished(all)) && fine;
  }
  return fine ? 0 : 1;
}
