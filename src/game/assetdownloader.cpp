#include "game/assetdownloader.h"
#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include "app/tuning.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "stage/archive.h"
#include "stage/files.h"
#include "stage/label.h"

namespace {

std::filesystem::path inCaches(const std::string& package) { return files::where().caches / package; }

/// A name from outside is never a path.
bool plainName(const std::string& name) {
  return !name.empty() && name[0] != '.' && name[0] != '-' &&
         std::all_of(name.begin(), name.end(),
                     [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '_' || c == '-'; });
}

/// The process that fetches it, or 0.
int fetch(const std::string& address, const std::string& into) {
  std::vector<std::string> words{"curl", "--silent", "--fail", "--location", "--max-time",
                                 "600",  "--output", into,     "--",         address};
  std::vector<char*> arguments;
  for (auto& w : words) arguments.push_back(w.data());
  arguments.push_back(nullptr);
  pid_t process = 0;
  return ::posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0 ? process : 0;
}

bool hasArrived(const std::string& package) {
  std::error_code why;
  if (std::filesystem::exists(std::filesystem::status(inCaches(package), why))) return true;
  Log::debug("Requested file not found; error: {}", why ? why.message() : "No error string provided");
  return false;
}

/// All its files lie in the caches folder. Those that a Mac adds don't count.
bool isThere(const std::string& package) {
  const auto inside = archive::unpack(inCaches(package), {}, {.folders = true, .onlyLook = true});
  return inside && std::ranges::all_of(inside.entries, [](const std::string& file) {
           return file.ends_with("DS_Store") || std::filesystem::exists(inCaches(file));
         });
}

const dialogEntry assetDownloaderEntry("dialogAssetDownloader", makeDialog<dialogAssetDownloader>);

}  // namespace

void assetDownloader::downloadPackage(const std::string& name, std::function<void(bool)> then) {
  const std::string whole = inCaches(name), part = whole + ".part";
  const int process = plainName(name) ? fetch(fmt::format("https://{}:8888/{}", B.ASSET_SERVER, name), part) : 0;
  if (!process) {
    after(1, [then] { then(false); });
    return;
  }
  wait(process, part, whole, then);
}

void assetDownloader::wait(int process, const std::string& part, const std::string& whole,
                           const std::function<void(bool)>& then) {
  after(100, [=, this] {
    int status = 0;
    if (::waitpid(process, &status, WNOHANG) == 0) return wait(process, part, whole, then);
    std::error_code problem;
    if (status == 0)
      std::filesystem::rename(part, whole, problem);
    else
      std::filesystem::remove(part, problem);
    Log::debug("entered downloadEvent with result code {}", status);
    then(status == 0 && !problem);
  });
}

dialogAssetDownloader::dialogAssetDownloader(const Args& a)
    : dialogPlain({.title = L("ASSET_DOWNLOADER_DLG_TITLE"), .text = L("ASSET_DOWNLOADER_DLG_DOWNLOADING_BODY")}),
      packageName(a.packageName) {
  if (packageName.empty()) {
    Log::info("No package name specified for downloading");
    return;
  }
  bui->visible = false;
  after(100, [this] {
    if (plainName(packageName) && hasArrived(packageName)) return unpack();
    downloader = makeFrom<assetDownloader>();
    downloader->downloadPackage(packageName, [this](bool arrived) {
      if (!arrived) return finish("DOWNLOAD_FAILED");
      Log::debug("Checking for file at location {}", inCaches(packageName).string());
      unpack();
    });
  });
}

void dialogAssetDownloader::unpack() {
  if (isThere(packageName)) return finish("FILES_READY");
  body->write(L("ASSET_DOWNLOADER_DLG_EXTRACTING_BODY"));
  after(100, [this] {
    const auto outcome = archive::unpack(inCaches(packageName), files::where().caches, {.folders = true});
    if (!outcome) Log::warn("The package {} can't be unpacked: {}", packageName, outcome.problem);
    finish(outcome ? "FILES_READY" : "EXTRACT_FAILED");
  });
}

void dialogAssetDownloader::finish(const std::string& text) {
  body->write(L("ASSET_DOWNLOADER_DLG_" + text + "_BODY"));
  bui->visible = true;
}
