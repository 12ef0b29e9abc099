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

void report(const std::string& what) {
  newest = what;
  std::function<void(const std::string&)> tell;
  {
    std::lock_guard hold(oneAtATime);
    if (!said.insert(what).second) return;
    tell = heard;
  }
  std::fprintf(stderr, "%s\n", what.c_str());
  if (tell) tell(what);
}

std::string lastReport() { return newest; }

void onReport(std::function<void(const std::string&)> hear) {
  std::lock_guard hold(oneAtATime);
  heard = std::move(hear);
  said.clear();
}

}  // namespace stage
