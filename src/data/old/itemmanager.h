// The items of the game's first design, by typed ids: "food.apple". Nothing in the game uses them any more.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>
#include "framework/fields.h"

struct oldItem {
  std::string type, name, desc, icon, pic, src;
  int cost = 0, uses = 1, limit = 0;
  double time = 0, timevar = 0;  // milliseconds to eat it
  double hp = 0, shell = 0, clean = 0, food = 0, mood = 0;
  std::vector<std::string> partimgs;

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
