// The data manager: the player's world while the game runs. It reads the saves when the game starts and repairs what is
// damaged, makes and finds houses and eggs, saves everything, and shows another player's world during a visit.
#pragma once
#include <array>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>
#include "stage/life.h"

class bookkeeper;
class modelEgg;
class modelHouse;
class modelUser;

/// Houses with their eggs: the player's own, or those of the player who is visited.
struct playerWorld {
  std::vector<std::string> housenames;  // in their order on the neighbourhood's wheel
  std::map<std::string, std::shared_ptr<modelHouse>> houses;
  std::map<std::string, std::shared_ptr<modelEgg>> eggs;  // that stand in the houses

  /// The first one; none when there is none.
  std::shared_ptr<modelHouse> houseOfType(const std::string& type) const;
};

/// The player who is visited.
struct visitedPlayer {
  playerWorld world;
  std::string UN = "???";                   // the name
  std::string EID;                          // the egg on which the visit opens
  int AI = 1;                               // the avatar
  int H = 0;                                // hearts
  std::array<std::optional<int>, 18> BH{};  // hearts in each basket, if told: standard house, castle, haunted house
  int visitMode = 0;                        // how the player came here (app/wyndholm.h)
  int tickleValue = 0;
  std::map<std::string, std::array<int, 6>> tickleGiftState;  // by house type and basket; 0 = no gift yet
  int houseidx = 0;                                           // where the player was, to return to
  std::shared_ptr<modelHouse> house;
  std::shared_ptr<modelEgg> egg;
};

struct costumedEgg {
  std::string eggid;
  int score = 0;
};

class eggmanager : public stage::life {
 public:
  eggmanager();

  std::shared_ptr<modelUser> currentuser;

  /// Reads the player's saves, or makes a new player's world. Calls `then` soon after this has returned.
  /// Throws std::runtime_error when there are saves that can't be opened.
  void loadLocalSession(std::function<void()> then);
  /// When the player's world was last saved before this run, seconds since the epoch; the start when it never was.
  double lastupdatetime = 0;
  /// Counts a start of the game.
  void updateRun();

  /// Saves the player's own world in one step, also during a visit: what has changed, or everything. False when that
  /// failed; the last save is still there, and the next call tries again. Happens by itself every `B.eggSaveFreq`.
  bool saveAll(bool force = false);
  /// Writes the session with the time of this save, also when nothing in it has changed, and all that has changed.
  bool saveLocalSession();
  std::shared_ptr<bookkeeper> books;
  /// A new game that keeps the coins and the settings.
  void clearUserData(std::function<void()> then);
  /// Lets go of the player's world without saving it, and reads what lies on the disk.
  void reload(std::function<void()> then);

  /// What is shown: the player's own world, or the visited one.
  playerWorld& shown() { return visit ? visit->world : home; }
  const std::map<std::string, std::shared_ptr<modelHouse>>& houses() { return shown().houses; }
  const std::map<std::string, std::shared_ptr<modelEgg>>& eggs() { return shown().eggs; }
  playerWorld home;

  std::shared_ptr<modelHouse> getHouse(const std::string& id);
  std::shared_ptr<modelHouse> getHouseByEgg(const modelEgg& egg);
  std::shared_ptr<modelHouse> getHouseByType(const std::string& type);
  std::shared_ptr<modelEgg> getEgg(const std::string& id);

  std::shared_ptr<modelHouse> createHouse(const std::string& type = "standard");
  /// For a new house that could not be saved: takes it out of all lists.
  void forget(const std::shared_ptr<modelHouse>& house);

  struct newEgg {
    std::string eggtype = "normal";
    std::map<std::string, double> perst;  // personality; the rest stays as it is in every new egg
    std::string name;
    std::shared_ptr<modelHouse> house;
    int basketid = 1;
    bool temporary = false;  // only to be looked at
  };
  /// Puts a new egg into a basket. Nothing when it can't be saved; inside a booking, `book` tells that instead.
  std::shared_ptr<modelEgg> createEgg(const newEgg& e);
  /// An egg that stands in no house, to be looked at; nothing when there is none or it can't be read.
  std::shared_ptr<modelEgg> loadEgg(const std::string& id);
  void unloadEgg(const std::string& id);
  /// For an egg that is gone, or leaves for a yard: takes it out of its basket and all lists.
  void forget(modelEgg& egg);

  // Eggs that have left their baskets.
  std::vector<std::shared_ptr<modelEgg>> revivableEggs;  // dead, and not buried
  void addHatchedEggToEncyclopedia(const modelEgg& egg);
  void addDeadEggToReviveList(const std::shared_ptr<modelEgg>& egg);
  bool removeBuriedEggFromReviveList(const std::string& id);

  /// Shows the houses of another player, from the community's answer. False, and no change, when it holds none.
  bool enterVisitMode(const nlohmann::json& result);
  void leaveVisitMode();
  std::optional<visitedPlayer> visit;

  /// The player's own eggs in the best costumes, six at most, the best first.
  std::vector<costumedEgg> updateCostumedEggList();
  std::shared_ptr<modelEgg> getLongestServingEgg();
  /// Sets the haunted house's timers. False without such a house.
  bool checkForHauntingWindow();

  /// Reminds the player of what the eggs and creatures will need while the game is closed.
  void scheduleNotifications();

 protected:
  void onDestroy() override;

 private:
  // The start, in this order. `openSession` says whether there was one.
  void open();
  bool openSession();
  std::shared_ptr<modelUser> loadUser();
  std::shared_ptr<modelUser> heirOfSaves();
  void beginAnew();
  void openWorld();
  void loadUserHouses();
  std::vector<std::string> loadListedHouses();
  void openEggs();
  void scanForReleasedCreatures();
  void markProgress();
  void pickHouse();

  /// Puts one of the player's own houses into all lists.
  void enlist(const std::shared_ptr<modelHouse>& house);
  /// The houses that every player has stand first.
  void listHouses();
  /// Whether one of the player's own houses lists the egg.
  bool inBasket(const std::string& id) const;
  void returnToBasket(const std::shared_ptr<modelEgg>& egg);
  void dropWorld();
  void offerValues();
};
