#include "framework/filewriter.h"
#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>
#include <cerrno>
#include <cstring>
#include "framework/log.h"
#include "stage/files.h"

namespace fs = std::filesystem;

namespace {

constexpr int deepest = 200;  // a record nests a few levels; far deeper ones would exhaust the stack

/// What the text holds: any JSON value, or nothing when it is none.
std::optional<nlohmann::json> decode(const std::string& text) {
  bool tooDeep = false;
  auto watch = [&](int depth, nlohmann::json::parse_event_t, nlohmann::json&) { return !(tooDeep |= depth > deepest); };
  auto value = nlohmann::json::parse(text, watch, false);
  if (value.is_discarded() || tooDeep) return {};
  return value;
}

/// A rename lasts only once its folder is on the disk, too.
void flushFolder(const fs::path& file) {
  const int folder = ::open(file.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return;
  ::fsync(folder);
  ::close(folder);
}

bool replace(const fs::path& from, const fs::path& to, std::error_code& problem) {
  fs::rename(from, to, problem);
  if (!problem) flushFolder(to);
  return !problem;
}

fs::path pending(const fs::path& file) { return file.string() + "tmp"; }

/// Damaged files may still be mended one day: a second name keeps them when they are replaced.
void keepAside(const fs::path& file) {
  std::error_code ignored;
  const auto size = fs::file_size(file, ignored);
  if (ignored || size == 0) return;
  const auto changed = fs::last_write_time(file, ignored).time_since_epoch().count();
  const fs::path folder = file.parent_path() / "damaged";
  const fs::path kept = folder / (file.filename().string() + "-" + std::to_string(changed));
  fs::create_directory(folder, ignored);
  if (fs::exists(kept, ignored)) return;
  fs::create_hard_link(file, kept, ignored);
  if (ignored) fs::copy_file(file, kept, ignored);
}

}  // namespace

void qvFileWriter::fail(int code, std::string text) {
  errc = code;
  err = std::move(text);
}

void qvFileWriter::clearError() { fail(0, {}); }

nlohmann::json qvFileWriter::readOne(const fs::path& file) {
  const std::string damaged = "Unable to read file - file corruption.";
  errno = 0;
  const auto bytes = stage::files::read(file);
  if (!bytes) {
    Log::warn("Unable to open file: {}: {}", file.string(), std::strerror(errno));
    fail(noFile, "Unable to open file.");
    return {};
  }
  if (bytes->empty()) fail(corrupt, damaged);
  const auto text = bytes->empty() ? std::nullopt : decrypt(*bytes);
  if (!text) return {};
  auto record = decode(*text);
  if (!record) fail(corrupt, damaged);
  return record && record->is_structured() ? std::move(*record) : nlohmann::json();
}

nlohmann::json qvFileWriter::readfile(const fs::path& file) {
  clearError();
  terrc = 0;
  terr.clear();
  const fs::path fresh = pending(file);
  std::error_code problem;
  const bool saved = fs::exists(fresh, problem);
  if (saved) {
    if (auto record = readOne(fresh); !record.is_null()) {
      Log::debug("  read TMP file successfully : {}", fresh.filename().string());
      if (!replace(fresh, file, problem))
        Log::debug("Failed to rename saved file - {}({})", problem.message(), file.filename().string());
      return record;
    }
    keepAside(fresh);
    terrc = errc ? errc : corrupt;
    terr = err;
    clearError();
  }
  auto record = readOne(file);
  if (record.is_null()) {
    keepAside(file);
    terrc = 0;
    terr.clear();
  } else if (saved) {
    Log::debug("  TMP file corrupted, ignoring : {}", fresh.filename().string());
    fs::remove(fresh, problem);
  }
  return record;
}

bool qvFileWriter::refuse(const std::string& why) {
  fail(notWritten, "Unable to write file: " + why);
  Log::warn("{}", err);
  return false;
}

bool qvFileWriter::writefile(const nlohmann::json& record, const fs::path& file) {
  if (!record.is_structured()) return refuse("there is no record");
  std::optional<std::string> bytes;
  try {
    // What can't be read back (a number that is none, too deep a tree) must not take the place of what can.
    const std::string text = record.dump();
    if (const auto again = decode(text); again && *again == record) bytes = encrypt(text);
  } catch (const nlohmann::json::exception& e) {
    return refuse(e.what());
  }
  if (!bytes) return refuse("the record would not read back as it is");
  // Renamed in one step, so that a save that is cut off leaves the earlier pending one whole.
  const fs::path part = file.parent_path() / fmt::format(".{}part", file.filename().string());
  std::error_code problem;
  errno = 0;
  if (!stage::files::write(part, *bytes)) {
    const std::string why = errno ? std::strerror(errno) : "the disk took only a part of it";
    fs::remove(part, problem);
    return refuse(why);
  }
  if (!replace(part, pending(file), problem)) {
    const std::string why = problem.message();
    fs::remove(part, problem);
    return refuse(why);
  }
  if (errc == notWritten) clearError();
  return true;
}
