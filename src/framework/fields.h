// Reads records of data files into structs that name every field. A struct tells its fields once:
//   template <class F> void fields(F& f) { f("price", price); f.maybe("note", note); }
// A missing field, an unknown one or one of another kind stops with the file, the key and the reason.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>
#include "stage/geometry.h"

struct dataError : std::runtime_error {
  dataError(const std::string& where, const std::string& why) : std::runtime_error(where + ": " + why) {}
};

using json = nlohmann::json;

class fieldReader {
 public:
  fieldReader(const json& t, std::string w) : tree(t), where(std::move(w)) {
    if (!tree.is_object()) throw dataError(where, "should be a record");
  }
  template <class T>
  void operator()(const char* key, T& into) {
    if (!tree.contains(key)) throw dataError(where + "." + key, "is missing");
    maybe(key, into);
  }
  template <class T>
  void maybe(const char* key, T& into) {
    known.push_back(key);
    if (const auto it = tree.find(key); it != tree.end()) read(*it, into, where + "." + key);
  }
  void finish() const {
    for (auto& [key, value] : tree.items())
      if (std::find(known.begin(), known.end(), key) == known.end())
        throw dataError(where + "." + key, "is not known here");
  }

  template <class T>
  static void read(const json& j, T& into, const std::string& at) {
    if constexpr (std::is_same_v<T, json>) {
      into = j;
    } else if constexpr (std::is_same_v<T, bool>) {
      if (!j.is_boolean()) throw dataError(at, "should be true or false");
      into = j.get<bool>();
    } else if constexpr (std::is_arithmetic_v<T>) {
      if (!j.is_number()) throw dataError(at, "should be a number");
      if constexpr (std::is_integral_v<T>)
        if (j.get<double>() != std::floor(j.get<double>())) throw dataError(at, "should be a whole number");
      into = j.get<T>();
    } else if constexpr (std::is_same_v<T, std::string>) {
      if (!j.is_string()) throw dataError(at, "should be a text");
      into = j.get<std::string>();
    } else if constexpr (std::is_same_v<T, stage::color>) {
      std::vector<float> parts;
      read(j, parts, at);
      if (parts.size() != 3 && parts.size() != 4)
        throw dataError(at, "should be a colour: three or four numbers from 0 to 1");
      into = {parts[0], parts[1], parts[2], parts.size() == 4 ? parts[3] : 1.f};
    } else if constexpr (requires { into.fields(std::declval<fieldReader&>()); }) {
      fieldReader inner(j, at);
      into.fields(inner);
      inner.finish();
    } else {
      several(j, into, at);
    }
  }

 private:
  template <class T>
  static void several(const json& j, std::optional<T>& into, const std::string& at) {
    if (j.is_null()) return into.reset();
    read(j, into.emplace(), at);
  }
  template <class T>
  static void several(const json& j, std::vector<T>& into, const std::string& at) {
    if (!j.is_array()) throw dataError(at, "should be a list");
    into.clear();
    for (std::size_t i = 0; i < j.size(); ++i) {
      T one{};
      read(j[i], one, at + "[" + std::to_string(i + 1) + "]");
      into.push_back(std::move(one));
    }
  }
  template <class T, std::size_t n>
  static void several(const json& j, std::array<T, n>& into, const std::string& at) {
    if (!j.is_array() || j.size() != n) throw dataError(at, "should be a list of " + std::to_string(n));
    for (std::size_t i = 0; i < n; ++i) read(j[i], into[i], at + "[" + std::to_string(i + 1) + "]");
  }
  template <class T>
  static void several(const json& j, std::map<std::string, T>& into, const std::string& at) {
    if (!j.is_object()) throw dataError(at, "should be a record");
    into.clear();
    for (auto& [key, value] : j.items()) read(value, into[key], at + "." + key);
  }

  const json& tree;
  const std::string where;
  std::vector<std::string> known;
};

/// The way back: a struct as a record, for scripts that look into the game.
class fieldWriter {
 public:
  json tree = json::object();
  template <class T>
  void operator()(const char* key, T& from) {
    tree[key] = write(from);
  }
  template <class T>
  void maybe(const char* key, T& from) {
    tree[key] = write(from);
  }
  template <class T>
  static json write(T& from) {
    if constexpr (std::is_same_v<T, stage::color>) {
      return {from.r, from.g, from.b, from.a};
    } else if constexpr (requires { from.fields(std::declval<fieldWriter&>()); }) {
      fieldWriter inner;
      from.fields(inner);
      return inner.tree;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string> || std::is_same_v<T, json>) {
      return from;
    } else if constexpr (requires { from.has_value(); }) {
      return from ? write(*from) : json();
    } else if constexpr (requires { typename T::mapped_type; }) {
      json j = json::object();
      for (auto& [key, value] : from) j[key] = write(value);
      return j;
    } else {
      json j = json::array();
      for (auto& one : from) j.push_back(write(one));
      return j;
    }
  }
};

/// The tree of a data file that ships with the game ("data/moods.json").
json readDataTree(const std::string& file);

template <class T>
T readData(const std::string& file) {
  T out{};
  fieldReader::read(readDataTree(file), out, file);
  return out;
}
