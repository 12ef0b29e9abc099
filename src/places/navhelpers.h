// The ways from the neighbourhood into the houses, their backyards and the train.
#pragma once
#include <memory>
#include <string>

class modelHouse;

/// Makes the house the current one and opens it: "vHouse" or "vBackyard". On the first visit the player is asked
/// whether it shall be the new home.
void gotoHouse(const std::shared_ptr<modelHouse>& house, const std::string& view);

/// Takes the player to the community. A visit to another player ends here.
void takeTrain();
