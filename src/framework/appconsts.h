// What the game asks about the device that it runs on.
#pragma once
#include <string>
#include "stage/device.h"

namespace CONST {

inline bool SIM() { return stage::device::about().simulator; }
inline bool IOS() { return stage::device::about().platform == stage::device::platforms::ios; }
inline bool ANDROID() { return stage::device::about().platform == stage::device::platforms::android; }
inline const std::string& DEVICENAME() { return stage::device::about().name; }
inline const std::string& DEVICEID() { return stage::device::about().id; }
/// The game brings its sounds in one form for every device.
inline constexpr const char* AUDIOEXT = ".ogg";

}  // namespace CONST
