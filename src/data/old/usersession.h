// The player as the game's first design kept one on a server. No player reaches it.
#pragma once
#include <nlohmann/json.hpp>
#include <string>

class usersession {
 public:
  std::string username = "Player";
  double diamonds = 0, xp = 0;
  nlohmann::json nurseries = nlohmann::json::array(), hatchlings = nlohmann::json::array();
  nlohmann::json inventory = nlohmann::json::object();  // lists of {id or icon, count?} by category
  std::string authtoken;                                // of the server's session
  bool loaded = false;

  void load(const nlohmann::json& data);
  /// Takes the fields that the data has.
  void merge(const nlohmann::json& data);
  /// {add: {category: entries}, rem: {category: entries}}; categories that the player lacks are passed over.
  void updateInventory(const nlohmann::json& changes);
  void update() {}
  /// Logs out.
  void destroy() { authtoken.clear(); }
};
