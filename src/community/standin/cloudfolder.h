// The cloud of the offline stand-in: a folder in which each save has its archive and a note that describes it.
#pragma once
#include <filesystem>
#include "app/library.h"

class cloudFolder {
 public:
  explicit cloudFolder(std::filesystem::path where) : folder(std::move(where)) {}

  std::vector<cloudSave> list() const;
  /// Takes the archive over. False when it could not be kept; an earlier one of its name is then still there.
  bool keep(const cloudTransfer& t) const;
  bool giveBack(const cloudTransfer& t) const;

 private:
  std::filesystem::path file(const std::string& savename, const std::string& ending) const;
  const std::filesystem::path folder;
};
