#include "app/store.h"

sessionStore& store() {
  static sessionStore s;
  return s;
}

void setLSItem(const std::string& key, const nlohmann::json& value) {
  auto& s = store();
  if (!s.loaded) return;
  if (value.is_null())
    s.items.erase(key);
  else
    s.items[key] = value;
}
