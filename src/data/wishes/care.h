// What the care screen, "vGame", may be told beyond the session's egg and house.
#pragma once

struct careWish {
  bool hauntingAdoption = false;  // the egg was just adopted as the phantom of a haunting
};
