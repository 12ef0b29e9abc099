/*
 * Packs files into a zip archive and unpacks one, through libzip and with all contents held in
 * memory. While packing, the target is written only by zip_close(); on an earlier return the
 * handle's deleter discards the changes. While unpacking, every entry is checked and read before
 * the first file is written, so a bad last entry still leaves the folder untouched. Failures come
 * back as an outcome with its problem set.
 */
#include "stage/archive.h"
#include <sys/stat.h>
#include <zip.h>
#include <memory>
#include <optional>
#include <set>
#include "stage/files.h"

namespace stage::archive {

namespace fs = std::filesystem;

namespace {

using zip = std::unique_ptr<zip_t, decltype(&zip_discard)>;

// When opening fails the pointer is empty and `problem` says why. The message belongs to the error
// object, so it is copied before zip_error_fini().
zip openZip(const fs::path& file, int flags, std::string& problem) {
  int code = 0;
  zip z(zip_open(file.c_str(), flags, &code), zip_discard);
  if (z) return z;
  zip_error_t e;
  zip_error_init_with_code(&e, code);
  problem = file.filename().string() + ": " + zip_error_strerror(&e);
  zip_error_fini(&e);
  return z;
}

bool isLink(zip_t* z, zip_uint64_t i) {
  zip_uint8_t system = 0;
  zip_uint32_t attributes = 0;
  if (zip_file_get_external_attributes(z, i, 0, &system, &attributes) != 0) return true;
  // Unix archivers keep the file mode in the upper 16 bits: 0120777 is a symbolic link and counts,
  // 0100644 is a plain file and does not. Attributes that can't be read count as a link.
  const auto mode = attributes >> 16;
  return system == ZIP_OPSYS_UNIX && mode & S_IFMT && !S_ISREG(mode);
}

/// Only names that stay below the folder whatever reads them.
bool harmless(const std::string& name, bool folders) {
  // Backslash and colon are refused because Windows reads them as a separator and a drive.
  if (name.empty() || name.size() > 1000 || name.find_first_of("\\:") != std::string::npos) return false;
  if (std::any_of(name.begin(), name.end(), [](unsigned char c) { return c < 32; })) return false;
  int parts = 0;
  for (std::size_t from = 0, to = 0; to != std::string::npos; from = to + 1, ++parts) {
    to = name.find('/', from);
    const std::string part = name.substr(from, to == std::string::npos ? to : to - from);
    // "a/../b" fails at its second part, "/a" at an empty first one and "a/" at an empty last one.
    if (part.empty() || part == "." || part == "..") return false;
  }
  return parts == 1 || folders;
}

std::optional<std::string> readEntry(zip_t* z, zip_uint64_t i, std::uint64_t most) {
  const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> f(zip_fopen_index(z, i, 0), zip_fclose);
  if (!f) return {};
  std::string all;
  char some[16384];
  zip_int64_t n = 0;
  while ((n = zip_fread(f.get(), some, sizeof some)) > 0) {
    all.append(some, static_cast<std::size_t>(n));
    // Counts the bytes that really come out, not the size the archive states, and gives up at most
    // one buffer past the limit.
    if (all.size() > most) return {};
  }
  if (n < 0) return {};
  return all;
}

outcome refused(const std::string& why) { return {{}, why}; }

}  // namespace

outcome pack(const fs::path& file, const std::vector<fs::path>& files) {
  if (files.empty()) return refused("there is nothing to pack");
  outcome out;
  zip z = openZip(file, ZIP_CREATE | ZIP_TRUNCATE, out.problem);
  if (!z) return out;
  std::vector<std::string> contents;
  // Without the reserve a growing vector would move its strings, and short ones carry their
  // characters inside, so libzip's pointers would dangle.
  contents.reserve(files.size());  // the archive reads them when it is closed
  for (auto& f : files) {
    auto bytes = files::read(f);
    if (!bytes) return refused(f.string() + " can't be read");
    const std::string name = f.filename(), &content = contents.emplace_back(std::move(*bytes));
    zip_source_t* source = zip_source_buffer(z.get(), content.data(), content.size(), 0);
    // Without an overwrite flag a second file of the same bare name fails here.
    if (source && zip_file_add(z.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0) {
      out.entries.push_back(name);
      continue;
    }
    // The archive owns the source only after a successful add; until then it must be freed here.
    zip_source_free(source);
    return refused(name + ": " + zip_strerror(z.get()));
  }
  if (zip_close(z.get()) != 0) return refused(file.filename().string() + ": " + zip_strerror(z.get()));
  // A successful zip_close() has freed the handle already, so the deleter must not get it.
  static_cast<void>(z.release());
  return out;
}

outcome unpack(const fs::path& file, const fs::path& folder, const unpackArgs& a) {
  outcome out;
  const zip z = openZip(file, ZIP_RDONLY | ZIP_CHECKCONS, out.problem);
  if (!z) return out;
  const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(z.get(), 0));
  if (count > a.mostEntries) return refused("the archive has too many entries");

  std::vector<std::string> contents;
  std::set<std::string> names;
  // One budget for all entries: of 100 bytes, a first entry of 60 leaves 40 for the rest.
  std::uint64_t left = a.mostBytes;
  for (zip_uint64_t i = 0; i < count; ++i) {
    const char* stored = zip_get_name(z.get(), i, ZIP_FL_ENC_GUESS);
    std::string name = stored ? stored : "";
    // The slash goes before the check, which refuses an empty last part. Folders are not listed;
    // they are made when a file needs them.
    const bool isFolder = a.folders && name.ends_with('/');
    if (isFolder) name.pop_back();
    if (!harmless(name, a.folders) || isLink(z.get(), i)) return refused("the entry \"" + name + "\" is not allowed");
    if (isFolder) continue;
    if (!names.insert(name).second) return refused("the entry \"" + name + "\" comes twice");
    auto bytes = readEntry(z.get(), i, left);
    if (!bytes) return refused("the entry \"" + name + "\" is broken or too large");
    left -= bytes->size();
    out.entries.push_back(name);
    contents.push_back(std::move(*bytes));
  }
  if (a.onlyLook) return out;

  std::error_code problem;
  for (std::size_t i = 0; i < contents.size(); ++i) {
    const fs::path to = folder / out.entries[i];
    fs::create_directories(to.parent_path(), problem);
    if (files::jotDown(to, contents[i])) continue;
    // Includes file i itself, which may have been written in part.
    for (std::size_t k = 0; k <= i; ++k) fs::remove(folder / out.entries[k], problem);
    return refused(to.string() + " can't be written");
  }
  return out;
}

}  // namespace stage::archive
