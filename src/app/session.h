// What belongs to one run of the game, not to the saves. Each field belongs to the floor that sets it.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <set>
#include <string>
#include <vector>
#include "app/wheelorder.h"
#include "stage/timers.h"

class modelUser;
class modelHouse;
class modelEgg;
class viewHistory;
struct CritterRecord;

/// How the community's answers travel: {name, request, resultcode, resultdata?, cancontinue?}.
using communityListener = std::function<void(const nlohmann::json& record)>;

/// What a player has typed into the community's sign-up.
struct signUpEntries {
  std::string email, userName;
  bool news = true;  // by e-mail
};

struct runSession {
  std::shared_ptr<modelUser> user;
  std::shared_ptr<modelHouse> house;  // the one that the player is in; none while the wheel rests on station or plot
  std::shared_ptr<modelEgg> egg;
  int houseidx = wheelOrder::standard;  // place on the neighbourhood's wheel
  bool visiting = false;
  bool intutorial = false;

  // House and backyard.
  int basketid = 0;                        // where the next adopted egg goes
  std::map<std::string, int> lastbasket;   // by house: the one tapped last, in front when the player returns
  std::shared_ptr<CritterRecord> critter;  // has just hatched; its egg still lies in the basket
  int yardidx = 1;                         // the yard on which the backyard opens next
  std::vector<std::string> zooOffered;     // houses whose creatures the player was asked to bring back

  std::string houseMonth = "m01";      // selects the seasonal art: "m01" to "m12"
  double timeAway = 0;                 // seconds since the last run
  bool productAlertDisplayed = false;  // one announcement in a run is enough
  std::string room;                    // the open one of the care screen

  std::optional<signUpEntries> profileReg;  // a sign-up is under way, or was in this run

  // Rewards for invitations that are paid already, but not yet shown to the player.
  std::vector<std::size_t> unlockedRewards;      // rows of the tiers
  std::optional<int> lastNumAcceptedInvites;     // how many accepted invitations the player knows of
  std::shared_ptr<viewHistory> referralHistory;  // the guest list's way back, which a visit would cut off

  // They run to the next haunting and to the end of the present one. Suspending the game stops them; the haunted house
  // starts them anew.
  stage::timer hauntingTimer, hauntEndTimer;
  bool hauntSuspended = false;  // a haunting was running when the game was suspended

  std::map<std::string, double> lastGiftRecount;  // by house type: when its mailbox last asked for gifts
  std::set<std::string> giftsTakenOut;            // gifts that the community must still strike off

  bool housetut = false;          // the house's tutorial leads to the first adoption
  bool singleEggBuyMode = false;  // the adoption offers one egg only
  int encyclopediaTab = 1;

  bool disabledEgg = false;  // the egg is locked: nothing can be done with it

  // Where the player was in the drawer or the wardrobe's list.
  int inventoryIdx = 0;  // the open tab, from 1
  std::optional<double> inventoryScrollY;
  std::string inventoryInfo;             // the item whose popup is open
  std::optional<int> infoPanelQuantity;  // of a purchase that was begun
  void forgetInventory() {
    inventoryIdx = 0;
    inventoryScrollY.reset();
    inventoryInfo.clear();
  }
  /// The care screen begins in the nursery next time, its drawer closed.
  void leaveCareRoom() {
    room.clear();
    forgetInventory();
  }

  std::optional<double> tmpMicroGameActivity;  // when feeding or tickling was last reported
};
