// Packages of further pictures and sounds: fetched from the game's server into the caches folder, and unpacked there.
// Nothing in the game asks for one; the gallery shows the dialog.
#pragma once
#include <functional>
#include <string>
#include "ui/dialog.h"

class assetDownloader : public stage::life {
 public:
  /// Calls `then` once, with whether the whole package has arrived.
  void downloadPackage(const std::string& packageName, std::function<void(bool)> then);

 private:
  void wait(int process, const std::string& part, const std::string& whole, const std::function<void(bool)>& then);
};

/// Shows the player how a package comes, and can be closed when it is there or when it failed.
class dialogAssetDownloader : public dialogPlain {
 public:
  struct Args {
    std::string packageName;  // without one it only stands there
  };
  explicit dialogAssetDownloader(const Args& a);

 private:
  void unpack();  // unless that was done before
  void finish(const std::string& text);
  const std::string packageName;
  std::shared_ptr<assetDownloader> downloader;
};
