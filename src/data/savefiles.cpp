#include "data/savefiles.h"
#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>
#include <cstring>
#include <future>
#include "app/events.h"
#include "framework/dir.h"
#include "framework/log.h"
#include "framework/savefile.h"
#include "stage/bus.h"
#include "stage/files.h"

namespace fs = std::filesystem;
using stage::files::folderOrNothing, stage::files::isFile;

namespace {

fs::path documents() { return stage::files::where().documents; }

std::future<endedSaves> writing;
thread_local bool isWriter = false;

/// While it is at work, the files are the writer's.
void awaitWriter() {
  if (!isWriter && writing.valid()) writing.wait();
}

/// The stored copy and the pending one.
std::array<fs::path, 2> copies(const saveName& name) {
  const fs::path stored = documents() / name.file();
  return {stored, stored.string() + "tmp"};
}

bool onDisk(const saveName& name) { return std::ranges::any_of(copies(name), isFile); }

void tellRollback(const saveName& name, bool lost) {
  Log::warn("The last save of {} can't be read.", name.file());
  stage::post(DataRollback{name.file(), lost});
}

qvSessionManager writerOf(const saveName& name) {
  return qvSessionManager({.filename = name.file(), .key = overeasy(name.file(), name.kind), .noload = true});
}

// Several files change in one step by way of a folder: they are gathered in it, its new name decides the step, and
// then they move to their places. An empty file stands for one that goes.
fs::path gathering() { return documents() / ".saving"; }
fs::path decided() { return documents() / ".saved"; }

std::optional<saveFailure> gather(const std::vector<saveChange>& changes) {
  std::error_code problem;
  fs::remove_all(gathering(), problem);
  if (!problem) fs::create_directory(gathering(), problem);
  if (problem) return saveFailure{problem};
  for (auto& [name, record] : changes) {
    const fs::path file = gathering() / name.file();
    if (record.is_null()) {
      if (!stage::files::write(file, "")) return saveFailure{{errno, std::generic_category()}};
    } else if (auto out = writerOf(name); !out.writeAside(record, file)) {
      return saveFailure{out.cause};
    }
  }
  flushFolder(gathering());
  fs::rename(gathering(), decided(), problem);
  if (problem) return saveFailure{problem};
  flushFolder(documents());
  return {};
}

void requireOpenable(const fs::path& file) {
  const int open = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
  if (open >= 0)
    ::close(open);
  else if (errno != ENOENT)
    throw std::runtime_error(file.string() + " can't be opened: " + std::strerror(errno) +
                             ". The saves have not been touched.");
}

}  // namespace

std::optional<saveName> saveName::parse(const std::string& file) {
  if (file == "session.dat") return saveName{"session", ""};
  for (const std::string kind : {"egg", "house", "user"}) {
    if (!file.starts_with(kind) || !file.ends_with(".tmk")) continue;
    const std::string id = file.substr(kind.size(), file.size() - kind.size() - 4);
    const bool plain = std::all_of(id.begin(), id.end(), [](unsigned char c) {
      return (c < 128 && std::isalnum(c)) || c == '!' || c == '_' || c == '-';
    });
    if (plain && !id.empty() && id.size() < 64) return saveName{kind, id};
  }
  return {};
}

void tellLost(const saveName& name) { tellRollback(name, true); }

savedRecord readSave(const saveName& name) {
  if (!name.valid()) return {};
  awaitWriter();
  qvSessionManager in({.filename = name.file(), .key = overeasy(name.file(), name.kind)});
  if (in.outOfReach()) throw std::system_error(in.cause, name.file());
  if (in.detectedFileVersion == 140) {
    Log::debug("Version 140 file detected : {} Sending event", name.file());
    stage::post(TumbkinSpecial{.detectedFileVersion = 140});
  }
  if (in.data.is_object()) {
    if (in.terrc) tellRollback(name, false);
    const bool current = in.detectedFileVersion == qvSessionManager::version;
    if (!current) Log::debug("Detected old file version, marking as dirty : {}", name.file());
    return {savedRecord::states::good, std::move(in.data), current};
  }
  savedRecord none{.problem = fmt::format("{}: {}", in.errc, in.err)};
  if (!onDisk(name)) return none;
  none.state = savedRecord::states::damaged;
  Log::debug("Corrupted file detected : {}Sending event", name.file());
  tellLost(name);
  setAside(name);
  return none;
}

bool writeSave(const saveName& name, const nlohmann::json& record) { return !writeSaves({{name, record}}); }

std::optional<saveFailure> writeSaves(const std::vector<saveChange>& changes) {
  if (changes.empty()) return {};
  if (const auto failure = finishSaves()) return failure;
  for (auto& [name, record] : changes)
    if (!record.is_null() && !onDisk(name)) Log::debug("New file created : {}", name.file());
  if (changes.size() == 1 && !changes[0].record.is_null()) {
    auto out = writerOf(changes[0].name);
    return out.writefile(changes[0].record, documents() / out.filename) ? std::nullopt
                                                                        : std::optional(saveFailure{out.cause});
  }
  const auto failure = gather(changes);
  std::error_code ignored;
  if (failure)
    fs::remove_all(gathering(), ignored);
  else
    finishSaves();  // the step holds already: what can't move now does so before the next one
  return failure;
}

