// `APP->tutorial`: gives each screen of the first play its lesson (lessons/), and carries the hints that come later
// (hints/).
#pragma once
#include "app/tutorialguide.h"

class hintEngine;
class tBase;

class addonTutorial : public life, public tutorialGuide {
 public:
  addonTutorial();

  bool firstPlay() const override;
  void lead(qvViewBase& screen) override;
  std::string step() const override;
  void clearDialog() override;
  void finished() override;

  const std::shared_ptr<hintEngine> hints;

 protected:
  void onDestroy() override;

 private:
  std::shared_ptr<tBase> running() const;
  void offerValues();

  std::weak_ptr<tBase> lesson;
};
