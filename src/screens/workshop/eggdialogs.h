// Two dialogs about one egg that only the gallery shows.
#pragma once
#include "ui/dialog.h"

/// A panel that hangs down from the upper edge, with two lines and a meter of the caller's. It has no buttons.
class dialogEggSelect : public dialogBase {
 public:
  struct Args {
    std::string title, subtitle;
    std::function<std::shared_ptr<qvSpriteBase>(const place& at)> meter;  // makes it there
  };
  explicit dialogEggSelect(const Args& a);
  void update() override;
  /// Slides away, and closes.
  void hide();

 private:
  std::shared_ptr<qvSpriteBase> meter;
};

/// Offers one egg type for adoption. The callback hears "buy" or "cancel"; a touch beside the panel is a "cancel".
class dialogAdoptView : public dialogBase {
 public:
  struct Args {
    std::string eggtype = "normal";
    int cost = 0;
    handler<const dialogPress&> callback;
  };
  explicit dialogAdoptView(const Args& a);
  void update() override;

 private:
  std::shared_ptr<qvSpriteBase> egg;
};
