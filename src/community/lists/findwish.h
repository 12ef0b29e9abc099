// What the search screen hands to the screen of its results.
#pragma once
#include <string>

struct findWish {
  std::string text;  // a name, or an e-mail address
};
