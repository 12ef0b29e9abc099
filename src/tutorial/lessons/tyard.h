// The care lesson's end in the backyard: the new creature's first gift completes the first play.
#pragma once
#include "tutorial/lessons/tbase.h"

class vBackyard;

class tYard : public tBase {
 public:
  explicit tYard(vBackyard& host);

 private:
  void onStart() override;
  void onQMark() override;
  void onDestroy() override;
  void watch() override;

  void endTutorial();
  void complete();
  void endTutorial2();

  vBackyard& host;
};
