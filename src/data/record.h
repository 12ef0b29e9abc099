// Saved records as JSON trees and as the members of a struct. A struct tells its fields once:
//   template <class F> void fields(F& f) { f("coins", coins); f("locked", locked); }
// Saves come from many versions of the game and may have been tampered with, so reading takes what fits and leaves the
// struct's own value for the rest. What a struct does not know goes into its member `more`, if it has one, and is
// written back: unknown fields survive.
#pragma once
#include <array>
#include <cmath>
#include <limits>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

using json = nlohmann::json;

class recordReader {
 public:
  explicit recordReader(json& t) : tree(t) {}

  template <class T>
  void operator()(const char* key, T& into) {
    const auto it = tree.find(key);
    if (it == tree.end()) return;
    read(*it, into);
    tree.erase(it);
  }

  /// False when the value is of another kind; `into` then stays as it was.
  template <class T>
  static bool read(json& from, T& into) {
    if constexpr (std::is_same_v<T, json>) {
      // An empty list and an empty record may look alike.
      if (from.empty() && from.is_structured() && into.is_structured()) return true;
      if (into.is_structured() && from.type() != into.type()) return false;
      into = std::move(from);
      return true;
    } else if constexpr (std::is_same_v<T, bool>) {
      if (!from.is_boolean()) return false;
      into = from.get<bool>();
      return true;
    } else if constexpr (std::is_enum_v<T>) {
      if (!from.is_string()) return false;
      into = from.get<T>();
      return true;
    } else if constexpr (std::is_arithmetic_v<T>) {
      if (!from.is_number()) return false;
      const double n = from.get<double>();
      if constexpr (std::is_integral_v<T>) {
        using range = std::numeric_limits<T>;  // a part of it: the game adds to what it reads
        if (!(n >= double(range::min() / 4) && n <= double(range::max() / 4))) return false;
        into = static_cast<T>(std::floor(n));
      } else {
        into = n;
      }
      return true;
    } else if constexpr (std::is_same_v<T, std::string>) {
      if (!from.is_string()) return false;
      into = from.get<std::string>();
      return true;
    } else if constexpr (requires { into.fromList(from); }) {
      return from.is_array() && into.fromList(from);
    } else if constexpr (requires { into.fields(std::declval<recordReader&>()); }) {
      if (!from.is_object()) return false;
      recordReader inner(from);
      into.fields(inner);
      if constexpr (requires { into.more; }) into.more = std::move(from);
      return true;
    } else {
      return several(from, into);
    }
  }

 private:
  template <class T>
  static bool several(json& from, std::shared_ptr<T>& into) {
    auto one = std::make_shared<T>();
    if (!read(from, *one)) return false;
    into = std::move(one);
    return true;
  }
  template <class T>
  static bool several(json& from, std::optional<T>& into) {
    T one{};
    if (!read(from, one)) return false;
    into = std::move(one);
    return true;
  }
  template <class T>
  static bool several(json& from, std::vector<T>& into) {
    if (!from.is_array() && !(from.is_object() && from.empty())) return false;
    into.clear();
    for (auto& value : from) {
      T one{};
      if (read(value, one)) into.push_back(std::move(one));
    }
    return true;
  }
  template <class T, std::size_t n>
  static bool several(json& from, std::array<T, n>& into) {
    if (!from.is_array()) return false;
    for (std::size_t i = 0; i < std::min(n, from.size()); ++i) read(from[i], into[i]);
    return true;
  }
  template <class T>
  static bool several(json& from, std::map<std::string, T>& into) {
    if (!from.is_object() && !(from.is_array() && from.empty())) return false;
    into.clear();
    for (auto& [key, value] : from.items()) {
      T one{};
      if (read(value, one)) into[key] = std::move(one);
    }
    return true;
  }

  json& tree;
};

class recordWriter {
 public:
  json tree = json::object();

  template <class T>
  void operator()(const char* key, T& from) {
    // What may be absent is left out when it is.
    if constexpr (requires {
                    *from;
                    bool(from);
                  })
      if (!from) return;
    tree[key] = write(from);
  }

  template <class T>
  static json write(T& from) {
    if constexpr (requires { from.toList(); }) {
      return from.toList();
    } else if constexpr (requires { from.fields(std::declval<recordWriter&>()); }) {
      recordWriter inner;
      if constexpr (requires { from.more; }) inner.tree = from.more;
      from.fields(inner);
      return std::move(inner.tree);
    } else if constexpr (requires {
                           *from;
                           bool(from);
                         }) {
      return write(*from);
    } else if constexpr (requires { typename T::mapped_type; }) {
      json out = json::object();
      for (auto& [key, value] : from) out[key] = write(value);
      return out;
    } else if constexpr (std::is_same_v<T, json> || std::is_same_v<T, std::string> || !requires { from.begin(); }) {
      return from;
    } else {
      json out = json::array();
      for (auto& one : from) out.push_back(write(one));
      return out;
    }
  }
};
