#include "app/leakdetection.h"
#include <fmt/format.h>
#include <malloc.h>
#include <cstdio>
#include <map>
#include "framework/localizer.h"
#include "stage/picture.h"

std::string memStats(const std::string& tag, long long objects, long long pictures) {
  struct figures {
    long long objects = 0, pictures = 0;
  };
  static std::map<std::string, figures> last;
  const figures before = std::exchange(last[tag], {objects, pictures});
  const auto line = [](const char* name, long long now, long long then) {
    return fmt::format("{:>9} KiB - {} ({} KiB)\n", N(now - then), name, N(now));
  };
  return "printMemStats() -- " + tag + "\n---- MEMORY STATS " + std::string(40, '-') + "\n" +
         line("MEM", objects, before.objects) + line("VMEM", pictures, before.pictures) + std::string(58, '-') + "\n";
}

void printMemStats(const std::string& tag) {
  stage::picture::tidy();
  const auto kib = [](std::size_t bytes) { return static_cast<long long>(bytes / 1024); };
  std::fputs(memStats(tag, kib(mallinfo2().uordblks), kib(stage::picture::memory())).c_str(), stdout);
}
