// A player who does anything at all, and what he has tried least first. He only looks and writes lines of a script, so
// the lines that were played are a play that does the same again.
#pragma once
#include <array>
#include <deque>
#include <string>
#include "eyes.h"
#include "stage/clock.h"

/// What he knows outlives the game's process, so it is plain data.
struct strayMemory {
  stage::dice luck;
  int turns = 0;     // left to stray
  int patience = 0;  // turns left for the way home
  double haste = 0;  // the share of his turns that are bursts
  std::array<float, 1 << 14> tried{};
};

class strayer {
 public:
  explicit strayer(strayMemory& m) : memory(m), luck(m.luck) {}

  /// So many turns at random, and then home to the neighbourhood as an ordinary player would go.
  void begin(int turns);
  /// False when he has nothing more to do.
  bool next(std::string& line, bool gameRuns);

 private:
  void notice();
  void turn();
  void stray();
  void sitOut();
  void hurry();
  void linger();
  void answer();
  void pause();
  void touch();
  void rub(stage::point from);
  void interrupt();
  void goHome();
  void type(const std::string& field);
  const seen* leastTried(const std::vector<seen>& things);
  stage::point onAWay();
  stage::point on(const seen* thing);
  float& tried(const std::string& what);
  std::string oneOf(std::initializer_list<const char*> words);
  void say(std::string line) { lines.push_back(std::move(line)); }

  strayMemory& memory;
  stage::dice& luck;
  std::deque<std::string> lines;
  std::string place, activity, lastTouched;
  double wheelWas = 0;
  bool pushed = false;    // the wheel, in the last turn
  int burst = 0;          // hasty moves still to come
  int lingering = 0;      // frames for which the finger may yet rest on something
  bool sitsOut = false;   // until the train, the overlay or a fade is over
  double coveredFor = 0;  // frames of that
  int looks = 0;          // at it
};
