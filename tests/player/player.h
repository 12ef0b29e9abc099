// Plays one session of the game from the lines of a script: a finger, a clock, and a pair of eyes.
#pragma once
#include <functional>
#include <string>
#include <vector>
#include "game/game.h"
#include "stage/geometry.h"

struct session {
  double wall = 0;  // the simulated clock; it goes on when the game is closed
  int line = 0;
  bool more = true, failed = false;
  bool closed = false;  // by the script; else a game that is over has quit by itself
  bool errorsMeant = false;
};

/// Words of a line; a text in quotes is one word and keeps its first quote, so that it can be told from a name.
std::vector<std::string> split(const std::string& line);
/// Where "+3h", "-1d" or a date brings the wall clock from `now`, in seconds.
double clockAfter(const std::string& word, double now);

class player {
 public:
  player(const gameOptions& options, session& s) : options(options), state(s) {}

  /// Plays until the script ends or the game is closed. `next` gives a line, false at the end.
  void play(const std::function<bool(std::string&)>& next);

 private:
  using words = std::vector<std::string>;
  void run(const words& w);
  bool look(const words& w);
  void keyCommand(const words& w);
  void touchCommand(const words& w);
  void follow(const std::string& until);
  void expect(const words& w);
  void compare(const std::string& path, const std::string& how, const std::string& value);

  stage::point target(const words& w, std::size_t& at);

  const gameOptions options;
  session& state;
  stage::point finger[2];
};
