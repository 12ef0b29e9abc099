#include "community/standin/cloudfolder.h"
#include <nlohmann/json.hpp>
#include "app/wyndholm.h"
#include "framework/log.h"
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/foreign.h"

namespace fs = std::filesystem;
using nlohmann::json;
using namespace stage;

/// The file is the old one or the new one, whenever the power fails.
static bool replace(const fs::path& file, const std::string& bytes) {
  std::error_code problem;
  fs::create_directories(file.parent_path(), problem);
  const fs::path fresh = file.string() + ".new";
  const bool written = files::write(fresh, bytes);
  if (written) fs::rename(fresh, file, problem);
  if (written && !problem) return true;
  Log::error("{} could not be written", file.string());
  return false;
}

fs::path cloudFolder::file(const std::string& savename, const std::string& ending) const {
  return folder / (fs::path(savename).filename().string() + ending);
}

std::vector<cloudSave> cloudFolder::list() const {
  std::vector<cloudSave> saves;
  std::error_code none;
  for (auto& entry : fs::directory_iterator(folder, none)) {
    if (entry.path().extension() != ".zip") continue;
    const std::string name = entry.path().stem();
    const json note = parseForeign(files::read(file(name, ".json")).value_or(""));
    const json modified = note.is_object() ? note.value("modified", json()) : json();
    saves.push_back({name, textIn(note, "description", name), modified.is_number() ? modified.get<double>() : 0});
  }
  std::sort(saves.begin(), saves.end(), [](auto& a, auto& b) { return a.name < b.name; });
  return saves;
}

bool cloudFolder::keep(const cloudTransfer& t) const {
  const auto archive = files::read(t.filename);
  const json note{{"description", t.savedesc}, {"modified", clock::wall()}};
  if (!archive || !replace(file(t.savename, ".zip"), *archive) ||
      !replace(file(t.savename, ".json"), note.dump(-1, ' ', false, json::error_handler_t::replace)))
    return false;
  std::error_code ignored;
  fs::remove(t.filename, ignored);
  return true;
}

bool cloudFolder::giveBack(const cloudTransfer& t) const {
  const auto archive = files::read(file(t.savename, ".zip"));
  return archive && replace(t.filename, *archive);
}
