#include "data/old/usersession.h"
#include <algorithm>

using nlohmann::json;

void usersession::load(const json& data) {
  *this = usersession();
  merge(data);
  loaded = true;
}

void usersession::merge(const json& data) {
  const auto take = [&](const char* key, auto& into) {
    if (const auto it = data.find(key); it != data.end() && it->type() == json(into).type()) into = *it;
  };
  take("username", username);
  for (auto [key, into] : {std::pair{"diamonds", &diamonds}, {"xp", &xp}})
    if (const auto it = data.find(key); it != data.end() && it->is_number()) *into = it->get<double>();
  take("inventory", inventory);
  take("nurseries", nurseries);
  take("hatchlings", hatchlings);
}

void usersession::updateInventory(const json& changes) {
  const auto each = [&](const char* what, auto change) {
    if (!changes.contains(what)) return;
    for (auto& [category, entries] : changes[what].items()) {
      if (!inventory.contains(category)) continue;
      json& owned = inventory[category];
      for (auto& entry : entries) {
        const auto same = std::find_if(owned.begin(), owned.end(), [&](const json& o) {
          return (o.contains("id") && o["id"] == entry.value("id", json())) ||
                 (o.contains("icon") && o["icon"] == entry.value("icon", json()));
        });
        change(owned, same, entry);
      }
    }
  };
  each("add", [](json& owned, auto same, const json& entry) {
    if (same == owned.end())
      owned.push_back(entry);
    else
      (*same)["count"] = same->value("count", 1) + 1;
  });
  each("rem", [](json& owned, auto same, const json&) {
    if (same == owned.end()) return;
    if (same->value("count", 1) <= 1)
      owned.erase(same);
    else
      (*same)["count"] = same->value("count", 1) - 1;
  });
}
