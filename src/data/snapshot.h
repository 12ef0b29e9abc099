// The form in which houses travel between players. What arrives is trusted in nothing: a record that makes no sense is
// left out, numbers are held within what the screens can show, and no model made here is ever saved.
#pragma once
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <vector>

class modelEgg;
class modelHouse;
struct playerWorld;
struct VisualEntry;

/// One of the player's own houses, as a `houseSnapshot`.
nlohmann::json createSnapshot(const modelHouse& house);
/// All of them, also during a visit.
nlohmann::json ownSnapshots();

/// The egg's basket as players number them to each other: the standard house's first, then the castle's, then the
/// haunted house's.
int sharedBasket(const modelEgg& egg, const modelHouse& house);

/// Adds the house and its eggs to a visited world, which has at most one house of a type.
void loadFromSnapshot(playerWorld& world, const nlohmann::json& snapshot);
/// Worn items, which travel by their numbers.
std::vector<std::shared_ptr<VisualEntry>> decodeVisuals(const nlohmann::json& list);
