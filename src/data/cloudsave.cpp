#include "data/cloudsave.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/settings.h"
#include "app/store.h"
#include "app/tuning.h"
#include "data/backup.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/modeluser.h"
#include "framework/appconsts.h"
#include "framework/dir.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "stage/clock.h"
#include "stage/device.h"
#include "stage/files.h"
#include "ui/popups.h"

using namespace cloudsave;
namespace fs = std::filesystem;

namespace {

const std::string& appStore() { return stage::device::about().appStore; }

/// Names come from the cloud and become file names here.
bool isSaveName(const std::string& name) {
  return name.starts_with("savegame_") && name.size() > 9 && name.size() < 32 &&
         name.find_first_not_of("0123456789", 9) == std::string::npos;
}

/// By what the player knows the save again.
std::string describe() {
  const auto& device = stage::device::about();
  const auto& user = APP->manager->currentuser;
  if (user && !user->wyndholm.userName.empty()) return user->wyndholm.userName;
  if (!device.name.empty() && device.name != "unknown") return device.name;
  if (!device.model.empty()) return device.model;
  return stage::clock::format("%d/%m/%y", stage::clock::wall());
}

void discard(const fs::path& file) {
  std::error_code ignored;
  fs::remove(file, ignored);
}

/// An upload or a download that was cut off leaves the player's records as plain text.
void clearRemains() {
  const auto& here = stage::files::where();
  for (auto& file : qvDir::list(here.documents, false))
    if (file.ends_with(".zip") && isSaveName(file.substr(0, file.size() - 4))) discard(here.documents / file);
  if (stage::files::isFile(here.temporary)) return;  // it is the player's
  std::error_code ignored;
  fs::remove_all(here.temporary, ignored);
  stage::files::makeFolder(here.temporary);
}

void tell(const addonCloudsave::listener& then, const addonCloudsave::answer& a) {
  if (then) then(a);
}

void refuse(const std::string& savename, const addonCloudsave::listener& then) {
  Log::error("\"{}\" is no name of a cloud save", savename);
  tell(then, {.errorCode = kErrorUnknown});
}

}  // namespace

void cloudsave::tellTrouble(std::function<void()> then) {
  const std::string name = appStore() == "amazon" ? "AMAZON" : appStore() == "apple" ? "IOS" : "GOOGLEPLAY";
  openPopup(popups::Ok, {.title = L("CLOUDSAVE_ERROR_" + name + "_TITLE"),
                         .body = L("CLOUDSAVE_ERROR_" + name + "_BODY"),
                         .ok = std::move(then)});
}

addonCloudsave::addonCloudsave() {
  clearRemains();
  if (CONST::IOS()) return;
  APP->library->cloudsaveSetPlatform(appStore() == "amazon" || appStore() == "apple" ? appStore() : "googleplay");
}

int addonCloudsave::status() const { return APP->library->cloudsaveGetStatus(); }

bool addonCloudsave::isConnected() const { return !isError(status()) && status() != kStatusSignedOut; }

void addonCloudsave::poll(double pause, std::function<bool()> done) {
  if (!done()) after(pause, [this, pause, done = std::move(done)] { poll(pause, done); });
}

void addonCloudsave::reach(bool signedIn, listener then) {
  after(1, [this, signedIn, then = std::move(then)] {
    const auto ask = [signedIn] {
      if (signedIn)
        APP->library->cloudsaveSignIn();
      else
        APP->library->cloudsaveSignOut();
    };
    ask();
    poll(200, [this, signedIn, ask, then] {
      const int now = status();
      const bool there = now == (signedIn ? kStatusSignedIn : kStatusSignedOut);
      if (there || isError(now))
        then({.errorCode = std::min(now, 0)});
      else
        ask();
      return there || isError(now);
    });
  });
}

void addonCloudsave::getSaveList(listener then) {
  after(1, [this, then = std::move(then)] {
    poll(200, [this, then] {
      auto saves = APP->library->cloudsaveGetSaveList(false);
      if (!saves && !isError(status())) return false;
      then(saves ? answer{.saves = std::move(*saves)} : answer{.errorCode = status()});
      return true;
    });
  });
}

void addonCloudsave::transfer(std::function<bool()> begin, int busy, std::function<void(int)> then) {
  poll(1000, [this, begin = std::move(begin), busy, then = std::move(then), begun = std::make_shared<bool>()] {
    if (!*begun) *begun = begin();
    const int now = status();
    if (!isError(now) && (!*begun || now == busy)) return false;
    then(std::min(now, 0));
    return true;
  });
}

