// What scripted plays may look at and change. Each floor offers its own values here under a short name.
#pragma once
#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace inspector {

using path = std::vector<std::string>;
using getter = std::function<nlohmann::json()>;
/// Changes the value at a path below the offered one; throws std::runtime_error with the reason when it can't.
using setter = std::function<void(const path&, const nlohmann::json&)>;

/// "house" answers `get house.coins` and `set house.coins 500`.
void offer(const std::string& name, getter get, setter set = {});
/// The same from the program's start on: `const inspector::entry careOffered("care", values, change);`
struct entry {
  entry(const std::string& name, getter get, setter set = {}) { offer(name, std::move(get), std::move(set)); }
};
/// "sounds" answers the command `sounds` with what happened since it was last asked.
void offerLog(const std::string& name, std::function<std::vector<std::string>()> take);

/// Throws std::runtime_error when there is no such value.
nlohmann::json get(const std::string& path);
void set(const std::string& path, const nlohmann::json& value);
bool hasLog(const std::string& name);
std::vector<std::string> take(const std::string& name);

/// For values that are JSON trees: puts `value` at `where` of the tree.
void put(nlohmann::json& tree, const path& where, const nlohmann::json& value);

}  // namespace inspector
