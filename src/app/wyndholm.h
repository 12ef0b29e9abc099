// The values by which the game, the community's request layer and the native library understand each other.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>

inline constexpr int kWyndholmClientVersion = 15;  // of the protocol
inline constexpr const char* kWyndholmEvent = "wyndholmEvent";

/// `resultcode` of a result record: up to 2 it is on its way, below 0 it failed.
enum wyndholmResult {
  kResultSuccess = 0,
  kResultCheckProgress = 1,  // the request layer's own: time to ask the library
  kResultInProgress = 2,
  kResultUnavailableMaintenance = -1,
  kResultUnavailableUnreachable = -2,
  kResultInvalidParameter = -3,
  kResultInvalidInitialization = -4,
  kResultIncompatibleVersion = -5,
  kResultFloodProtection = -6,
  kResultFindIncomplete = -7,
  kResultAuthUnreachable = -8,
  kResultAuthUnauthorized = -9,
  kResultEmailAlreadyInUse = -101,
  kResultProfileAlreadyInUse = -102,
  kResultUserAccountsTableWriteError = -103,
  kResultUsersTableWriteError = -104,
  kResultUsersAndHeartsTableWriteError = -105,
  kResultRewardsTableWriteError = -106,
  kResultEmailNotFound = -201,
  kResultProfileNotFound = -202,
  kResultProfileDataError = -203,
  kResultDataMissing = -301
};

inline constexpr const char* kWyndholmRequestUnknown = "unknown";
inline constexpr const char* kWyndholmRequestRegister = "register";
inline constexpr const char* kWyndholmRequestConfigure = "configure";
inline constexpr const char* kWyndholmRequestShare = "share";
inline constexpr const char* kWyndholmRequestVisit = "visit";
inline constexpr const char* kWyndholmRequestFindUser = "finduser";
inline constexpr const char* kWyndholmRequestTopLists = "toplists";
inline constexpr const char* kWyndholmRequestTopUser = "topuser";
inline constexpr const char* kWyndholmRequestTopEgg = "topegg";
inline constexpr const char* kWyndholmRequestRandomEgg = "randomegg";
inline constexpr const char* kWyndholmRequestHeartEgg = "heartegg";
inline constexpr const char* kWyndholmRequestInvite = "invite";
inline constexpr const char* kWyndholmRequestUpdateGuestList = "updateguests";
inline constexpr const char* kWyndholmRequestTrickOrTreat = "trickortreat";
inline constexpr const char* kWyndholmRequestSendEvent = "sendevent";
inline constexpr const char* kWyndholmRequestQueryEvents = "queryevents";
inline constexpr const char* kWyndholmRequestRemoveEvents = "removeevents";
inline constexpr const char* kWyndholmRequestCountEvents = "countevents";
inline constexpr const char* kWyndholmRequestUploadCode = "uploadcode";
inline constexpr const char* kWyndholmRequestCheckEggLaunch = "checkegglaunch";

/// How the player came to another player's house.
enum wyndholmVisitMode {
  kWyndholmVisitModeFriend = 1,
  kWyndholmVisitModeTopUser,
  kWyndholmVisitModeTopEgg,
  kWyndholmVisitModeRandomEgg,
  kWyndholmVisitModeReferral,
  kWyndholmVisitModeTrickOrTreat
};

enum tickleGiftState {
  kTickleGiftStateNotGifted,
  kTickleGiftStateAnimating,
  kTickleGiftStateGifted,
  kTickleGiftStateOpened
};

inline constexpr const char* kEventIdAddFriend = "AF";
inline constexpr const char* kEventIdHeartEgg = "HE";
inline constexpr const char* kEventIdValentinesGift = "VG";

/// The middle of the keys of the two texts that tell the player about a result: "wyndholm" … "DialogTitle".
std::string wyndholmResultTextKey(int code);

/// A number of an answer. What comes from outside may be anything.
int numberIn(const nlohmann::json& data, const std::string& key, int otherwise);
/// A text of an answer, fit to be shown and saved: whole printable characters, and not endless.
std::string textIn(const nlohmann::json& data, const std::string& key, const std::string& otherwise = {});
/// A list or record of an answer; null when there is none.
const nlohmann::json& partIn(const nlohmann::json& data, const std::string& key);
