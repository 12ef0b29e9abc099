#include "eyes.h"
#include <fmt/format.h>
#include "framework/inspector.h"
#include "stage/label.h"
#include "stage/node.h"
#include "stage/screen.h"

using namespace stage;

namespace {

void walk(const std::shared_ptr<node>& n, std::vector<seen>& out) {
  if (!n->visible && !n->hitTestable) return;
  if (n->alpha <= 0 && !n->hitTestable) return;
  const auto* text = dynamic_cast<const label*>(n.get());
  const auto* g = dynamic_cast<const group*>(n.get());
  const std::string says = text ? text->written() : n->says;
  const bool touchable = n->hearsTouches();
  if (!says.empty() || touchable || !n->id.empty()) {
    const box place = n->contentBounds();
    if (place.meets(screen::whole()) && place.width() > 0) out.push_back({says, n->id, place, touchable});
  }
  if (!g || !n->says.empty()) return;
  for (auto& c : g->children()) walk(c, out);
}

std::string plain(std::string s) {
  std::replace(s.begin(), s.end(), '\n', ' ');
  return s;
}

}  // namespace

std::vector<seen> lookAround(const std::shared_ptr<node>& in) {
  std::vector<seen> all;
  walk(in, all);
  return all;
}

const seen* findText(const std::vector<seen>& all, const std::string& words) {
  const seen* found = nullptr;
  for (auto& s : all)
    if (plain(s.text) == words) found = &s;
  if (found) return found;
  for (auto& s : all)
    if (plain(s.text).find(words) != std::string::npos) found = &s;
  return found;
}

const seen* findNamed(const std::vector<seen>& all, const std::string& id) {
  const seen* found = nullptr;
  for (auto& s : all)
    if (s.id == id) found = &s;
  return found;
}

std::string describe() {
  std::string out;
  for (const char* what : {"view", "room", "popup", "dialogs"}) {
    try {
      const auto value = inspector::get(what);
      if (!value.is_null() && !value.empty()) out += fmt::format("{}: {}\n", what, value.dump());
    } catch (const std::runtime_error&) {  // nobody offers it
    }
  }
  for (auto& s : lookAround()) {
    const point c = s.place.centre();
    out += fmt::format("  {:4.0f},{:<4.0f} {:4.0f} x {:<4.0f} {}{}{}\n", c.x, c.y, s.place.width(), s.place.height(),
                       s.touchable ? "touch " : "", s.id,
                       s.text.empty() ? "" : (s.id.empty() ? "\"" : " \"") + plain(s.text) + "\"");
  }
  return out;
}
