// How the neighbourhood's wheel turns: it follows the finger, glides on, bounces at its ends and comes to rest on a
// slot.
#pragma once
#include <vector>

class nhoodWheel {
 public:
  static constexpr double slotAngle = 34;  // degrees

  /// Stands on a slot, counted from 1.
  void place(int slot, int slots);

  /// A finger has come `dx` points from where it went down. At an end, no drag begins that would lead further.
  void pull(double dx);
  /// The finger has gone. The wheel glides on when it was lifted, but not when the touch was lost.
  void release(bool glides = true);

  enum class news { none, chosen, rested };
  /// One frame. `chosen`: it has made up its mind and turns to `slot`; `rested`: it has arrived.
  news step(double seconds);

  int slot() const { return chosenSlot; }
  bool dragged() const { return now == states::dragging; }
  bool resting() const { return now == states::resting; }
  double angle() const { return rotation; }  // 0 = the first slot is on top, -34 = the second

 private:
  enum class states { resting, dragging, gliding, settling };
  double lowest() const { return -(slots - 1) * slotAngle; }
  bool allowRotation(double dx) const;
  void glide(double seconds);

  states now = states::resting;
  int slots = 1, chosenSlot = 1;
  double rotation = 0, speed = 0;  // degrees, and degrees per second
  double grabbedAt = 0;            // the rotation when the drag began
  std::vector<double> recent;      // of the last frames of the drag, newest first
  double from = 0, elapsed = 0;    // of the way to the chosen slot
};
