// The items of the game's first design, by typed ids: "food.apple". No player reaches them.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>
#include "framework/fields.h"

/// What flies about when the item is used: so many at a time, each within these bounds.
struct oldParticles {
  std::string particle;  // its class
  int countmin = 0, countmax = 0;
  std::array<double, 2> forcemin{}, forcemax{}, gravity{};
  double offset = 0;  // to either side

  template <class F>
  void fields(F& f) {
    f("class", particle);
    f("countmin", countmin);
    f("countmax", countmax);
    f("forcemin", forcemin);
    f("forcemax", forcemax);
    f("gravity", gravity);
    f("offset", offset);
  }
};

struct oldItem {
  std::string type, name, desc, icon, pic, src;
  int cost = 0, uses = 1, limit = 0;
  double time = 0, timevar = 0;  // milliseconds to eat it
  double hp = 0, shell = 0, clean = 0, food = 0, mood = 0;
  std::vector<std::string> partimgs;
  std::optional<oldParticles> partdat;
  double picscale = 1, dx = 0, dy = 0;
  std::vector<std::array<double, 3>> hit;  // circles: x, y, radius

  template <class F>
  void fields(F& f) {
    f("name", name);
    f("desc", desc);
    f("icon", icon);
    f("cost", cost);
    f.maybe("pic", pic);
    f.maybe("src", src);
    f.maybe("uses", uses);
    f.maybe("limit", limit);
    f.maybe("time", time);
    f.maybe("timevar", timevar);
    f.maybe("hp", hp);
    f.maybe("shell", shell);
    f.maybe("clean", clean);
    f.maybe("food", food);
    f.maybe("mood", mood);
    f.maybe("partimgs", partimgs);
    f.maybe("partdat", partdat);
    f.maybe("picscale", picscale);
    f.maybe("dx", dx);
    f.maybe("dy", dy);
    f.maybe("hit", hit);
  }
};

class itemmanager {
 public:
  itemmanager();
  /// Nothing, after a line in the log, for an id without a known type.
  const oldItem* getItem(const std::string& id) const;

 private:
  std::map<std::string, std::map<std::string, oldItem>> tables;
};
