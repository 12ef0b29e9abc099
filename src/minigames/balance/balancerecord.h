// What the user's record keeps of egg balance: which pages were read, and the best results of each difficulty.
#pragma once
#include <string>

class balanceRound;

namespace balanceRecord {

inline constexpr const char* steeringPages = "mgebSeenTutorial";
inline constexpr const char* windPage = "mgebSeenTutorial2";
bool hasSeen(const char* pages);
void setSeen(const char* pages);

/// The distance in road units, the time in ms.
double bestDistance(const std::string& difficulty);
double bestTime(const std::string& difficulty);
void checkForHighScore(const balanceRound& round);

}  // namespace balanceRecord
