// What a player sees on the stage: texts, and things that answer a touch.
#pragma once
#include <memory>
#include <string>
#include <vector>
#include "stage/node.h"

struct seen {
  std::string text, id;
  stage::box place;
  bool touchable = false;
};

std::vector<seen> lookAround(const std::shared_ptr<stage::node>& in = stage::root());
/// The front-most text that is or holds these words; none = an empty place.
const seen* findText(const std::vector<seen>& all, const std::string& words);
const seen* findNamed(const std::vector<seen>& all, const std::string& id);
std::string describe();
