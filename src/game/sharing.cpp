#include <fmt/format.h>
#include "app/events.h"
#include "app/social.h"
#include "app/wyndholm.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "framework/log.h"
#include "game/workings.h"

/// What the community knows of the player's hearts and visitors. An egg of which the answer says nothing keeps its hearts.
static void takeShareReply(const json& data) {
  auto& user = *APP->session.user;
  auto& me = user.wyndholm;
  const bool testing = APP->env > qvApplicationBase::ENV_BETA;  // hearts given by hand stay
  const auto newer = [&](int stored, int told) { return testing ? std::max(stored, told) : told; };
  user.setShareRequired(false);
  if (data.contains("H")) {
    const int told = data["H"], before = std::exchange(me.hearts, newer(me.hearts, told));
    post(evtEggHearted{me.userName, told - before});
    for (int n = 0; n <= 12; ++n) {
      const std::string key = fmt::format("B{}", n);
      if (!data.contains(key + "EID") || !data.contains(key + "H")) continue;
      const auto egg = APP->manager->home.eggs.find(data[key + "EID"]);
      if (egg != APP->manager->home.eggs.end()) egg->second->hearts = newer(egg->second->hearts, data[key + "H"]);
    }
  }
  me.trickOrTreated = data.value("TT", me.trickOrTreated);
}

void Application::sendSharedData() {
  if (session.visiting || !session.user || session.user->wyndholm.userName.empty() || own->sharing) return;
  own->sharing = true;
  after(10, [this] {
    const auto& me = session.user->wyndholm;
    Log::debug("sending shared data: avatarIcon is {}", me.avatarIcon);
    social->socialAction(kWyndholmRequestShare, {{"UN", me.userName}, {"AI", me.avatarIcon}}, [this](const json& record) {
      own->sharing = false;
      if (record["resultcode"] == kResultSuccess) takeShareReply(record.value("resultdata", json::object()));
    });
  });
}
