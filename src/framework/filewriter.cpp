#include "framework/filewriter.h"
#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>
#include <cerrno>
#include <fstream>
#include "framework/log.h"
#include "stage/files.h"
#include "stage/foreign.h"

namespace fs = std::filesystem;

namespace {

/// Bytes; in memory they become thirty times as many. What has come in from outside has room to grow, else it could
/// never be saved again.
constexpr std::size_t longestSave = 4 * stage::longestForeign;

fs::path pending(const fs::path& file) { return file.string() + "tmp"; }

/// Damaged files may still be mended one day: a second name keeps them when they are replaced.
void keepAside(const fs::path& file) {
  std::error_code ignored;
  const auto size = fs::file_size(file, ignored);
  if (ignored || size == 0) return;
  const auto changed = fs::last_write_time(file, ignored).time_since_epoch().count();
  const fs::path folder = file.parent_path() / "damaged";
  const fs::path kept = folder / (file.filename().string() + "-" + std::to_string(changed));
  stage::files::makeFolder(folder);
  if (fs::exists(kept, ignored)) return;
  fs::create_hard_link(file, kept, ignored);
  if (ignored) fs::copy_file(file, kept, ignored);
}

/// Nothing when it can't be opened; `why` then tells what the system said. The disk may fail for an instant, so it is
/// asked again. What opens each time and can't be read lies on a broken place: that counts as empty.
std::optional<std::string> contents(const fs::path& file, std::error_code& why) {
  constexpr int enough = 3;
  for (int closed = 0, broken = 0; closed < enough;) {
    if (auto bytes = stage::files::read(file)) return bytes;
    errno = 0;
    const bool there = stage::files::isFile(file);
    if (there && std::ifstream(file)) {
      if (++broken == enough) return "";
    } else {
      why.assign(there && errno == ENOENT ? EIO : errno, std::generic_category());  // it was seen, so it has not gone
      ++closed;
    }
  }
  return {};
}

}  // namespace

void flushFolder(const fs::path& folder) {
  const int open = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (open < 0) return;
  ::fsync(open);
  ::close(open);
}

void qvFileWriter::fail(int code, std::string text) {
  errc = code;
  err = std::move(text);
}

void qvFileWriter::clearError() { fail(0, {}); }

bool qvFileWriter::outOfReach() const {
  return errc == noFile && cause && cause != std::errc::no_such_file_or_directory;
}

nlohmann::json qvFileWriter::readOne(const fs::path& file) {
  const std::string damaged = "Unable to read file - file corruption.";
  const auto bytes = contents(file, cause);
  if (!bytes) {
    Log::warn("Unable to open file: {}: {}", file.string(), cause.message());
    fail(noFile, "Unable to open file.");
    return {};
  }
  if (bytes->empty()) fail(corrupt, damaged);
  const auto text = bytes->empty() ? std::nullopt : decrypt(*bytes);
  if (!text) return {};
  auto record = stage::parseForeign(*text, longestSave);
  if (record.is_discarded()) fail(corrupt, damaged);
  return record.is_structured() ? std::move(record) : nlohmann::json();
}

nlohmann::json qvFileWriter::readfile(const fs::path& file) {
  clearError();
  terrc = 0;
  terr.clear();
  const fs::path fresh = pending(file);
  std::error_code problem;
  const auto kind = fs::symlink_status(fresh, problem).type();
  const bool saved = kind == fs::file_type::regular || kind == fs::file_type::none;  // none: the disk can't tell
  if (saved) {
    if (auto record = readOne(fresh); !record.is_null()) {
      Log::debug("  read TMP file successfully : {}", fresh.filename().string());
      fs::rename(fresh, file, problem);  // needs no flush: it is read under either name
      if (problem) Log::debug("Failed to rename saved file - {}({})", problem.message(), file.filename().string());
      return record;
    }
    if (outOfReach()) return {};
    if (errc != noFile) {
      keepAside(fresh);
      terrc = errc ? errc : corrupt;
      terr = err;
    }
    clearError();
  }
  auto record = readOne(file);
  if (record.is_null()) {
    if (errc != noFile) keepAside(file);
    terrc = 0;
    terr.clear();
  } else if (terrc) {
    Log::debug("  TMP file corrupted, ignoring : {}", fresh.filename().string());
    fs::remove(fresh, problem);
  }
  return record;
}

bool qvFileWriter::refuse(const std::string& why, std::error_code said) {
  fail(notWritten, "Unable to write file: " + why);
  cause = said;
  Log::warn("{}", err);
  return false;
}

bool qvFileWriter::writefile(const nlohmann::json& record, const fs::path& file) {
  // Renamed in one step, so that a save that is cut off leaves the earlier one whole.
  const fs::path part = file.parent_path() / fmt::format(".{}part", file.filename().string());
  const bool written = writeAside(record, part) && takeOver(part, file);
  std::error_code ignored;
  if (written)
    flushFolder(file.parent_path());
  else if (fs::is_regular_file(part, ignored))
    fs::remove(part, ignored);
  return written;
}

bool qvFileWriter::writeAside(const nlohmann::json& record, const fs::path& aside) {
  if (!record.is_structured()) return refuse("there is no record");
  std::optional<std::string> bytes;
  try {
    // What can't be read back (a number that is none, too deep a tree) must not take the place of what can.
    const std::string text = record.dump();
    if (stage::parseForeign(text, longestSave) == record) bytes = encrypt(text);
  } catch (const nlohmann::json::exception& e) {
    return refuse(e.what());
  }
  if (!bytes) return refuse("the record would not read back as it is");
  errno = 0;
  if (!stage::files::write(aside, *bytes)) {
    const std::error_code said(errno ? errno : ENOSPC, std::generic_category());
    return refuse(said.message(), said);
  }
  if (errc == notWritten) clearError();
  return true;
}

bool qvFileWriter::readsWell(const fs::path& file) {
  const auto before = std::pair(errc, err);
  const bool good = !readOne(file).is_null();
  std::tie(errc, err) = before;
  return good;
}

bool qvFileWriter::takeOver(const fs::path& aside, const fs::path& file) {
  const fs::path fresh = pending(file);
  std::error_code problem;
  if (stage::files::isFile(fresh) && readsWell(fresh)) fs::rename(fresh, file, problem);
  fs::rename(aside, fresh, problem);
  return !problem || refuse(problem.message(), problem);
}
