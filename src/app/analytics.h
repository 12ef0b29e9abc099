// Reports of what players do. There is no service outside that would take them: they are written to a file beside the
// game's caches and stay on this machine.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace analytics {

/// Without a key nothing is reported.
void start(const std::string& key);
void log(const std::string& name, const nlohmann::json& parameters);
/// What was reported since this was last asked.
std::vector<std::string> takeLogged();
void stop();

}  // namespace analytics
