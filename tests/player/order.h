// What holds in every game, whatever the player does.
#pragma once
#include <string>

/// Before the game starts: from now on its errors and missing files are noted. Where errors are meant, only what
/// is missing is.
void noteComplaints(bool errorsMeant = false);
/// The first of those; it can be asked for when the game has ended.
std::string firstComplaint();
/// The first thing that is wrong; empty when all is in order.
std::string disorder();
