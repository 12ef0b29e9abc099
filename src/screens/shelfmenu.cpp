#include "screens/shelfmenu.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "framework/appsize.h"
#include "screens/shelfdeveloper.h"
#include "screens/shelfentries.h"
#include "stage/image.h"
#include "stage/label.h"
#include "stage/scrollview.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "ui/button.h"
#include "ui/popup.h"
#include "ui/switch.h"
#include "ui/tap.h"

using types = shelfMenuEntry::types;

shelfmenu::shelfmenu(const Args& a) : group({.at = a.at}), entries(a.children.empty() ? shelfEntries() : a.children) {
  build();
  hear<windowResized>([this] {
    sliding.cancel();
    now = now == opened || now == opening ? opened : closed;
    build();
  });
}

/// Everything stands to the right of the panel's upper left corner, which is the window's while the shelf is open.
void shelfmenu::build() {
  const double scrolled = scrollview ? scrollview->scrolledTo() : 0;
  clear();
  settings.clear();
  const double gap = B.SHELFMENU_CHILD_PADDING, height = AS::screen().height();
  const auto list = make<group>({.at = {.loose = true}});
  fill(*list);
  width = list->width() + 3 * gap;

  const auto all = add<touchArea>({AS::screen().width(), height, {.x = AS::screen().width() / 2, .y = height / 2}});
  all->onTouch([this](touch& t) {
    if (t.phase == touch::ended && now == opened) {
      fingers::countOnce(t, B.BUTTON_DELAY_TIME);
      close();
    }
    return now != closed;
  });
  add<image>({.file = "art/menus/shelf/bg_shelf.png",
              .width = width,
              .height = height,
              .at = {.x = width / 2, .y = height / 2}});
  button = add<image>({.file = "art/menus/shelf/btn_shelf.png", .at = {.id = "shelf"}});
  whenTapped(*button, [this](touch& t) {
    fingers::countOnce(t, B.BUTTON_DELAY_TIME);
    if (now == closed)
      open();
    else if (now == opened)
      close();
  });
  button->x = width - 8 + button->width() / 2;
  button->y = 10 + button->height() / 2;
  button->eachFrame([it = button.get()] { it->alpha = besideStrips(*it); });
  scrollview = add<stage::scrollview>(
      {.width = width, .height = height, .scrollHeight = list->height() + 2 * gap, .takesAnyDrag = true});
  scrollview->content()->insert(list);
  scrollview->scrollTo(scrolled);
  x = now == closed ? away() : AS::screen().left;
  y = AS::screen().top;
}

double shelfmenu::away() const { return AS::screen().left - width; }

/// Narrow things stand two in a row, all others alone.
void shelfmenu::fill(group& list) {
  const double gap = B.SHELFMENU_CHILD_PADDING;
  double widest = 0, top = 0, bottom = 0;
  bool besideIsFree = false;
  for (auto& e : entries) {
    if (e.isWanted && !e.isWanted()) continue;
    const auto made = create(e);
    const double w = made->width(), h = made->height();
    const bool half = e.type != types::label && w < .6 * widest, beside = half && besideIsFree;
    if (!beside) top = bottom + gap;
    made->x = half ? (beside ? 1 : -1) * (w + gap) / 2 : 0;
    made->y = top + h / 2;
    list.insert(made);
    besideIsFree = half && !beside;
    widest = std::max(widest, w);
    bottom = std::max(bottom, top + h);
  }
  if (APP->env > Application::ENV_BETA) addDeveloperButtons(list);
  for (auto& made : list.children()) made->x += gap + widest / 2;
}

std::shared_ptr<node> shelfmenu::create(const shelfMenuEntry& e) {
  const place somewhere{.id = e.id, .loose = true};
  if (e.type == types::button)
    return make<::button>(
        {.defaultFile = e.imagesheet, .onRelease = [this, &e] { e.onActivate(*this, false); }, .at = somewhere});
  if (e.type == types::switch_) {
    const auto turned = [this, &e, i = settings.size()] {
      e.onActivate(*this, settings[i].control->isOn());
      saveSoon();
    };
    const auto made = make<switch_>({.sheet = e.imagesheet,
                                     .frameDisabled = e.frameDisabled,
                                     .initialSwitchState = e.isOn(),
                                     .onRelease = turned,
                                     .at = somewhere});
    settings.push_back({made, e.isOn});
    return made;
  }
  const auto plate = make<group>({.at = somewhere});
  const auto back = make<image>({.file = "art/menus/shelf/bg_shelf_section.png", .at = {.parent = plate}});
  make<label>(
      {.text = e.text, .font = face::BangoPro, .size = 20, .ink = {.93f, .9f, 1}, .at = {.parent = plate, .y = -2}})
      ->shrinkTo(back->width() - 30);
  return plate;
}

void shelfmenu::refresh() {
  for (auto& s : settings) s.control->setState(s.isOn());
}

void shelfmenu::slide(bool in) {
  now = in ? opening : closing;
  APP->audio->play(in ? "swoosh2" : "swoosh3");
  sliding.cancel();
  sliding = move(*this, {.x = in ? AS::screen().left : away(),
                         .time = B.SHELFMENU_TRANSITION_SECONDS * 1000,
                         .onComplete = [this, in] { now = in ? opened : closed; }});
}

void shelfmenu::open() {
  refresh();
  toFront();
  slide(true);
}

void shelfmenu::close() { slide(false); }

bool shelfmenu::closeIfOpen() {
  if (now == closed) return false;
  if (now != closing) close();
  return true;
}
