// Where the stage's files lie: what ships with the game, and what the player owns.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <system_error>

namespace stage::files {

using path = std::filesystem::path;

struct folders {
  path resources;  // pictures, sounds, data: read-only
  path documents;  // saves: nobody else writes here
  path caches, temporary, pictures;
};
const folders& where();
void setFolders(folders f);
/// Keeps a second copy of the game off the documents folder. False when another one is at work there;
/// throws std::system_error when the folder takes no lock.
bool claimDocuments();
void releaseDocuments();
/// The folders of this user on this machine; `data` replaces the data folder when it is given.
folders usual(const path& resources, const path& data = {});

/// Whether a plain file lies there itself. A link may lead anywhere, and who opens a pipe waits for ever.
bool isFile(const path& file);
/// Whether there is such a folder. Whatever else stands in its place is removed: behind a link lie somebody else's
/// files.
bool folderOrNothing(const path& folder);
/// Makes the folder unless it is there, in the place of whatever else is.
std::error_code makeFolder(const path& folder);

bool exists(const std::string& resource);
/// Nothing for what is no plain file.
std::optional<std::string> read(const path& file);
std::optional<std::string> resource(const std::string& name);
/// Writes the whole file and brings it to the disk; false when anything of it failed.
bool write(const path& file, const std::string& bytes);
/// The same for a copy that can be made again: the system brings it to the disk when it likes.
bool jotDown(const path& file, const std::string& bytes);

}  // namespace stage::files
