// The notice board of razizuvizav: every guess with its pins, the newest on top. It hangs in the window's upper left
// corner, and scrolls when the notes are more than it shows.
#pragma once
#include "minigames/razizuvizav/codeart.h"
#include "minigames/razizuvizav/coderules.h"
#include "stage/scrollview.h"

class codeHistory : public group {
 public:
  struct Args {
    objectSheet objects;
    place at;
  };
  explicit codeHistory(const Args& a);

  void addRow(const code& guess, pins got);
  void clearRows();

 private:
  const objectSheet objects;
  std::shared_ptr<scrollview> historyView;
};
