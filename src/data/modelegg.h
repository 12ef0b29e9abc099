// One egg, and after the hatching the creature that came out of it.
#pragma once
#include "data/eggbody.h"
#include "data/eggstats.h"
#include "data/modelbase.h"
#include "stage/geometry.h"

class tumbkinactor;

struct ItemDef;

/// An item that the egg wears, where it was put.
struct VisualEntry {
  std::string id;
  double x = 0, y = 0;  // in the units of its layer
  double rotation = 0;  // added to the item's own
  double scale = 1;
  bool face = false;  // one of the two that every egg of the type has

  bool fromList(const json& list);
  json toList() const;
};

/// A mark on one zone of the shell.
struct DirtEntry {
  int frame = 0;
  double x = 0, y = 0, rotation = 0, scale = 1;
  std::string kind;  // "dirt", "sprk", "rash"; empty in old records, which go by the tier
  double tier = 0;

  bool fromList(const json& list);
  json toList() const;
};

/// The marks by zone, none = clean.
struct DirtMarks : std::array<std::shared_ptr<DirtEntry>, 4> {
  template <class F>
  void fields(F& f) {
    bool d = true;  // keeps the record from being empty
    f("d", d);
    for (std::size_t zone = 0; zone < size(); ++zone) f(("zone" + std::to_string(zone + 1)).c_str(), (*this)[zone]);
  }
};

/// A value and the band in which the stat engine has placed it; 0 = not yet.
struct statState {
  double value = 10000;
  int step = 0;
};

class modelEgg : public savedModel<modelEgg> {
 public:
  struct Args {
    std::string _id;  // empty: a new egg
    std::string eggtype = "normal";
    std::string user_id, house_id;
    int slot = 1;
    bool noSave = false;
  };
  /// Throws std::runtime_error for an unknown egg type.
  explicit modelEgg(const Args& a);

  std::string name = "Mr. Doe";
  std::string eggtype;
  eggstate status = eggstate::created;
  std::string user_id, house_id;
  int slot = 1;  // the basket
  int hearts = 0;
  std::map<std::string, double> person = {{"normal", 1}, {"cute", 0},     {"dark", 0},
                                          {"nerdy", 0},  {"athletic", 0}, {"pretty", 0}};
  double hp = 10000;
  std::array<statState, bandedStats> stats;
  // When each next change is due, seconds since the epoch.
  double foodupdate, moodupdate, cleanupdate, energyupdate, sweettick;
  double sleepupdate = 0, sleepstart = 0;
  std::vector<std::shared_ptr<VisualEntry>> visuals;  // from the front to the back
  DirtMarks dirts;
  json session = {{"d", true}};  // flags of this egg, by the names that their owners give them
  bool locked = false;           // the player's clock stands before the last save
  bool immortal = false;         // while the creature is in a state that must not kill it; never saved
  std::optional<double> deathtime, originalcreated;
  std::vector<double> leaps;  // by how many seconds the clock was set back, each time, and not forward again

  /// The stat table of its type.
  const eggBody& bodydata() const { return *body; }
  double hatchTime() const { return created + body->hatchtime; }
  bool alive() const { return status < eggstate::hatched; }

  statState& at(eggstat s) { return stats.at(static_cast<std::size_t>(s)); }
  const statState& at(eggstat s) const { return stats.at(static_cast<std::size_t>(s)); }
  const StatSpec& spec(eggstat s) const;
  /// The value, including changes that wait to be settled. For cleanliness ask for one of its zones.
  double stat(eggstat s) const;
  double distToSweet(eggstat s) const;
  bool isSweetByName(eggstat s) const;
  bool isSweet() const;  // nothing in the game calls it
  bool isDead() const { return hp <= 0 || status == eggstate::dead; }
  bool isLocked() const { return !loaded || locked; }
  /// The strongest trait.
  std::string getPersonality() const;
  /// The kind of creature that comes out: "cloudnerdy", "tutorial".
  std::string kind() const;
  /// Tints the picture of its body by what it needs.
  void applyAttributeColors(stage::node& shown) const;

  struct use {
    double multiplier = 1;  // on stats, not on health or personality
    bool clampAtZero = false;
    int zone = 0;  // of the shell, for cleanliness; 0 = the one that the stat engine picks
    bool remove = false;
  };
  /// Gives the item's effects, or takes them back. False for a hatching potion when the egg is due anyway.
  bool applyItem(const ItemDef& item, const use& how);
  bool applyItem(const ItemDef& item) { return applyItem(item, use{}); }
  /// For all that happens to an egg in its life. The stat engine settles it on its next step, through the bands: it can
  /// cost health, and badges count it.
  void adjust(eggstat s, double delta, bool clampAtZero = false);
  void set(eggstat s, double value);
  /// For what gives the egg a new state: its creation, perfect health, the price of a game. The value holds at once,
  /// without bands, and takes the place of what waits in the stat engine.
  void setRaw(eggstat s, double value);
  /// Perfect health.
  void resetAttributes();

  /// `silent` tells nobody; `time` is when it happened, now if not given.
  void setStatus(eggstate to, bool silent = false, std::optional<double> time = {});
  void idle(std::optional<double> time = {}) { setStatus(eggstate::idle, false, time); }
  void sleep();
  void die();

  /// Puts the egg under the stat engine's care while a screen shows it.
  void watch();
  void unwatch();
  /// Tells the badges how it is, now and every 15 seconds until `unwatch`.
  void dispatchUpdateEvent();
  /// Logs a line when the clock stands before the last save.
  void checkTimeline() const;
  bool watched() const { return pulsing.running(); }
  void lock();
  void unlock();
  /// Nothing is due from before: the egg begins anew.
  void countFromNow();
  /// Before an absence is reckoned: the clock may be right again, or nearly, and what it has leapt over was none.
  void followClockForth(double now);

  std::weak_ptr<tumbkinactor> actor;  // its figure on screen, which the egg's floor makes and keeps here

  template <class F>
  void fields(F& f) {
    commonFields(f);
    f("house_id", house_id);
    f("user_id", user_id);
    f("status", status);
    f("slot", slot);
    f("name", name);
    f("eggtype", eggtype);
    f("hearts", hearts);
    f("person", person);
    f("hp", hp);
    for (int i = 0; i < bandedStats; ++i) {
      const std::string stat = eggstatNames[static_cast<std::size_t>(i)];
      f(stat.c_str(), stats[static_cast<std::size_t>(i)].value);
      f((stat + "step").c_str(), stats[static_cast<std::size_t>(i)].step);
    }
    f("foodupdate", foodupdate);
    f("moodupdate", moodupdate);
    f("cleanupdate", cleanupdate);
    f("energyupdate", energyupdate);
    f("sleepupdate", sleepupdate);
    f("sleepstart", sleepstart);
    f("sweettick", sweettick);
    f("visuals", visuals);
    f("dirts", dirts);
    f("session", session);
    f("locked", locked);
    f("deathtime", deathtime);
    f("originalcreated", originalcreated);
    f("leaps", leaps);
  }

 protected:
  void upgrade(json& record) override;
  bool onDataLoaded() override;
  void onSave() override;
  void onDelete() override;

 private:
  std::shared_ptr<modelEgg> me() { return std::static_pointer_cast<modelEgg>(shared_from_this()); }
  bool setBodyData();
  /// Before new times come into the record: if the clock was set back since its last save, the others go with it.
  bool followClockBack();
  void moveTimes(double by);
  const eggBody* body = nullptr;
  int readVersion = version;  // of the record as it lay on the disk
  stage::timer pulsing;
};
