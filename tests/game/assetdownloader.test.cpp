#include "game/assetdownloader.h"
#include "../ui/withwidgets.h"
#include "stage/archive.h"
#include "stage/label.h"

TEST_CASE_FIXTURE(withWidgets, "a package is unpacked beside the caches, and a bad one is told") {
  using namespace stage;
  const auto caches = files::where().caches;
  REQUIRE(files::write(base / "tune.ogg", "la la"));
  REQUIRE(archive::pack(caches / "songs.zip", {base / "tune.ogg"}));
  REQUIRE(files::write(caches / "broken.zip", "no package"));

  const std::pair<const char*, const char*> cases[] = {
      {"songs.zip", "ASSET_DOWNLOADER_DLG_FILES_READY_BODY"},
      {"broken.zip", "ASSET_DOWNLOADER_DLG_EXTRACT_FAILED_BODY"},
      {"../saves/device", "ASSET_DOWNLOADER_DLG_DOWNLOAD_FAILED_BODY"},
  };
  for (auto& [package, text] : cases) {
    const auto d = make<dialogAssetDownloader>({.packageName = package});
    CHECK_FALSE(d->bui->visible);
    pass(1000);
    CHECK(d->body->written() == L(text));
    CHECK(d->bui->visible);  // it can always be closed
    d->destroy();
  }
  CHECK(files::read(caches / "tune.ogg") == "la la");

  const auto openAgain = [&] {
    const auto d = make<dialogAssetDownloader>({.packageName = "songs.zip"});
    pass(1000);
    CHECK(d->body->written() == L("ASSET_DOWNLOADER_DLG_FILES_READY_BODY"));
    d->destroy();
    return files::read(caches / "tune.ogg").value_or("");
  };
  REQUIRE(files::write(caches / "tune.ogg", "la di da"));
  CHECK(openAgain() == "la di da");  // nothing is missing
  std::filesystem::remove(caches / "tune.ogg");
  CHECK(openAgain() == "la la");
}
