#include "community/visits/visiting.h"
#include "app/app.h"
#include "app/mathx.h"
#include "app/social.h"
#include "app/train.h"
#include "app/tuning.h"
#include "app/wheelorder.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "stage/clock.h"

namespace {

constexpr int mostTries = 20;  // on one ticket

struct journey {
  visitWish to;
  bool byArrow = false;
  userChangedListener changed;
  int tries = 0;
  bool strayed = false;  // it has come through a house at which it did not stop: the screen behind it is over
};

bool isRandom(int mode) { return mode == kWyndholmVisitModeRandomEgg || mode == kWyndholmVisitModeTrickOrTreat; }

/// Nobody stands there twice: a second entry of the same player would lead back to the first.
std::vector<visitWish> listOf(int mode) {
  std::vector<visitWish> list;
  if (mode == kWyndholmVisitModeTopEgg)
    for (auto& egg : topEggs()) list.push_back({mode, egg.UN, egg.EID});
  else if (mode == kWyndholmVisitModeReferral)
    for (auto& guest : APP->session.user->acceptedInvites) list.push_back({mode, textIn(guest, "username")});
  else
    for (auto& player : mode == kWyndholmVisitModeFriend ? friendList() : topUsers()) list.push_back({mode, player.UN});
  std::set<std::pair<std::string, std::string>> listed;
  std::erase_if(list, [&](auto& e) { return !listed.emplace(e.UN, e.EID).second; });
  return list;
}

int scoreOf(const modelEgg& egg, const modelHouse& house) {
  static const std::set<std::string> purchased{"monster", "space", "snow", "heart", "spring"};
  return (house.housetype == "enchanted" ? B.RANDOM_EGG_SCORE_ENCHANTED : 0) +
         (purchased.contains(egg.eggtype) ? B.RANDOM_EGG_SCORE_PURCHASED : 0) +
         static_cast<int>(egg.visuals.size()) * B.RANDOM_EGG_SCORE_PER_PROP;
}

/// The one that is most worth seeing; among plain ones any of the first house that has some.
std::shared_ptr<modelEgg> finestEgg() {
  std::shared_ptr<modelEgg> finest;
  std::vector<std::shared_ptr<modelEgg>> plain;
  int best = 0;
  for (auto& name : APP->manager->shown().housenames) {
    const auto house = APP->manager->getHouse(name);
    if (plain.empty()) plain = house->getEggs();
    for (auto& egg : house->getEggs())
      if (const int score = scoreOf(*egg, *house); score > best) {
        best = score;
        finest = egg;
      }
  }
  if (finest || plain.empty()) return finest;
  return math::choose(plain);
}

void openEgg(const std::shared_ptr<modelEgg>& egg) {
  APP->showLoad([egg] {
    APP->session.house = APP->manager->getHouse(egg->house_id);
    APP->session.egg = egg;
    APP->session.room.clear();
    APP->gotoView("vGame");
  });
}

void fail(const journey& j, int code) {
  book([&] {
    APP->session.user->refundTicket();
    APP->session.user->refreshTickets(wallTime());
    if (j.byArrow || isRandom(j.to.mode)) ++ownProfile().nextRandomEggId;
  });
  APP->social->openWyndholmResultDialog(code, [lost = j.strayed] {
    if (lost)
      rideTo("vSocial");
    else
      APP->hideLoad();
  });
}

void ask(journey j);

void arrive(journey j, const json& data) {
  auto& visit = *APP->manager->visit;
  auto& me = ownProfile();
  const int mode = visit.visitMode = j.to.mode, RID = numberIn(data, "RID", me.nextRandomEggId);
  if (!j.byArrow) APP->AT("enteredwyndholm", {{"visitMode", mode}});
  if (mode == kWyndholmVisitModeFriend) setFriendsAvatar(j.to.UN, visit.AI);
  if (isRandom(mode)) me.nextRandomEggId = std::max(0, RID) + 1;

  const auto egg = mode == kWyndholmVisitModeRandomEgg ? finestEgg()
                   : mode == kWyndholmVisitModeTopEgg  ? APP->manager->getEgg(visit.EID)
                                                       : nullptr;
  j.strayed = isRandom(mode) && (visit.UN == me.userName || (mode == kWyndholmVisitModeRandomEgg && !egg));
  book([&] { me.travelling = j.strayed; });
  if (j.strayed)
    ask(j);
  else if (egg)
    openEgg(egg);
  else
    openNeighbourhood(j.byArrow || (mode != kWyndholmVisitModeReferral && mode != kWyndholmVisitModeTrickOrTreat));
  if (j.changed) j.changed({RID, visit.UN});
}

void visitUserCallback(journey j, const json& record) {
  const int code = numberIn(record, "resultcode", kResultDataMissing);
  if (code == kResultSuccess) return arrive(j, partIn(record, "resultdata"));
  const auto next = j.byArrow && code == kResultProfileDataError ? nextVisit(j.to) : std::nullopt;
  if (!next) return fail(j, code);
  ++ownProfile().nextRandomEggId;
  j.to = *next;
  ask(j);
}

void ask(journey j) {
  if (++j.tries > mostTries) return fail(j, kResultProfileDataError);
  const auto answered = [j](const json& record) { visitUserCallback(j, record); };
  if (isRandom(j.to.mode))
    APP->social->socialActionGetRandomEgg({{"RID", ownProfile().nextRandomEggId}}, answered);
  else if (j.to.mode == kWyndholmVisitModeTopEgg)
    APP->social->socialActionGetTopEgg({{"UN", j.to.UN}, {"EID", j.to.EID}}, answered);
  else if (j.to.mode == kWyndholmVisitModeTopUser)
    APP->social->socialActionGetTopUser({{"UN", j.to.UN}}, answered);
  else
    APP->social->socialActionVisit({{"UN", j.to.UN}}, answered);
}

void setOut(const journey& j) {
  APP->train->startTicketAnim([j] { ask(j); });
}

}  // namespace

void visitPlayer(const visitWish& wish) { setOut({.to = wish}); }

visitWish currentVisit() {
  const auto& visit = APP->manager->visit;
  return visit ? visitWish{visit->visitMode, visit->UN, visit->EID} : visitWish{};
}

std::optional<visitWish> nextVisit(const visitWish& last) {
  if (isRandom(last.mode)) return visitWish{last.mode};
  auto list = listOf(last.mode);
  const auto here =
      std::find_if(list.begin(), list.end(), [&](auto& e) { return e.UN == last.UN && e.EID == last.EID; });
  if (here != list.end()) std::rotate(list.begin(), here + 1, list.end());
  for (auto& entry : list)
    if (!entry.UN.empty() && entry.UN != ownProfile().userName) return entry;
  return {};
}

void visitNextUser(const userChangedListener& changed) {
  if (const auto next = nextVisit(currentVisit())) setOut({.to = *next, .byArrow = true, .changed = changed});
}

void rideTo(const std::string& view) {
  APP->train->startTrainAnim([view] {
    APP->manager->leaveVisitMode();
    APP->gotoView(view);
  });
}

void openNeighbourhood(bool atStandardHouse) {
  APP->showLoad([=] {
    if (atStandardHouse) APP->session.houseidx = wheelOrder::standard;
    APP->gotoView("vNhood");
  });
}
