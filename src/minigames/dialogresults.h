// The base of the dialogs that end a minigame: a group for the results, the keys "exitminigame" and "playagain", the
// care screen's camera on loan, and the payment.
#pragma once
#include "minigames/valuefield.h"
#include "ui/dialog.h"

class vGame;

class dialogResults : public dialogBase {
 public:
  struct Args {
    vGame& host;
    int coinAmount = 0;
    int paidAhead = 0;  // the part of it that the house has got already
    handler<const dialogPress&> callback;
    std::string customBG;
  };

  const int coinAmount;
  std::shared_ptr<group> rui;  // the room puts its results in here

  std::shared_ptr<valueField> createTextField(valueField::Args a) { return rui->add<valueField>(std::move(a)); }
  /// The camera button stands in the dialog until that closes.
  void borrowCamera();
  /// Books the coins and lets them fly, once; and fades the keys in.
  void stopAnim();

 protected:
  /// Who derives builds the background, then `rui` and the hidden keys with `createResults`, and places the keys.
  explicit dialogResults(const Args& a);
  void createResults();
  void onDestroy() override;

 private:
  const std::weak_ptr<vGame> host;
  int owed;
};
