// One record kept as a JSON file, saved in two phases. A save goes to a pending file beside the stored one, and takes
// the stored one's place once it has proved readable: at the next read or the next save. So whatever happens while the
// game saves, the last complete save is there, and should that be damaged, the one before it.
#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

class qvFileWriter {
 public:
  static constexpr int noFile = 1000, notWritten = 1001, corrupt = 6000;

  virtual ~qvFileWriter() = default;

  /// The stored record (an object or a list), or null; `errc` then says why. What could not be read is kept aside in
  /// the folder "damaged" before anything takes its place; a file that can't be opened (1000) is left alone.
  nlohmann::json readfile(const std::filesystem::path& file);
  /// False, with `errc` 1001, when the record can't be stored whole. What was saved before then stays as it is.
  bool writefile(const nlohmann::json& record, const std::filesystem::path& file);
  /// The two halves of `writefile`, for who saves several files in one step: the record is written under another name
  /// on the same disk, and that file then becomes the newest save.
  bool writeAside(const nlohmann::json& record, const std::filesystem::path& aside);
  bool takeOver(const std::filesystem::path& aside, const std::filesystem::path& file);
  void clearError();
  /// Whether there is no record because the disk or its rights keep the file away: it is not lost.
  bool outOfReach() const;

  std::string err;
  int errc = 0;
  std::error_code cause;  // of 1000 and 1001: what the system said; nothing when the record itself was at fault
  // Why the pending file was refused, when the stored one was read in its place: the player has lost the last save.
  std::string terr;
  int terrc = 0;

 protected:
  /// Between the record's text and the file's bytes. `encrypt` returns nothing when the bytes would not open again,
  /// `decrypt` when they don't; it then sets `errc`.
  virtual std::optional<std::string> encrypt(const std::string& text) { return text; }
  virtual std::optional<std::string> decrypt(const std::string& bytes) { return bytes; }
  void fail(int code, std::string text);

 private:
  nlohmann::json readOne(const std::filesystem::path& file);
  bool refuse(const std::string& why, std::error_code said = {});
  bool readsWell(const std::filesystem::path& file);
};

/// A rename lasts only once its folder is on the disk, too.
void flushFolder(const std::filesystem::path& folder);
