// The files in which the player's records lie: "session.dat" and one for each user, house and egg. What can't be read
// goes to the folder "damaged" beside them; nothing that the player owns is ever thrown away for being damaged.
#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <system_error>
#include <vector>
#include "framework/log.h"

struct saveName {
  std::string kind, id;  // "egg" and "a1b2c"; the session has no id
  bool operator==(const saveName&) const = default;
  std::string file() const { return kind == "session" ? "session.dat" : kind + id + ".tmk"; }
  /// Only names of the forms that the game gives; a name from outside is never a path.
  static std::optional<saveName> parse(const std::string& file);
  /// Whether the id can be one of the game's. Those inside a record come from outside, too.
  bool valid() const { return parse(file()) == *this; }
};

struct savedRecord {
  enum class states { good, missing, damaged } state = states::missing;
  nlohmann::json record;
  bool current = false;  // lies on the disk in today's form
  std::string problem;   // why there is no record
};

/// The newest copy that can be read. When that is not the last one saved, the player is told. A name that is not valid
/// is missing, whatever lies there. Throws std::system_error when the record is out of reach: it is not lost, and no
/// new one may take its place.
savedRecord readSave(const saveName& name);
/// Tells the player of a record that should be there, and of which no copy is left.
void tellLost(const saveName& name);
bool writeSave(const saveName& name, const nlohmann::json& record);

struct saveChange {
  saveName name;
  nlohmann::json record;  // null: the file is removed
};
struct saveFailure {
  std::error_code cause;  // what the system said; nothing when a record itself was at fault
};
/// Changes the files in one step: wherever the program is ended, the next start finds all of the changes or none.
std::optional<saveFailure> writeSaves(const std::vector<saveChange>& changes);

struct endedSaves {
  std::vector<saveChange> changes;
  std::optional<saveFailure> failure;
  std::vector<lvLogEvent> said;
};
/// `writeSaves` on a thread of its own, as a disk may take half a second and the picture must not stand still. Whatever
/// else reads or changes the saves waits for it. Each call needs its `endSaves` before the next one.
void beginSaves(std::vector<saveChange> changes);
/// Whether `endSaves` need not wait.
bool savesReady();
endedSaves endSaves();

/// Completes a step that was cut off after it had been decided. Called before the saves are read.
std::optional<saveFailure> finishSaves();
/// Throws std::runtime_error, with the reason, when there are saves that can't be opened. Touches none of them.
void requireOpenableSaves();
/// Removes folders and pipes that stand where saves belong. Throws, too, for a link: the player's own saves may lie
/// behind it, and a new game would take their place.
void clearPlacesOfSaves();

void removeSave(const saveName& name);
/// Moves every copy of the record to "damaged".
void setAside(const saveName& name);

/// The records of a kind that lie on the disk, by name; of all kinds without one.
std::vector<saveName> savesOnDisk(const std::string& kind = {});
/// A new id of five characters that no record of the kind has.
std::string newSaveId(const std::string& kind);
