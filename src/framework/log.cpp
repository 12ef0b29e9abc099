#include "framework/log.h"
#include <cstdio>
#include <utility>
#include "stage/bus.h"
#include "stage/report.h"

namespace Log {

namespace {
constexpr const char* names[] = {"FATAL", "ERROR", "WARN", "INFO", "DEBUG"};
}

void init(logLevel level) {
  static bool started = false;
  if (!std::exchange(started, true)) printo("::: lvLog started...");
  debugLevel = level;
  printo("Log initialized at level: {}", static_cast<int>(level));
}

void write(logLevel level, std::string_view key, const std::string& message) {
  if (aside) return aside->push_back({message, level, std::string(key)});
  if (printToTerminal) {
    std::printf("%s: %s\n", names[static_cast<int>(level)], stage::forTerminal(message).c_str());
    if (level <= logLevel::error) std::fflush(stdout);
  }
  stage::post(lvLogEvent{message, level, std::string(key)});
}

}  // namespace Log
