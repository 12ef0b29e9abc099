// The list of all pictures (assets/art/pictures.tsv) and where a sheet's frames lie.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>
#include "files.h"

namespace artkit {

struct Rect {
  int x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;
};

constexpr bool contains(const Rect& outer, const Rect& inner) {
  return outer.x <= inner.x && outer.y <= inner.y && outer.x + outer.width >= inner.x + inner.width &&
         outer.y + outer.height >= inner.y + inner.height;
}

struct Frame {
  std::string name;
  Rect place;
};

struct Layout {
  std::vector<Frame> frames{};
  int width = 0, height = 0;  ///< of the whole drawing; 0: any size that holds the frames
  bool loose = false;         ///< nobody relies on the places: the build packs the sheet
};

/// Reads one of the forms that README.md lists; throws when it is none of them.
Layout parseFrames(std::string_view text);

/// Where a frame must lie in the finished sheet although it is drawn elsewhere.
struct FixedPlace {
  int x = 0, y = 0;
  Rect part;  ///< of the frame; no width: all of it
};

struct ListedPicture {
  std::string kind;
  Layout layout;
  std::vector<FixedPlace> places;  ///< of the first frames
  std::string rule;                ///< all that the outcome depends on, as text
};

/// By path, as Drawing::path.
using PictureList = std::map<std::string, ListedPicture, std::less<>>;
PictureList readPictureList(const fs::path& file, std::vector<Problem>& problems);

}  // namespace artkit
