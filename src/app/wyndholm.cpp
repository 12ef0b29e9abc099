#include "app/wyndholm.h"
#include <nlohmann/json.hpp>
#include "stage/utf8.h"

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

const nlohmann::json& partIn(const nlohmann::json& data, const std::string& key) {
  static const nlohmann::json none;
  return data.is_object() && data.contains(key) && data[key].is_structured() ? data[key] : none;
}

static bool printable(const std::string& character) {
  const auto head = static_cast<unsigned char>(character[0]);
  const char32_t code = stage::utf8::first(character);
  const std::size_t bytes = head < 0x80 ? 1 : head < 0xC0 ? 0 : head < 0xE0 ? 2 : head < 0xF0 ? 3 : head < 0xF8 ? 4 : 0;
  constexpr char32_t least[] = {0, 0x20, 0xA0, 0x800, 0x10000};
  return character.size() == bytes && code >= least[bytes] && code != 0x7F && (code < 0xD800 || code > 0xDFFF) &&
         code <= 0x10FFFF;
}

std::string textIn(const nlohmann::json& data, const std::string& key, const std::string& otherwise) {
  if (!data.is_object() || !data.contains(key) || !data[key].is_string()) return otherwise;
  constexpr std::size_t longest = 100;
  const std::string told = stage::utf8::cut(data[key].get_ref<const std::string&>(), longest);
  std::string text;
  for (std::size_t at = 0, end = 0; at < told.size(); at = end) {
    end = stage::utf8::next(told, at);
    if (const auto character = told.substr(at, end - at); printable(character)) text += character;
  }
  return text.empty() ? otherwise : text;
}
