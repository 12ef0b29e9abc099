#include "sounds.h"
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <algorithm>
#include <atomic>
#include <iostream>
#include <set>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>
#include "files.h"

namespace artkit {
namespace {

/// Raise it when the making changes in a way that neither the recipes nor lib.sh show.
constexpr int makingVersion = 1;

/// The stamp lies in the comment of the OGG itself, so the two can never part.
bool isMade(const fs::path& ogg, const std::string& stamp) {
  return fs::exists(ogg) && readFile(ogg).find(stamp) != std::string::npos;
}

bool run(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (auto& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t child = 0;
  if (posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
  int status = 0;
  return waitpid(child, &status, 0) == child && WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

void make(const fs::path& library, const fs::path& recipe, const fs::path& ogg, const std::string& stamp) {
  const fs::path scratch = ogg.parent_path() / ("." + ogg.stem().string());
  fs::remove_all(scratch);
  fs::create_directories(scratch);
  const bool made = run({"bash", "-euc", R"(cd "$1"; exec > log 2>&1; . "$2"; sound "$3" made.ogg "$4")", "sound",
                         scratch.string(), library.string(), recipe.string(), stamp});
  std::string fault;
  if (made)
    fs::rename(scratch / "made.ogg", ogg);
  else
    fault = fs::exists(scratch / "log") ? readFile(scratch / "log") : "bash does not run";
  fs::remove_all(scratch);
  if (!made) throw std::runtime_error(fault);
}

std::vector<fs::path> recipesIn(const fs::path& folder) {
  std::vector<fs::path> recipes;
  for (const auto& file : fs::directory_iterator(folder))
    if (file.path().extension() == ".abc" || file.path().extension() == ".sox") recipes.push_back(file.path());
  // Tunes take longest: they go first.
  std::ranges::sort(recipes, {}, [](const fs::path& file) { return std::pair(file.extension(), file.stem()); });
  return recipes;
}

void removeOrphans(const std::vector<fs::path>& recipes, const fs::path& folder) {
  std::set<fs::path> names;
  for (const auto& recipe : recipes) names.insert(recipe.stem());
  std::vector<fs::path> orphans;
  for (const auto& file : fs::directory_iterator(folder))
    if (file.path().extension() == ".ogg" && !names.contains(file.path().stem())) orphans.push_back(file.path());
  for (const auto& orphan : orphans) fs::remove(orphan);
}

}  // namespace

bool buildSounds(const fs::path& source, const fs::path& out) {
  const fs::path from = fs::absolute(source) / "sound", to = fs::absolute(out) / "sound", library = from / "lib.sh";
  if (!fs::exists(from)) return true;
  fs::create_directories(to);
  const std::vector<fs::path> recipes = recipesIn(from);
  removeOrphans(recipes, to);

  const std::uint64_t shared = hashOf(readFile(library), makingVersion);
  std::atomic<bool> good = true;
  inParallel(recipes.size(), [&](std::size_t i) {
    try {
      const fs::path ogg = to / (recipes[i].stem().string() + ".ogg");
      const std::string stamp = "recipe " + std::to_string(hashOf(readFile(recipes[i]), shared));
      if (!isMade(ogg, stamp)) make(library, recipes[i], ogg, stamp);
    } catch (const std::exception& fault) {
      std::cerr << "sound " + recipes[i].filename().string() + " failed: " + fault.what() + "\n";
      good = false;
    }
  });
  return good;
}

}  // namespace artkit
