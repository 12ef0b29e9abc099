// The egg's name at the top of the care screen, with its heart and its personality, and what a visitor sees beside it.
#pragma once
#include "framework/sprite.h"

class Banner;
class personalityemblem;
class vGame;

class eggBanner : public qvSpriteBase {
 public:
  explicit eggBanner(vGame& host);

  /// The hint for a visitor who has never found a gift blinks and goes.
  void fadeTicklePrompt();
  /// The personality chart, while it is open.
  std::shared_ptr<node> chart() const;
  void closeChart();
  /// Keeps an open personality chart in front.
  void update() override;

 private:
  void addRibbon();
  void addGift();
  void welcomeVisitor();

  vGame& host;
  std::shared_ptr<Banner> ribbon;
  moveHandle arriving;
  std::shared_ptr<personalityemblem> emblem;
  std::shared_ptr<node> ticklePrompt;
};
