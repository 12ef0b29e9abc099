#include "diary.h"
#include <fmt/ranges.h>
#include <malloc.h>
#include <fstream>
#include "app/app.h"
#include "badges/addonachievementtracker.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "errands.h"
#include "stage/node.h"
#include "stage/notices.h"

namespace {

/// Each timer, move, listener and guarded callback holds the span of the object that started it.
struct census {
  long nodes = 0, ties = 0;
  void owner(const stage::life& l) { ties += l.lasting().use_count() - 1; }
  void walk(const stage::node& n) {
    ++nodes;
    owner(n);
    if (const auto* g = dynamic_cast<const stage::group*>(&n))
      for (auto& child : g->children()) walk(*child);
  }
};

census takeCensus() {
  census c;
  c.walk(*stage::root());
  c.owner(*APP);
  c.owner(*APP->manager);
  c.owner(*APP->achievements);
  c.owner(*APP->currentView);
  for (auto& [id, egg] : APP->manager->home.eggs) c.owner(*egg);
  return c;
}

json measure(const std::filesystem::path& saves) {
  long files = 0, bytes = 0;
  for (auto& entry : std::filesystem::recursive_directory_iterator(saves))
    if (entry.is_regular_file()) {
      ++files;
      bytes += static_cast<long>(entry.file_size());
    }
  const census c = takeCensus();
  const auto heap = mallinfo2();
  return {{"files", files},   {"kB", bytes / 1000}, {"MB", static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6},
          {"nodes", c.nodes}, {"ties", c.ties},     {"notices", stage::notices::scheduled().size()}};
}

int tasksDone(const std::string& badge) { return APP->achievements->getActiveTaskIdForBadge(badge) - 1; }

}  // namespace

diary::diary(std::filesystem::path f) : file(std::move(f)) {
  pages = {{"known", json::object()}, {"today", json::array()}, {"days", json::array()}, {"seconds", 0}};
  if (std::ifstream in(file); in) in >> pages;
}

void diary::keep() const { std::ofstream(file) << pages; }

void diary::note(const std::string& what) { pages["today"].push_back(what); }
bool diary::knows(const std::string& what) const { return pages["known"].contains(what); }
void diary::played(double seconds) { pages["seconds"] = pages["seconds"].get<double>() + seconds; }

void diary::first(const std::string& what) {
  if (knows(what)) return;
  pages["known"][what] = true;
  note(what);
}

void diary::noteNews() {
  for (auto& [kind, count] : APP->session.user->encyc.hatchedeggs) first("+" + kind);
  for (auto& [badge, tasks] : AchievementData::badges())
    for (int n = 1; n <= tasksDone(badge); ++n) first(fmt::format("*{}{}", badge, n));
}

void diary::printHead() {
  fmt::print(
      "day date   min    home  castle haunted  purse eggs health creatures kinds tasks hearts files   kB    MB nodes  "
      "ties notices  new (+ creature, * badge task)\n");
}

void diary::closeDay(const visit& last, const std::filesystem::path& saves) {
  noteNews();
  const modelUser& user = *APP->session.user;
  const auto& eggs = APP->manager->home.eggs;
  int tasks = 0;
  double health = 0;
  for (auto& [badge, all] : AchievementData::badges()) tasks += tasksDone(badge);
  for (auto& [id, egg] : eggs) health += 100 * egg->hp / egg->bodydata().maxhp / static_cast<double>(eggs.size());
  json day = measure(saves);
  day["day"] = last.day;
  day["firsts"] = pages["known"].size();
  day["new"] = std::exchange(pages["today"], json::array());
  const auto n = [&](const char* what) { return day[what].get<long>(); };
  fmt::print(
      "{:3} {} {:3.0f} {:7} {:7} {:7} {:6} {:4} {:5.0f}% {:9} {:5} {:5} {:6} {:5} {:4} {:5.1f} {:5} {:5} {:7}  {}\n",
      last.day, stage::clock::format("%b %d", static_cast<std::int64_t>(last.time)),
      std::exchange(pages["seconds"], 0).get<double>() / 60, houseAt(cottage)->coins, houseAt(castle)->coins,
      houseAt(haunted)->coins, user.coins, eggs.size(), health, user.encyc.releasedeggs.size(),
      user.encyc.hatchedeggs.size(), tasks, user.wyndholm.hearts, n("files"), n("kB"), day["MB"].get<double>(),
      n("nodes"), n("ties"), n("notices"), fmt::join(day["new"].get<std::vector<std::string>>(), ", "));
  std::fflush(stdout);
  judge(day);
  pages["days"].push_back(day);
}

/// Saves may grow with the eggs that were adopted. The rest is measured against the first two weeks.
void diary::judge(const json& day) const {
  const auto limit = [&](const char* what, double most) {
    if (day[what] > most) throw stuck(fmt::format("{} has grown to {}, beyond {:.0f}", what, day[what].dump(), most));
  };
  const int adopted = APP->session.user->totaleggs;
  limit("files", 30 + 3 * adopted);
  limit("kB", 100 + 12 * adopted);
  limit("notices", 64);
  if (day["day"] <= 14) return;
  for (const char* what : {"MB", "nodes", "ties"}) {
    double early = 0;
    for (auto& d : pages["days"])
      if (d["day"] <= 14) early = std::max(early, d[what].get<double>());
    limit(what, 1.5 * early);
  }
}

void diary::printSummary() const {
  int dull = 0, dullest = 0, types = 0, firsts = 0;
  std::string course;
  for (auto& day : pages["days"]) {
    dull = std::exchange(firsts, day["firsts"].get<int>()) == day["firsts"] ? dull + 1 : 0;
    dullest = std::max(dullest, dull);
    for (auto& what : day["new"])
      if (what.get<std::string>().starts_with("egg ")) {
        ++types;
        course += " " + day["day"].dump();
      }
  }
  fmt::print("{} types of egg, on days{}. At most {} played days in a row brought nothing new.\n", types, course,
             dullest);
}
