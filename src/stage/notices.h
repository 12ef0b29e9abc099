// Local notifications: messages for the player that the desktop shows at their time. The list outlives the program.
#pragma once
#include <cstdint>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

namespace stage::notices {

struct notice {
  std::string alert;
  int badge = 0;
  nlohmann::json custom = nlohmann::json::object();
  // Filled in by `schedule`.
  int id = 0;
  std::int64_t due = 0;  // wall clock, seconds
  bool shown = false;
};

/// Reads the list and from now on shows what is due, also while the game is suspended. Called once the stage is open.
void start();

/// Has the notice shown `seconds` from now; returns its id.
int schedule(double seconds, notice n);
void cancel(int id);
void cancelAll();
/// In the order of their times.
const std::vector<notice>& scheduled();

/// The number on the game's icon; a shown notice sets its own.
int badge();
void setBadge(int number);

/// Shows what is due by now. The stage does it by itself; a scripted play that moves the clock may ask for it.
void showDue();
/// What has been scheduled or shown since this was last asked, whether or not it was cancelled.
std::vector<notice> takeNoted();

/// The notice that started the game, from the text of an option: {"alert": …, "badge": …, "custom": {…}}.
std::optional<notice> fromText(const std::string& text);

}  // namespace stage::notices
