// The maker's native library as the game sees it: community requests, cloud save and two services of the device. The
// game runs with the library, with its offline substitute, or without either.
#pragma once
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

/// One save in the cloud.
struct cloudSave {
  std::string name, description;
  double modified = 0;  // seconds since the epoch
};

struct cloudTransfer {
  std::string filename;  // the whole path of the archive
  std::string savename;
  std::string savedesc;  // uploads only
  bool disableSignIn = false;
};

class dedUdevude {
 public:
  virtual ~dedUdevude() = default;

  using alertFunction = std::function<void(const std::string& name, const std::string& message)>;
  /// The library shows its own messages through `alert`.
  virtual void init(alertFunction alert) = 0;

  // Community. Settings return a result code, 0 = success.
  virtual void wyndholmSetCallback(std::function<void(const nlohmann::json& record)> callback) = 0;
  virtual int wyndholmSetClientVersion(int version) = 0;
  virtual int wyndholmSetUsingStagingServer(bool on) = 0;
  virtual int wyndholmSetUsingEmbeddedCredentials(bool on) = 0;
  // The requests; one at a time.
  virtual void wyndholmRegister(const nlohmann::json& record) = 0;
  virtual void wyndholmConfigure(const nlohmann::json& record) = 0;
  virtual void wyndholmShare(const nlohmann::json& record) = 0;
  virtual void wyndholmVisit(const nlohmann::json& record) = 0;
  virtual void wyndholmFindUser(const nlohmann::json& record) = 0;
  virtual void wyndholmGetTopLists() = 0;
  virtual void wyndholmGetTopUser(const nlohmann::json& record) = 0;
  virtual void wyndholmGetTopEgg(const nlohmann::json& record) = 0;
  virtual void wyndholmGetRandomEgg(const nlohmann::json& record) = 0;
  virtual void wyndholmHeartEgg(const nlohmann::json& record) = 0;
  virtual void wyndholmInvite(const nlohmann::json& record) = 0;
  virtual void wyndholmUpdateGuestList(const nlohmann::json& record) = 0;
  virtual void wyndholmTrickOrTreat(const nlohmann::json& record) = 0;
  virtual void wyndholmSendEvent(const nlohmann::json& record) = 0;
  virtual void wyndholmQueryEvents(const nlohmann::json& record) = 0;
  virtual void wyndholmRemoveEvents(const nlohmann::json& record) = 0;
  virtual void wyndholmCountEvents(const nlohmann::json& record) = 0;
  virtual void wyndholmUploadCode(const nlohmann::json& record) = 0;
  virtual void wyndholmCheckEggLaunch(const nlohmann::json& record) = 0;
  /// The record of the latest request: in progress, or its result once. Null when none waits.
  virtual nlohmann::json wyndholmGetLastResultData() = 0;

  // Cloud save. What can't begin yet, because the service is busy or signed out, returns nothing or false; the service
  // then signs in by itself, unless that is disabled. Repeated calls change nothing.
  virtual void cloudsaveSetPlatform(const std::string& platform) = 0;  // "amazon", "apple", "googleplay"
  virtual int cloudsaveGetStatus() = 0;  // 1 signed out, 2 signed in, above 100 busy, below 0 an error
  virtual void cloudsaveSignIn() = 0;
  virtual void cloudsaveSignOut() = 0;
  virtual std::optional<std::vector<cloudSave>> cloudsaveGetSaveList(bool disableSignIn) = 0;
  virtual bool cloudsaveUploadData(const cloudTransfer& t) = 0;
  /// When the status is no longer "downloading", the archive stands at `filename`.
  virtual bool cloudsaveDownloadData(const cloudTransfer& t) = 0;

  // The device.
  virtual void unlockAchievement(const std::string& id) = 0;
  virtual double checkRemainingDiskSpace() = 0;
};
