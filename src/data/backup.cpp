#include "data/backup.h"
#include <fstream>
#include "data/savefiles.h"
#include "framework/dir.h"
#include "framework/savefile.h"
#include "stage/archive.h"
#include "stage/files.h"

namespace fs = std::filesystem;
using stage::files::where;

namespace {

/// A folder that is empty at first and goes when its owner does.
class workFolder {
 public:
  explicit workFolder(const fs::path& f) : path(fs::absolute(f)) {
    fs::remove_all(path, ignored);
    fs::create_directories(path, ignored);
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

/// In the archive each file has the name of a freshly written one.
std::optional<saveName> nameInArchive(std::string entry) {
  if (!entry.ends_with("tmp")) return {};
  entry.resize(entry.size() - 3);
  return saveName::parse(entry);
}

nlohmann::json readPlain(const fs::path& folder, const saveName& name) {
  return qvSessionManager({.filename = (folder / name.file()).string(), .nocrypt = true}).data;
}

bool encipher(const fs::path& folder, const saveName& name, const nlohmann::json& record) {
  const std::string file = (folder / name.file()).string();
  const auto key = overeasy(name.file(), name.kind);
  return qvSessionManager({.filename = file, .key = key, .noload = true}).writeAside(record, file) &&
         qvSessionManager({.filename = file, .key = key}).data == record;
}

/// For a copy that is gone again in a moment, and so need not reach the disk.
bool jotDown(const fs::path& file, const std::string& text) {
  std::ofstream out(file, std::ios::binary);
  return bool(out << text << std::flush);
}

}  // namespace

std::string packSaves(const fs::path& archive) {
  if (const auto failure = finishSaves()) return failure->cause.message();  // else half a booking would be packed
  const workFolder copies(where().temporary / "backup");
  std::vector<fs::path> files;
  for (auto& name : savesOnDisk()) {
    const auto record = qvSessionManager({.filename = name.file(), .key = overeasy(name.file(), name.kind)}).data;
    files.push_back(copies.path / (name.file() + "tmp"));
    if (record.is_null() || !jotDown(files.back(), record.dump())) return "Failed to load '" + name.file() + "'";
  }
  return stage::archive::pack(archive, files).problem;
}

std::string restoreSaves(const fs::path& archive) {
  const workFolder plain(where().temporary / "restore"), fresh(where().documents / "restoring");
  const auto unpacked = stage::archive::unpack(archive, plain.path);
  if (!unpacked) return unpacked.problem;
  bool session = false, user = false;
  for (auto& entry : unpacked.entries) {
    const auto name = nameInArchive(entry);
    if (!name) return "\"" + entry + "\" is no save file";
    const auto record = readPlain(plain.path, *name);
    if (!record.is_object()) return entry + " can't be read";
    if (!encipher(fresh.path, *name, record)) return entry + " can't be written";
    session = session || name->kind == "session";
    user = user || name->kind == "user";
  }
  if (!session || !user) return "there is no player in it";
  if (const auto failure = finishSaves()) return failure->cause.message();
  flushFolder(fresh.path);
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
  if (fs::exists(restored(), problem)) {
    for (auto& name : savesOnDisk()) removeSave(name);
    flushFolder(where().documents);
    fs::rename(restored(), arriving(), problem);
  }
  if (!fs::exists(arriving(), problem)) return;
  flushFolder(where().documents);
  for (auto& file : qvDir::list(arriving())) fs::rename(arriving() / file, where().documents / file, problem);
  flushFolder(where().documents);
  fs::remove(arriving(), problem);
}
