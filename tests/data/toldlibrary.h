#pragma once
#include <nlohmann/json.hpp>
#include "app/library.h"
#include "app/wyndholm.h"

/// A native library that answers what the test puts into it. It has no cloud.
struct toldLibrary : dedUdevude {
  std::function<void(const nlohmann::json&)> push;
  nlohmann::json last, sent;
  void init(alertFunction) override {}
  void wyndholmSetCallback(std::function<void(const nlohmann::json&)> f) override { push = std::move(f); }
  int wyndholmSetClientVersion(int) override { return 0; }
  int wyndholmSetUsingStagingServer(bool) override { return 0; }
  int wyndholmSetUsingEmbeddedCredentials(bool) override { return 0; }
  void wyndholmRegister(const nlohmann::json& r) override { begin(kWyndholmRequestRegister, r); }
  void wyndholmConfigure(const nlohmann::json& r) override { begin(kWyndholmRequestConfigure, r); }
  void wyndholmShare(const nlohmann::json& r) override { begin(kWyndholmRequestShare, r); }
  void wyndholmVisit(const nlohmann::json& r) override { begin(kWyndholmRequestVisit, r); }
  void wyndholmFindUser(const nlohmann::json& r) override { begin(kWyndholmRequestFindUser, r); }
  void wyndholmGetTopLists() override { begin(kWyndholmRequestTopLists, {}); }
  void wyndholmGetTopUser(const nlohmann::json& r) override { begin(kWyndholmRequestTopUser, r); }
  void wyndholmGetTopEgg(const nlohmann::json& r) override { begin(kWyndholmRequestTopEgg, r); }
  void wyndholmGetRandomEgg(const nlohmann::json& r) override { begin(kWyndholmRequestRandomEgg, r); }
  void wyndholmHeartEgg(const nlohmann::json& r) override { begin(kWyndholmRequestHeartEgg, r); }
  void wyndholmInvite(const nlohmann::json& r) override { begin(kWyndholmRequestInvite, r); }
  void wyndholmUpdateGuestList(const nlohmann::json& r) override { begin(kWyndholmRequestUpdateGuestList, r); }
  void wyndholmTrickOrTreat(const nlohmann::json& r) override { begin(kWyndholmRequestTrickOrTreat, r); }
  void wyndholmSendEvent(const nlohmann::json& r) override { begin(kWyndholmRequestSendEvent, r); }
  void wyndholmQueryEvents(const nlohmann::json& r) override { begin(kWyndholmRequestQueryEvents, r); }
  void wyndholmRemoveEvents(const nlohmann::json& r) override { begin(kWyndholmRequestRemoveEvents, r); }
  void wyndholmCountEvents(const nlohmann::json& r) override { begin(kWyndholmRequestCountEvents, r); }
  void wyndholmUploadCode(const nlohmann::json& r) override { begin(kWyndholmRequestUploadCode, r); }
  void wyndholmCheckEggLaunch(const nlohmann::json& r) override { begin(kWyndholmRequestCheckEggLaunch, r); }
  nlohmann::json wyndholmGetLastResultData() override { return last; }
  void cloudsaveSetPlatform(const std::string&) override {}
  int cloudsaveGetStatus() override { return 1; }
  void cloudsaveSignIn() override {}
  void cloudsaveSignOut() override {}
  std::optional<std::vector<cloudSave>> cloudsaveGetSaveList(bool) override { return {}; }
  bool cloudsaveUploadData(const cloudTransfer&) override { return false; }
  bool cloudsaveDownloadData(const cloudTransfer&) override { return false; }
  void unlockAchievement(const std::string&) override {}
  double checkRemainingDiskSpace() override { return 0; }

  void begin(const std::string& request, const nlohmann::json& record) {
    sent = record;
    last = answer(request, kResultInProgress);
  }
  static nlohmann::json answer(const std::string& request, int code, nlohmann::json data = nullptr) {
    nlohmann::json r{{"name", kWyndholmEvent}, {"request", request}, {"resultcode", code}};
    if (!data.is_null()) r["resultdata"] = data;
    return r;
  }
};
