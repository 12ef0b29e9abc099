// What the activities share.
#pragma once
#include <optional>
#include <string>
#include "stage/geometry.h"

class qv2DLayer;
class tumbkinactor;
class invitem;
class vGame;
struct ItemDef;
struct itemDrag;

/// Holds a face against the egg's needs. What an earlier activity has left waiting is forgotten.
void showFace(tumbkinactor& actor, const std::string& mood);
/// Hands the face back to the needs, at once or after `ms`, even if the activity has ended by then.
void faceBack(tumbkinactor& actor, double ms = 0);

/// The creature wonders at an item on its way, and follows it with its eyes.
void watchItem(tumbkinactor& actor, stage::point at);
/// An item that the house owns was let go on the body.
bool droppedOn(const tumbkinactor& actor, const itemDrag& e);
/// A hit circle of one tile overlaps one of the other's. No activity asks for it.
bool isOver(const invitem& tile, const invitem& target);
/// The item's own particles, if it has any.
void emitFromItem(qv2DLayer& into, const ItemDef& item, stage::point at);

/// The menu of rooms is open, or on its way there.
bool menuShows(const vGame& host);

/// A moment of the game clock that somebody waits for.
class deadline {
 public:
  void in(double ms);
  void clear() { at.reset(); }
  bool armed() const { return at.has_value(); }
  /// True once when it has come.
  bool due();

 private:
  std::optional<double> at;
};
