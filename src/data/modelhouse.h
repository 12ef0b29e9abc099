// One of the player's houses: its coins, items, baskets with eggs, and the yards of the creatures.
#pragma once
#include "data/itemdef.h"
#include "data/modelbase.h"

class modelEgg;
struct HouseType;

/// A stack of one item. The house's own: who holds it sees every change.
struct InventoryRecord {
  std::string id, table;
  int count = 0;
  int uses = 1;  // left of the piece in use
  json extra;

  bool fromList(const json& list);
  json toList() const;
};

/// A creature in a yard. Its figure holds this very record.
struct CritterRecord {
  std::string id;        // the kind
  double timestamp = 0;  // when its next gift is due
  int yard = 0, slot = 0;
  std::string egg_id;
  std::string hatchdate;
  std::string name = "JOHN DOH";
  bool rewarded = false;          // its first reward has been paid
  std::optional<bool> hasreward;  // a gift is waiting; absent before the first one
  int basketId = 0;
  struct {
    double x = 0, y = 0;
    template <class F>
    void fields(F& f) {
      f("x", x);
      f("y", y);
    }
  } offset;
  json more = json::object();

  template <class F>
  void fields(F& f) {
    f("id", id);
    f("timestamp", timestamp);
    f("yard", yard);
    f("slot", slot);
    f("egg_id", egg_id);
    f("hatchdate", hatchdate);
    f("name", name);
    f("rewarded", rewarded);
    f("hasreward", hasreward);
    f("basketId", basketId);
    f("offset", offset);
  }
};

struct Yard {
  std::vector<std::shared_ptr<CritterRecord>> critters;
  json more = json::object();
  template <class F>
  void fields(F& f) {
    f("critters", critters);
  }
};

/// Uses beyond a whole piece are pieces of their own.
void foldUses(const ItemDef& def, InventoryRecord& record);

class modelHouse : public savedModel<modelHouse> {
 public:
  struct Args {
    std::string _id;  // empty: a new house
    std::string housetype = "standard";
    std::string user_id;
    bool noSave = false;
  };
  /// With an id the type is the one that the id names.
  explicit modelHouse(const Args& a);

  static constexpr int critMax = 6;  // creatures in one yard
  static constexpr int yardMax = 16;
  static constexpr int basketMax = 6;
  static constexpr std::int64_t mostCoins = 1'000'000'000'000;  // nobody earns that; sums with more would overflow

  std::string user_id, housetype, title, state = "normal";
  double rot = 0;  // how the house view last stood
  std::int64_t coins = 0;
  double coinMultiplier = 1;
  std::vector<int> baskets, goldenBaskets;  // the unlocked ones, the gilded ones
  std::vector<std::string> eggs;            // their ids
  std::vector<std::shared_ptr<InventoryRecord>> inv;
  std::vector<Yard> backyard = std::vector<Yard>(yardMax);
  std::map<std::string, bool> unlocked;  // items
  std::optional<json> giftInventory;     // waits to be given, once

  struct payment {
    std::int64_t coins = 0;
    int basketId = 0;  // the basket whose egg earns them
    bool noevent = false;
    std::string eventArgs;
  };
  /// Pays in, with the house's factors, or out; what the house can't pay comes from the player's purse. Returns the
  /// new total.
  std::int64_t adjustCoins(const payment& p);
  std::int64_t setCoins(std::int64_t value);
  void showCoins(double delay = 0, bool nohide = false);

  bool hasItem(const std::string& id) const { return getItem(id) != nullptr; }
  std::shared_ptr<InventoryRecord> getItem(const std::string& id) const;
  struct stack {
    std::string table;
    std::optional<int> count, uses;  // uses 0: all of a new piece
    std::optional<json> extra;
    bool skipvalidation = false;
  };
  /// Sets what is given. Returns the record; none when the count is 0 or there is no such item.
  std::shared_ptr<InventoryRecord> updateItem(const std::string& id, stack s);
  /// Adds to what the house has.
  std::shared_ptr<InventoryRecord> adjustItem(const std::string& id, stack s);
  void clearInv() { inv.clear(); }
  /// Gives the house's first items, once.
  void checkGiftInventoryItems();

  void unlockBasket(int n);
  void lockBasket(int n);  // nothing in the game calls it
  bool isBasketGilded(int n) const;
  void gildBasket(int n);

  /// The eggs that are held, in the order of their adoption.
  std::vector<std::shared_ptr<modelEgg>> getEggs() const;
  std::shared_ptr<modelEgg> getEggInBasket(int n) const;
  /// Takes the egg out of the house; its file goes too, unless it is kept. False when it is not here.
  bool removeEggById(std::string id, bool keep = false);

  /// Yard n, counted from 1; none outside.
  Yard* getBackyard(int n);
  int getNumYards() const { return static_cast<int>(backyard.size()); }
  void addBackyard() { backyard.emplace_back(); }
  /// Into the yard that its record names. False when it is there already, or there is no such yard.
  bool addCritter(const std::shared_ptr<CritterRecord>& critter);
  void removeCritterByEggId(const std::string& id);
  std::shared_ptr<CritterRecord> findCritter(const std::string& egg_id) const;

  void unlockItem(const std::string& id) { unlocked[id] = true; }
  bool isItemUnlocked(const std::string& id) const;  // nothing in the game calls it

  /// The row of its type, by which its art is chosen.
  const HouseType& getHouseData() const;

  template <class F>
  void fields(F& f) {
    commonFields(f);
    f("user_id", user_id);
    f("housetype", housetype);
    f("title", title);
    f("state", state);
    f("rot", rot);
    f("coins", coins);
    f("coinMultiplier", coinMultiplier);
    f("baskets", baskets);
    f("goldenBaskets", goldenBaskets);
    f("eggs", eggs);
    f("inv", inv);
    f("backyard", backyard);
    f("unlocked", unlocked);
    f("giftInventory", giftInventory);
  }

 protected:
  void upgrade(json& record) override;
  bool onDataLoaded() override;

 private:
  std::shared_ptr<modelHouse> me() { return std::static_pointer_cast<modelHouse>(shared_from_this()); }
};

/// A new house id: five random characters, behind the type's name for all but standard houses.
std::string generateHouseID(const std::string& housetype);

struct houseName {
  std::string id, type;
};
/// What a house's id, or the name of its file, says: its last five characters and the type before them.
houseName decomposeHouseNameOrID(std::string text);

struct newCritter {
  std::string id, egg_id, name = "JOHN DOH";
  int yard = 0, slot = 0, basketId = 0;
  double x = 0, y = 0;
};
std::shared_ptr<CritterRecord> makeCritterData(const newCritter& c);
