// The kinds of creature that hatch: one for each egg type and personality.
#pragma once
#include <string>
#include <vector>
#include "framework/fields.h"

/// Coins, or an item.
struct critterGift {
  int coins = 0;
  std::string item, table;
  template <class F>
  void fields(F& f) {
    f.maybe("coins", coins);
    f.maybe("item", item);
    f.maybe("table", table);
  }
};

struct CritterKind {
  std::string id;            // "cloudnerdy"; its picture is art/critters/cloudnerdy.png
  std::string egg;           // the type that it hatches from
  critterGift gift, reward;  // what it gives each time, and the first time
  int update = 0;            // minutes from one gift to the next
  double scale = 1;
  double dx = 0, dy = 0;  // from its slot in the yard
  int critterno = 0;      // its place in the encyclopedia, from 0

  template <class F>
  void fields(F& f) {
    f("id", id);
    f("egg", egg);
    f("gift", gift);
    f("reward", reward);
    f("update", update);
    f.maybe("scale", scale);
    f.maybe("dx", dx);
    f.maybe("dy", dy);
  }
};

/// In the encyclopedia's order.
const std::vector<CritterKind>& CDAT();
namespace critterdata {
/// Nothing for an unknown kind.
const CritterKind* getData(const std::string& id);
/// Any kind, each as likely as the others.
const CritterKind& getRandomData();
/// How many kinds there are.
int max();
}  // namespace critterdata
