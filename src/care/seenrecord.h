// What a screen marks as new, and what of it the player has seen: a table of the player's record.
#pragma once
#include <string>
#include <vector>

class seenRecord {
 public:
  /// A stored table of another version gives way to a new one with these badges.
  seenRecord(std::string table, int version, const std::vector<std::string>& badges);

  bool needsBadge(const std::string& id) const { return marked("badges", id); }
  bool getBeenThere(const std::string& id) const { return marked("seen", id); }
  void setBeenThere(const std::string& id) const;

 private:
  bool marked(const char* list, const std::string& id) const;
  const std::string table;
};
