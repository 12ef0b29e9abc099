// One clear line for what went wrong outside: a missing picture, a broken file. The game may hear them, too.
#pragma once
#include <functional>
#include <string>

namespace stage {

/// Without control characters: a name from outside would give the player's terminal orders.
std::string forTerminal(std::string text);
/// Says it once, however often it happens.
void report(const std::string& what);
/// The newest of this thread; empty when there was none.
std::string lastReport();
void onReport(std::function<void(const std::string&)> hear);

}  // namespace stage
