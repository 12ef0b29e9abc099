// The neighbourhood's lesson: into the house; and at the end, after a restart, through the gate to the first gift.
#pragma once
#include "tutorial/lessons/tbase.h"

class vNhood;

class tNhood : public tBase {
 public:
  explicit tNhood(vNhood& host);

 private:
  void onStart() override;
  void onQMark() override { onStart(); }
  void onFinished() override;
  void enterhouse();
  void getreward();

  vNhood& host;
};
