// What the care screen tells the player about an egg that can't do what it is asked to.
#pragma once
#include <string>
#include <vector>
#include "care/comfort.h"

/// The two largest units: "1 days 01 hours", "59 seconds".
std::string waitingTimeText(long long seconds);
/// The clock was set back before the egg's last save, or has caught up.
void tellLock(const modelEgg& egg, bool locked);

std::string complaintsText(const std::vector<complaint>& all);
void tellComplaints(const std::vector<complaint>& all);
