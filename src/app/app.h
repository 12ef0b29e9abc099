// The application object that everybody knows: `APP->audio`, `APP->manager`, `APP->gotoView(…)`. It only names the
// services that it carries. Its operations stand on the top floor, in game/: startup.cpp creates the services in their
// order; the other files there hold what their names say.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include "app/session.h"
#include "framework/application.h"

class addonAchievementTracker;
class addonAudio;
class addonCloudsave;
class addonDialog;
class addonSocial;
class coinDisplay;
class critterengine;
class dbmanager;
class dedUdevude;
class eggmanager;
class loadingTrain;
class statengine;
class tutorialGuide;

struct gameOptions;
namespace stage {
struct keyEvent;
}

class Application : public qvApplicationBase {
 public:
  explicit Application(const gameOptions& options);
  ~Application() override;
  /// Once, when `APP` is known. `notification` is the one that launched the game, as JSON.
  void createServices(const std::string& notification = {});

  static constexpr int version = 8680;
  runSession session;
  const bool netdebug;  // for developers
  bool microdebug;      // likewise: the care activities draw their zones
  const bool systemNotificationsEnabled = false;

  // Services. `achievements` comes with the player's record; `tutorial` is absent for a player who knows the game.
  std::shared_ptr<eggmanager> manager;
  std::shared_ptr<addonAudio> audio;
  std::shared_ptr<addonSocial> social;
  std::shared_ptr<dbmanager> items;
  std::shared_ptr<dedUdevude> library;  // the maker's native library, or its offline substitute
  std::shared_ptr<addonDialog> dialogs;
  std::shared_ptr<statengine> eggtimer;
  std::shared_ptr<coinDisplay> coind;
  std::shared_ptr<critterengine> critengine;
  std::shared_ptr<addonCloudsave> cloudsave;
  std::shared_ptr<loadingTrain> train;
  std::shared_ptr<addonAchievementTracker> achievements;
  std::shared_ptr<tutorialGuide> tutorial;

  // Raised by the data layer while saves are read; the title and the neighbourhood tell the player.
  bool Version140Award = false, CorruptedFileDetected = false, RollbackFileDetected = false;

  /// Covers the screen and calls `then` once it is fully covered; the text is "Loading" unless another is given.
  void showLoad(std::function<void()> then = {}, const std::string& text = {});
  /// Uncovers it after `delay` ms, then calls `then`. When showLoad comes first, `then` waits for the next hideLoad.
  void hideLoad(std::function<void()> then = {}, double delay = 0);
  /// Covers the screen, and then goes there as `gotoView` does.
  void loadView(const std::string& view, const viewArgs& args = {}, const transitionMaker& transition = {},
                bool noHistory = false);
  /// The loading overlay or the train covers the screen.
  bool loading() const;

  /// Events that may be reported, by their keys, with the names under which they are known outside.
  std::map<std::string, std::string> AE;
  /// Reports an event: AT("purchase", {{"item", id}, {"count", 2}}). One that `AE` does not know is not sent.
  void AT(const std::string& event);
  void AT(const std::string& event, nlohmann::json parameters);

  /// Posts the event after `ms`, unless its `msgID` is empty. Nothing in the game calls this.
  template <class E>
  void dispatchEventWithDelay(double ms, const E& event) {
    if (!event.msgID.empty()) after(ms, [event] { stage::post(event); });
  }

  /// Sends the player's houses to the community, when there is something to tell and somebody to hear it.
  void sendSharedData();

  /// Pays a player who has come back after a reminder. True when it paid.
  bool checkForComeBackAward();
  struct award {
    std::string title, text;
    int reward = 0;      // coins
    std::string lsitem;  // key of the session store that the payment sets to `lsvalue`
    int lsvalue = 1;
  };
  void awardDialog(const award& a);
  void adoptDialog();

  // Each tells the player something once ever. True when it does so now; all but the first also return true, and stay
  // silent, when another has spoken in this run.
  bool checkForAndDoEggAnnouncement();
  bool checkForAndDoNotificationMessage();
  // Nothing in the game calls these four.
  bool checkForAndDoReferralBlowupMessage();
  bool checkForAndDoOneTimeGift();
  void checkForAndDoInstaHatchGift();
  /// The player wants notifications that the system would not show.
  void checkForNotificationConflictMessage(bool wish);

  /// Shows the transfer code that the player takes along to the companion app; opens that app's page in the store.
  void performEggFeature(bool noCancelNotice = false);
  void goToEggDownload();
  /// Asks the community once in a run whether the transfer code is switched on.
  void setupCheckEggLaunch();

  /// The house that the player is in; none at the station or the free plot.
  std::shared_ptr<modelHouse> sessionHouse();

 protected:
  std::string destination(const std::string& wish) override;
  void onLeaving(bool back) override;
  void onOpened() override;
  void onNoWay() override;
  void update() override;
  void onSuspendApp() override;
  void onResumeApp() override;
  void onDestroy() override;

 private:
  void hearNews();
  void key(keyEvent& e);
  void dataLoaded();
  void leaveReminders();
  void scheduleComeBackNotifications();

  struct workings;  // what only the application's own files need to know
  std::unique_ptr<workings> own;
};

/// The one application: false while there is none.
struct theApplication {
  Application* operator->() const { return get().get(); }
  Application& operator*() const { return *get(); }
  explicit operator bool() const { return get() != nullptr; }
  static const std::shared_ptr<Application>& get();
  static void set(std::shared_ptr<Application> app);
};
inline constexpr theApplication APP;
