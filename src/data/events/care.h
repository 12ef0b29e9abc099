// What the care screen, its meters and its activities tell the rest of the game.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include "data/eggstats.h"

class ItemBase;
class qvParticleBase;

struct evtRoomOpened {
  std::string room;
};

/// A meter asks for `count` flying icons, each worth `value`, one every `rate` ms.
struct evtEggAttributeChange {
  eggstat attr;
  double value = 0;
  int count = 1;
  double rate = 100;
  std::string icon;
  std::function<void(const std::shared_ptr<qvParticleBase>&)> emitcb;           // gets each new icon
  std::function<void(qvParticleBase& icon, bool touched, bool atOnce)> donecb;  // and each that has come to rest
};

/// The countdown of the egg with this id is over. Once a second while a hatch meter shows it.
struct checkhatchable {
  std::string id;
};

struct evtSupernavOpened {};
struct evtSupernavClosed {};

/// Food was eaten, or landed on the shell.
struct evtEggFeedingSuccess {
  std::shared_ptr<ItemBase> item;
};
struct evtEggFeedingFailed {
  std::shared_ptr<ItemBase> item;
};
