// What the game holds in memory, for developers: printed a second after each change of screen or room.
#pragma once
#include <string>

/// Prints how much the objects and the pictures take, and the change of each since the last call with this tag.
void printMemStats(const std::string& tag);

/// What it prints, for figures in KiB.
std::string memStats(const std::string& tag, long long objects, long long pictures);
