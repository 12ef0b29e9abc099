#include "data/modelbase.h"
#include "data/bookkeeper.h"
#include "data/keepable.h"
#include "framework/log.h"
#include "stage/clock.h"

double wallTime() { return static_cast<double>(stage::clock::wall()); }

modelBase::modelBase(std::string kind, int v, std::string id, bool noSave)
    : modelname(std::move(kind)),
      version(v),
      _id(id.empty() ? newSaveId(modelname) : id),
      created(wallTime()),
      updated(created),
      loaded(id.empty()),
      noSave(noSave) {}

void modelBase::save(bool force) {
  if (!loaded || noSave || gone) return;
  if (force && written.is_object()) written.erase("updated");  // it differs now
  handOver();
}

void modelBase::handOver() {
  if (const auto keeper = bookkeeper::onDuty()) {
    keeper->include(std::static_pointer_cast<modelBase>(shared_from_this()));
    return keeper->save();
  }
  auto record = gone ? std::optional(json()) : unsaved();
  if (record && writeSave({modelname, _id}, *record)) saved(std::move(*record));
}

std::optional<json> modelBase::unsaved() {
  if (!loaded || noSave) return {};
  json record = tree();
  if (record != written && makeKeepable(record, written)) stage::post(evtRecordMuddled{modelname + _id});
  if (record == written) return {};
  onSave();
  record["updated"] = updated;
  return record;
}

modelBase::found modelBase::load() {
  auto save = readSave({modelname, _id});
  problem = save.problem;
  if (save.state == savedRecord::states::damaged) return found::damaged;
  if (save.state != savedRecord::states::good) {
    Log::warn("There was an error loading model! \"{}\"", problem);
    return found::missing;
  }
  if (save.current) written = save.record;
  upgrade(save.record);
  setTree(std::move(save.record));
  loaded = onDataLoaded();
  return loaded ? found::good : found::foreign;
}

void modelBase::remove() {
  if (gone) return;
  gone = true;
  onDelete();
  if (!noSave) handOver();
}

void modelBase::onSave() { updated = wallTime(); }

json modelBase::getDataTable(const std::string& name) const {
  const auto it = tables.find(name);
  return it == tables.end() ? json() : it->second;
}

void modelBase::setDataTable(const std::string& name, json table) { tables[name] = std::move(table); }
