// What the adoption, "vAdoption", may be told. The basket is the session's `basketid`.
#pragma once
#include <string>

struct adoptionWish {
  std::string eggToBuy;   // only this type is on offer: "phantom" during a haunting
  std::string eggToView;  // this type is only looked at
};
