// What lies in a folder.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace qvDir {

/// The names in order, without hidden ones; only plain files with `fileonly`. None when there is no such folder.
std::vector<std::string> list(const std::filesystem::path& folder, bool fileonly = true);

}  // namespace qvDir
