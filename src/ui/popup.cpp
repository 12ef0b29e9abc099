#include "ui/popup.h"
#include "app/tuning.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/inspector.h"
#include "framework/log.h"
#include "stage/stage.h"
#include "ui/control.h"
#include "ui/nativefields.h"
#include "ui/scrim.h"

namespace {

/// Holds the popup on screen, and its successor while the first one fades out; and those that wait, the next in front.
struct engine {
  std::shared_ptr<group> active, queued;
};

bool popupsEnabled = true;

engine running() {
  static std::weak_ptr<group> active, queued;
  engine e{active.lock(), queued.lock()};
  if (!e.active || e.active->destroyed()) {
    e.active = make<group>({});
    e.queued = make<group>({.at = {.visible = false}});
    active = e.active, queued = e.queued;
    popupsEnabled = true;
  }
  return e;
}

bool openNext() {
  const auto e = running();
  if (!popupsEnabled || e.queued->count() == 0) return false;
  std::static_pointer_cast<popup>(e.queued->children().front())->open();
  return true;
}

void holdControls(group& in, bool held) {
  for (auto& c : in.children()) {
    if (auto* one = dynamic_cast<control*>(c.get())) one->hold(held);
    if (auto* g = dynamic_cast<group*>(c.get())) holdControls(*g, held);
  }
}

std::string textOfPiece(const popupLayout& layout, const std::string& name) {
  for (auto& p : layout)
    if (p.name == name) return p.text.value_or("");
  return {};
}

/// The caller's words and handlers as changes to the pieces that they concern.
popupLayout changes(const popupArgs& a) {
  popupLayout out;
  const auto write = [&out](const std::string& name, const std::string& text) {
    if (!text.empty()) out.push_back({.name = name, .text = text});
  };
  const auto label = [](const std::string& text) { return text.empty() ? std::nullopt : std::optional(text); };
  write("title", a.title);
  write("body", a.body);
  write("signature", a.signature);
  layoutPiece letter{.name = "letter"};
  for (std::size_t i = 0; i < a.paragraphs.size(); ++i) {
    const layoutPiece paragraph{.name = "body" + std::to_string(i + 1), .text = a.paragraphs[i]};
    out.push_back(paragraph);
    letter.children.push_back(paragraph);
  }
  out.push_back(letter);
  if (!a.icon.empty()) out.push_back({.name = "icon", .filename = a.icon});
  if (!a.count.empty()) out.push_back({.name = "usesTag", .children = {{.name = "label", .text = a.count}}});
  if (!a.code.empty()) out.push_back({.name = "code", .children = {{.name = "label", .text = a.code}}});
  if (!a.cost.empty()) out.push_back({.name = "cost", .children = {{.name = "label", .text = a.cost}}});
  layoutPiece gifts{.name = "rewardGroup"};
  for (auto& r : a.rewards)
    gifts.children.push_back(
        {.name = "reward" + std::to_string(gifts.children.size() + 1), .item = r.item, .quantity = r.quantity});
  out.push_back(gifts);
  out.push_back({.name = "buttons",
                 .children = {{.name = "ok", .onRelease = a.ok},
                              {.name = "cancel", .onRelease = a.cancel},
                              {.name = "next", .onRelease = a.next},
                              {.name = "coin", .onRelease = a.coin},
                              {.name = "eula", .text = label(a.eulaLabel), .onRelease = a.eula},
                              {.name = "showMeEgg", .text = label(a.showMeEggLabel), .onRelease = a.showMeEgg}}});
  merge(out, a.more);
  return out;
}

popupLayout merged(popupLayout base, const popupLayout& over) {
  merge(base, over);
  return base;
}

const inspector::entry popupOffered("popup", [] {
  const auto p = getActivePopup();
  return p ? json(p->title) : json();
});

}  // namespace

popup::popup(popupLayout layout, const popupArgs& a)
    : popupGroup({.loose = true}),
      title(textOfPiece(layout, "title")),
      body(textOfPiece(layout, "body")),
      onOpened(a.onOpened) {
  hitTestable = true;  // also while it fades in
  build(layout);
  scrim = makeScrim(B.stopBGAlpha, {.visible = !a.nobg, .loose = true});
  insert(scrim, 1);
  followWindow(*this, [this, stands = a.stands](const box& window) {
    const point middle = stands ? stands(window) : window.centre();
    x = middle.x, y = middle.y;
  });
  if (const auto paper = piece("background"); paper && a.nobg)
    paper->onTouch([](touch& t) { return t.phase == touch::began; });
}

