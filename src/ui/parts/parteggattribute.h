// The icon of a need, on its way to the meter. The moves that carry it are kept by name, and end with it.
#pragma once
#include <map>
#include "ui/parts/pickup.h"

class parteggattribute : public pickup {
 public:
  explicit parteggattribute(const particleArgs& a) : pickup(a, a.pargs.icon) {}
  std::map<std::string, moveHandle> transitions;
  void clearTransition(const std::string& name) { transitions.erase(name); }  // nothing in the game calls it
  void stopTransition(const std::string& name);                               // nothing in the game calls it
  void stopTransitions();

 protected:
  void onDestroy() override;
};
