// A running game in which the player has one egg, content in every way.
#pragma once
#include "../game/running.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"

struct withEgg : running {
  std::shared_ptr<modelHouse> house = APP->session.house = APP->manager->getHouseByType("standard");
  std::shared_ptr<modelEgg> egg = APP->session.egg = APP->manager->createEgg({.name = "Bo", .house = house});

  withEgg() {
    for (eggstat s : {eggstat::food, eggstat::mood, eggstat::energy, eggstat::clean}) egg->setRaw(s, egg->spec(s).base);
  }
};