void beginSaves(std::vector<saveChange> changes) {
  // Where a library calls exit(), the tables that the writer needs go only after it has ended.
  [[maybe_unused]] static const int registered = std::atexit(awaitWriter);
  const auto ended = std::make_shared<endedSaves>(endedSaves{.changes = std::move(changes)});
  try {
    writing = std::async(std::launch::async, [ended] {
      isWriter = true;
      Log::aside = &ended->said;
      ended->failure = writeSaves(ended->changes);
      return std::move(*ended);
    });
  } catch (const std::system_error&) {  // no thread is to be had: the picture waits after all
    ended->failure = writeSaves(ended->changes);
    std::promise<endedSaves> done;
    done.set_value(std::move(*ended));
    writing = done.get_future();
  }
}

bool savesReady() { return writing.valid() && writing.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }

endedSaves endSaves() {
  auto ended = writing.get();
  for (auto& line : ended.said) Log::write(line.level, line.key, line.message);
  return ended;
}

std::optional<saveFailure> finishSaves() {
  awaitWriter();
  std::error_code problem;
  const auto kind = fs::symlink_status(decided(), problem).type();
  if (kind == fs::file_type::none) return saveFailure{problem};  // the disk can't tell
  if (kind != fs::file_type::directory) {
    fs::remove(decided(), problem);
    return {};
  }
  std::vector<fs::path> files;
  for (fs::directory_iterator next(decided(), problem), end; !problem && next != end; next.increment(problem))
    files.push_back(next->path());
  // A disk that fails once must not pass for an empty folder: what lies here counts as saved.
  for (auto& file : files) {
    const bool plain = !problem && fs::symlink_status(file, problem).type() == fs::file_type::regular;
    const bool gone = plain && fs::is_empty(file, problem);
    if (problem) return saveFailure{problem};
    const auto name = saveName::parse(file.filename());
    if (!name || !plain) continue;
    if (gone)
      removeSave(*name);
    else if (auto out = writerOf(*name); !out.takeOver(file, documents() / name->file()))
      return saveFailure{out.cause};
  }
  if (!problem) fs::remove_all(decided(), problem);
  return problem ? std::optional(saveFailure{problem}) : std::nullopt;
}

void requireOpenableSaves() {
  requireOpenable(documents());
  if (folderOrNothing(decided())) requireOpenable(decided());
  for (auto& file : qvDir::list(decided())) requireOpenable(decided() / file);
  for (auto& name : savesOnDisk())
    for (auto& file : copies(name))
      if (isFile(file)) requireOpenable(file);
}

void clearPlacesOfSaves() {
  for (std::string file : qvDir::list(documents(), false)) {
    const fs::path found = documents() / file;
    if (file.ends_with("tmp")) file.resize(file.size() - 3);
    if (!saveName::parse(file)) continue;
    const auto kind = fs::symlink_status(found).type();  // throws when the disk can't tell
    if (kind == fs::file_type::regular) continue;
    if (kind == fs::file_type::symlink)
      throw std::runtime_error(found.string() + " is a link. The saves have not been touched.");
    std::error_code ignored;
    fs::remove_all(found, ignored);
  }
}

void removeSave(const saveName& name) {
  awaitWriter();
  for (auto& file : copies(name)) {
    std::error_code problem;
    const bool removed = fs::remove(file, problem);
    if (removed || problem)
      Log::info(removed ? "File removed! {}, {},{}" : "Failed to remove file {}, {},{}", file.string(), removed,
                problem.message());
  }
}

void setAside(const saveName& name) {
  awaitWriter();
  std::error_code problem = stage::files::makeFolder(documents() / "damaged");
  for (auto& file : copies(name)) {
    const auto changed = fs::last_write_time(file, problem).time_since_epoch().count();
    if (problem) continue;
    fs::rename(file, documents() / "damaged" / (file.filename().string() + "-" + std::to_string(changed)), problem);
    if (problem)
      Log::warn("Failed to set {} aside: {}", file.string(), problem.message());
    else
      fs::remove(file, problem);  // it stays when both names already stood for the same file
  }
}

std::vector<saveName> savesOnDisk(const std::string& kind) {
  awaitWriter();
  std::vector<saveName> found;
  for (std::string file : qvDir::list(documents())) {  // sorted: both copies stand side by side
    if (file.ends_with("tmp")) file.resize(file.size() - 3);
    const auto name = saveName::parse(file);
    if (name && (kind.empty() || name->kind == kind) && (found.empty() || found.back() != *name))
      found.push_back(*name);
  }
  return found;
}

std::string newSaveId(const std::string& kind) {
  return makeRID([&](const std::string& id) { return onDisk({kind, id}); });
}