void addonCloudsave::uploadSaves(const std::string& savename, listener then, std::string savedesc) {
  if (!isSaveName(savename)) return refuse(savename, then);
  const double pause = APP->env >= Application::ENV_DEV ? 30 : B.CLOUDSAVE_UPLOAD_FREQUENCY;
  const double since = wallTime() - getLSItem("lastcloudsave", 0.);  // below 0: the clock was ahead then
  if (uploading || (since >= 0 && since <= pause)) {
    Log::info("Cloud save being delayed until upload frequency times out");
    return tell(then, {});
  }
  if (!APP->manager->saveAll(true)) return failUpload(kErrorUnknown, then);  // the files are behind
  const fs::path archive = stage::files::where().documents / (savename + ".zip");
  const auto end = [this, archive, then = std::move(then)](int error) {
    uploading = false;
    discard(archive);
    if (error) {
      failUpload(error, then);
    } else {
      setLSItem("lastcloudsave", wallTime());
      tell(then, {});
    }
  };
  uploading = true;
  if (const auto problem = packSaves(archive); !problem.empty()) {
    Log::error("{}", problem);
    APP->manager->saveAll(true);  // what can't be read any more is still in memory
    return end(kErrorUnknown);
  }
  const cloudTransfer t{archive.string(), savename, savedesc.empty() ? describe() : std::move(savedesc)};
  transfer([t] { return APP->library->cloudsaveUploadData(t); }, kStatusUploading, end);
}

/// A switch that is on promises a copy.
void addonCloudsave::failUpload(int error, const listener& then) {
  if (isConnected()) signOut([](auto&) {});
  tell(then, {.errorCode = error});
}

void addonCloudsave::downloadSaves(const std::string& savename, listener then) {
  if (!isSaveName(savename)) return refuse(savename, then);
  APP->manager->saveAll(true);
  const fs::path archive = stage::files::where().temporary / (savename + ".zip");
  discard(archive);
  const auto arrived = [archive, then](int error) {
    const auto problem = error ? "the download ended with " + std::to_string(error) : restoreSaves(archive);
    discard(archive);
    if (problem.empty()) {
      Log::info("Reload eggmanager");
      APP->manager->reload([then] {
        Log::info("> Local Session Re-loaded");
        APP->checkForComeBackAward();
        APP->manager->checkForHauntingWindow();
        tell(then, {});
      });
    } else {
      Log::error("UNZIP ERROR: {}", problem);
      tell(then, {.errorCode = error ? error : kErrorUnknown});
    }
  };
  const cloudTransfer t{.filename = archive.string(), .savename = savename};
  transfer([t] { return APP->library->cloudsaveDownloadData(t); }, kStatusDownloading, arrived);
}

void addonCloudsave::toggleSettings(bool on, std::function<void(bool)> then) {
  const auto finish = [this, then](const answer& a) { finishSwitch(a, then); };
  const std::string savename = cloudCopy();
  if (!on) {
    book([] { setCloudDeclined(true); });
    signOut([then](auto&) {
      APP->hideLoad();
      then(false);
    });
  } else if (isSaveName(savename)) {
    signIn([this, finish, savename](auto& a) {
      if (a.errorCode) return finish(a);
      uploadSaves(savename, finish);
    });
  } else {
    getSaveList([this, finish](auto& a) {
      if (a.errorCode) return finish(a);
      const std::string fresh = generateNewSaveName(a.saves);
      setCloudCopy(fresh);
      uploadSaves(fresh, finish);
    });
  }
}

void addonCloudsave::finishSwitch(const answer& a, const std::function<void(bool)>& then) {
  APP->hideLoad();
  book([&] { setCloudDeclined(a.errorCode == kErrorUserCanceled); });
  if (!a.errorCode) {
    stage::post(evtCloudsaveOn{});
  } else if (a.errorCode != kErrorUserCanceled) {
    tellTrouble();
  }
  if (a.errorCode && isConnected()) return signOut([then](auto&) { then(false); });
  then(!a.errorCode);
}

std::string addonCloudsave::generateNewSaveName(const std::vector<cloudSave>& saves) {
  int highest = 0;
  for (auto& save : saves) {
    const auto digits = save.name.find_first_of("0123456789");
    if (digits != std::string::npos) highest = std::max(highest, std::atoi(save.name.substr(digits, 9).c_str()));
  }
  return fmt::format("savegame_{:03}", highest + 1);
}
