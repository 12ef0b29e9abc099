// The base of the dialogs that end a minigame: a group for the results, the keys "exitminigame" and "playagain", the
// care screen's camera and the coin counter on loan, and the payment.
#pragma once
#include "minigames/valuefield.h"
#include "ui/dialog.h"

class vGame;

class dialogResults : public dialogBase {
 public:
  struct Args {
    vGame& host;
    int coinAmount = 0;
    handler<const dialogPress&> callback;
    std::string customBG;
  };

  const int coinAmount;
  std::shared_ptr<group> rui;  // the room puts its results in here

  std::shared_ptr<valueField> createTextField(valueField::Args a) { return rui->add<valueField>(std::move(a)); }
  /// Both stand in front of the dialog until that closes, and the coins fly there.
  void borrowCameraAndCounter();
  /// Books what is missing of the coins, lets all of them fly, and fades the keys in. Once.
  void stopAnim();

 protected:
  /// A derived dialog builds the background, then `rui` and the hidden keys with `createResults`, and places the keys.
  explicit dialogResults(const Args& a);
  void createResults();
  /// It goes back to where it stood when the dialog closes.
  void lend(const std::shared_ptr<group>& what, group& to);
  void onDestroy() override;

 private:
  struct loan {
    std::shared_ptr<group> what, home;
    int index = 0;
  };
  std::vector<loan> loans;
  const std::weak_ptr<vGame> host;
  bool rewarded = false;
};
