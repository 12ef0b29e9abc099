// Two small dialogs about a creature that is to leave a full yard. Only the gallery shows them.
#pragma once
#include "ui/dialog.h"

class Critter;

struct releasePromptArgs {
  const Critter& critter;
  handler<const dialogPress&> callback;
};

/// A strip that invites the player to touch the creature: "newcritter". The screen below stays touchable.
class dialogCritterRelease : public dialogBase {
 public:
  using Args = releasePromptArgs;
  explicit dialogCritterRelease(const Args& a);
};

/// Shall it go? "no" or "yes".
class dialogCritterReleasing : public dialogBase {
 public:
  using Args = releasePromptArgs;
  explicit dialogCritterReleasing(const Args& a);
};
