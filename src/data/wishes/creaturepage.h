// What the page of a hatched creature is opened with: `gotoView("vCreatureHatchedDetails", {.more =
// creaturePageWish{…}})`.
#pragma once
#include <memory>

struct CritterRecord;

struct creaturePageWish {
  std::shared_ptr<CritterRecord> critter;
};
