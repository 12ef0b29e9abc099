// What the four zones of a shell show of their cleanliness: dirt, nothing, sparkles, or a rash where they were scrubbed
// too much. The marks are kept in the egg's record, so it comes back with the same spots in the same places.
#pragma once
#include "data/modelegg.h"
#include "stage/node.h"

class shellmarks {
 public:
  /// `shell` is the layer under the egg's mask, `above` the one over it.
  shellmarks(std::shared_ptr<modelEgg> egg, std::shared_ptr<stage::group> shell, std::shared_ptr<stage::group> above,
             bool alwaysSparkles);

  /// Shows the saved marks, or what the shell calls for by now.
  void restore();
  /// Looks at the zones whose value has changed, or with `force` at all. True when a mark came or went.
  bool update(bool force);
  /// Takes a zone's mark away. False when it had none.
  bool remove(int zone);

  std::shared_ptr<const DirtEntry> at(int zone) const { return zones.at(index(zone)).entry; }
  bool isDirt(const stage::node& n) const;
  /// From 0 where fleas and stink begin to 1 at the worst; none for a shell that is cleaner than that.
  std::optional<double> filthiness() const;

 private:
  struct zoneMark {
    double seen = -1;  // its cleanliness when it was last looked at
    std::shared_ptr<DirtEntry> entry;
    std::shared_ptr<stage::node> picture;
    bool is(const char* kind) const { return entry && entry->kind == kind; }
  };
  static std::size_t index(int zone) { return static_cast<std::size_t>(zone - 1); }
  void updateDirt(int zone, double value, double old);
  void addDirt(int zone, double amount);
  void addRash(int zone);
  void addSparkle(int zone, bool wave);
  void show(int zone, const DirtEntry& mark, bool wave = false);
  std::shared_ptr<stage::node> draw(const DirtEntry& mark, bool wave) const;

  const std::shared_ptr<modelEgg> egg;
  const std::shared_ptr<stage::group> shell, above;
  const bool alwaysSparkles;
  const double vup, vdown, sweetbase;  // rash above, dirt below, sparkles above
  std::array<zoneMark, 4> zones;
};
