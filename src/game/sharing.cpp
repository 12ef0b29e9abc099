#include <fmt/format.h>
#include "app/events.h"
#include "app/social.h"
#include "app/wyndholm.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "framework/log.h"
#include "game/workings.h"

/// What the community knows of the player's hearts and visitors. An egg of which the answer says nothing keeps its
/// hearts.
static void takeShareReply(const json& data) {
  auto& user = *APP->session.user;
  auto& me = user.wyndholm;
  const bool testing = APP->env > qvApplicationBase::ENV_BETA;  // hearts given by hand stay
  const auto newer = [&](int stored, int told) { return testing ? std::max(stored, told) : told; };
  user.setShareRequired(false);
  if (data.contains("H")) {
    const int told = numberIn(data, "H", me.hearts), before = std::exchange(me.hearts, newer(me.hearts, told));
    post(evtEggHearted{me.userName, told - before});
    for (int n = 0; n <= 12; ++n) {
      const std::string key = fmt::format("B{}", n);
      const auto egg = APP->manager->home.eggs.find(textOf(data.value(key + "EID", json())));
      if (egg == APP->manager->home.eggs.end()) continue;
      int& hearts = egg->second->hearts;
      hearts = newer(hearts, numberIn(data, key + "H", hearts));
    }
  }
  me.trickOrTreated = numberIn(data, "TT", me.trickOrTreated);
}

void Application::sendSharedData() {
  if (session.visiting || !session.user || session.user->wyndholm.userName.empty() || own->sharing) return;
  own->sharing = true;
  after(10, [this] {
    const auto& me = session.user->wyndholm;
    Log::debug("sending shared data: avatarIcon is {}", me.avatarIcon);
    social->socialAction(kWyndholmRequestShare, {{"UN", me.userName}, {"AI", me.avatarIcon}},
                         [this](const json& record) {
                           own->sharing = false;
                           if (record["resultcode"] == kResultSuccess)
                             takeShareReply(record.value("resultdata", json::object()));
                         });
  });
}
