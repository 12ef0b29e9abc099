// The pictures of razizuvizav that its board, its tutorial and its results share.
#pragma once
#include "stage/image.h"

using namespace stage;

inline std::string codeArt(const std::string& name) { return "art/minigames/razizuvizav/" + name + ".png"; }

enum pinFrame { exactPin = 1, misplacedPin, emptyPin };
inline constexpr int noObject = 9;  // the frame of an empty slot

/// The eight objects of a personality.
struct objectSheet {
  std::string personality;

  std::shared_ptr<sprite> add(group& into, int object, const place& at) const {
    return into.add<sprite>({.file = codeArt("code_objects_" + personality), .frame = object, .at = at});
  }
  /// Each in the middle of an equal share of `width`, around the place `at`.
  void addRow(group& into, const std::vector<int>& objects, double width, place at) const {
    const double cell = width / static_cast<double>(objects.size());
    at.x += (cell - width) / 2;
    for (const int object : objects) {
      add(into, object, at);
      at.x += cell;
    }
  }
};
