// Cloud save, `APP->cloudsave`: a copy of everything that the player owns lies with the cloud service of the native
// library, and can be put back on the device.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>
#include "app/library.h"
#include "stage/life.h"

/// States of the cloud service. Every number below 0 is an error, also one that has no name here.
namespace cloudsave {
inline constexpr int kStatusSignedOut = 1, kStatusSignedIn = 2, kStatusBusyBase = 100, kStatusWaiting = 101,
                     kStatusSigningIn = 102, kStatusSigningOut = 103, kStatusDownloading = 104, kStatusUploading = 105;
inline constexpr int kErrorUnknown = -1, kErrorUserCanceled = -2, kErrorNetworkFailure = -3, kErrorSigninFailed = -4,
                     kErrorReconnectRequired = -6;
constexpr bool isBusy(int status) { return status > kStatusBusyBase; }  // nothing in the game calls it
constexpr bool isConnected(int status) { return status == kStatusSignedIn; }
constexpr bool isError(int status) { return status < 0; }
/// Opens a message about the cloud that belongs to the player's store.
void tellTrouble(std::function<void()> then = {});
}  // namespace cloudsave

class addonCloudsave : public stage::life {
 public:
  /// Tells the library whose cloud to use, by the store from which the game came.
  addonCloudsave();

  struct answer {
    int errorCode = 0;  // 0 = all went well
    std::vector<cloudSave> saves;
  };
  using listener = std::function<void(const answer&)>;

  /// Neither signed out nor in trouble.
  bool isConnected() const;
  void signIn(listener then) { reach(true, std::move(then)); }
  void signOut(listener then) { reach(false, std::move(then)); }
  void getSaveList(listener then);

  /// Saves everything and sends it to the cloud. Does nothing, and reports success, when that was done a short
  /// while ago or is being done.
  void uploadSaves(const std::string& savename, listener then = {}, std::string savedesc = {});
  /// Puts a save from the cloud in the place of the device's. When anything goes wrong the device stays as it was.
  void downloadSaves(const std::string& savename, listener then);

  /// The player's switch. Hides the loading overlay and tells `then` whether cloud save is on.
  void toggleSettings(bool on, std::function<void(bool)> then);
  /// "savegame_001", or the number after the highest one in the list.
  static std::string generateNewSaveName(const std::vector<cloudSave>& saves);

 private:
  /// Asks again and again, with a pause between, until `done` says so.
  void poll(double pause, std::function<bool()> done);
  /// Has the library begin as soon as it can. Once it is no longer `busy`, `then` hears the error, 0 = none.
  void transfer(std::function<bool()> begin, int busy, std::function<void(int error)> then);
  int status() const;
  void failUpload(int error, const listener& then);
  void reach(bool signedIn, listener then);
  void finishSwitch(const answer& a, const std::function<void(bool)>& then);
  bool uploading = false;
};
