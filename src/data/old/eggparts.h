// The eyes and mouths of the game's first design, as sprite sheets that move. Only the gallery shows them.
#pragma once
#include <string>
#include <vector>
#include "framework/addons.h"
#include "stage/image.h"

struct eggpart {
  std::string name, file;
  std::vector<stage::sequence> sequences;
};

/// "eggeyes1", "eggmouth1", "eggmouth1eat":
///   add<sprite>({.sheet = ssman.getSprite(part.name), .sequences = part.sequences});
inline const std::vector<eggpart>& eggparts() {
  static const std::vector<eggpart> parts = {
      {"eggeyes1", "art/eggmain/eggeyes1.png", {{.name = "idle", .frames = {1}}, {.name = "close", .frames = {2}}}},
      {"eggmouth1", "art/eggmain/eggmouth1.png", {{.name = "close", .frames = {1}}, {.name = "open", .frames = {2}}}},
      {"eggmouth1eat", "art/eggmain/eggmoutheat1.png", {{.name = "eat", .frames = {1, 2}, .time = 200}}}};
  return parts;
}

inline void registerEggparts(qvSpriteSheetManager& ssman) {
  for (auto& part : eggparts()) ssman.registerSprite(part.name, [&part] { return stage::sheet::load(part.file); });
}
