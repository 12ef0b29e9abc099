#include "community/invitations/referrals.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/profanityfilter.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/events/community.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "stage/clock.h"

namespace {

// Nobody has as many players behind an address, or invitations that wait. An answer from outside may hold any number.
constexpr std::size_t mostNames = 100, mostWaiting = 1000;

modelUser& user() { return *APP->session.user; }

double timeIn(const json& row, const std::string& key) {
  return row.contains(key) && row[key].is_number() ? std::clamp(row[key].get<double>(), -1., 1e11) : -1;
}

void keep(const std::vector<pendingInvite>& all) {
  user().pendingInvites = json::array();
  for (auto& one : all) user().pendingInvites.push_back({{"email", one.email}, {"inviteDate", one.inviteDate}});
}

/// Nobody counts twice, however often they are invited. Two players may have the same name, but not the same address.
void welcome(const std::string& email, const std::vector<acceptedInvite>& players) {
  if (!user().acceptedInvites.is_array()) user().acceptedInvites = json::array();
  const auto before = acceptedInvites();
  const auto isGuest = [&](const acceptedInvite& p) {
    return std::ranges::any_of(before, [&](const acceptedInvite& guest) {
      return guest.email.empty() ? guest.username == p.username : lowered(guest.email) == lowered(email);
    });
  };
  int number = acceptedCount() + 1;
  for (auto& p : players) {
    if (isGuest(p)) continue;
    user().acceptedInvites.push_back(
        {{"username", p.username}, {"avatar", p.avatar}, {"inviteNum", number}, {"email", email}});
    if (std::exchange(number, 0) > 0) user().adjustCoins(B.REFERRAL_INVITEE_REWARD, true);
    if (roomForFriends() > 0 && !isFriend(p.username)) addFriend({.UN = p.username, .AI = p.avatar});
  }
}

std::string percentEncoded(const std::string& text) {
  std::string out;
  for (const char c : text) {
    const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                       std::string_view("-._~@").find(c) != std::string_view::npos;
    out += plain ? std::string{c} : c == '\n' ? "%0D%0A" : fmt::format("%{:02X}", static_cast<unsigned char>(c));
  }
  return out;
}

}  // namespace

/// None was sent later than now: the clock may have been set back.
std::vector<pendingInvite> pendingInvites() {
  std::vector<pendingInvite> all;
  for (auto& row : user().pendingInvites)
    if (auto email = textIn(row, "email"); !email.empty() && all.size() < mostWaiting)
      all.push_back({email, std::min(timeIn(row, "inviteDate"), wallTime())});
  return all;
}

std::vector<acceptedInvite> acceptedInvites() {
  std::vector<acceptedInvite> all;
  for (auto& row : user().acceptedInvites)
    all.push_back(
        {textIn(row, "username"), numberIn(row, "avatar", 0), numberIn(row, "inviteNum", 0), textIn(row, "email")});
  return all;
}

int acceptedCount() { return user().countAcceptedInvites(); }
int lastTierInvites() { return B.REWARD_TIERS.back().invites; }

double inviteDateIn(const json& row) { return timeIn(row, "D"); }

std::vector<acceptedInvite> playersBehind(const json& row) {
  const json &names = partIn(row, "UN"), &avatars = partIn(row, "AI");
  std::vector<acceptedInvite> players;
  for (std::size_t i = 0; names.is_array() && i < std::min(names.size(), mostNames); ++i) {
    const auto p = playerIn({{"UN", names[i]}, {"AI", avatars.is_array() && i < avatars.size() ? avatars[i] : json()}});
    if (!p.UN.empty()) players.push_back({p.UN, p.AI});
  }
  return players;
}

void takeInviteReply(const json& rows, double sent) {
  auto all = pendingInvites();
  for (auto& row : rows) {
    const std::string email = textIn(row, "E");
    if (email.empty() || inviteDateIn(row) != sent || textIn(row, "UN") != ownProfile().userName) continue;
    if (all.size() >= mostWaiting) break;
    std::erase_if(all, [&](const pendingInvite& earlier) { return lowered(earlier.email) == lowered(email); });
    all.push_back({email, sent});
  }
  book([&] { keep(all); });
}

bool guestListIsDue() {
  const double since = wallTime() - user().lastGuestListUpdateTime;
  return (since < 0 || since >= B.GUEST_LIST_UPDATE_SECONDS) && !pendingInvites().empty();
}

bool takeGuestList(const json& rows) {
  const int before = acceptedCount();
  const auto asked = pendingInvites();
  book([&] {
    std::vector<pendingInvite> waiting;
    for (auto one = asked.rbegin(); one != asked.rend(); ++one) {
      const auto row = std::find_if(rows.begin(), rows.end(), [&](auto& r) { return textIn(r, "E") == one->email; });
      if (timeLeftOf(one->inviteDate) < 0 || row == rows.end()) continue;
      if (inviteDateIn(*row) == 0)
        welcome(one->email, playersBehind(*row));
      else
        waiting.insert(waiting.begin(), *one);
    }
    keep(waiting);
    post(evtAchReferral{});
    user().lastGuestListUpdateTime = wallTime();
  });
  return acceptedCount() > before;
}

long long timeLeftOf(double inviteDate) {
  return static_cast<long long>(inviteDate) + B.INVITATION_EXPIRY_SECONDS - clock::wall();
}

std::string getTimeRemainingText(long long seconds) {
  static const std::pair<int, std::string> units[] = {{86400, "DAY"}, {3600, "HOUR"}, {60, "MINUTE"}, {1, "SECOND"}};
  for (auto& [length, unit] : units)
    if (const long long n = seconds / length; n >= 1)
      return fill(L("INVITE_OVERLAY_" + unit + (n > 1 ? "S" : "") + "_REMAINING"), {N(n)});
  return L("INVITE_OVERLAY_EXPIRED");
}

std::string addressInText(const std::string& email) {
  return escapeMarkup(truncated(email, face::AndesExtraBold, 35, 640));
}

std::string invitationMail(const std::vector<std::string>& to) {
  std::string link = "mailto:";
  for (auto& address : to) link += (&address == &to.front() ? "" : ",") + percentEncoded(address);
  return link + "?subject=" + percentEncoded(L("SEND_INVITE_EMAIL_SUBJECT")) +
         "&body=" + percentEncoded(fill(L("SEND_INVITE_EMAIL_BODY"), {N(B.REFERRAL_INVITED_REWARD)}));
}
