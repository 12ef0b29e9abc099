// An egg with its portrait and its figure in one, as the game's first design had it. No player reaches it.
#pragma once
#include <memory>
#include <optional>
#include <string>

class modelEgg;
class tumbkinactor;
namespace stage {
class image;
}

class tumbkin {
 public:
  struct statsFrom {
    std::string bodytype = "normal";
    bool fromdisk = false;  // this and the next two were never built
    std::string json, url;
  };
  tumbkin() = default;
  explicit tumbkin(const statsFrom& stats) { loadStats(stats); }
  ~tumbkin() { destroy(); }
  tumbkin(const tumbkin&) = delete;
  tumbkin& operator=(const tumbkin&) = delete;

  std::shared_ptr<modelEgg> stats;
  struct looks {
    bool dirty = false;  // they have changed since the portrait was made
  };
  std::optional<looks> visuals;
  std::string mugshot;  // the portrait's file

  /// A new egg of the type, under the stat engine's care.
  void loadStats(const statsFrom& from);
  void saveStats() {}
  /// Hidden, with the egg's id for its own. Without a portrait that still fits, one of an egg without a face.
  std::shared_ptr<stage::image> getMugshot() const;
  std::shared_ptr<tumbkinactor> getActor();
  void destroy();

 private:
  std::shared_ptr<tumbkinactor> actor;
};
