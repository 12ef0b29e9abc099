// Zip archives of plain files.
#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace stage::archive {

struct outcome {
  std::vector<std::string> entries;  // in the archive's order
  std::string problem;               // empty when all went well; then nothing was left half done
  explicit operator bool() const { return problem.empty(); }
};

/// Each file becomes an entry under its bare name.
outcome pack(const std::filesystem::path& archive, const std::vector<std::filesystem::path>& files);

struct unpackArgs {
  bool folders = false;                  // entries may lie in folders
  bool onlyLook = false;                 // writes nothing
  std::uint64_t mostBytes = 256u << 20;  // of all entries together, unpacked
  std::size_t mostEntries = 10000;
};
/// All or nothing: an archive with an entry that would leave the folder, with a link or with a broken entry is refused.
outcome unpack(const std::filesystem::path& archive, const std::filesystem::path& folder, const unpackArgs& a = {});

}  // namespace stage::archive
