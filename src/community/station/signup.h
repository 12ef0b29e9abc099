// Gives the player a name in the community: opens the form and sends it. Who gives up returns to the neighbourhood.
#pragma once
#include <functional>

/// `again` is called when the community has refused, and the player has read why.
void registerUser(const std::function<void()>& registered, const std::function<void()>& again);
