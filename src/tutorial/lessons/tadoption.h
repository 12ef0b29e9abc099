// The adoption's lesson: there is one egg to be had.
#pragma once
#include "tutorial/lessons/tbase.h"

class vAdoption;

class tAdoption : public tBase {
 public:
  explicit tAdoption(vAdoption& host);

 private:
  void onStart() override;
  void onQMark() override { onStart(); }
  void onFinished() override;
};
