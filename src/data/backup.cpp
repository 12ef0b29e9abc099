#include "data/backup.h"
#include <fcntl.h>
#include <unistd.h>
#include <algorithm>
#include "data/savefiles.h"
#include "framework/dir.h"
#include "framework/log.h"
#include "framework/savefile.h"
#include "framework/saveformats.h"
#include "stage/archive.h"
#include "stage/files.h"
#include "stage/foreign.h"

namespace fs = std::filesystem;
using nlohmann::json;
using stage::files::folderOrNothing, stage::files::jotDown, stage::files::where;

namespace {

/// A folder that is empty at first and goes when its owner does. Nobody else may look into it.
class workFolder {
 public:
  explicit workFolder(const fs::path& f) : path(fs::absolute(f)) {
    fs::remove_all(path, ignored);
    fs::create_directories(path, ignored);
    fs::permissions(path, fs::perms::owner_all, ignored);
  }
  ~workFolder() { fs::remove_all(path, ignored); }
  workFolder(const workFolder&) = delete;
  workFolder& operator=(const workFolder&) = delete;
  const fs::path path;

 private:
  std::error_code ignored;
};

// A restore passes through these folders. `restored`: complete, the old saves go. `arriving`: the new ones come.
fs::path restored() { return where().documents / "restored"; }
fs::path arriving() { return where().documents / "arriving"; }

// Of all records in an archive. 16,000 creatures with five clothes each, seven years of hard play, have less.
constexpr std::uint64_t mostBytes = 36 << 20;
constexpr std::size_t mostValues = 2'500'000;    // each takes hundreds of bytes of memory
constexpr std::size_t longestPlayer = 15 << 20;  // bytes: a much longer record can't be saved

/// With all that it holds.
std::size_t valuesIn(const json& tree) {
  std::size_t all = 1;
  if (tree.is_structured())
    for (auto& inner : tree) all += valuesIn(inner);
  return all;
}

std::size_t textIn(const json& tree) {
  std::size_t all = tree.is_string() ? tree.dump().size() : 0;
  if (tree.is_structured())
    for (auto& inner : tree) all += textIn(inner);
  return all;
}

/// What the game makes of the records when it loads them, at most.
struct reckoning {
  std::size_t values = 0, player = 0;
  void add(const saveName& name, const json& record) {
    constexpr std::size_t complete = 100;  // values: those that are missing are filled in
    constexpr std::size_t entry = 270;     // in the player's record, which lists all who have hatched, with their names
    values += std::max(complete, valuesIn(record));
    player += name.kind == "user" ? record.dump().size() : entry + textIn(record);
  }
  bool tooMuch() const { return values > mostValues || player > longestPlayer; }
};

/// In the archive each file has the name of a freshly written one.
std::optional<saveName> nameInArchive(std::string entry) {
  if (!entry.ends_with("tmp")) return {};
  entry.resize(entry.size() - 3);
  return saveName::parse(entry);
}

json readPlain(const fs::path& folder, const saveName& name) {
  return qvSessionManager({.filename = (folder / name.file()).string(), .nocrypt = true}).data;
}

bool encipher(const fs::path& folder, const saveName& name, const nlohmann::json& record) {
  const std::string file = (folder / name.file()).string();
  const auto key = overeasy(name.file(), name.kind);
  return jotDown(file, sealSave(record.dump(), key, qvSessionManager::version)) &&
         qvSessionManager({.filename = file, .key = key}).data == record;
}

/// All at once: one by one, the files of a few years would take minutes.
bool flushAll(const fs::path& folder) {
  const int open = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  const bool flushed = open >= 0 && ::syncfs(open) == 0;
  if (open >= 0) ::close(open);
  return flushed;
}

}  // namespace

std::string packSaves(const fs::path& archive) {
  if (const auto failure = finishSaves()) return "ERROR: " + failure->cause.message();  // else half a booking is packed
  const workFolder copies(where().temporary / "backup");
  std::vector<fs::path> files;
  for (auto& name : savesOnDisk()) {
    const qvSessionManager in({.filename = name.file(), .key = overeasy(name.file(), name.kind)});
    files.push_back(copies.path / (name.file() + "tmp"));
    if (in.terrc || in.data.is_null() || !jotDown(files.back(), in.data.dump()))
      return "ERROR: Failed to load '" + name.file() + "'. Bailing out of cloud save!";
  }
  const auto packed = stage::archive::pack(archive, files);
  return packed ? "" : "ZIP ERROR: " + packed.problem;
}

std::string restoreSaves(const fs::path& archive) {
  const workFolder plain(where().temporary / "restore"), fresh(where().documents / "restoring");
  Log::info("zip.uncompress() -- BEGIN");
  const auto unpacked = stage::archive::unpack(archive, plain.path, {.mostBytes = mostBytes, .mostEntries = 50000});
  Log::info("zip.uncompress() -- FINISHED");
  if (!unpacked) return unpacked.problem;
  bool session = false, user = false;
  reckoning all;
  for (auto& entry : unpacked.entries) {
    const auto name = nameInArchive(entry);
    if (!name) return "\"" + entry + "\" is no save file";
    Log::info("Prepping unzipped file {}", entry);
    const auto record = readPlain(plain.path, *name);
    if (!record.is_object()) return entry + " can't be read";
    if (record.dump().size() > stage::longestForeign) return entry + " is longer than any record";
    all.add(*name, record);
    if (all.tooMuch()) return "it holds more than any game";
    if (!encipher(fresh.path, *name, record)) return entry + " can't be written";
    session = session || name->kind == "session";
    user = user || name->kind == "user";
  }
  if (!session || !user) return "there is no player in it";
  if (const auto failure = finishSaves()) return failure->cause.message();
  if (!flushAll(fresh.path)) return "the disk does not take it";
  std::error_code problem;
  fs::rename(fresh.path, restored(), problem);  // from here on the restore is completed, whatever happens
  if (problem) return problem.message();
  flushFolder(where().documents);
  finishRestore();
  return {};
}

void finishRestore() {
  // Each stage is on the disk before the next one begins, so that a power cut never mixes old saves and new ones.
  std::error_code problem;
  if (folderOrNothing(restored())) {
    for (auto& name : savesOnDisk()) {
      Log::info("Removing save file {}", name.file());
      removeSave(name);
    }
    flushFolder(where().documents);
    fs::remove_all(arriving(), problem);  // what an earlier restore has left there
    fs::rename(restored(), arriving(), problem);
  }
  if (!folderOrNothing(arriving())) return;
  flushFolder(where().documents);
  for (auto& file : qvDir::list(arriving()))
    if (saveName::parse(file)) fs::rename(arriving() / file, where().documents / file, problem);
  flushFolder(where().documents);
  fs::remove(arriving(), problem);
}
