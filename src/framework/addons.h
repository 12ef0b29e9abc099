// Two helpers that an application may use: bars around the content area, and sprite sheets that are kept while they are
// needed. Nothing in the game uses them.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

namespace stage {
class group;
class sheet;
}  // namespace stage

/// Black bars just outside the content area, for windows of another form. New ones take the place of the old.
std::shared_ptr<stage::group> colorBorders(double thick = 100);

class qvSpriteSheetManager {
 public:
  using maker = std::function<std::shared_ptr<stage::sheet>()>;
  /// The first one with a name stays.
  void registerSprite(const std::string& name, maker make) { makers.emplace(name, std::move(make)); }
  /// Made when it is first asked for; nothing when nobody knows how.
  std::shared_ptr<stage::sheet> getSprite(const std::string& name);
  /// Gives the pictures back. What is on screen keeps its own.
  void purge() { made.clear(); }

 private:
  std::map<std::string, maker> makers;
  std::map<std::string, std::shared_ptr<stage::sheet>> made;
};
