// A number that is none, a text that is no UTF-8 or a tree without an end can't be saved. As all that has changed is
// saved in one step, one such value would hold back everything else.
#pragma once
#include <nlohmann/json.hpp>

/// Puts what was `saved` there before, or else nothing, in the place of each such value. True when there was one.
bool makeKeepable(nlohmann::json& record, const nlohmann::json& saved);
