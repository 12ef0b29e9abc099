// Small helpers for files, text and threads that the whole kit shares.
#pragma once
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace artkit {

namespace fs = std::filesystem;

/// A fault in one source; the others are made all the same.
struct Problem {
  std::string where, why;
};

std::string readFile(const fs::path& file);
/// Readers see the old file or the new one, never half of it.
void writeFile(const fs::path& file, std::string_view content);

std::uint64_t hashOf(std::string_view text, std::uint64_t seed = 0);

std::string_view trim(std::string_view text);
std::vector<std::string> split(std::string_view text, std::string_view separators);
/// `*` stands for any characters, slashes too.
bool matches(std::string_view pattern, std::string_view text);

/// Runs work(0) … work(count - 1) on all cores.
void inParallel(std::size_t count, const std::function<void(std::size_t)>& work);

}  // namespace artkit
