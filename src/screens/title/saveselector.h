// Lets the player choose between the game on this device and the saves in the cloud, with an arrow to either side.
#pragma once
#include <memory>
#include <string>
#include <vector>
#include "app/library.h"
#include "stage/node.h"

class formattedText;
namespace stage {
class label;
}

class saveSelector : public stage::group {
 public:
  struct Args {
    std::vector<cloudSave> saves;
    stage::place at;
  };
  explicit saveSelector(const Args& a);

  /// 0 = this device. Beyond either end it begins anew at the other.
  void selectSave(int index);
  int saveIndex() const { return index; }

 private:
  const std::vector<cloudSave> saves;
  int index = 0;
  std::shared_ptr<formattedText> here;
  std::shared_ptr<stage::label> name, date;
};
