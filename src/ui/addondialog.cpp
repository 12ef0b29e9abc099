/*
 * Keeps the open dialogs in `opened`, the newest at the back, and those waiting in `queue`, served
 * in order of arrival. Opening while disabled becomes queueing, and queueing while enabled with
 * nothing open becomes opening; the opposite conditions keep the two from calling each other
 * forever. Waiting dialogs come up through showNext.
 */
#include "ui/addondialog.h"
#include "app/app.h"
#include "framework/inspector.h"
#include "framework/log.h"
#include "ui/nativefields.h"
#include "ui/popup.h"
#include "ui/sounds.h"

std::shared_ptr<dialogBase> makeDialogNamed(const std::string& name, const std::any& args);

using dialog = std::shared_ptr<dialogBase>;

namespace {
const inspector::entry dialogsOffered("dialogs", [] {
  nlohmann::json titles = nlohmann::json::array();
  if (APP && APP->dialogs)
    for (auto& d : APP->dialogs->dialogs()) titles.push_back(d->title);
  return titles;
});
}  // namespace

dialog addonDialog::openDialog(const dialogArgs& a) { return openDialog(make<dialogPlain>(a)); }
dialog addonDialog::openDialog(const std::string& name, const std::any& args) {
  return openDialog(makeDialogNamed(name, args));
}
dialog addonDialog::queueDialog(const dialogArgs& a) { return queueDialog(make<dialogPlain>(a)); }
dialog addonDialog::queueDialog(const std::string& name, const std::any& args) {
  return queueDialog(makeDialogNamed(name, args));
}

dialog addonDialog::openDialog(const dialog& d) {
  if (!enabled) return queueDialog(d);
  Log::debug(">>> openDialog(\"{}\")", d->title);
  if (!d->opensSilently()) playSound("swoosh2");
  show(d);
  hideNativeFields();
  return d;
}

// Shared by openDialog and showNext. The visibility has to be set because queueDialog has hidden a
// dialog that waited.
void addonDialog::show(const dialog& d) {
  opened.push_back(d);
  d->ui->visible = d->ui->hitTestable = true;  // also while it fades in
  d->ui->toFront();
  if (d->bg->visible) comeInFront();
  d->appear();
}

dialog addonDialog::queueDialog(const dialog& d) {
  if (enabled && opened.empty()) return openDialog(d);
  Log::debug(">>> queueDialog(\"{}\")", d->title);
  d->ui->visible = false;
  queue.push_back(d);
  return d;
}

void addonDialog::showNext() {
  if (!enabled || queue.empty()) return;
  const dialog next = queue.front();
  queue.pop_front();
  show(next);
}

void addonDialog::closeDialog(std::optional<int> id, bool noAdvance) {
  if (opened.empty()) return;
  Log::debug(">>> closeDialog()");
  playSound("swoosh3");
  const int wanted = id.value_or(opened.back()->id);
  const auto it = std::find_if(opened.begin(), opened.end(), [&](auto& d) { return d->id == wanted; });
  if (it != opened.end()) {
    // The copy keeps the dialog alive after it has left the list, so it is destroyed when it no
    // longer counts as open.
    const dialog gone = *it;
    opened.erase(it);
    gone->destroy();
  }
  // With two dialogs open and one queued, closing the first of them brings up nothing; closing the
  // second brings up the queued one.
  if (!noAdvance && opened.empty()) showNext();
  showNativeFields();
}

void addonDialog::closeAllDialogs(std::optional<int> keepId) {
  if (opened.empty()) return;
  // closeDialog erases from `opened`, so the loop walks a copy, newest first. An empty `keepId`
  // equals no id and closes them all; `true` holds the queue back until the loop is done.
  const auto all = opened;
  for (auto d = all.rbegin(); d != all.rend(); ++d)
    if ((*d)->id != keepId) closeDialog((*d)->id, true);
  showNext();
  showNativeFields();
}

void addonDialog::dropAll() {
  // Each list is emptied before its dialogs are destroyed, and the queue goes first, so none of
  // the waiting ones can come up meanwhile.
  for (auto& d : std::exchange(queue, {})) d->destroy();
  for (auto& d : std::exchange(opened, {})) d->destroy();
  showNativeFields();
}

void addonDialog::enableDialogs(bool on) {
  Log::debug(">>> enableDialogs({})", on);
  enabled = on;
  // When switched off, showNext returns at once and open dialogs stay.
  if (opened.empty()) showNext();
  showNativeFields();
}
