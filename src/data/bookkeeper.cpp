#include "data/bookkeeper.h"
#include "app/app.h"
#include "app/events.h"
#include "app/store.h"
#include "app/tuning.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/keepable.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "stage/clock.h"

namespace {

const char* reasonFor(const std::error_code& cause) {
  using enum std::errc;
  if (!cause) return "saveFailedRecord";
  if (cause == no_space_on_device || cause == file_too_large || cause.value() == EDQUOT) return "saveFailedFull";
  if (cause == permission_denied || cause == read_only_file_system || cause == operation_not_permitted)
    return "saveFailedLocked";
  return "saveFailedFolder";
}

}  // namespace

bookkeeper::bookkeeper(eggmanager& of) : world(of) {
  every(B.eggSaveFreq, [this] {
    stampSession();
    save();
  });
  eachFrame([this] {
    if (savesReady()) settle();
  });
  hear<evtCoinsUpdated>([this] { saveSoon(); });
  hear<evtItemUsed>([this] { saveSoon(); });
  hear<evtRecordMuddled>([this](auto& e) {
    if (std::exchange(toldOfMuddle, true)) return;
    Log::error("The record {} holds a value that can't be saved.", e.name);
    after(1, [] { stage::post(tkError{L("saveFailedTitle"), L("saveFailedRecord")}); });
  });
}

std::shared_ptr<bookkeeper> bookkeeper::onDuty() {
  return APP && APP->manager && !APP->manager->destroyed() ? APP->manager->books : nullptr;
}

void bookkeeper::together(const std::function<void()>& changes) {
  ++open;
  try {
    changes();
  } catch (...) {
    after(1, [this] { --open; });  // should the fault end the game, its last save leaves the half booking out
    throw;
  }
  --open;
}

void bookkeeper::saveSoon() {
  if (!soon.running()) soon = after(1, [this] { soon.cancel(), save(); });
}

void bookkeeper::save() {
  if (writing) return saveSoon();
  begin();
  // Suspended, nobody sees the picture wait; on a simulated clock a play must always give the same result.
  if (APP->suspended() || stage::clock::simulated()) settle();
}

bool bookkeeper::saveAndWait() {
  settle();
  begin();
  return settle();
}

void bookkeeper::begin() {
  if (open > 0) return;
  together([] { stage::post(evtAboutToSave{}); });
  soon.cancel();

  std::vector<saveChange> changes;
  std::vector<std::shared_ptr<modelBase>> changed;  // in the same order
  for (auto& model : models()) {
    auto record = model->removed() ? std::optional(json()) : model->unsaved();
    if (!record) continue;
    changes.push_back({{model->modelname, model->_id}, std::move(*record)});
    changed.push_back(model);
  }
  if (sessionChanged()) {
    setLSItem("updated", wallTime());
    changes.push_back({{"session", ""}, store().items});
  }
  others.clear();
  if (changes.empty()) return;
  beginSaves(std::move(changes));
  underWay = std::move(changed);
  writing = true;
}

bool bookkeeper::settle() {
  if (!std::exchange(writing, false)) return true;
  auto ended = endSaves();
  const auto models = std::exchange(underWay, {});
  if (ended.failure) {
    for (auto& model : models) include(model);
    tell(*ended.failure);
    return false;
  }
  for (std::size_t i = 0; i < models.size(); ++i) models[i]->saved(std::move(ended.changes[i].record));
  if (ended.changes.size() > models.size()) sessionWritten = std::move(ended.changes.back().record);
  told = false;
  return true;
}

std::vector<std::shared_ptr<modelBase>> bookkeeper::models() const {
  auto all = others;
  const auto add = [&](const std::shared_ptr<modelBase>& model) {
    if (model && !model->removed() && std::find(all.begin(), all.end(), model) == all.end()) all.push_back(model);
  };
  for (auto& [id, egg] : world.home.eggs) add(egg);
  for (auto& egg : world.revivableEggs) add(egg);
  for (auto& [id, house] : world.home.houses) add(house);
  add(world.currentuser);
  return all;
}

bool bookkeeper::sessionChanged() {
  if (!store().loaded) return false;
  if (!world.visit) setLSItem("houseidx", APP->session.houseidx);
  if (makeKeepable(store().items, sessionWritten)) stage::post(evtRecordMuddled{"session"});
  return store().items != sessionWritten;
}

void bookkeeper::tell(const saveFailure& failure) {
  if (!std::exchange(told, true)) stage::post(tkError{L("saveFailedTitle"), L(reasonFor(failure.cause))});
}

void bookkeeper::include(const std::shared_ptr<modelBase>& model) {
  if (!model->noSave && std::find(others.begin(), others.end(), model) == others.end()) others.push_back(model);
}

std::shared_ptr<modelBase> bookkeeper::included(const saveName& name) const {
  for (auto* list : {&others, &underWay})
    for (auto& model : *list)
      if (model->modelname == name.kind && model->_id == name.id) return model;
  return nullptr;
}

void bookkeeper::startOver() {
  settle();
  others.clear();
  stampSession();
}
