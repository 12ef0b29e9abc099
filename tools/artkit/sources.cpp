#include "sources.h"
#include <algorithm>
#include <iterator>

namespace artkit {
namespace {

std::vector<fs::path> filesBelow(const fs::path& folder, std::string_view ending) {
  std::vector<fs::path> files;
  if (fs::is_directory(folder))
    for (const auto& entry : fs::recursive_directory_iterator(folder))
      if (entry.path().extension() == ending && entry.is_regular_file()) files.push_back(entry.path());
  std::ranges::sort(files);
  return files;
}

}  // namespace

std::vector<Drawing> readDrawings(const fs::path& assets, std::vector<Problem>& problems) {
  const fs::path art = assets / "art";
  const auto families = filesBelow(art / "families", ".family");
  std::vector<std::vector<Drawing>> series(families.size());
  std::vector<std::vector<Problem>> faults(families.size());
  inParallel(families.size(), [&](std::size_t i) {
    try {
      series[i] = expandFamily(families[i], faults[i]);
    } catch (const std::exception& fault) {
      faults[i].push_back({families[i].filename().string(), fault.what()});
    }
  });

  std::vector<Drawing> drawings;
  for (const auto& file : filesBelow(art, ".svg")) {
    const auto path = file.lexically_relative(art);
    if (*path.begin() != "families")
      drawings.push_back({fs::path(path).replace_extension().generic_string(), readFile(file)});
  }
  for (std::size_t i = 0; i < families.size(); ++i) {
    std::ranges::move(series[i], std::back_inserter(drawings));
    std::ranges::move(faults[i], std::back_inserter(problems));
  }
  std::ranges::stable_sort(drawings, {}, &Drawing::path);
  const auto twice = std::unique(drawings.begin(), drawings.end(), [&](const Drawing& a, const Drawing& b) {
    if (a.path != b.path) return false;
    problems.push_back({a.path, "is drawn twice: by two families, or by one and a file of its own"});
    return true;
  });
  drawings.erase(twice, drawings.end());
  return drawings;
}

}  // namespace artkit
