#include "stage/archive.h"
#include <doctest/doctest.h>
#include <sys/stat.h>
#include <zip.h>
#include "../freshfolders.h"

using namespace stage;
namespace fs = std::filesystem;

namespace {

/// An archive as a stranger would make it.
void makeArchive(const fs::path& file, const std::vector<std::string>& names, const std::string& content,
                 mode_t mode = S_IFREG | 0600) {
  zip_t* z = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (auto& name : names) {
    const auto i =
        zip_file_add(z, name.c_str(), zip_source_buffer(z, content.data(), content.size(), 0), ZIP_FL_ENC_UTF_8);
    zip_file_set_external_attributes(z, static_cast<zip_uint64_t>(i), 0, ZIP_OPSYS_UNIX,
                                     static_cast<zip_uint32_t>(mode) << 16);
  }
  REQUIRE(zip_close(z) == 0);
}

int filesIn(const fs::path& folder) {
  return static_cast<int>(std::distance(fs::recursive_directory_iterator(folder), fs::recursive_directory_iterator()));
}

}  // namespace

TEST_CASE("files come out of an archive as they went in") {
  const freshFolders here;
  fs::create_directories(here.base / "in/deep");
  fs::create_directories(here.base / "out");
  const std::string large(300000, 'x'), odd("\0\xff", 2);
  files::write(here.base / "in/session.dattmp", large);
  files::write(here.base / "in/deep/egg1.tmktmp", odd);
  const fs::path file = here.base / "a.zip";

  const auto packed = archive::pack(file, {here.base / "in/session.dattmp", here.base / "in/deep/egg1.tmktmp"});
  CHECK(packed.problem == "");
  CHECK(fs::file_size(file) < 10000);
  const auto unpacked = archive::unpack(file, here.base / "out");
  CHECK(unpacked.problem == "");
  CHECK(unpacked.entries == std::vector<std::string>{"session.dattmp", "egg1.tmktmp"});
  CHECK(files::read(here.base / "out/session.dattmp") == large);
  CHECK(files::read(here.base / "out/egg1.tmktmp") == odd);

  CHECK(archive::pack(file, {here.base / "in/gone"}).problem.find("gone") != std::string::npos);
  CHECK(archive::unpack(file, here.base / "out"));  // a failed one leaves the archive that stood there
}

TEST_CASE("no entry leaves its folder, and a bad archive leaves nothing behind") {
  const freshFolders here;
  const fs::path out = here.base / "out", file = here.base / "a.zip";
  fs::create_directories(out);
  const std::string content(5000, 'x');
  for (const char* bad : {"../egg", "/tmp/egg", "a/../../egg", "deep/egg", "..", "a\\egg", "a/", "c:egg"}) {
    CAPTURE(bad);
    makeArchive(file, {"good", bad}, content);
    CHECK_FALSE(archive::unpack(file, out));
  }
  makeArchive(file, {"link"}, "/etc/passwd", S_IFLNK | 0777);
  CHECK_FALSE(archive::unpack(file, out));
  makeArchive(file, {"a", "b"}, content);
  CHECK_FALSE(archive::unpack(file, out, {.mostBytes = 9999}));
  CHECK_FALSE(archive::unpack(file, out, {.mostEntries = 1}));
  std::string bytes = *files::read(file);
  files::write(file, bytes.substr(0, bytes.size() / 2));
  CHECK_FALSE(archive::unpack(file, out));
  bytes[33] ^= 1;
  files::write(file, bytes);
  CHECK_FALSE(archive::unpack(file, out));
  CHECK_FALSE(archive::unpack(here.base / "none.zip", out));
  CHECK(filesIn(out) == 0);

  makeArchive(file, {"deep/", "deep/er/egg"}, content);
  fs::create_symlink(here.base / "victim", out / "plain");
  CHECK(archive::unpack(file, out, {.folders = true}));
  CHECK(files::read(out / "deep/er/egg") == content);
  makeArchive(file, {"plain"}, content);
  CHECK(archive::unpack(file, out));
  CHECK_FALSE(fs::exists(here.base / "victim"));
}
