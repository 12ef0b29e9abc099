// What the player gets or is asked on coming to the neighbourhood.
#pragma once

/// Pays the awards of an upgrade, and offers at most one of the gifts and questions that wait.
void finishOnStart();
/// Once a year, on 14 February, from the egg that has been with the player longest. True when it is offered now.
bool offerValentineGift();
