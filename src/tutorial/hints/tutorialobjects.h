// The few things with which hints are shown. There is one of each for the whole game, hidden until it is needed.
#pragma once
#include "stage/image.h"
#include "ui/infobubble.h"

class tutorialObjects : public group {
 public:
  struct Args {
    place at;
  };
  explicit tutorialObjects(const Args& a);

  const std::shared_ptr<infobubble> infoBubble;
  const std::shared_ptr<image> pointer, gesture;
  const std::shared_ptr<group> item;  // holds an item's icon; it stands outside, below popups that open later

  /// Whether the object has such states or pictures: "maximized" …; "finger"; "rock", "tickle".
  bool hasSequences(const node& object) const;
  void setSequence(node& object, const std::string& name);
  /// Hidden and upright, as every hint expects it.
  void restBubble();
  /// "bubble", "finger" or nothing.
  std::string showing() const;

 protected:
  void onDestroy() override;
};
