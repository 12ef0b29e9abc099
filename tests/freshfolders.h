// The game's folders, empty and of the test's own; they go with it.
#pragma once
#include <cstdlib>
#include "stage/files.h"

struct freshFolders {
  std::filesystem::path base;
  std::filesystem::path documents() const { return base / "saves"; }

  /// `resources` are the test's own folder unless they are named.
  explicit freshFolders(const std::filesystem::path& resources = {}) {
    std::string name = std::filesystem::temp_directory_path() / "tumbkinXXXXXX";
    base = mkdtemp(name.data());
    stage::files::setFolders(stage::files::usual(resources.empty() ? base : resources, base));
  }
  ~freshFolders() {
    std::error_code ignored;
    std::filesystem::remove_all(base, ignored);
  }
  freshFolders(const freshFolders&) = delete;
  freshFolders& operator=(const freshFolders&) = delete;
};
