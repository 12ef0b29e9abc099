// What the player keeps of the community: friends, the top lists, hearts.
#pragma once
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

struct communityProfile;
struct VisualEntry;

communityProfile& ownProfile();

/// A friend, a top player, or one who was found.
struct playerRow {
  std::string UN;
  int AI = 0, H = 0;
  std::optional<double> D;  // the last visit
};
playerRow playerIn(const nlohmann::json& row);

/// In the order in which they were added.
std::vector<playerRow> friendList();
bool isFriend(const std::string& name);
/// How many more there may be.
int roomForFriends();
void addFriend(const playerRow& player);
/// Removes the first friend of that name; false when there is none.
bool removeFriend(const std::string& name);
void setFriendsAvatar(const std::string& name, int avatar);

struct TopEggEntry {
  std::string UN, EN, EID;  // its owner, its name, its id
  int EI = 0, H = 0;
  std::optional<std::vector<std::shared_ptr<VisualEntry>>> EWR;  // what it wears
};
std::vector<playerRow> topUsers();
std::vector<TopEggEntry> topEggs();
void takeTopLists(const nlohmann::json& data);

/// Takes in what the community tells of the player's hearts and visitors.
void sendSharedDataCallback(const nlohmann::json& data);
