#include <dlfcn.h>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>
#include <utility>
#include "framework/log.h"
#include "game/game.h"
#include "stage/files.h"
#include "stage/stage.h"

static constexpr const char* help =
    R"(tumbkin [--data FOLDER] [--cloud FOLDER] [--language en|de|es|pt] [--window 960x640]
  --data          keeps saves and photos in a folder of your choice
  --cloud         keeps the copies of cloud save in a folder of your choice
  --notification  the notification that called for the game, as JSON
For developers:
  --gallery       shows the widgets instead of the game
  --env 0..3      production, beta, development, debug
)";

/// A closed terminal ends the game as a closed window does, unless it was started to outlast it.
static void endWithTheTerminal() {
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  std::signal(SIGPIPE, SIG_IGN);  // nobody may be left to read the log
}

/// When the desktop goes away, Xlib calls exit() in the middle of a frame, which would tear the stage down after the
/// tables that it needs and never end. So all is saved and nothing torn down. Under Wayland the window is only closed.
static void endWithTheDesktop() {
  using handler = int (*)(void*);
  void* x = dlopen("libX11.so.6", RTLD_LAZY);  // where the window has it, it is this one
  void* set = x ? dlsym(x, "XSetIOErrorHandler") : nullptr;
  if (!set) return;
  reinterpret_cast<handler (*)(handler)>(set)([](void*) -> int {
    static bool again = false;
    if (!std::exchange(again, true)) {
      stage::suspend();
      stage::screen::captureSaved();
    }
    std::fflush(nullptr);
    std::_Exit(1);
  });
}

static gameOptions optionsFrom(int count, char** words) {
  gameOptions options{.assets = GAME_ASSETS, .bySight = true, .tutorial = true};
  for (int i = 1; i < count; ++i) {
    const std::string w = words[i], value = i + 1 < count ? words[i + 1] : "";
    if (w == "--gallery") {
      options.gallery = true;
      continue;
    }
    ++i;
    if (w == "--data" && !value.empty())
      options.data = value;
    else if (w == "--cloud" && !value.empty())
      options.cloud = value;
    else if (w == "--language")
      options.language = value;
    else if (w == "--notification")
      options.notification = value;
    else if (w == "--env" && std::sscanf(value.c_str(), "%1d", &options.env) == 1) {
    } else if (w == "--window" && std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) == 2) {
      options.bySight = false;
    } else {
      std::fputs(help, w == "--help" ? stdout : stderr);
      std::exit(w == "--help" ? 0 : 2);
    }
  }
  if (options.gallery && options.data.empty())  // its figures wear and win things: not in the player's name
    options.data = stage::files::usual({}, {}).caches / "gallery";
  return options;
}

int main(int count, char** words) {
  const gameOptions options = optionsFrom(count, words);
  endWithTheDesktop();
  if (!startGame(options)) return 1;
  endWithTheTerminal();
  std::optional<std::string> fault;
  try {
    stage::run();
  } catch (const std::exception& e) {  // a fault of the game: what the player has done is saved all the same
    Log::fatal("{}", e.what());
    fault = e.what();
  }
  endGame();
  if (fault) tellTrouble("troubleInPlay", *fault);
  return fault ? 1 : 0;
}
