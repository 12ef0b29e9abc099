/*
 * Collects what goes wrong in a game and keeps the first of it as one text. Complaints come in two
 * ways: listeners set up by noteComplaints catch reports, events and log lines as they happen, and
 * disorder goes through the player, houses, eggs and yards when it is called. Both end in must.
 */
#include "order.h"
#include <fmt/format.h>
#include <set>
#include "app/app.h"
#include "app/events.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/log.h"
#include "leftovers.h"
#include "stage/report.h"

namespace {

std::string complaint;

void must(bool holds, const std::string& otherwise) {
  // Later complaints are dropped, as they often follow from the first. Nothing clears the text, so
  // it stays for the rest of the process.
  if (!holds && complaint.empty()) complaint = otherwise;
}

/// Those of `set yards`, c1 to c96, never were eggs.
bool aboutMadeUpCreature(const std::string& message) {
  constexpr std::string_view begin = "Unable to load egg! c";
  // The prefix already holds the c, so two more characters reach c96, while c123 has three and
  // stays an error.
  return message.starts_with(begin) && message.size() <= begin.size() + 2;
}

void checkEggs(const modelHouse& house, const playerWorld& world) {
  std::set<int> taken;
  for (auto& id : house.eggs) {
    const auto found = world.eggs.find(id);
    // Leaves here because the checks below need the egg itself; they go on after a complaint.
    if (found == world.eggs.end()) return must(false, "a house lists an egg that is not there");
    const modelEgg& egg = *found->second;
    must(taken.insert(egg.slot).second, "two eggs lie in one basket");
    must(std::ranges::count(house.baskets, egg.slot) == 1, "an egg lies in a basket that the house has not");
    must(egg.house_id == house._id, "an egg lies in another house than its own");
  }
}

void checkYards(const modelHouse& house, std::set<std::string>& creatures) {
  for (auto& yard : house.backyard) {
    std::set<int> taken;
    for (auto& c : yard.critters) {
      must(c->slot >= 1 && c->slot <= modelHouse::critMax, "a creature stands beside its yard");
      must(taken.insert(c->slot).second, "two creatures stand in one place");
      // The places in `taken` count for one yard, but `creatures` comes from disorder and spans
      // all houses, so a creature in two houses is found, too.
      must(creatures.insert(c->egg_id).second, "a creature is there twice");
      must(std::ranges::count(house.eggs, c->egg_id) == 0, "a creature is still an egg");
    }
  }
}

void checkStock(const modelHouse& house) {
  must(house.coins >= 0, "a house has debts");
  std::set<std::string> stacks;
  for (auto& item : house.inv) {
    must(item->count > 0 && item->uses >= 0, fmt::format("{} x {} ({} uses)", item->count, item->id, item->uses));
    must(stacks.insert(item->id).second, "two stacks of " + item->id);
  }
}

void checkPlayer(const modelUser& user) {
  must(user.coins >= 0, "the player has debts");
  must(user.lifePotions >= 0 && user.instahatches >= 0 && user.perfectEggMeds >= 0, "fewer potions than none");
  must(user.wyndholm.tickets >= 0, "fewer tickets than none");
}

}  // namespace

void noteComplaints(bool errorsMeant) {
  // Static, so that the listeners live on after this call.
  static const auto always = std::make_shared<stage::life>();
  stage::onReport([](const std::string& what) { must(false, what); });
  always->hear<lvLogEvent>([](const lvLogEvent& e) { must(!e.message.starts_with("L10G: cannot find"), e.message); });
  if (errorsMeant) return;
  always->hear<tkError>([](const tkError& e) { must(false, "the game says: " + e.text); });
  always->hear<lvLogEvent>([](const lvLogEvent& e) {
    must(e.level > logLevel::error || aboutMadeUpCreature(e.message), "the log says: " + e.message);
  });
  static const auto leftovers = std::make_shared<leftoverWatch>(must);
}

std::string firstComplaint() { return complaint; }

std::string disorder() {
  must(!APP->CorruptedFileDetected && !APP->RollbackFileDetected, "a save could not be read");
  if (!APP->manager->currentuser) return complaint;
  checkPlayer(*APP->manager->currentuser);
  std::set<std::string> creatures;
  for (auto& [id, house] : APP->manager->home.houses) {
    checkStock(*house);
    checkEggs(*house, APP->manager->home);
    checkYards(*house, creatures);
  }
  // This may be an older complaint from a listener, not only one found by the checks above.
  return complaint;
}
