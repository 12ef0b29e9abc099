#include "ui/nativefields.h"
#include "app/app.h"
#include "stage/textfield.h"
#include "ui/addondialog.h"
#include "ui/popup.h"

namespace {

/// What the player has in front: the popup or the newest dialog, whichever stands higher.
std::shared_ptr<node> front() {
  const std::shared_ptr<node> p = getActivePopup();
  const auto d = APP && APP->dialogs && !APP->dialogs->dialogs().empty() ? APP->dialogs->dialogs().back()->ui : nullptr;
  if (!p || !d) return p ? p : d;
  const auto height = [](const node* n) {
    while (n->parent() && n->parent() != root().get()) n = n->parent();
    return root()->indexOf(*n);
  };
  return height(p.get()) > height(d.get()) ? p : std::shared_ptr<node>(d);
}

std::vector<std::weak_ptr<textfield>> covered;  // those that were hidden here, not by their screens

}  // namespace

void hideNativeFields() {
  const bool loading = APP && APP->loading();
  const auto before = front();
  if (!loading && !before) return;
  for (auto& f : textfield::all()) {
    if (!f->visible || (!loading && f->isIn(*before))) continue;
    f->visible = false;
    covered.push_back(f);
  }
}

void showNativeFields() {
  for (auto& f : std::exchange(covered, {}))
    if (const auto field = f.lock()) field->visible = true;
  hideNativeFields();
}
