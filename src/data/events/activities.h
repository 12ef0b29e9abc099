// What washing, reading, tickling, poking and the sleep clock tell the rest of the game.
#pragma once
#include <memory>

class ItemBase;
class modelEgg;
class tumbkinactor;

/// Posted with every stroke that finds the whole shell as clean as it should be.
struct evtEggCleaned {
  std::shared_ptr<ItemBase> item;
};

/// The last page was turned; a page was let go too early.
struct evtEggReadingSuccess {
  std::shared_ptr<ItemBase> item;
};
struct evtEggReadingFailed {
  std::shared_ptr<ItemBase> item;
};
/// A book that was read to its end has closed.
struct bookread {
  std::shared_ptr<ItemBase> book;
  std::shared_ptr<modelEgg> egg;
  std::shared_ptr<tumbkinactor> actor;
};

/// The egg was poked or tickled too much.
struct evtEggIrritated {
  std::shared_ptr<modelEgg> egg;
};
/// Posted with every reward for laughing.
struct evtEggTickled {
  std::shared_ptr<modelEgg> egg;
};

/// The sleep clock begins to ring.
struct alarmclock {};
