// What becomes of a dead egg.
#pragma once

class modelEgg;

enum class fate { freeRevival, potionRevival, death };
/// A spring egg always may come back; one of the haunted house stays as a ghost; any other needs a potion.
fate fateOf(const modelEgg& egg, int lifePotions);

/// It lives again, healthy and content, and owes nothing for the time in which it lay dead.
void restoreLife(modelEgg& egg);
