/*
 * Lays out a message box once, in its constructor: a dark scrim over the whole screen, then a
 * panel with the texts and the buttons under them. Touches on a button and the keys both end in
 * answer(), which takes the box away and reports a number. The box stands on storey 2, and
 * alertShows() looks for that same number, so the two must change together.
 */
#include "stage/alert.h"
#include "stage/label.h"
#include "stage/screen.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "stage/utf8.h"

namespace stage {

namespace {

constexpr color paper{.98f, .98f, .99f}, ink{.1f, .1f, .13f}, link{0, .42f, .9f}, hairline{.8f, .8f, .83f},
    pressed{.87f, .88f, .91f};
constexpr double breadth = 420, rim = 28, rowHeight = 58;

class alert : public group {
 public:
  explicit alert(const alertArgs& a) : group(group::Args{}), onAnswer(a.onAnswer) {
    standAbove(2);
    const box all = screen::whole();
    const auto scrim = add<rectangle>({.width = all.width(),
                                       .height = all.height(),
                                       .look = {.fill = color{0, 0, 0, .4f}},
                                       .at = {.x = all.centre().x, .y = all.centre().y}});
    // Claims the touches that land beside the buttons, so that they don't go on to what stands
    // below.
    scrim->onTouch([](touch&) { return true; });
    build(a);
    hear<keyAbove>([this](keyAbove& k) { key(k); });
  }

 private:
  void build(const alertArgs& a) {
    std::vector<std::shared_ptr<label>> texts;
    if (!a.title.empty()) texts.push_back(text(a.title, a.boldFont, 24));
    if (!a.message.empty()) texts.push_back(text(a.message, a.font, 20));
    // The heights are summed first, because the panel is centred by its full height. Texts 30 and
    // 50 high give 28 + 44 + 64 = 136, so the buttons begin at 146 and one row of them ends the
    // panel at 204.
    double high = rim;
    for (auto& t : texts) high += t->height() + 14;
    const double ground = high + 10;
    const bool beside = a.buttons.size() == 2;
    const auto rows = beside ? 1 : a.buttons.size();
    high = ground + rowHeight * static_cast<double>(rows);

    // The panel's origin is the middle of its top edge: x runs from -210 to 210 and y downwards
    // from 0.
    const auto panel = add<group>({.at = {.x = screen::width / 2, .y = (screen::height - high) / 2}});
    panel->add<rectangle>(
        {.width = breadth, .height = high, .corner = 18, .look = {.fill = paper}, .at = {.y = high / 2}});
    double y = rim;
    for (auto& t : texts) {
      t->y = y + t->height() / 2;
      y += t->height() + 14;
      panel->insert(t);
    }
    for (std::size_t i = 0; i < a.buttons.size(); ++i) {
      // Two buttons share a row, from -210 to 0 and from 0 to 210; any other number is stacked at
      // full breadth.
      const double w = beside ? breadth / 2 : breadth, x = beside ? (i == 0 ? -w / 2 : w / 2) : 0;
      const double top = ground + (beside ? 0 : rowHeight * static_cast<double>(i));
      button(*panel, a, static_cast<int>(i) + 1, {x - w / 2, top, x + w / 2, top + rowHeight});
    }
  }

  static std::shared_ptr<label> text(const std::string& t, const std::string& font, double size) {
    constexpr double width = breadth - 2 * rim;
    return make<label>({.text = folded(t, font, size, width),
                        .font = font,
                        .size = size,
                        .width = width,
                        .ink = ink,
                        .at = {.loose = true}});
  }

  /// The path of a file may have no blank where a line could end: then it ends at the edge.
  static std::string folded(const std::string& t, const std::string& font, double size, double width) {
    // `word` is the run since the last blank or break. With letters 10 wide and 364 of room, the
    // 37th would make 370, so a break goes in before it and the run starts again with it. Stepping
    // by whole UTF-8 letters keeps a character from being cut in two.
    std::string all, word;
    for (std::size_t at = 0; at < t.size(); at = utf8::next(t, at)) {
      const std::string letter = t.substr(at, utf8::next(t, at) - at);
      word = letter == " " || letter == "\n" ? "" : word + letter;
      if (fonts::widthOf(word, font, size) > width) {
        all += '\n';
        word = letter;
      }
      all += letter;
    }
    return all;
  }

  void button(group& panel, const alertArgs& a, int number, const box& b) {
    const place middle{.x = b.centre().x, .y = b.centre().y};
    const auto area = panel.add<rectangle>(
        {.width = b.width() - 20, .height = b.height() - 12, .corner = 10, .look = {.fill = paper}, .at = middle});
    // The area is held as a bare pointer, since a shared one in its own handler would keep it
    // alive for good. Letting go outside the area answers nothing. The colour is set before
    // answer(), which destroys the alert.
    area->onTouch([this, number, held = area.get()](touch& t) {
      if (!t.keep()) return false;
      const bool on = held->hit(held->toLocal(t.at()));
      held->setFill(on && t.phase != touch::ended ? pressed : paper);
      if (t.phase == touch::ended && on) answer(number);
      return true;
    });
    panel.insert(makeLine({.points = {{b.left, b.top}, {b.right, b.top}}, .ink = hairline, .at = {.loose = true}}));
    // Only the right one of two buttons starts further right than -210, so only it gets the
    // upright line.
    if (b.left > -breadth / 2)
      panel.insert(makeLine({.points = {{b.left, b.top}, {b.left, b.bottom}}, .ink = hairline, .at = {.loose = true}}));
    panel.add<label>({.text = a.buttons[static_cast<std::size_t>(number) - 1],
                      .font = a.boldFont,
                      .size = 22,
                      .ink = link,
                      .at = middle});
    ++buttons;
  }

  void key(keyAbove& k) {
    if (k.taken) return;
    // Taken even when it is a release, a repeat or a key without meaning here, so that listeners
    // which heed `taken` leave it alone.
    k.taken = true;
    if (!k.down || k.repeated) return;
    if (k.name == "back") answer(0);
    // With several buttons the return key could not tell which one is meant.
    if (buttons == 1 && (k.name == "return" || k.name == "keypad enter")) answer(1);
  }

  void answer(int number) {
    if (destroyed()) return;
    // A copy, because destroy() may end the object that owns the callback. The alert goes first,
    // so the callback can already show the next one, and a second answer stops at destroyed().
    const auto tell = onAnswer;
    destroy();
    if (tell) tell(number);
  }

  std::function<void(int)> onAnswer;
  int buttons = 0;
};

}  // namespace

std::shared_ptr<group> showAlert(const alertArgs& a) { return makeFrom<alert>(a); }

bool alertShows() {
  const auto above = standingAbove();
  return !above.empty() && above.front()->storey() == 2;
}

}  // namespace stage
