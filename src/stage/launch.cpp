#include "stage/launch.h"
#include <SDL2/SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <atomic>
#include <cstring>
#include <thread>
#include "stage/node.h"

namespace stage {

static bool showsNothing(const char* display) {
  return !std::strcmp(display, "offscreen") || !std::strcmp(display, "dummy");
}

bool meantToRunUnseen() {
  const char* wanted = SDL_getenv("SDL_VIDEODRIVER");
  return wanted && showsNothing(wanted);
}

void tellOnDesktop(const std::string& title, const std::string& message) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), message.c_str(), nullptr);
}

bool launch(std::vector<std::string> words, std::function<void()> failed) {
  const char* display = SDL_GetCurrentVideoDriver();
  if (!display || showsNothing(display)) return false;
  std::vector<char*> arguments;
  arguments.reserve(words.size() + 1);
  for (auto& w : words) arguments.push_back(w.data());
  arguments.push_back(nullptr);
  pid_t child = 0;
  if (::posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
  const auto code = std::make_shared<std::atomic<int>>(0);
  std::thread([child, code] {
    int status = 0;
    if (::waitpid(child, &status, 0) == child && WIFEXITED(status)) *code = WEXITSTATUS(status);
  }).detach();
  const auto listen = [code, failed] {
    if (code->exchange(0) != 0) failed();
  };
  if (failed) root()->every(100, listen, 50);  // what ends later has worked
  return true;
}

}  // namespace stage
