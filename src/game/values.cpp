#include "game/values.h"
#include <fmt/format.h>
#include "app/analytics.h"
#include "app/app.h"
#include "app/social.h"
#include "app/tuning.h"
#include "framework/inspector.h"
#include "stage/clock.h"
#include "stage/device.h"
#include "stage/notices.h"
#include "stage/sound.h"

namespace {

using inspector::path;

json history() {
  json views = json::array();
  if (APP)
    for (auto& e : APP->history.entries()) views.push_back(e.view);
  return views;
}

std::vector<std::string> sounds() {
  std::vector<std::string> out;
  for (auto& s : sound::takePlayed()) {
    const std::string name = std::filesystem::path(s.file).stem();
    out.push_back(
        fmt::format("{} on {}{}{}", name, s.channel, s.loops ? " looping" : "", s.volume > 0 ? "" : " silent"));
  }
  return out;
}

std::vector<std::string> notifications() {
  std::vector<std::string> out;
  for (auto& n : notices::takeNoted())
    out.push_back(fmt::format("{} {}{}{}", clock::format("%F %H:%M", n.due), n.alert,
                              n.custom.empty() ? "" : fmt::format(" {}", n.custom.dump()), n.shown ? " (shown)" : ""));
  return out;
}

/// Of the device, and of the community.
std::vector<std::string> requests() {
  auto out = device::takeAsked();
  if (APP && APP->social)
    for (auto& line : APP->social->takeNoted()) out.push_back(line);
  return out;
}

}  // namespace

void offerValues() {
  inspector::offer("view", [] { return APP && APP->currentView ? json(APP->currentView->name) : json(); });
  inspector::offer("history", history);
  inspector::offer(
      "goto", [] { return json(APP->history.newest()); }, [](const path&, const json& v) { APP->gotoView(v); });
  inspector::offer("loading", [] { return json(APP && APP->loading()); });
  inspector::offer("B", tuningTree, [](const path& p, const json& v) {
    if (p.size() != 1 || !setTuning(p[0], v)) throw std::runtime_error("there is no such value in B");
  });
  // `set community.toplists {}` asks the community; what comes back stands among the `requests`.
  inspector::offer(
      "community", [] { return json(APP && APP->social->socialActionIsPending() ? "waiting" : "idle"); },
      [](const path& p, const json& v) {
        if (p.size() != 1) throw std::runtime_error("name one request");
        APP->social->socialAction(p[0], v, [](const json&) {});
      });
  inspector::offer("links", [] {  // opened since the last look
    return json(std::ranges::count_if(device::takeAsked(), [](auto& a) { return a.starts_with("open "); }));
  });
  inspector::offerLog("sounds", sounds);
  inspector::offerLog("analytics", analytics::takeLogged);
  inspector::offerLog("notifications", notifications);
  inspector::offerLog("requests", requests);
}
