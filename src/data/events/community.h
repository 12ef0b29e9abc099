// What the community tells the rest of the game.
#pragma once
#include <string>

struct evtFriendAdded {
  std::string username;
};

/// The guest list has been brought up to date.
struct evtAchReferral {};
