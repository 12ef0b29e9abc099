// What all minigames share as rooms of the care screen. While one stands, meters and camera are gone, the creature is
// neither tickled nor poked, and the coin counter shows only the game's own coins; however it ends, the screen is
// given back as it was.
//   const roomEntry pattyeggEntry("pattyegg", makeRoom<svPattyEgg>, {.minigame = true, .needsFitEgg = true});
//   svPattyEgg::svPattyEgg(vGame& h) : minigameRoom(h, {.analytics = "svpattyroom", .background = "bgpattyegg"}) {…}
// Plays open one with `set care.room pattyegg`.
#pragma once
#include "app/app.h"
#include "care/roombase.h"
#include "ui/addondialog.h"

class button;

class minigameRoom : public roomBase {
 protected:
  struct opening {
    std::string analytics;   // the event that reports it
    std::string background;  // below art/menus/; none for a game that covers the screen itself
  };
  minigameRoom(vGame& host, const opening& how);

  /// Takes it off the egg, down to 0 at most, and tells nobody.
  void applyEnergyCost(double cost);
  /// While they are held back, dialogs and popups wait in their queues.
  void holdDialogs(bool held);
  /// In the upper right corner of the window, with the id "quit".
  std::shared_ptr<button> addQuitButton(std::function<void()> quit);
  /// Opens a dialog that closes with the room at the latest.
  template <class T>
  std::shared_ptr<T> openDialog(typename T::Args a) {
    const auto dialog = APP->dialogs->open<T>(std::move(a));
    std::erase_if(ownDialogs, [](auto& d) { return d.expired(); });
    ownDialogs.push_back(dialog);
    return dialog;
  }

  /// A mood that holds against the egg's needs.
  void showFace(const std::string& mood);
  /// The next step of the game's course, in the place of the one that is pending.
  void then(double ms, std::function<void()> step);
  timer timedEvent;

  /// Acts on a key of the results. True when the player wants another game and the egg is fit for it; if not, the
  /// nursery opens.
  bool playsAgain(const std::string& key);
  void leave();

  /// The game is suspended and may never come back, or the room is closing: time to book what the round has earned
  /// (`host.payAhead`).
  virtual void cutOff() {}

  /// A room that overrides it calls this one first: it calls `cutOff`.
  void onDestroy() override;

 private:
  const bool tickleWasEnabled;
  bool holdsDialogs = false;
  std::vector<std::weak_ptr<dialogBase>> ownDialogs;
};

/// The room that the care screen shows, if it is open: for what a minigame offers to the inspector.
std::shared_ptr<roomBase> roomOnScreen();
