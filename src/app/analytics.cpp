#include "app/analytics.h"
#include <fstream>
#include <nlohmann/json.hpp>
#include "stage/clock.h"
#include "stage/files.h"

namespace analytics {

namespace {
bool running = false;
std::vector<std::string> logged;
constexpr std::uintmax_t longest = 1 << 20;  // bytes; then the file is begun anew

std::filesystem::path journal() { return stage::files::where().caches / "analytics.log"; }
}  // namespace

void start(const std::string& key) {
  running = !key.empty();
  std::error_code missing;
  if (!stage::files::isFile(journal()) || std::filesystem::file_size(journal(), missing) > longest)
    std::filesystem::remove(journal(), missing);
}

void log(const std::string& name, const nlohmann::json& parameters) {
  if (!running) return;
  const std::string line = name + " " + parameters.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
  std::ofstream(journal(), std::ios::app) << stage::clock::format("%F %T ", stage::clock::wall()) << line << "\n";
  if (logged.size() == 1000) logged.clear();  // nobody asks
  logged.push_back(line);
}

std::vector<std::string> takeLogged() { return std::exchange(logged, {}); }

void stop() {
  running = false;
  logged.clear();
}

}  // namespace analytics
