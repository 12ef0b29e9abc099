// What the inside of a house, "vHouse", may be told beyond the session's house.
#pragma once

struct houseWish {
  bool endHaunting = false;  // the player has turned the phantom egg down
};
