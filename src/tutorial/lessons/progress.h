// How far the player has come in the first play: the marks "tutHood1", "tutHouse" and "gametut" name a step of their
// lessons, and "tutAll" is "done" at the end.
#pragma once
#include <string>

namespace progress {
/// Empty when the mark is not set, or is no text.
std::string of(const std::string& mark);
void save(const std::string& mark, const std::string& step);
/// Sets the marks of the end; the caller books them.
void complete();
}  // namespace progress
