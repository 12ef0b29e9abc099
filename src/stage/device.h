// What the game runs on, and what it may ask of it. Every trait can be set, so that a test or a scripted play can stand
// on any device.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace stage::device {

enum class platforms { android, ios, other };

struct traits {
  platforms platform = platforms::android;
  std::string platformName = "Android", platformVersion = "4.4", appStore = "google";
  bool simulator = false;
  // Left empty, these are the desktop's own.
  std::string name, model;
  std::string id;                         // random, kept with the player's data
  std::string language;                   // "de"
  std::string country;                    // "AT"
  std::optional<std::uint64_t> freeDisk;  // bytes
};
/// Reads the device id from the documents folder, or makes one there.
void set(traits t);
const traits& about();
std::uint64_t freeDisk();

std::string clipboard();
void setClipboard(const std::string& text);

/// Opens an address (https or mailto) in the desktop's program for it. False when it is no such address or there
/// is no such program. Where only the desktop knows that, `failed` tells it some moments later.
bool openLink(const std::string& address, std::function<void()> failed = {});
/// A desktop has nothing that trembles: it is only noted.
void vibrate();
/// Whether the screen may go dark while nobody touches it.
void setIdleTimer(bool on);
bool idleTimer();

/// What was asked of the device since this was last asked: "open https://…", "vibrate".
std::vector<std::string> takeAsked();

}  // namespace stage::device