void popup::recreate(const popupLayout& changes) {
  const auto dark = take(*scrim);
  popupLayout changed;
  for (auto& c : changes)
    if (const auto* now = args(c.name))
      changed.push_back(now->with(c));
    else
      changed.push_back(c);
  build(changed);
  insert(dark, 1);
  if (!enabled) holdControls(*this, true);
}

void popup::enable(bool on) {
  enabled = on;
  holdControls(*this, !on);
}

bool popup::isQuestion() const {
  const auto row = piece<group>("buttons");
  return row && row->count() > 1;
}

void popup::answer(const layoutPiece& button) {
  if (enabled && button.onRelease(*this)) close();
}

void popup::open() {
  const auto e = running();
  if (!popupsEnabled) return e.queued->insert(self());
  Log::debug(">>> Popup.open(\"{}\")", title);
  alpha = 0;
  enable(false);
  e.active->insert(self());
  e.active->toFront();
  if (blocks()) fingers::interrupt();
  hideNativeFields();
  stage::post(evtPopupOpened{title, body});
  if (closing || destroyed()) return;
  const double time = B.POPUP_TRANSITION_TIME;
  move(*this, {.alpha = 1, .time = time, .onComplete = [this] { enable(true); }});
  onOpened(*this);
}

void popup::close(bool force) {
  const auto e = running();
  if (parent() == e.queued.get()) {
    if (force) destroy();
    return;
  }
  if (closing || destroyed() || (!enabled && !force)) return;
  closing = true;
  Log::debug(">>> Popup.close(\"{}\")", title);
  stage::post(evtPopupClosed{title, body});
  enable(false);
  moves().cancel(*this);
  move(*this, {.alpha = 0, .time = B.POPUP_TRANSITION_TIME, .onComplete = [this] { leave(); }});
  openNext();
}

void popup::leave() {
  destroy();
  if (running().active->count() == 0) openNext();
  showNativeFields();
}

/// One that is ended without being closed makes way too, in the next frame: the whole stage may be going.
void popup::onDestroy() {
  if (group* const stand = parent(); stand && !closing)
    stand->after(0, [] {
      if (running().active->count() == 0) openNext();
      showNativeFields();
    });
  popupGroup::onDestroy();
}

std::shared_ptr<popup> openPopup(const popupLayout& layout, const popupArgs& a) {
  const auto e = running();
  const bool free = popupsEnabled && e.active->count() == 0 && e.queued->count() == 0;
  auto p = makeFrom<popup>(merged(layout, changes(a)), a);
  if (free)
    p->open();
  else
    e.queued->insert(p);
  return p;
}

std::shared_ptr<popup> openPopup(const popupLayout& (&layout)(), const popupArgs& a) { return openPopup(layout(), a); }

std::shared_ptr<popup> getActivePopup() {
  const auto e = running();
  return e.active->count() ? std::static_pointer_cast<popup>(e.active->children().front()) : nullptr;
}

double besideStrips(const node& n) {
  double seen = 1;
  for (auto& one : running().active->children()) {
    const auto& p = static_cast<const popup&>(*one);
    const auto paper = p.piece("background");
    if (!p.scrim->visible && paper && paper->contentBounds().meets(n.contentBounds())) seen -= p.alpha;
  }
  return std::max(0., seen);
}

void enablePopups(bool on) {
  Log::debug(">>> Popup.enableSystem({})", on);
  const auto e = running();
  popupsEnabled = on;
  if (on && e.active->count() == 0) openNext();
}

void withdrawQuestions() {
  const auto e = running();
  for (auto& stand : {e.queued, e.active})
    for (auto& one : std::vector(stand->children()))
      if (auto& p = static_cast<popup&>(*one); p.isQuestion()) p.close(true);
}

void comeInFront() {
  fingers::interrupt();
  const auto e = running();
  for (auto& one : e.active->children())
    if (static_cast<popup&>(*one).blocks()) e.active->toFront();
}

popup* popupOf(const node& n) {
  for (auto* g = const_cast<node*>(&n); g; g = g->parent())
    if (auto* p = dynamic_cast<popup*>(g)) return p;
  return nullptr;
}
