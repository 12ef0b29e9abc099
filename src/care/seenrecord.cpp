/*
 * Reads and writes one data table of the session's user, a JSON object with a version and two
 * lists of ids, badges and seen.
 */
#include "care/seenrecord.h"
#include "app/app.h"
#include "data/modeluser.h"

seenRecord::seenRecord(std::string name, int version, const std::vector<std::string>& badges) : table(std::move(name)) {
  json stored = APP->session.user->getDataTable(table);
  // A changed version also forgets what was seen.
  if (stored.is_object() && stored["version"] == version) return;
  json fresh{{"version", version}, {"badges", json::object()}, {"seen", json::object()}};
  for (auto& id : badges) fresh["badges"][id] = true;
  APP->session.user->setDataTable(table, fresh);
}

bool seenRecord::marked(const char* list, const std::string& id) const {
  // A mutable copy: operator[] then adds a missing key as null, and the comparison yields false.
  json stored = APP->session.user->getDataTable(table);
  return stored[list].is_object() && stored[list][id] == true;
}

void seenRecord::setBeenThere(const std::string& id) const {
  json stored = APP->session.user->getDataTable(table);
  if (!stored["seen"].is_object()) stored["seen"] = json::object();
  stored["seen"][id] = true;
  APP->session.user->setDataTable(table, stored);
}
