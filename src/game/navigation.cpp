// Which screens are sisters, where the back key leads, and what every change of screens sets off.
#include "app/audio.h"
#include "app/events.h"
#include "framework/localizer.h"
#include "game/workings.h"
#include "stage/stage.h"
#include "ui/backkey.h"
#include "ui/popups.h"

static const viewHistory::sisterViews placeViews{"vHouse", "vBackyard", "vSocial"},
    eggViews{"vGame", "vAdoption", "vDeadEgg", "vResurrect"};

std::vector<viewHistory::sisterViews> sisterViews() {
  return {{"vTitle"},
          {"vNhood"},
          placeViews,
          {"vSettings"},
          {"vCredits", "vEula"},
          eggViews,
          {"vHatchEgg"},
          {"vEncyclopedia"},
          {"vCreatureDetails", "vCreatureHatchedDetails"},
          {"vFriendsList", "vTopUsersList"},
          {"vFindFriend", "vEditFriends"},
          {"vFindResults", "vAvatarList"},
          {"vReferralMeter"},
          {"vGuestList"},
          {"vSendInvite"}};
}

/// Going back from the title ends the game, from the neighbourhood after a question.
static bool leavesGame(const std::string& view) {
  if (view == "vTitle")
    quit();
  else if (view == "vNhood")
    openPopup(popups::OkCancel,
              {.title = L("quitConfirmationTitle"), .body = L("quitConfirmationBody"), .ok = [] { quit(); }});
  else
    return false;
  return true;
}

/// Where the back key leads: "" when something in front has taken it.
static std::string answerBack(const Application& app) {
  if (answerBackKey() || app.loading()) return {};
  return app.currentView ? app.currentView->handleABK().value_or("PREV") : "PREV";
}

std::string Application::destination(const std::string& wish) {
  const std::string view = wish == "BACK" ? answerBack(*this) : wish;
  // No way leads back from a place to an egg, which may be gone by then: a visit can lead to one past its house.
  if (std::ranges::count(placeViews, view) && std::ranges::count(eggViews, history.newest())) history.goBack();
  return view == "PREV" && leavesGame(history.newest()) ? "" : view;
}

void Application::onLeaving(bool back) {
  post(evtViewClosed{currentView});
  if (!currentView) return;
  audio->cleanup();
  audio->play(back ? "swoosh3" : "swoosh2");
}

void Application::onOpened() {
  after(1, [this] { post(evtViewOpened{currentView}); });
}

/// No view comes that would uncover the screen.
void Application::onNoWay() {
  if (loading()) hideLoad();
}
