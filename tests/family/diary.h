// The course of the game by day, and the watch on everything that could grow without end.
#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include "habits.h"

/// It lies in a file between two starts of the game.
class diary {
 public:
  explicit diary(std::filesystem::path file);
  void keep() const;

  void note(const std::string& what);
  /// Noted only the first time.
  void first(const std::string& what);
  bool knows(const std::string& what) const;
  void played(double seconds);

  static void printHead();
  /// Prints the day's line from the running game. Throws when something has grown beyond its measure.
  void closeDay(const visit& last, const std::filesystem::path& saves);
  void printSummary() const;

 private:
  void noteNews();
  void judge(const nlohmann::json& day) const;

  const std::filesystem::path file;
  nlohmann::json pages;
};
