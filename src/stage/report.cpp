#include "stage/report.h"
#include <cstdio>
#include <mutex>
#include <set>

namespace stage {

namespace {
std::mutex oneAtATime;
std::set<std::string> said;
thread_local std::string newest;
std::function<void(const std::string&)> heard;
}  // namespace

std::string forTerminal(std::string text) {
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto c = static_cast<unsigned char>(text[i]);
    if ((c < 32 && c != '\n' && c != '\t') || c == 127) text[i] = '?';
    if (c >= 0x80 && c < 0xA0 && i > 0 && text[i - 1] == '\xC2') text[i] = '\xB7';  // 128 to 159, in UTF-8
  }
  return text;
}

void report(const std::string& what) {
  newest = what;
  std::function<void(const std::string&)> tell;
  {
    std::lock_guard hold(oneAtATime);
    if (!said.insert(what).second) return;
    tell = heard;
  }
  std::fprintf(stderr, "%s\n", forTerminal(what).c_str());
  if (tell) tell(what);
}

std::string lastReport() { return newest; }

void onReport(std::function<void(const std::string&)> hear) {
  std::lock_guard hold(oneAtATime);
  heard = std::move(hear);
  said.clear();
}

}  // namespace stage
