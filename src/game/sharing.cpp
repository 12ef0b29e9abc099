#include "app/social.h"
#include "app/wyndholm.h"
#include "community/profile.h"
#include "data/modeluser.h"
#include "framework/log.h"
#include "game/workings.h"

void Application::sendSharedData() {
  if (session.visiting || !session.user || session.user->wyndholm.userName.empty() || own->sharing) return;
  own->sharing = true;
  after(10, [this] {
    const auto& me = session.user->wyndholm;
    Log::debug("sending shared data: avatarIcon is {}", me.avatarIcon);
    social->socialActionShare({{"UN", me.userName}, {"AI", me.avatarIcon}}, [this](const json& record) {
      own->sharing = false;
      if (record["resultcode"] == kResultSuccess) sendSharedDataCallback(partIn(record, "resultdata"));
    });
  });
}
