// For benches that draw, or that need the running game.
#pragma once
#include <SDL2/SDL.h>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include "bench.h"
#include "game/game.h"
#include "stage/clock.h"
#include "stage/node.h"
#include "stage/picture.h"
#include "stage/stage.h"

namespace bench {

/// A new folder, for as long as this lasts.
struct folder {
  folder() {
    std::string name = std::filesystem::temp_directory_path() / "tumbkin-benchXXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder can be made for the saves");
    path = name;
  }
  folder(const folder&) = delete;
  ~folder() { std::filesystem::remove_all(path); }
  std::filesystem::path path;
};

/// The reference of a figure that is a share of a frame's time, in seconds.
inline double oneFrame() { return stage::frameTime / 1000; }

inline void frames(int n) {
  for (int i = 0; i < n; ++i) stage::step();
}

/// Returns when the last pixel is filled. Showing a picture doesn't wait for that.
inline void finish() {
  static const auto wait = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
  SDL_RenderFlush(stage::screen::renderer());
  wait();
}

inline void paint() {
  stage::screen::draw();
  finish();
}

/// The game on new saves and a simulated clock, for as long as this lasts.
class game {
 public:
  /// With `bare`, the game shows nothing: the stage is the bench's own.
  explicit game(bool bare = false) {
    stage::clock::simulate(1767596400);
    if (!startGame({.assets = GAME_ASSETS, .data = saves.path, .language = "en", .country = "US", .gallery = bare}))
      throw std::runtime_error("the game can't start");
    stage::picture::patient = bare;
    frames(30);
    if (bare)
      for (auto& shown : stage::root()->children()) shown->visible = false;
  }
  ~game() { endGame(); }

 private:
  folder saves;
};

}  // namespace bench
