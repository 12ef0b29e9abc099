// The four hands around the creature, the zones in which they are tapped, and the glove that shows beginners where.
#pragma once
#include "minigames/pattyegg/pattygame.h"
#include "stage/image.h"

using namespace stage;

class pattyPads : public group {
 public:
  struct Args {
    point foot;                     // of the creature
    std::function<bool()> listens;  // whether touches count now
    std::function<void(pad)> onTap;
    place at;
  };
  explicit pattyPads(Args a);

  enum class look { lit = 1, right, wrong };
  /// The others go dark.
  void show(pad p, look how);
  /// The glove goes, too.
  void darken();
  point centre(pad p) const;

  /// Lights the pad, which stays lit, and points at it once.
  void pointAt(pad p);
  bool pointing() const { return cursor->visible; }

 private:
  void addPad(pad p, const std::string& picture, point at, const std::string& id, point zoneAt, point zoneSize);
  bool feel(pad p, touch& t);
  std::optional<pad> padAt(point p) const;

  const Args args;
  std::map<pad, std::shared_ptr<sprite>> highlights;
  std::map<pad, std::shared_ptr<node>> zones;  // a later one lies above an earlier one
  std::shared_ptr<image> cursor;
  moveHandle pointingMove;
};
