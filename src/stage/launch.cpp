#include "stage/launch.h"
#include <SDL2/SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <cstring>
#include <thread>

namespace stage {

bool launch(std::vector<std::string> words) {
  const char* display = SDL_GetCurrentVideoDriver();
  if (!display || !std::strcmp(display, "offscreen") || !std::strcmp(display, "dummy")) return false;
  std::vector<char*> arguments;
  arguments.reserve(words.size() + 1);
  for (auto& w : words) arguments.push_back(w.data());
  arguments.push_back(nullptr);
  pid_t child = 0;
  if (::posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
  std::thread([child] { ::waitpid(child, nullptr, 0); }).detach();
  return true;
}

}  // namespace stage
