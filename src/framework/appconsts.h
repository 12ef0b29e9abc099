// What the game asks about the device that it runs on.
#pragma once
#include <string>
#include "stage/device.h"

namespace CONST {

struct settings {
  std::string res = "art/";
  bool forceAndroid = false;  // whatever the device is
};
inline settings chosen;
inline void create(settings s = {}) { chosen = std::move(s); }

inline bool SIM() { return stage::device::about().simulator; }
inline bool IOS() { return stage::device::about().platform == stage::device::platforms::ios; }
inline bool ANDROID() {
  return chosen.forceAndroid || stage::device::about().platform == stage::device::platforms::android;
}
inline bool WINDOWS() { return stage::device::about().platformName == "Win"; }  // nothing in the game calls it
inline const std::string& DEVICENAME() { return stage::device::about().name; }
inline const std::string& DEVICEID() { return stage::device::about().id; }
/// Where the pictures lie.
inline const std::string& RES() { return chosen.res; }
/// The game brings its sounds in one form for every device.
inline constexpr const char* AUDIOEXT = ".ogg";

}  // namespace CONST
