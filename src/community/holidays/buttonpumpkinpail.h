// Halloween's way out of the station: for a ticket to any other player, to knock at the doors.
#pragma once
#include "ui/button.h"

class ButtonPumpkinPail : public button {
 public:
  using Args = group::Args;
  explicit ButtonPumpkinPail(const Args& a);
};

/// Whether the player has an egg in a costume; if not, a popup says so.
bool mayTrickOrTreat();
