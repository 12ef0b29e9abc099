// What the community tells the rest of the game.
#pragma once
#include <string>

struct evtFriendAdded {
  std::string username;
};
