// The session store: the player's settings and one-time flags by name. The data manager reads and saves it.
#pragma once
#include <nlohmann/json.hpp>
#include <string>

class sessionStore {
 public:
  nlohmann::json items = nlohmann::json::object();
  bool loaded = false;
};
sessionStore& store();

/// What is stored under the key; the default when nothing is, or a false, or something of another kind.
template <class T>
T getLSItem(const std::string& key, const T& otherwise) {
  const auto it = store().items.find(key);
  if (it == store().items.end() || it->is_null() || (it->is_boolean() && !it->get<bool>())) return otherwise;
  try {
    return it->get<T>();
  } catch (const nlohmann::json::exception&) {
    return otherwise;
  }
}
inline std::string getLSItem(const std::string& key, const char* otherwise) {
  return getLSItem<std::string>(key, otherwise);
}

/// Null removes the key. Before the store is loaded this does nothing. The value reaches the disk with the next save.
void setLSItem(const std::string& key, const nlohmann::json& value);
