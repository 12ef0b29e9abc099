// The web client of the game's first design, which kept eggs and inventories on a server. No player reaches it,
// and it has no server.
#pragma once
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

class mnnursery {
 public:
  struct answer {
    int errc = 0;  // 1000 nothing to send, 1001 no connection, 1002 refused, 1003 no JSON
    bool err() const { return errc != 0; }
    std::string msg;
    nlohmann::json data;
  };
  using listener = std::function<void(const answer&)>;
  struct message {
    std::string address, body;
    std::map<std::string, std::string> headers = {{"Content-Type", "application/json"}, {"Accept-Language", "en-US"}};
  };
  /// Posts a message; the function gets the status (0 = no connection) and the text.
  using poster = std::function<void(const message&, std::function<void(int status, const std::string& text)>)>;
  explicit mnnursery(poster p) : post(std::move(p)) {}

  void updateInv(const nlohmann::json& data, listener then);
  void syncSession(const nlohmann::json& data, listener then);
  void checkoutEgg(const std::string& egg, listener then);
  void checkinEgg(const std::string& egg, listener then);
  void updateEgg(const nlohmann::json& data, listener then);
  void getNurseries(listener then);
  void getNurseryState(const std::string& id, listener then);
  void initsession(listener then);

 private:
  void request(const std::string& name, nlohmann::json fields, listener then);
  poster post;
};
