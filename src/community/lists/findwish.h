// What the search entry tells its results.
#pragma once
#include <string>

struct findWish {
  std::string text;  // a name, or an e-mail address
};
