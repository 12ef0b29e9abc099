/*
 * Runs a small cycle every frame: check whether the creature is at peace, gather its wishes, and
 * show, change or remove the cloud. One deadline serves both for the pause before a cloud and for
 * the time that a cloud stays. A tap leads straight to the drawer or the doors, or first to
 * another room; in that case the wish is kept until the room reports that it is open. Most of the
 * work leans on the host's nav and inventory, which may be missing, so they are checked first.
 */
#include "care/display/needthought.h"
#include "app/app.h"
#include "care/comfort.h"
#include "care/meters/meterhatch.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/events/care.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "items/inventory.h"
#include "stage/image.h"
#include "ui/button.h"

namespace {

constexpr double pauseTime = 1500, showTime = 5000, uncoverTime = 600;
constexpr point cloudAt{690, 190}, cloudMiddle{15, -15};
constexpr const char* hatching = "hatch";

struct remedy {
  std::string room;  // none: this one
  std::string tab;   // of the drawer; none: the player's hand is needed
};

// Whatever isn't a plain lack ends at the last line: "health.png" and the pictures for too much of
// something call for medicine, in any room.
remedy remedyFor(const std::string& wish) {
  if (wish == "food.png") return {"nursery", "food"};
  if (wish == "clean.png") return {"bathroom", "hygene"};
  if (wish == "mood.png") return {"nursery", ""};
  if (wish == "energy.png") return {"bedroom", ""};
  return {"", "medicine"};
}

}  // namespace

needThought::needThought(const Args& a) : group({a.at}), host(a.host) {
  next.in(pauseTime);
  eachFrame([this] { think(); });
  hear<evtRoomOpened>([this] {
    // Rooms that were opened without a tap on the cloud leave this empty and bring no help.
    if (travelled.empty()) return;
    // Taking the wish out clears it, so the next room to open doesn't offer the same help again.
    after(uncoverTime, [this, wish = std::exchange(travelled, {})] { offerHelp(wish); });
  });
}

// The sleeping game doesn't count as a disturbance, nor does a busy actor that is merely passing
// the time.
bool needThought::atPeace() const {
  if (!host.nav || !host.inv || APP->session.intutorial || APP->loading() || host.curroom == "wardrobe") return false;
  if (host.egg->status != eggstate::idle || host.inv->isopen || menuShows(host)) return false;
  return (!host.mg || host.mg->name == "mgSleep") && (!host.actor->busy || host.actor->idleBehavior);
}

// Readiness to hatch hides all complaints. Uses nav unchecked, so atPeace must have said yes.
std::vector<std::string> needThought::wishes() const {
  if (host.nav->hmeter->ready()) return {hatching};
  std::vector<std::string> all;
  for (auto& c : complaintsOf(*host.egg)) all.push_back(c.icon);
  return all;
}

void needThought::think() {
  // While the cloud is being pressed it stays as it is, so that it can't vanish under the finger.
  if (cloud && cloud->getState() != control::states::idle) return;
  const auto all = atPeace() ? wishes() : std::vector<std::string>{};
  const auto now = std::ranges::find(all, shown);
  // Without a cloud this still restarts the pause each frame, so the creature must be at peace for
  // the full 1.5 seconds before a thought appears.
  if (all.empty() || (cloud && now == all.end())) return drop();
  // A single wish keeps its cloud, and the deadline is not asked, since asking uses it up. A
  // second wish can then follow at once if the time has passed.
  if ((cloud && all.size() == 1) || !next.due()) return;
  // Goes on after the last one shown and wraps around: of food, mood and health, mood leads to
  // health and health to food. A wish that is gone starts over at the front.
  show(now == all.end() || now + 1 == all.end() ? all.front() : *(now + 1));
}

void needThought::show(const std::string& wish) {
  drop();
  shown = wish;
  cloud = add<button>({.defaultFile = "art/microgames/needcloud.png",
                       .onRelease = [this, wish] { lead(wish); },
                       .at = {.x = cloudAt.x, .y = cloudAt.y, .id = "thought"}});
  const bool ready = wish == hatching;
  cloud->face->add<image>({.file = ready ? "art/menus/hatchingicon.png" : "art/minigames/statuscheck/" + wish,
                           .at = {.x = cloudMiddle.x, .y = cloudMiddle.y, .scale = ready ? .7 : 1.1}});
  cloud->move(*cloud, {.alpha = 0, .scale = .4, .time = 300, .ease = ease::outQuad, .from = true});
  cloud->move(*cloud, {.y = cloudAt.y - 8, .time = 2400, .ease = ease::thereAndBack, .repeats = 0});
  // Must come after drop, which has set the shorter pause.
  next.in(showTime);
}

void needThought::drop() {
  next.in(pauseTime);
  // The member is emptied at once, so a new cloud can come while the old one fades without touch
  // or id.
  const auto old = std::exchange(cloud, nullptr);
  if (!old) return;
  old->touchable = false;
  old->id.clear();
  old->move(*old, {.alpha = 0, .time = 200, .onComplete = [it = old.get()] { it->destroy(); }});
}

void needThought::lead(const std::string& wish) {
  // The state may have changed since the cloud was drawn, so peace is checked again.
  if (!atPeace()) return;
  if (wish == hatching) return host.nav->show();
  const std::string room = remedyFor(wish).room;
  if (room.empty() || room == host.curroom) return offerHelp(wish);
  // Set before the room is asked for, so that the wish is there when the room opens.
  travelled = wish;
  host.onNavClick(room);
}

void needThought::offerHelp(const std::string& wish) {
  if (!host.inv) return;
  const std::string tab = remedyFor(wish).tab;
  if (tab.empty()) return showToAndFro(host);
  const auto& tabs = host.inv->tabs;
  const auto it = std::ranges::find(tabs, tab, &inventory::tab::tid);
  // The drawer counts its tabs from 1, so the first one found is 1. If this room's drawer lacks
  // the tab, nothing happens.
  if (it != tabs.end()) host.inv->selectIdx(static_cast<int>(it - tabs.begin()) + 1);
}
