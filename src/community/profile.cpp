#include "community/profile.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/events.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/events/community.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "data/snapshot.h"

namespace {

int heartsIn(const json& row, const std::string& key) { return std::max(0, numberIn(row, key, 0)); }

std::vector<playerRow> playersIn(const json& rows) {
  std::vector<playerRow> players;
  for (auto& row : rows)
    if (auto one = playerIn(row); !one.UN.empty()) players.push_back(std::move(one));
  return players;
}

json::iterator findFriend(const std::string& name) {
  json& all = ownProfile().friends;
  return std::find_if(all.begin(), all.end(), [&](auto& one) { return one.is_object() && textIn(one, "UN") == name; });
}

json topEggIn(const json& data, const std::string& row) {
  json egg{{"UN", textIn(data, row + "UN")},
           {"EN", textIn(data, row + "EN", "???")},
           {"EID", textIn(data, row + "EID")},
           {"EI", numberIn(data, row + "EI", 0)},
           {"H", heartsIn(data, row + "H")}};
  if (auto& told = partIn(data, row + "EWR"); told.is_array()) {
    auto worn = decodeVisuals(told);
    egg["EWR"] = recordWriter::write(worn);
  }
  return egg;
}

}  // namespace

communityProfile& ownProfile() { return APP->session.user->wyndholm; }

playerRow playerIn(const json& row) {
  playerRow player{.UN = textIn(row, "UN"), .AI = numberIn(row, "AI", 0), .H = heartsIn(row, "H")};
  if (row.contains("D") && row["D"].is_number()) player.D = std::clamp(row["D"].get<double>(), 0., 1e11);
  return player;
}

std::vector<playerRow> friendList() { return playersIn(ownProfile().friends); }
bool isFriend(const std::string& name) { return findFriend(name) != ownProfile().friends.end(); }
int roomForFriends() { return B.maxFriendsCount - static_cast<int>(friendList().size()); }

void addFriend(const playerRow& player) {
  json record{{"UN", player.UN}, {"AI", player.AI}, {"H", player.H}};
  if (player.D) record["D"] = *player.D;
  book([&] {
    ownProfile().friends.push_back(record);
    stage::post(evtFriendAdded{player.UN});
  });
}

bool removeFriend(const std::string& name) {
  if (!isFriend(name)) return false;
  book([&] { ownProfile().friends.erase(findFriend(name)); });
  return true;
}

void setFriendsAvatar(const std::string& name, int avatar) {
  if (isFriend(name)) (*findFriend(name))["AI"] = avatar;
}

std::vector<playerRow> topUsers() { return playersIn(partIn(ownProfile().toplists, "topUsers")); }

std::vector<TopEggEntry> topEggs() {
  std::vector<TopEggEntry> eggs;
  for (auto& row : partIn(ownProfile().toplists, "topEggs")) {
    TopEggEntry egg{textIn(row, "UN"), textIn(row, "EN", "???"), textIn(row, "EID"), numberIn(row, "EI", 0),
                    heartsIn(row, "H")};
    json worn = partIn(row, "EWR");
    recordReader::read(worn, egg.EWR);
    if (!egg.UN.empty()) eggs.push_back(std::move(egg));
  }
  return eggs;
}

void takeTopLists(const json& data) {
  json users = json::array(), eggs = json::array();
  for (int rank = 1; rank <= 100; ++rank) {
    const std::string user = fmt::format("TU{}", rank), egg = fmt::format("TE{}", rank);
    const std::string name = textIn(data, user + "UN"), owner = textIn(data, egg + "UN");
    if (name.empty() && owner.empty()) break;
    if (!name.empty())
      users.push_back({{"UN", name}, {"AI", numberIn(data, user + "AI", 0)}, {"H", heartsIn(data, user + "H")}});
    if (!owner.empty()) eggs.push_back(topEggIn(data, egg));
  }
  ownProfile().toplists = {{"topUsers", users}, {"topEggs", eggs}};
}

/// An egg of which the answer says nothing keeps its hearts.
void sendSharedDataCallback(const json& data) {
  auto& me = ownProfile();
  const bool testing = APP->env > qvApplicationBase::ENV_BETA;  // hearts given by hand stay
  const auto newer = [&](int stored, int told) { return std::max(testing ? stored : 0, told); };
  APP->session.user->setShareRequired(false);
  if (data.contains("H")) {
    const int told = numberIn(data, "H", me.hearts), before = std::exchange(me.hearts, newer(me.hearts, told));
    stage::post(evtEggHearted{me.userName, told - before});
    for (int n = 0; n <= 12; ++n) {
      const std::string key = fmt::format("B{}", n);
      const auto egg = APP->manager->home.eggs.find(textIn(data, key + "EID"));
      if (egg == APP->manager->home.eggs.end()) continue;
      int& hearts = egg->second->hearts;
      hearts = newer(hearts, numberIn(data, key + "H", hearts));
    }
  }
  me.trickOrTreated = numberIn(data, "TT", me.trickOrTreated);
}
