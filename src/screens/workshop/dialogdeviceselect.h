// The title's choice between the game on this device and those in the cloud, as a dialog. Only the gallery shows it.
#pragma once
#include "app/library.h"
#include "ui/dialog.h"

class saveSelector;

class DialogDeviceSelect : public dialogPlain {
 public:
  struct Args {
    std::vector<cloudSave> saves;
    std::string title, body;  // empty: the usual ones
    std::vector<dialogButton> buttons{"cancel", "ok"};
    handler<const dialogPress&> callback;  // reads `saveIndex()` and `saves`
  };
  explicit DialogDeviceSelect(const Args& a);

  const std::vector<cloudSave> saves;
  /// 0 = this device, else the place in `saves`, counted from 1.
  int saveIndex() const;
  void selectSave(int index);

 private:
  std::shared_ptr<saveSelector> selector;
};
