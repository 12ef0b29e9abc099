#include "stage/textfield.h"
#include <SDL2/SDL.h>
#include <nlohmann/json.hpp>
#include "stage/alert.h"
#include "stage/screen.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "stage/utf8.h"

namespace stage {

namespace {
constexpr double rim = 10, blink = 500, frame = 5;
std::weak_ptr<node> writing;  // the field that has the keyboard
}  // namespace

textfield::textfield(const Args& a)
    : group({.at = a.at}),
      wide(a.width),
      tall(a.height),
      font(a.font),
      written(utf8::cut(a.text, a.maxBytes ? a.maxBytes : a.text.size())),
      placeholder(a.placeholder),
      size(a.size),
      align(a.align),
      ink(a.ink),
      kind(a.kind),
      maxBytes(a.maxBytes),
      cursor(written.size()),
      onFull(a.onFull) {
  standAbove(1);
  clipTo(bounds());
  const auto ground =
      add<rectangle>({.width = wide - frame, .height = tall - frame, .corner = 18, .look = {.fill = {}}});
  ground->hitTestable = true;
  if (a.ground) {
    ground->setFill(color{});
    ground->setStroke(color{.541f, .439f, .816f}, frame);
  }
  ground->onTouch([this](touch& t) {
    if (t.phase != touch::began) return true;
    focus();
    moveCursor(placeAt(toLocal(t.at()).x));
    return true;
  });
  line = add<label>({.font = font, .size = size, .ink = ink});
  line->anchorX = 0;
  bar = add<rectangle>({.width = 2, .height = size * 1.2, .look = {.fill = ink}, .at = {.visible = false}});
  hear<keyAbove>([this](keyAbove& k) { key(k); });
  hear<typedText>([this](typedText& t) {
    if (hears()) type(t.text);
  });
  layOut();
}

void textfield::write(const std::string& t) {
  written = t;
  cursor = std::min(cursor, written.size());
  while (cursor > 0 && cursor < written.size() && utf8::inside(written[cursor])) --cursor;
  layOut();
}

bool textfield::focused() const { return writing.lock().get() == this; }

/// A field that a popup hides keeps the keyboard, but nothing reaches it meanwhile.
bool textfield::hears() const { return focused() && shown() && !alertShows(); }

void textfield::focus() {
  if (focused() || destroyed()) return;
  const auto other = std::static_pointer_cast<textfield>(writing.lock());
  writing = self();
  if (other) other->rest();  // the keyboard stays: to put it away would lose what has been typed since
  cursor = written.size();
  tellPlace();
  if (screen::window()) SDL_StartTextInput();
  blinking = every(blink, [this] {
    bar->visible = !bar->visible;
    tellPlace();  // its form may slide
  });
  layOut();
  postHere(fieldEvent{fieldEvent::began, written, {}});
}

void textfield::blur() {
  if (!focused()) return;
  writing.reset();
  if (screen::window()) SDL_StopTextInput();
  rest();
}

/// Words that are still being composed show beside the field.
void textfield::tellPlace() const {
  if (!screen::window()) return;
  const box b = screen::toWindow(contentBounds());
  const SDL_Rect where{static_cast<int>(b.left), static_cast<int>(b.top), static_cast<int>(b.width()),
                       static_cast<int>(b.height())};
  SDL_SetTextInputRect(&where);
}

void textfield::rest() {
  blinking.cancel();
  bar->visible = false;
  leaving.clear();
  layOut();
  postHere(fieldEvent{fieldEvent::ended, written, {}});
}

void textfield::onDestroy() {
  if (focused()) {
    writing.reset();
    if (screen::window()) SDL_StopTextInput();
  }
  group::onDestroy();
}

std::vector<std::shared_ptr<textfield>> textfield::all() {
  std::vector<std::shared_ptr<textfield>> out;
  for (auto& n : standingAbove())
    if (auto f = std::dynamic_pointer_cast<textfield>(n)) out.insert(out.begin(), std::move(f));
  return out;
}

double textfield::lineStart() const {
  const double room = wide - 2 * rim, w = fonts::widthOf(written.empty() ? placeholder : written, font, size);
  if (w > room) return -wide / 2 + rim - shift;
  return align == alignment::left ? -wide / 2 + rim : align == alignment::right ? wide / 2 - rim - w : -w / 2;
}

void textfield::layOut() {
  const double room = wide - 2 * rim, w = fonts::widthOf(written, font, size);
  const double before = fonts::placeOf(cursor, written, font, size);
  shift = std::clamp(shift, std::max(0., before - room), std::max(0., std::min(before, w - room)));
  line->write(written.empty() ? placeholder : written);
  line->ink = written.empty() ? color{ink.r, ink.g, ink.b, ink.a * .6f} : ink;
  line->x = lineStart();
  bar->x = written.empty() && align == alignment::centre ? 0 : lineStart() + before;
  if (focused()) bar->visible = true;
}

void textfield::moveCursor(std::size_t to) {
  cursor = std::min(to, written.size());
  layOut();
}

std::size_t textfield::placeAt(double x) const {
  const double from = lineStart();
  std::size_t best = 0;
  double nearest = std::abs(x - from - fonts::placeOf(0, written, font, size));
  for (std::size_t i = 0; i < written.size();) {
    i = utf8::next(written, i);
    const double far = std::abs(x - from - fonts::placeOf(i, written, font, size));
    if (far < nearest) {
      nearest = far;
      best = i;
    }
  }
  return best;
}

void textfield::type(std::string t) {
  // The clipboard may hold what is no UTF-8, and a name with such bytes can't be saved.
  using nlohmann::json;
  t = json::parse(json(t).dump(-1, ' ', false, json::error_handler_t::ignore)).get<std::string>();
  std::erase_if(t,
                [this](char c) { return static_cast<unsigned char>(c) < ' ' || (kind == kinds::email && c == ' '); });
  if (t.empty()) return;
  const std::string fits = maxBytes ? utf8::cut(t, maxBytes - std::min(maxBytes, written.size())) : t;
  if (!fits.empty()) {
    written.insert(cursor, fits);
    cursor += fits.size();
    layOut();
    postHere(fieldEvent{fieldEvent::editing, written, fits});
  }
  if (fits.size() < t.size() && onFull) onFull();
}

void textfield::erase(std::size_t from, std::size_t to) {
  if (from >= to) return;
  written.erase(from, to - from);
  cursor = from;
  layOut();
  postHere(fieldEvent{fieldEvent::editing, written, {}});
}

/// No screen has more than two.
void textfield::focusOther() {
  for (auto& f : all())
    if (f->shown() && !f->focused()) return f->focus();
}

/// Tab and Return only count when they are let go or another key follows: in between comes the word that was still
/// being composed.
void textfield::key(keyAbove& k) {
  if (!hears()) return leaving.clear();
  if (k.taken || k.name == "back") return;
  if (!leaving.empty() && (k.down || k.name == leaving)) {
    if (std::exchange(leaving, {}) == "tab")
      focusOther();
    else
      postHere(fieldEvent{fieldEvent::submitted, written, {}});
    if (const auto now = std::static_pointer_cast<textfield>(writing.lock())) now->key(k);
    return;
  }
  k.taken = true;
  if (!k.down) return;
  if (k.name == "backspace")
    erase(utf8::previous(written, cursor), cursor);
  else if (k.name == "delete")
    erase(cursor, utf8::next(written, cursor));
  else if (k.name == "left")
    moveCursor(utf8::previous(written, cursor));
  else if (k.name == "right")
    moveCursor(utf8::next(written, cursor));
  else if (k.name == "home")
    moveCursor(0);
  else if (k.name == "end")
    moveCursor(written.size());
  else if (k.name == "return" || k.name == "keypad enter" || k.name == "tab")
    leaving = k.name;
  else if (k.name == "v" && k.control) {
    const std::unique_ptr<char, void (*)(void*)> clip(SDL_GetClipboardText(), SDL_free);
    type(clip ? clip.get() : "");
  }
}

}  // namespace stage
