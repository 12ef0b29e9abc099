#include "minigames/balance/balancerecord.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "minigames/balance/balanceround.h"

namespace balanceRecord {

namespace {
const std::string table = "mgEggBalance", distanceOf = "mgebBestDistance_", timeOf = "mgebBestTime_";

json load() {
  json record{{steeringPages, false}, {windPage, false}};
  for (auto& row : EB.difficulties) record[distanceOf + row.first] = record[timeOf + row.first] = 0;
  if (const json stored = APP->session.user->getDataTable(table); stored.is_object()) record.update(stored);
  return record;
}

void store(const std::string& field, json value) {
  json record = load();
  record[field] = std::move(value);
  APP->session.user->setDataTable(table, std::move(record));
  saveSoon();
}

double number(const std::string& field) {
  const json value = load()[field];
  return value.is_number() ? value.get<double>() : 0;
}
}  // namespace

bool hasSeen(const char* pages) { return !EB.bForceTutorial && load()[pages] == true; }
void setSeen(const char* pages) { store(pages, true); }

double bestDistance(const std::string& difficulty) { return number(distanceOf + difficulty); }
double bestTime(const std::string& difficulty) { return number(timeOf + difficulty); }

void checkForHighScore(const balanceRound& round) {
  store(distanceOf + round.difficulty, std::max(round.distance, bestDistance(round.difficulty)));
  store(timeOf + round.difficulty, std::max(round.played, bestTime(round.difficulty)));
}

}  // namespace balanceRecord
