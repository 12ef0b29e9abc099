// The rules of a backyard, on the house's records alone. After each of them every creature stands in exactly one place,
// so the house may be saved at any moment.
#pragma once
#include <memory>
#include "stage/geometry.h"

class modelEgg;
class modelHouse;
struct CritterKind;
struct CritterRecord;
struct Yard;
struct critterGift;

struct yardPlace {
  int yard = 0, slot = 0;  // from 1; 0 = nowhere
  explicit operator bool() const { return yard > 0; }
};

/// Any free slot of the first yard that has one.
yardPlace getFreeSlot(const modelHouse& house);
int countFreeSlots(const modelHouse& house);

/// Whoever stood there takes the place that the creature leaves, and is returned.
std::shared_ptr<CritterRecord> moveCritter(modelHouse& house, const std::shared_ptr<CritterRecord>& critter,
                                           yardPlace to, stage::point offset = {});
void shuffleYard(Yard& yard);
/// Makes the records agree with the lists that hold them, and finds a slot for who has none of its own.
void checkCritters(modelHouse& house);

/// The first gift is due from the beginning, each later one at its time.
bool giftIsDue(const CritterRecord& critter, const CritterKind& kind, double now);
/// Has the gift that is due wait for the player. False when none is.
bool bringGift(CritterRecord& critter);
/// What the creature has for the player now: its first reward, a later gift, or nothing.
const critterGift* waitingGift(const CritterRecord& critter);
/// Books the waiting gift; the next one is an interval away.
void payGift(modelHouse& house, CritterRecord& critter);
/// The next gift comes an interval from now.
void startInterval(CritterRecord& critter);

/// The release box is the slot after the last; whoever sits there has a gift to come like all others.
void waitForRoom(CritterRecord& newcomer);

// The three ends of a hatching. The egg leaves its basket and enters the encyclopedia, in one booking.
void moveIn(modelHouse& house, const std::shared_ptr<CritterRecord>& newcomer, yardPlace at);
/// The newcomer takes the place of the other one, who leaves for the zoo.
void moveInInstead(modelHouse& house, const std::shared_ptr<CritterRecord>& newcomer, const CritterRecord& other);
/// The newcomer leaves for the zoo, and pays its first reward as it goes.
void moveToZoo(modelHouse& house, CritterRecord& newcomer);
