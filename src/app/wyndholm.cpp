#include "app/wyndholm.h"
#include <nlohmann/json.hpp>

std::string wyndholmResultTextKey(int code) {
  switch (code) {
    case kResultSuccess: return "Success";
    case kResultCheckProgress: return "CheckProgress";
    case kResultInProgress: return "InProgress";
    case kResultUnavailableUnreachable: return "UnavailableUnreachable";
    case kResultInvalidParameter: return "InvalidParameter";
    case kResultInvalidInitialization: return "InvalidInitialization";
    case kResultIncompatibleVersion: return "IncompatibleVersion";
    case kResultFloodProtection: return "FloodProtection";
    case kResultFindIncomplete: return "FindIncomplete";
    case kResultAuthUnreachable: return "AuthUnreachable";
    case kResultAuthUnauthorized: return "AuthUnauthorized";
    case kResultEmailAlreadyInUse: return "EmailAlreadyInUse";
    case kResultProfileAlreadyInUse: return "ProfileAlreadyInUse";
    case kResultUserAccountsTableWriteError: return "RegErrorUserAccountsTable";
    case kResultUsersTableWriteError: return "RegErrorUsersTable";
    case kResultUsersAndHeartsTableWriteError: return "RegErrorUsersAndHeartsTable";
    case kResultEmailNotFound: return "EmailNotFound";
    case kResultProfileNotFound: return "ProfileNotFound";
    case kResultProfileDataError: return "ProfileDataError";
    case kResultDataMissing: return "DataMissing";
    default: return "UnavailableMaintenance";  // also for codes that a later server may send
  }
}

int numberIn(const nlohmann::json& data, const std::string& key, int otherwise) {
  if (!data.is_object() || !data.contains(key) || !data[key].is_number()) return otherwise;
  return static_cast<int>(std::clamp(data[key].get<double>(), -1e9, 1e9));
}
