/*
 * Fills the one table `B` from its JSON files, lists it as one flat object and changes single
 * values by key. All of this runs through eachPart, so a part without a row there would keep its
 * defaults.
 */
#include "app/tuning.h"

tuning B;

namespace {
/// Calls `f` with each floor's part of the table and the file that holds it.
template <class F>
void eachPart(F f) {
  // The cast refers to the base inside `B`, not to a copy, so what `f` assigns lands in the table.
  f(static_cast<shellTuning&>(B), "data/tuning/shell.json");
  f(static_cast<uiTuning&>(B), "data/tuning/ui.json");
  f(static_cast<dataTuning&>(B), "data/tuning/data.json");
  f(static_cast<eggTuning&>(B), "data/tuning/egg.json");
  f(static_cast<itemsTuning&>(B), "data/tuning/items.json");
  f(static_cast<screensTuning&>(B), "data/tuning/screens.json");
  f(static_cast<placesTuning&>(B), "data/tuning/places.json");
  f(static_cast<careTuning&>(B), "data/tuning/care.json");
  f(static_cast<activitiesTuning&>(B), "data/tuning/activities.json");
  f(static_cast<tutorialTuning&>(B), "data/tuning/tutorial.json");
  f(static_cast<badgesTuning&>(B), "data/tuning/badges.json");
  f(static_cast<seasonsTuning&>(B), "data/tuning/seasons.json");
  f(static_cast<communityTuning&>(B), "data/tuning/community.json");
}
}  // namespace

void loadTuning() {
  eachPart([]<class T>(T& part, const char* file) { part = readData<T>(file); });
}

json tuningTree() {
  json all = json::object();
  // Were a key in two parts, the later part's value would stand.
  eachPart([&](auto& part, const char*) { all.update(fieldWriter::write(part)); });
  return all;
}

bool setTuning(const std::string& key, const json& value) {
  bool known = false;
  eachPart([&](auto& part, const char* file) {
    // Fields are reached by name only as JSON, so the part is written out, changed and read back;
    // a list such as REWARD_TIERS is replaced whole.
    json all = fieldWriter::write(part);
    if (!all.contains(key)) return;
    all[key] = value;
    fieldReader::read(all, part, file);
    known = true;
  });
  return known;
}
