// What a player sees on the stage: texts, and things that answer a touch.
#pragma once
#include <string>
#include <vector>
#include "stage/geometry.h"

struct seen {
  std::string text, id;
  stage::box place;
  bool touchable = false;
};

std::vector<seen> lookAround();
/// The front-most text that is or holds these words; none = an empty place.
const seen* findText(const std::vector<seen>& all, const std::string& words);
const seen* findNamed(const std::vector<seen>& all, const std::string& id);
std::string describe();
