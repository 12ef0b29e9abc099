#include "ui/parts/parteggattribute.h"

void parteggattribute::stopTransition(const std::string& name) {
  if (const auto it = transitions.find(name); it != transitions.end()) it->second.cancel();
  transitions.erase(name);
}

void parteggattribute::stopTransitions() {
  for (auto& [name, t] : transitions) t.cancel();
  transitions.clear();
}

void parteggattribute::onDestroy() {
  stopTransitions();
  pickup::onDestroy();
}

static const particleEntry parteggattributeEntry("parteggattribute", makeParticle<parteggattribute>);
