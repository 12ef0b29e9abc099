// Gives the player a name in the community. The form comes back until that has worked, or the player gives up and
// returns to the neighbourhood.
#pragma once
#include <functional>

void registerUser(const std::function<void()>& registered);
