/*
 * Gives the player eyes, a finger and patience. Objects are found by id on the screen and tapped
 * in their centre, and look() reads the rest from the inspector. The waiting functions let the
 * game run on between two looks and throw when time or tries are used up. settle() is built on
 * them and clears the screen for the next tap.
 */
#include "senses.h"
#include "../player/eyes.h"
#include "framework/localizer.h"
#include "stage/bus.h"
#include "stage/node.h"

using namespace stage;

nlohmann::json look(const std::string& path) {
  try {
    return inspector::get(path);
  } catch (const std::runtime_error&) {
    // Null equals no text or number, so comparisons simply fail, while empty() holds for it:
    // dialogs that cannot be read count as none.
    return {};
  }
}

bool inView(const std::string& name) { return look("view") == name; }
bool asked() { return !look("popup").is_null() || !look("dialogs").empty(); }

std::optional<point> placeOf(const std::string& id) {
  const auto all = lookAround();
  const seen* it = findNamed(all, id);
  return it ? std::optional(it->place.centre()) : std::nullopt;
}

bool tapIfThere(const std::string& id, double thenWait) {
  const auto at = placeOf(id);
  if (!at) return false;
  hand::tap(*at);
  hand::wait(thenWait);
  return true;
}

void tap(const std::string& id, double thenWait) {
  waitFor(
      id, [&] { return tapIfThere(id, thenWait); }, 10000);
}

void backKey() {
  for (const bool down : {true, false}) pressKey({.name = "back", .down = down});
  hand::wait(600);
}

void leaveScreen() {
  if (const auto tab = placeOf("tab_medicine"); tab && tab->x > 400) {  // shuts the drawer
    hand::tap({760, 120});
    hand::wait(600);
  }
  const auto button = placeOf("back");
  if (!button) return backKey();
  hand::tap(*button);
  hand::wait(1000);
}

void write(const std::string& text) {
  post(typedText{text});
  hand::wait(300);
}

/// Also outside the window.
static std::shared_ptr<node> nodeNamed(const std::shared_ptr<node>& n, const std::string& id) {
  if (n->id == id) return n;
  if (const auto g = std::dynamic_pointer_cast<group>(n); g && g->visible)
    for (auto& child : g->children())
      if (auto found = nodeNamed(child, id)) return found;
  return nullptr;
}

void scrollTo(const std::string& id, double top, double bottom) {
  const auto place = [&] {
    const auto it = nodeNamed(root(), id);
    if (!it) throw stuck("the list has no " + id);
    return it->contentBounds().centre();
  };
  until(
      id + " in sight", [&] { return place().y >= top && place().y <= bottom; },
      [&] {
        // Between 150 and 560 the drag starts at y 355. An object below the band is pulled up, to
        // y 185, one above it down by the same 170.
        const point from{place().x, (top + bottom) / 2};
        hand::drag(from, from + point{0, place().y > bottom ? -170. : 170.}, 130, 300);
        hand::wait(500);
      });
}

/// A haunting is announced at its hour, whatever the player is doing.
static void readNews() {
  if (look("popup") != L("HAUNT_EVENT_STARTED_DIALOG_TITLE")) return;
  hand::wait(500);
  tapIfThere("ok");
}

bool within(double ms, const std::function<bool()>& done) {
  // The condition is asked before the time, so even 0 ms gives it one chance. Only the waits here
  // are counted, not those inside done().
  for (; !done(); ms -= 100) {
    if (quitting()) throw stuck("the game has quit");
    if (ms <= 0) return false;
    hand::wait(100);
  }
  return true;
}

void waitFor(const std::string& what, const std::function<bool()>& done, double ms) {
  if (!within(ms, done)) throw stuck("waited in vain for " + what);
}

void until(const std::string& what, const std::function<bool()>& done, const std::function<void()>& step, int tries) {
  while (!done()) {
    // With 20 tries there are 20 steps, and done() is asked once more after the last of them.
    if (tries-- == 0 || quitting()) throw stuck("tried in vain for " + what);
    readNews();
    step();
  }
}

static void reply(answer a) {
  hand::wait(500);
  // The popup may have closed by itself in the meantime, and a tap would then hit the game.
  if (!asked()) return;
  if ((a == answer::yes || look("popup") == L("notifOptMsgTitle")) && tapIfThere("ok")) return;
  for (const char* button : {"cancel", "ok", "next"})
    if (tapIfThere(button)) return;
  hand::tap({480, 130});
}

void settle(answer a) {
  until(
      "a free screen",
      [] {
        // A popup ends this wait too, as it may open during the loading and needs its answer
        // first.
        waitFor(
            "the end of the loading", [] { return look("loading") != true || asked(); }, 40000);
        return !asked();
      },
      [a] { reply(a); }, 30);
}
