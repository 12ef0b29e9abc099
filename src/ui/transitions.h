// How things on screen react to being pressed, bought or collected.
#pragma once
#include <functional>
#include "stage/node.h"

namespace transitions {

using done = std::function<void()>;

stage::moveHandle buttonPress(stage::node& n, done then = {});
/// Back to full colour and to its scale at rest.
stage::moveHandle buttonCancel(stage::node& n, stage::point rest = {1, 1}, done then = {});
stage::moveHandle buttonRelease(stage::node& n, stage::point rest = {1, 1}, done then = {});

/// Swells up and settles at the scale that it had.
stage::moveHandle badgeCollect(stage::node& n, done then = {});
stage::moveHandle itemPurchased(stage::node& n, done then = {});

}  // namespace transitions
