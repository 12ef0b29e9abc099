// tests/puppet [--data DIR] [--clock 2026-03-10T09:00:00] [--seed N] [--language en] [--country US]
//              [--window 960x640] [--device android|ios|other] [--gallery] [SCRIPT ...]
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include "player.h"
#include "stage/clock.h"
#include "stage/picture.h"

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

/// Each session of the game lives in a process of its own, as it does for a player.
bool playScript(int script, const gameOptions& options, double begin, std::uint64_t seed) {
  auto* s =
      static_cast<session*>(mmap(nullptr, sizeof(session), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  *s = session{.wall = begin};
  while (s->more && !s->failed) {
    std::cout.flush();
    const pid_t child = fork();
    if (child == 0) {
      stage::random().reseed(seed + static_cast<std::uint64_t>(s->line));
      stage::picture::readAhead = false;
      player(options, *s).play([&](std::string& line) { return readLine(script, line); });
      std::cout.flush();
      std::exit(s->failed ? 1 : 0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    if (WIFSIGNALED(status))
      std::cout << "line " << s->line << ": the game ended with signal " << WTERMSIG(status) << "\n";
    if (status != 0) s->failed = true;
    if (!s->more || s->failed) break;
    // Closed: the rest of the script waits for "start"; time may pass meanwhile.
    std::string line;
    while ((s->more = readLine(script, line))) {
      ++s->line;
      if (line.starts_with("start")) break;
      if (line.starts_with("clock +"))
        s->wall += std::stod(line.substr(7)) * (line.back() == 'h'   ? 3600
                                                : line.back() == 'd' ? 86400
                                                : line.back() == 'm' ? 60
                                                                     : 1);
      else if (line.starts_with("clock "))
        s->wall = static_cast<double>(stage::clock::parse(line.substr(6)));
      else if (line.starts_with("run ") && std::system(line.substr(4).c_str()) != 0)
        s->failed = true;
    }
  }
  const bool fine = !s->failed;
  munmap(s, sizeof(session));
  return fine;
}

}  // namespace

int main(int count, char** words) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("ALSOFT_DRIVERS", "null", 0);
  setenv("TZ", "UTC", 0);
  gameOptions options{.assets = GAME_ASSETS, .language = "en", .country = "US"};
  double begin = static_cast<double>(stage::clock::parse("2026-03-10T09:00:00"));
  std::uint64_t seed = 1;
  std::vector<std::string> scripts;
  for (int i = 1; i < count; ++i) {
    const std::string w = words[i];
    const auto next = [&]() -> std::string { return ++i < count ? words[i] : ""; };
    if (w == "--data")
      options.data = next();
    else if (w == "--clock")
      begin = static_cast<double>(stage::clock::parse(next()));
    else if (w == "--seed")
      seed = std::stoull(next());
    else if (w == "--language")
      options.language = next();
    else if (w == "--country")
      options.country = next();
    else if (w == "--device")
      options.device = next();
    else if (w == "--gallery")
      options.gallery = true;
    else if (w == "--window")
      std::sscanf(next().c_str(), "%dx%d", &options.width, &options.height);
    else
      scripts.push_back(w);
  }
  // Without a data folder each script plays on a new one, which goes afterwards.
  const bool mine = options.data.empty();
  bool fine = true;
  if (scripts.empty()) scripts.push_back("/dev/stdin");
  for (auto& script : scripts) {
    if (mine) {
      std::string folder = (std::filesystem::temp_directory_path() / "puppetXXXXXX").string();
      if (!mkdtemp(folder.data())) return 1;
      options.data = folder;
      setenv("PUPPET_DATA", folder.c_str(), 1);
    } else {
      setenv("PUPPET_DATA", options.data.c_str(), 1);
    }
    const int file = open(script.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) {
      std::cout << script << " can't be read\n";
      return 1;
    }
    const bool passed = playScript(file, options, begin, seed);
    if (!passed) std::cout << script << ": failed\n";
    fine = fine && passed;
    close(file);
    if (mine) std::filesystem::remove_all(options.data);
  }
  return fine ? 0 : 1;
}
