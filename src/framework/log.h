// The one logger: a message that passes the level goes to the console and, as `lvLogEvent`, to the application's bus.
//
//   Log::warn("Failed to remove file {}", name);
#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "framework/lvutil.h"

enum class logLevel { fatal, error, warn, info, debug };

struct lvLogEvent {
  std::string message;
  logLevel level = logLevel::info;
  std::string key;  // tells the source; empty for the plain operations
};

namespace Log {

inline logLevel debugLevel = logLevel::error;  // the most detailed level still written
inline bool printToTerminal = true;

/// Tells the terminal which level holds.
void init(logLevel level = debugLevel);
/// Where it is set, the thread's messages wait in this list: console and bus belong to the main thread.
inline thread_local std::vector<lvLogEvent>* aside = nullptr;
/// Errors always pass.
inline bool passes(logLevel level) { return level <= logLevel::error || level <= debugLevel; }
void write(logLevel level, std::string_view key, const std::string& message);

template <class... A>
void logk(logLevel level, std::string_view key, std::string_view format, const A&... values) {
  if (passes(level)) write(level, key, prints(format, values...));
}

template <class... A>
void fatal(std::string_view format, const A&... v) {
  logk(logLevel::fatal, {}, format, v...);
}
template <class... A>
void error(std::string_view format, const A&... v) {
  logk(logLevel::error, {}, format, v...);
}
template <class... A>
void warn(std::string_view format, const A&... v) {
  logk(logLevel::warn, {}, format, v...);
}
template <class... A>
void info(std::string_view format, const A&... v) {
  logk(logLevel::info, {}, format, v...);
}
template <class... A>
void debug(std::string_view format, const A&... v) {
  logk(logLevel::debug, {}, format, v...);
}

}  // namespace Log
