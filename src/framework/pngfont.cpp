/*
 * Shows a number as a row of digit pictures and replaces just those that change. setNumber()
 * compares the new text with the rows from the left, sends old pictures away through remove() and
 * brings new ones in through show(). Pictures in use sit in the digits group, which is shifted so
 * that the row ends at the counter's place; leaving ones move to the counter itself.
 */
#include "framework/pngfont.h"
#include "framework/lvutil.h"
#include "framework/qvmath.h"
#include "stage/image.h"

bool qvPngFont::has(const std::string& c) const {
  return std::any_of(chars.begin(), chars.end(), [&](const std::string& set) {
    // A set of three characters with a hyphen in the middle is a range: "0-9" takes "7" but not
    // "77". Other sets must match whole.
    const bool range = set.size() == 3 && set[1] == '-';
    return range ? c.size() == 1 && c[0] >= set[0] && c[0] <= set[2] : c == set;
  });
}

std::shared_ptr<image> qvPngFont::getImg(const std::string& character, place at) const {
  if (!has(character)) return {};
  at.scale = scale;
  return make<image>({.file = folder + "/" + prefix + character + postfix + ".png", .at = at});
}

qvPngNumbers::qvPngNumbers(const Args& a)
    : qvSpriteBase(a.at),
      font(a.font),
      fadeD(a.fadeD),
      fadeTime(a.fadeTime),
      digits(make<group>({.at = {.parent = ui}})) {}

void qvPngNumbers::setNumber(double number, bool instant) {
  // Negative is upwards: from 5 to 6 the new digit starts at -fadeD and the old one leaves towards
  // +fadeD.
  const double direction = shown < number ? -1 : 1;
  const std::string text = numberText(roundUp(number));
  const double width = static_cast<double>(text.size()) * font.charw;
  for (std::size_t i = text.size(); i < rows.size(); ++i) remove(rows[i], direction, instant);
  // Added rows hold character 0, which differs from the digits, so they get a picture below.
  rows.resize(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (rows[i].character == text[i]) continue;
    remove(rows[i], direction, instant);
    show(rows[i], i, text[i], direction, instant);
  }
  // Set after the removals, since remove() needs the group's former offset to keep old pictures in
  // place.
  digits->x = -width;
  shown = number;
}

void qvPngNumbers::onDestroy() {
  qvSpriteBase::onDestroy();
  printo("destroying png numbers");
}

void qvPngNumbers::show(row& r, std::size_t position, char character, double direction, bool instant) {
  r.character = character;
  r.picture = font.getImg(std::string(1, character),
                          {.parent = digits, .x = (static_cast<double>(position) + .5) * font.charw});
  if (!r.picture)
    throw std::logic_error(prints("qvNumberText: Can't find font img for \"{}\"!", std::string(1, character)));
  if (!instant) r.coming = move(*r.picture, {.y = direction * fadeD, .alpha = 0., .time = fadeTime, .from = true});
}

void qvPngNumbers::remove(row& r, double direction, bool instant) {
  const auto old = std::exchange(r, {}).picture;
  if (!old) return;
  // Stops an entrance still under way, which would otherwise work against the move out.
  moves().cancel(*old);
  if (instant) return old->destroy();
  old->x += digits->x;  // keeps its place on screen while the digits move
  ui->insert(old);
  move(*old, {.y = -direction * fadeD, .alpha = 0., .time = fadeTime, .onComplete = [old] { old->destroy(); }});
}
