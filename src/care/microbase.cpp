/*
 * Keeps the table from names to makers that `activityEntry` fills and `makeActivityNamed` reads.
 */
#include "care/microbase.h"
#include "app/app.h"
#include "app/tuning.h"
#include "care/vgame.h"
#include "data/modelbase.h"

namespace {
std::map<std::string, activityMaker>& activities() {
  // Built on first use, so entries made during static initialisation find it ready in whatever
  // order they run.
  static std::map<std::string, activityMaker> all{{"mgEating", makeActivity<microBase>}};
  return all;
}
}  // namespace

microBase::microBase(const activityArgs& a)
    : qvSpriteBase(place{.parent = a.room ? a.room->ui : a.host.ui}),
      host(a.host),
      egg(a.host.egg),
      actor(a.host.actor) {}

void microBase::onDestroy() {
  qvSpriteBase::onDestroy();
  // The host may already hold another activity, which must stay.
  if (host.mg.get() == this) host.clearMG();
}

activityEntry::activityEntry(const std::string& name, activityMaker make) { activities()[name] = std::move(make); }

bool activityExists(const std::string& name) { return activities().contains(name); }

std::shared_ptr<microBase> makeActivityNamed(const std::string& name, const activityArgs& a) {
  const auto it = activities().find(name);
  if (it == activities().end()) return {};
  const auto made = it->second(a);
  made->name = name;
  return made;
}

void logActivity(const std::string& event, const json& parameters) {
  auto& last = APP->session.tmpMicroGameActivity;
  const double now = wallTime();
  if (last && now - *last < B.microGameLoggingDelay) return;
  // One time serves all events, and a suppressed report does not move it, so steady activity still
  // gets reported.
  last = now;
  APP->AT(event, parameters);
}
