// Which screens are sisters, where the back key leads, and what every change of screens sets off.
#include "app/audio.h"
#include "app/events.h"
#include "app/leakdetection.h"
#include "framework/localizer.h"
#include "game/workings.h"
#include "stage/stage.h"
#include "ui/addondialog.h"
#include "ui/backkey.h"
#include "ui/popups.h"

viewHistory::kinship kinshipOfViews() {
  return {.sisters = {{"vTitle"},
                      {"vNhood"},
                      {"vHouse", "vBackyard", "vSocial"},
                      {"vSettings"},
                      {"vCredits", "vEula"},
                      {"vGame", "vAdoption", "vDeadEgg", "vResurrect"},
                      {"vHatchEgg"},
                      {"vEncyclopedia"},
                      {"vCreatureDetails", "vCreatureHatchedDetails"},
                      {"vFriendsList", "vTopUsersList"},
                      {"vFindFriend", "vEditFriends"},
                      {"vFindResults", "vAvatarList"},
                      {"vReferralMeter"},
                      {"vGuestList"},
                      {"vSendInvite"}},
          // An egg hatches, is buried, or belongs to a visit that ends.
          .passing = {"vGame", "vAdoption", "vDeadEgg", "vResurrect", "vHatchEgg"}};
}

static int findTier(const std::string& view) { return view == "vTitle" ? 0 : view == "vNhood" ? 1 : 2; }

/// Going back ends the game from the lowest tier, from the next one after a question.
static bool leavesGame(const std::string& view) {
  const int tier = findTier(view);
  if (tier == 0)
    quit();
  else if (tier == 1)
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
  return view == "PREV" && leavesGame(history.newest()) ? "" : view;
}

void Application::onLeaving(bool back) {
  post(evtViewClosed{currentView});
  if (!currentView) return;
  fingers::interrupt();
  dialogs->dropAll();
  withdrawQuestions();
  audio->cleanup();
  audio->play(back ? "swoosh3" : "swoosh2");
}

void Application::onOpened() {
  after(1, [this] { post(evtViewOpened{currentView}); });
  if (env > ENV_BETA) after(1000, [this] { printMemStats(currentView->name); });
}

/// No view comes that would uncover the screen.
void Application::onNoWay() {
  if (loading()) hideLoad();
}
