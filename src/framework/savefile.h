// The enciphered save container: what players trust with months of care. It reads the files of every version of the
// game and writes the newest kind.
//
//   qvSessionManager store({.filename = "egg1a2b3.tmk", .key = overeasy("egg1a2b3.tmk", "egg")});
//   if (store.errc == qvSessionManager::corrupt) …
//   store.save(record);
#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include "framework/filewriter.h"
#include "framework/savekeys.h"

class qvSessionManager : public qvFileWriter {
 public:
  struct Args {
    std::string filename = "session.dat";  // in the documents folder; may name a folder in it
    std::optional<saveKey> key;            // needed, but for plain files
    bool nocrypt = false;                  // the file holds bare JSON
    bool noload = false;                   // else it is read at once
    bool ornew = false;                    // a file that gives no record gives `standard`, which is saved
    nlohmann::json standard = {
        {"version", 1000}, {"deviceid", ""}, {"users", nlohmann::json::array()}, {"music", 1}, {"sfx", 1}};
  };
  explicit qvSessionManager(Args a);

  void load();
  /// False, with `errc` 1001, when it was not written: the last good save is still there.
  bool save();
  bool save(nlohmann::json record);

  static constexpr int version = 150;
  nlohmann::json data;                     // null when there is no record
  std::optional<int> detectedFileVersion;  // none for a missing file and for the oldest kinds

  // May change between two saves.
  std::string filename;
  std::optional<saveKey> key;
  bool nocrypt = false;

 protected:
  std::optional<std::string> encrypt(const std::string& text) override;
  std::optional<std::string> decrypt(const std::string& bytes) override;

 private:
  void checkKey() const;
  std::filesystem::path file() const;
  bool ornew;
  nlohmann::json standard;
};
