// Leads to the invitations; during a visit back to the guest list. A player without a name is sent to the sign-up.
#pragma once
#include "ui/button.h"

class ButtonReferral : public button {
 public:
  using Args = group::Args;
  explicit ButtonReferral(const Args& a);
};

/// What the button does.
void openReferrals();
