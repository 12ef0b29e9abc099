// Invitations by e-mail, as the player's record keeps them: those that wait for an answer, and the guests who came.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

struct pendingInvite {
  std::string email;
  double inviteDate = 0;
};
struct acceptedInvite {
  std::string username;
  int avatar = 0;
  int inviteNum = 0;  // from 1; 0 for a further player with the same address
  std::string email;  // that was invited; older records don't have it
};
/// Both with the oldest first.
std::vector<pendingInvite> pendingInvites();
std::vector<acceptedInvite> acceptedInvites();
int acceptedCount();
/// How many accepted invitations fill the meter.
int lastTierInvites();

/// When the address in a row of the community's answer was invited; 0 when it already belongs to players.
double inviteDateIn(const nlohmann::json& row);
/// The players behind such an address.
std::vector<acceptedInvite> playersBehind(const nlohmann::json& row);

/// Keeps the invitations that went out with the request sent at this time.
void takeInviteReply(const nlohmann::json& rows, double sent);

bool guestListIsDue();
/// Books who has accepted, with the coins for each, and drops what has run out. True when somebody has accepted.
bool takeGuestList(const nlohmann::json& rows);

/// Seconds until an invitation runs out; 0 or less when it has.
long long timeLeftOf(double inviteDate);
/// "3 days"
std::string getTimeRemainingText(long long seconds);

/// An address as it may stand in a popup.
std::string addressInText(const std::string& email);
/// The link that opens the invitation in the player's mail program.
std::string invitationMail(const std::vector<std::string>& to);
