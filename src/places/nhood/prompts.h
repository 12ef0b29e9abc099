// What the player gets or is asked on coming to the neighbourhood.
#pragma once

/// Pays the awards of an upgrade, and offers at most one of the gifts and questions that wait.
void greetPlayer();
