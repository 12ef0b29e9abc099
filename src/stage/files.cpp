#include "stage/files.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <utility>
#include "stage/report.h"

namespace stage::files {

namespace fs = std::filesystem;

namespace {
constexpr std::uintmax_t largestFile = 256 << 20;  // bytes; none of the game's files comes near it

folders here;

path fromEnvironment(const char* name, const path& otherwise) {
  const char* v = std::getenv(name);
  return v && *v ? path(v) : otherwise;
}

/// The user's own pictures folder, as the desktop has set it.
path picturesFolder(const path& home) {
  std::ifstream dirs(fromEnvironment("XDG_CONFIG_HOME", home / ".config") / "user-dirs.dirs");
  const std::string key = "XDG_PICTURES_DIR=\"";
  for (std::string line; std::getline(dirs, line);) {
    if (!line.starts_with(key)) continue;
    std::string folder = line.substr(key.size(), line.rfind('"') - key.size());
    if (folder.starts_with("$HOME/")) return home / folder.substr(6);
    if (folder.starts_with('/')) return folder;
  }
  return home / "Pictures";
}
}  // namespace

const folders& where() { return here; }

/// The player may keep the saves behind a link, and then on a disk that is not there.
static std::error_code makeDocuments() {
  std::error_code problem, ignored;
  fs::create_directories(here.documents, problem);
  if (problem == std::errc::file_exists && !fs::exists(here.documents, ignored))
    return std::make_error_code(std::errc::no_such_file_or_directory);
  return problem;
}

void setFolders(folders f) {
  here = std::move(f);
  for (const path& p : {here.documents, here.caches, here.temporary}) {
    if (p.empty()) continue;
    std::error_code problem;
    if (p == here.documents)
      problem = makeDocuments();
    else if (isFile(p))
      problem = std::make_error_code(std::errc::not_a_directory);  // it is the player's, and stays
    else
      problem = makeFolder(p);
    if (problem) report("The folder " + p.string() + " can't be made: " + problem.message());
  }
}

static int claim = -1;

bool claimDocuments() {
  releaseDocuments();
  std::error_code problem = makeDocuments();
  if (problem) throw std::system_error(problem, here.documents.string());
  const path lock = here.documents / ".lock";
  if (!isFile(lock)) fs::remove_all(lock, problem);
  claim = ::open(lock.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  if (claim >= 0 && ::flock(claim, LOCK_EX | LOCK_NB) == 0) return true;
  const int why = errno;
  if (why == EWOULDBLOCK) return false;
  throw std::system_error(why, std::generic_category(), lock.string());
}

void releaseDocuments() {
  if (claim >= 0) ::close(std::exchange(claim, -1));
}

folders usual(const path& resources, const path& data) {
  std::error_code none;  // TMPDIR may name a folder that is not there
  const path home = fromEnvironment("HOME", fs::temp_directory_path(none));
  folders f;
  f.resources = resources;
  if (data.empty()) {
    f.documents = fromEnvironment("XDG_DATA_HOME", home / ".local/share") / "tumbkin";
    f.caches = fromEnvironment("XDG_CACHE_HOME", home / ".cache") / "tumbkin";
    f.pictures = picturesFolder(home) / "Tumbkin";
  } else {
    f.documents = data / "saves";
    f.caches = data / "cache";
    f.pictures = data / "pictures";
  }
  f.temporary = f.caches / "temporary";
  return f;
}

bool isFile(const path& file) {
  std::error_code problem;
  return fs::symlink_status(file, problem).type() == fs::file_type::regular;
}

bool folderOrNothing(const path& folder) {
  std::error_code problem;
  if (fs::symlink_status(folder, problem).type() == fs::file_type::directory) return true;
  fs::remove(folder, problem);
  return false;
}

std::error_code makeFolder(const path& folder) {
  std::error_code problem;
  if (!folderOrNothing(folder)) fs::create_directories(folder, problem);
  return problem;
}

bool exists(const std::string& resource) {
  std::error_code problem;
  return fs::is_regular_file(here.resources / resource, problem);
}

std::optional<std::string> read(const path& file) {
  std::error_code problem;
  if (!isFile(file) || fs::file_size(file, problem) > largestFile) return {};
  std::ifstream in(file, std::ios::binary);
  std::ostringstream all;
  if (!in || !(in.peek() == EOF || all << in.rdbuf()) || in.bad()) return {};
  return std::move(all).str();
}

std::optional<std::string> resource(const std::string& name) {
  auto bytes = read(here.resources / name);
  if (!bytes) report("The file " + name + " is missing.");
  return bytes;
}

/// Where nothing stands: a link would lead the bytes into a foreign file.
static bool create(const path& file, const std::string& bytes, bool flush) {
  const int f = ::open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (f < 0) return false;
  std::size_t done = 0;
  while (done < bytes.size()) {
    const auto n = ::write(f, bytes.data() + done, bytes.size() - done);
    if (n < 0 && errno == EINTR) continue;
    if (n <= 0) break;
    done += static_cast<std::size_t>(n);
  }
  const bool kept = done == bytes.size() && (!flush || ::fsync(f) == 0);
  return ::close(f) == 0 && kept;
}

bool write(const path& file, const std::string& bytes) {
  std::error_code none;
  fs::remove_all(file, none);
  return create(file, bytes, true);
}

bool jotDown(const path& file, const std::string& bytes) {
  std::error_code none;
  fs::remove(file, none);  // no folder with other copies in it
  return create(file, bytes, false);
}

}  // namespace stage::files
