#include "minigames/balance/balancetuning.h"

minigameTuning<balanceTuning> EB("balance");

namespace {
void demand(bool holds, const std::string& otherwise) {
  if (!holds) throw std::logic_error(otherwise);
}

bool isAcute(double angle) { return angle >= 0 && angle <= 90; }

void demandRange(double least, const std::string& leastName, double most, const std::string& mostName) {
  demand(isAcute(least), "ERROR: " + leastName + " out of range");
  demand(isAcute(most), "ERROR: " + mostName + " out of range");
  demand(least <= most, "ERROR: " + leastName + " > " + mostName);
}
}  // namespace

const balanceDifficulty& balanceTuning::checked(const std::string& difficulty) const {
  const balanceDifficulty& row = difficulties.at(difficulty);
  demandRange(row.control.minRotationForceAngle, difficulty + ".control.minRotationForceAngle",
              row.control.maxRotationForceAngle, difficulty + ".control.maxRotationForceAngle");
  demandRange(controlTiltAngleMin, "l_constants.controlTiltAngleMin", controlTiltAngleMax,
              "l_constants.controlTiltAngleMax");
  demand(row.minSpeed >= 0 && row.minSpeed <= row.maxSpeed, "ERROR: " + difficulty + ".minSpeed out of range");
  demand(isAcute(row.egg.maxRotation), "max egg rotation out of range");
  return row;
}
