// The title's large button. It is pressed on its picture, and released in the wider area around it.
#pragma once
#include "stage/image.h"
#include "ui/control.h"

class playButton : public control {
 public:
  struct Args {
    handler<touch&> onRelease;
    place at;
  };
  explicit playButton(const Args& a);
  point size() const { return {picture->contentWidth(), picture->contentHeight()}; }

 protected:
  bool feel(touch& t) override;

 private:
  std::shared_ptr<sprite> picture;
};
