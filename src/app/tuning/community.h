// The community: visits, lists, invitations.
#pragma once
#include "framework/fields.h"

struct communityTuning {
  template <class F>
  void fields(F&) {}
};
