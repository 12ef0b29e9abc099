// Throws changed files at the save container and at the archive reader, for as long as it is let. Built with
//   clang++ -std=c++20 -g -O1 -fsanitize=fuzzer,address,undefined -Isrc -include src/common.h
// and the sources of what it includes; run with a folder of files to begin with.
#include "framework/savefile.h"
#include <cstring>
#include "../freshfolders.h"
#include "framework/log.h"
#include "framework/saveformats.h"
#include "stage/archive.h"

using nlohmann::json;

namespace {

void must(bool holds) {
  if (!holds) std::abort();
}

/// Whatever the file held: a record or a reason, and what was read can be saved and read again.
void read(const freshFolders& here, const std::string& bytes, bool plain) {
  static const saveKey key = overeasy("egg1.tmk", "egg");
  const qvSessionManager::Args args{
      .filename = "egg1.tmk", .key = plain ? std::nullopt : std::optional(key), .nocrypt = plain};
  stage::files::write(here.documents() / "egg1.tmktmp", bytes);
  stage::files::write(here.documents() / "egg1.tmk", bytes);
  qvSessionManager store(args);
  if (store.data.is_null()) {
    must(store.errc == qvSessionManager::corrupt || json::accept(bytes) || !plain);
    return;
  }
  must(store.errc == 0);
  must(store.save());
  must(qvSessionManager(args).data == store.data);
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static const freshFolders here(std::filesystem::current_path() / "assets");
  Log::printToTerminal = false;
  if (size == 0) return 0;
  const std::string bytes(reinterpret_cast<const char*>(data) + 1, size - 1);
  switch (data[0] % 4) {
    case 0: read(here, bytes, false); break;
    case 1: read(here, bytes, true); break;
    case 2: read(here, sealSave(bytes, overeasy("egg1.tmk", "egg"), 150), false); break;
    default:
      stage::files::write(here.base / "a.zip", bytes);
      stage::archive::unpack(here.base / "a.zip", here.base / "out", {.folders = true, .mostBytes = 100000});
  }
  std::filesystem::remove_all(here.documents() / "damaged");
  std::filesystem::remove_all(here.base / "out");
  return 0;
}
