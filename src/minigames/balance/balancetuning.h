// The values of egg balance, `EB`. Angles are in degrees, speeds in miles per hour; the road counts in its own units.
#pragma once
#include "minigames/balance/roadsettings.h"
#include "minigames/minigametuning.h"

struct windSettings {
  int increment = 1;                            // of its directions
  double low = 0, high = 0;                     // of a drawn speed
  double update = 0;                            // seconds between changes
  double conversion = 1;                        // to the miles per hour that developers read
  double timeInterval = 1, timeMultiplier = 0;  // it grows by this share in so many seconds
  template <class F>
  void fields(F& f) {
    f("increment", increment);
    f("low", low);
    f("high", high);
    f("update", update);
    f("conversion", conversion);
    f("timeInterval", timeInterval);
    f("timeMultiplier", timeMultiplier);
  }
};

struct balanceDifficulty {
  std::string implement;
  double implementOffsetY = 0, eggOffsetY = 0;
  windSettings wind;
  struct gravitySettings {
    double deadZone = 0, force = 0;  // degrees a second when the egg lies flat
    template <class F>
    void fields(F& f) {
      f("deadZone", deadZone);
      f("force", force);
    }
  } gravity;
  struct controlSettings {
    double minRotationForceAngle = 0, maxRotationForceAngle = 0;
    double force = 0;                               // degrees a second at full steering
    double speedInterval = 1, speedMultiplier = 0;  // it grows by this share with so much speed
    template <class F>
    void fields(F& f) {
      f("minRotationForceAngle", minRotationForceAngle);
      f("maxRotationForceAngle", maxRotationForceAngle);
      f("force", force);
      f("speedInterval", speedInterval);
      f("speedMultiplier", speedMultiplier);
    }
  } control;
  struct eggSettings {
    double zone0 = 0, zone1 = 0, zone2 = 0, zone3 = 0;  // leans at which its face changes
    double fall = 0, maxRotation = 0;
    double posFactor = 0;  // points by which half the largest lean lifts it
    template <class F>
    void fields(F& f) {
      f("zone0", zone0);
      f("zone1", zone1);
      f("zone2", zone2);
      f("zone3", zone3);
      f("fall", fall);
      f("maxRotation", maxRotation);
      f("posFactor", posFactor);
    }
  } egg;
  double minSpeed = 0, maxSpeed = 0;
  struct rewardSettings {
    double coinsPerYard = 0, coinsPerSecond = 0;
    template <class F>
    void fields(F& f) {
      f("coinsPerYard", coinsPerYard);
      f("coinsPerSecond", coinsPerSecond);
    }
  } reward;

  template <class F>
  void fields(F& f) {
    f("implement", implement);
    f("implementOffsetY", implementOffsetY);
    f("eggOffsetY", eggOffsetY);
    f("wind", wind);
    f("gravity", gravity);
    f("control", control);
    f("egg", egg);
    f("minSpeed", minSpeed);
    f("maxSpeed", maxSpeed);
    f("reward", reward);
  }
};

struct balanceTuning {
  bool bForceTutorial = false, bDisableEggForces = false;
  double pixelsPerYard = 1, yardsPerMile = 1;
  double eggScale = 1;
  double windSpeedLow = 0, windSpeedMedium = 0, windSpeedHigh = 0;  // from which the three gusts sound
  double windChangeDuration = 1;                                    // seconds
  double windSpeedAnimPeriod = 1;                                   // ms for a turn of the vane's egg in calm air
  double implementRotationDivisor = 1, floorTiltRotationDivisor = 1;
  double walkEffectMaxOffsetX = 0, walkEffectMaxOffsetY = 0, walkEffectScrollPixelsPerCycle = 1;
  double controlTiltAngleMin = 0, controlTiltAngleMax = 0;      // tipped back so far, the walk is slowest and fastest
  double keyAngleStart = 0, keyAngleRate = 0, keyAngleMax = 0;  // a held arrow key turns from, a second, up to
  double keyPaceRate = 0;                                       // share of the speed gauge a second
  double energyPenalty = 0;
  std::map<std::string, balanceDifficulty> difficulties;
  roadSettings road;

  template <class F>
  void fields(F& f) {
    f("bForceTutorial", bForceTutorial);
    f("bDisableEggForces", bDisableEggForces);
    f("pixelsPerYard", pixelsPerYard);
    f("yardsPerMile", yardsPerMile);
    f("eggScale", eggScale);
    f("windSpeedLow", windSpeedLow);
    f("windSpeedMedium", windSpeedMedium);
    f("windSpeedHigh", windSpeedHigh);
    f("windChangeDuration", windChangeDuration);
    f("windSpeedAnimPeriod", windSpeedAnimPeriod);
    f("implementRotationDivisor", implementRotationDivisor);
    f("floorTiltRotationDivisor", floorTiltRotationDivisor);
    f("walkEffectMaxOffsetX", walkEffectMaxOffsetX);
    f("walkEffectMaxOffsetY", walkEffectMaxOffsetY);
    f("walkEffectScrollPixelsPerCycle", walkEffectScrollPixelsPerCycle);
    f("controlTiltAngleMin", controlTiltAngleMin);
    f("controlTiltAngleMax", controlTiltAngleMax);
    f("keyAngleStart", keyAngleStart);
    f("keyAngleRate", keyAngleRate);
    f("keyAngleMax", keyAngleMax);
    f("keyPaceRate", keyPaceRate);
    f("energyPenalty", energyPenalty);
    f("difficulties", difficulties);
    f("road", road);
  }

  /// The row of "easy", "medium" or "hard". Throws std::logic_error when its values make no game.
  const balanceDifficulty& checked(const std::string& difficulty) const;
};

extern minigameTuning<balanceTuning> EB;

/// "mg_eb_ui" gives the path of that picture.
inline std::string balanceArt(const std::string& name) { return "art/minigames/eggbalance/" + name + ".png"; }
