#include "framework/inspector.h"
#include <map>
#include <stdexcept>
#include "framework/qvstring.h"

namespace inspector {

namespace {
struct offered {
  getter get;
  setter set;
};
std::map<std::string, offered>& values() {
  static std::map<std::string, offered> all;
  return all;
}
std::map<std::string, std::function<std::vector<std::string>()>>& logs() {
  static std::map<std::string, std::function<std::vector<std::string>()>> all;
  return all;
}

const offered& find(const std::string& name) {
  const auto it = values().find(name);
  if (it == values().end()) throw std::runtime_error("there is no value " + name);
  return it->second;
}

/// Lists count from 1, as everything in the game.
nlohmann::json* inside(nlohmann::json& tree, const std::string& key) {
  if (tree.is_object()) return tree.contains(key) ? &tree[key] : nullptr;
  if (!tree.is_array() || key.find_first_not_of("0123456789") != std::string::npos || key.empty()) return nullptr;
  const auto i = std::stoul(key);
  return i >= 1 && i <= tree.size() ? &tree[i - 1] : nullptr;
}
}  // namespace

void offer(const std::string& name, getter get, setter set) { values()[name] = {std::move(get), std::move(set)}; }
void offerLog(const std::string& name, std::function<std::vector<std::string>()> take) {
  logs()[name] = std::move(take);
}

nlohmann::json get(const std::string& where) {
  const path p = qvUString::split(where, ".");
  if (p.empty()) throw std::runtime_error("no value is named");
  nlohmann::json tree = find(p[0]).get();
  for (std::size_t i = 1; i < p.size(); ++i) {
    auto* next = inside(tree, p[i]);
    if (!next) throw std::runtime_error("there is no " + p[i] + " in " + where);
    tree = nlohmann::json(*next);
  }
  return tree;
}

void set(const std::string& where, const nlohmann::json& value) {
  path p = qvUString::split(where, ".");
  if (p.empty()) throw std::runtime_error("no value is named");
  const auto& o = find(p[0]);
  if (!o.set) throw std::runtime_error(p[0] + " can't be changed");
  p.erase(p.begin());
  o.set(p, value);
}

bool hasLog(const std::string& name) { return logs().contains(name); }
std::vector<std::string> take(const std::string& name) { return logs().at(name)(); }

void put(nlohmann::json& tree, const path& where, const nlohmann::json& value) {
  nlohmann::json* at = &tree;
  for (auto& key : where) {
    auto* next = inside(*at, key);
    if (!next) {
      if (!at->is_object() && !at->is_null()) throw std::runtime_error("there is no place for " + key);
      next = &(*at)[key];
    }
    at = next;
  }
  *at = value;
}

}  // namespace inspector
