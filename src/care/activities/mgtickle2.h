// Tickling. Stroking the creature for a while begins a game: strokes near a hidden spot fill a meter that makes it
// giggle and then laugh, which cheers it up and pays coins. Too much of it fills another one, of annoyance. The player
// reads both from its face.
#pragma once
#include "care/activities/toykit.h"
#include "care/microbase.h"

struct tickleSpot {
  point centre;
  double radius = 50;
  double scale = 1;  // of the creature, and so of the two rings around the spot

  struct effect {
    int points = 0;
    double strength = 0;  // of the push
  };
  effect strokeAt(point p) const;
};

class mgTickle2 : public microBase {
 public:
  explicit mgTickle2(const activityArgs& a);
  void update() override;
  void stop() override;
  void clearGame() { stop(); }  // nothing in the game calls it
  bool playing() const override { return game; }

  bool tickling = false;  // a finger strokes the creature
  double tickles = 0;
  const double tickleMax;
  double annoys = 0;
  tickleSpot spot;

 protected:
  void onDisabled() override { tickling = false; }
  void onDestroy() override;

 private:
  enum class faces { none, happy, laugh, annoyed, hurt };

  bool feel(const touch& t);
  bool strokeCounts();
  void startGame();
  void recall();
  void makeCircle();
  void tickle(point at);
  void decay();
  void cooldownAnnoy();
  void draw();
  void setMood(faces to);
  void reward();
  void showSpot();

  const bool playmode;
  const double annoyAt, annoyMax, annoyCoolDown, moodCooldown, tickleCooldown;
  const double tickleLaughRewardTick, tickleLaughMoodReward, tickleMaxCoinsPerSess;

  bool game = false;
  int finger = 0;
  long long strokeFrame = -1;  // of the latest stroke
  long long strokesDue = 0;    // that still count before the next frame
  int idleCount = 0;           // strokes towards a game
  int spotCount = 0;           // points on this spot
  int decayrate = 2;
  double tickleratio = 0;                         // as of the meter's last fall
  double sstime = 0;                              // frames of laughing towards the next reward
  faces mood = faces::none, moodq = faces::none;  // shown, and next
  deadline startIdletick, tickleCooltick, annoyCooltick, moodTick, gameIdletick;
};
