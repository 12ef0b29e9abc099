#include <fmt/format.h>
#include "app/audio.h"
#include "app/events.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "game/workings.h"
#include "stage/stage.h"
#include "ui/backkey.h"
#include "ui/popups.h"

namespace {

/// Sister views stand at most once in the history. Going back from tier 0 ends the game, from tier 1 after a question.
struct viewTier {
  int tier;
  std::vector<std::string> views;
  bool has(const std::string& view) const { return std::find(views.begin(), views.end(), view) != views.end(); }
};
const std::vector<viewTier> viewTiers{
    {0, {"vTitle"}},
    {1, {"vNhood"}},
    {2, {"vHouse", "vBackyard", "vSocial"}},
    {2, {"vSettings"}},
    {2, {"vCredits", "vEula"}},
    {2, {"vGame", "vAdoption", "vDeadEgg", "vResurrect"}},
    {2, {"vHatchEgg"}},
    {2, {"vEncyclopedia"}},
    {2, {"vCreatureDetails", "vCreatureHatchedDetails"}},
    {2, {"vFriendsList", "vTopUsersList"}},
    {2, {"vFindFriend", "vEditFriends"}},
    {2, {"vFindResults", "vAvatarList"}},
    {2, {"vReferralMeter"}},
    {2, {"vGuestList"}},
    {2, {"vSendInvite"}},
};

const viewTier* findTier(const std::string& view) {
  const auto it = std::find_if(viewTiers.begin(), viewTiers.end(), [&](auto& t) { return t.has(view); });
  return it == viewTiers.end() ? nullptr : &*it;
}

/// True when there is nothing to go back to: the player leaves the game, or is asked.
bool leavesGame(const std::string& view) {
  const auto* t = findTier(view);
  if (!t || t->tier > 1) return false;
  if (t->tier == 0)
    quit();
  else
    openPopup(popups::OkCancel,
              {.title = L("quitConfirmationTitle"), .body = L("quitConfirmationBody"), .ok = [] { quit(); }});
  return true;
}

/// Returning to a group of sister views cuts the history back to it; moving among them replaces one by the other.
void tidy(std::vector<historyEntry>& history) {
  const std::string view = history.back().view;
  const auto* sisters = findTier(view);
  if (!sisters) return Log::debug("No tier information found for {}", view);
  const auto first = std::find_if(history.begin(), history.end(), [&](auto& e) { return sisters->has(e.view); });
  if (first->view != view) *first = historyEntry(history.back());
  history.erase(first + 1, history.end());
}

}  // namespace

/// Where the back key leads: "" when something in front has taken it.
static std::string answerBack(const Application& app) {
  if (answerBackKey() || app.loading()) return {};
  return app.currentView ? app.currentView->handleABK().value_or("PREV") : "PREV";
}

void Application::navigate(const std::string& wanted, const viewArgs& args, const transitionMaker& transition,
                           bool noHistory) {
  const std::string view = wanted == "BACK" ? answerBack(*this) : wanted;
  if (view.empty()) return;
  const bool back = view == "PREV";
  if (back && !history.empty() && leavesGame(history.back().view)) return;
  if (!back && view != "NEXT" && !viewExists(view)) {
    qvApplicationBase::navigate(view, args, transition, noHistory);  // says so
    if (loading()) hideLoad();
    return;
  }

  if (!back) post(evtViewClosed{currentView});
  if (currentView && !own->goingBack) {
    audio->cleanup();
    audio->play(back ? "swoosh3" : "swoosh2");
  }
  own->goingBack = back;
  qvApplicationBase::navigate(view, args, transition, noHistory);
  own->goingBack = false;
  if (back || view == "NEXT") return;

  if (!history.empty() && history.back().view == view) tidy(history);
  after(1, [this] { post(evtViewOpened{currentView}); });
}
