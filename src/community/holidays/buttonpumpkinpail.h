// Halloween's way out of the station: for a ticket to any other player, to knock at the doors.
#pragma once
#include "ui/button.h"

class ButtonPumpkinPail : public button {
 public:
  using Args = group::Args;
  explicit ButtonPumpkinPail(const Args& a);
};

/// It takes an egg in a costume. Who has none is told so.
bool mayTrickOrTreat();
