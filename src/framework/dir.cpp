#include "framework/dir.h"
#include <algorithm>
#include "stage/files.h"

std::vector<std::string> qvDir::list(const std::filesystem::path& folder, bool fileonly) {
  std::vector<std::string> names;
  std::error_code none;
  for (auto& entry : std::filesystem::directory_iterator(folder, none)) {
    std::string name = entry.path().filename().string();
    if (name.starts_with('.') || (fileonly && !stage::files::isFile(entry.path()))) continue;
    names.push_back(std::move(name));
  }
  std::sort(names.begin(), names.end());
  return names;
}
