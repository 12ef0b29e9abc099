#include "app/textbox.h"
#include "framework/log.h"
#include "stage/shape.h"
#include "stage/utf8.h"

struct wordStyle {
  bool bold = false, outlined = false;
  bool operator==(const wordStyle&) const = default;
};

namespace {

constexpr std::string_view blanks = " \t\r\n", marks = "*{}";

/// Letters of a private range stand for marks that are to be read, not obeyed.
struct stand {
  char mark;
  const char* letter;
};
constexpr stand stands[] = {{'*', "\uE02A"}, {'{', "\uE07B"}, {'}', "\uE07D"}};

void replaceAll(std::string& text, std::string_view what, std::string_view by) {
  for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size())
    text.replace(at, what.size(), by);
}

std::string readable(std::string text) {
  for (auto& s : stands) replaceAll(text, s.letter, std::string_view(&s.mark, 1));
  std::replace(text.begin(), text.end(), '\t', ' ');
  std::erase(text, '\r');
  return text;
}

/// A word with the blanks behind it.
struct word {
  std::string text;
  wordStyle look;
  int breaks = 0;
};

void takeMarks(word& w, wordStyle& now) {
  for (;;) {
    const auto at = w.text.find(now.outlined ? '}' : '{');
    if (at == std::string::npos) break;
    w.text.erase(at, 1);
    now.outlined = !now.outlined;
  }
  if (std::erase(w.text, '*') % 2) now.bold = !now.bold;
  w.breaks = static_cast<int>(std::erase(w.text, '\n'));
}

std::vector<word> words(const std::string& text) {
  const auto between = [](char c) { return blanks.find(c) != blanks.npos || marks.find(c) != marks.npos; };
  wordStyle now{text.starts_with('*'), text.starts_with('{')};
  std::vector<word> out;
  std::size_t at = 0;
  while (at < text.size() && between(text[at])) ++at;
  while (at < text.size()) {
    const std::size_t begin = at;
    while (at < text.size() && !between(text[at])) ++at;
    while (at < text.size() && between(text[at])) ++at;
    word w{text.substr(begin, at - begin), now};
    takeMarks(w, now);
    w.text = readable(w.text);
    out.push_back(std::move(w));
  }
  return out;
}

}  // namespace

struct formattedText::run {
  std::string text;
  wordStyle look;
  double width = 0;
};

struct formattedText::line {
  std::vector<run> runs;
  double width = 0;
};

formattedText::formattedText(const Args& a) : group({.at = a.at}), args(a) { build(); }

void formattedText::write(const std::string& text) {
  if (text == args.text) return;
  args.text = text;
  build();
}

void formattedText::setSize(double size) {
  if (size == args.fontSize) return;
  args.fontSize = size;
  build();
}

void formattedText::setColor(color c) {
  args.fontColor = c;
  for (auto& f : faces) f->ink = c;
}

void formattedText::fitInto(double width, double height) {
  constexpr double readable = 12;
  const auto tooLarge = [&] {
    return (height > 0 && bounds().height() > height) || (width > 0 && bounds().width() > width);
  };
  while (tooLarge() && args.fontSize > readable) setSize(std::max(readable, args.fontSize - 1));
}

std::string formattedText::faceOf(bool strong) const {
  if (!strong) return args.font;
  return !args.bold.empty() ? args.bold : args.font == face::Andes ? face::AndesExtraBold : args.font;
}

double formattedText::widthOf(const run& r) const { return fonts::widthOf(r.text, faceOf(r.look.bold), args.fontSize); }

/// The blank behind a line's last word is not seen, and so doesn't count in its middle.
void formattedText::dropBlankAfter(line& l) const {
  run& last = l.runs.back();
  l.width -= last.width;
  last.text.erase(last.text.find_last_not_of(blanks) + 1);
  l.width += last.width = widthOf(last);
}

std::vector<formattedText::line> formattedText::layOut() const {
  std::vector<line> lines(1);
  const auto put = [&](run r) {
    r.width = widthOf(r);
    if (args.width > 0 && lines.back().width + r.width > args.width) lines.emplace_back();
    line& l = lines.back();
    l.width += r.width;
    if (!l.runs.empty() && l.runs.back().look == r.look) {  // one piece reads better than many
      l.runs.back().text += r.text;
      l.runs.back().width += r.width;
    } else {
      l.runs.push_back(std::move(r));
    }
  };
  for (auto& w : words(args.text)) {
    run whole{w.text, w.look};
    if (args.width > 0 && widthOf(whole) > args.width) {
      run start = whole;
      std::size_t cut = whole.text.size();
      do {
        cut = utf8::previous(whole.text, cut);
        start.text = whole.text.substr(0, cut);
      } while (cut > utf8::next(whole.text, 0) && widthOf(start) >= args.width);
      Log::debug("word split index = {}", std::ranges::count_if(start.text, [](char c) { return !utf8::inside(c); }));
      put(start);
      whole.text.erase(0, cut);
    }
    put(whole);
    lines.resize(lines.size() + static_cast<std::size_t>(w.breaks));
  }
  while (lines.size() > 1 && lines.back().runs.empty()) lines.pop_back();
  for (auto& l : lines)
    if (!l.runs.empty()) dropBlankAfter(l);
  return lines;
}

void formattedText::build() {
  clear();
  faces.clear();
  says = withoutMarkup(args.text);
  const auto lines = layOut();
  lineCount = lines.front().runs.empty() ? 0 : static_cast<int>(lines.size());

  double widest = 0, edge = 0;
  for (auto& l : lines) {
    widest = std::max(widest, l.width);
    for (auto& r : l.runs)
      if (r.look.outlined) edge = args.strokeWidth;
  }
  const double letters = fonts::lineHeight(args.font, args.fontSize), pitch = letters + 2 * edge;
  const double w = args.width > 0 ? args.width : widest, h = args.height > 0 ? args.height : pitch * lineCount;
  add<touchArea>({args.width, args.height})->touchable = false;  // the box counts as a part of the text

  double bottom = -h / 2;
  for (auto& l : lines) {
    bottom += pitch;
    double left = args.align == alignment::left    ? -w / 2
                  : args.align == alignment::right ? w / 2 - l.width
                                                   : -l.width / 2;
    for (auto& r : l.runs) {
      show(r, left, bottom - edge - letters / 2);
      left += r.width;
    }
  }
  const point off = bounds().centre();
  for (auto& c : children()) {
    if (c == children().front()) continue;
    c->x -= off.x;
    c->y -= off.y;
  }
}

void formattedText::show(const run& r, double left, double middle) {
  const auto letters = [&](color ink, double dx, double dy) {
    return add<label>({.text = r.text,
                       .font = faceOf(r.look.bold),
                       .size = args.fontSize,
                       .ink = ink,
                       .at = {.x = left + r.width / 2 + dx, .y = middle + dy}});
  };
  if (r.look.outlined)
    for (double dx : {-args.strokeWidth, 0., args.strokeWidth})
      for (double dy : {-args.strokeWidth, 0., args.strokeWidth})
        if (dx != 0 || dy != 0) letters(args.strokeColor, dx, dy);
  faces.push_back(letters(args.fontColor, 0, 0));
}

std::shared_ptr<formattedText> createFormattedText(const formattedText::Args& a) { return make<formattedText>(a); }

std::string escapeMarkup(const std::string& playersText) {
  std::string out = playersText;
  for (auto& s : stands) replaceAll(out, std::string_view(&s.mark, 1), s.letter);
  std::replace(out.begin(), out.end(), '\n', ' ');
  return out;
}

std::string withoutMarkup(const std::string& text) {
  std::string out;
  for (auto& w : words(text)) out += w.text + std::string(static_cast<std::size_t>(w.breaks), '\n');
  out.erase(out.find_last_not_of(blanks) + 1);
  return out;
}

void shadowedText::write(const std::string& text) const {
  txt->write(text);
  shadow->write(text);
}

shadowedText createTextWithShadow(const label::Args& a, bool dbgShowBounds) {
  label::Args dark = a;
  dark.ink = {0, 0, 0};
  dark.at.x += 2;
  dark.at.y += 2;
  dark.at.id.clear();
  auto shadow = make<label>(dark);
  const auto txt = make<label>(a);
  if (const box b = txt->contentBounds(); dbgShowBounds) createDisplayBoundsRect(b.left, b.top, b.right, b.bottom);
  return {txt, shadow};
}

void createDisplayBoundsRect(double left, double top, double right, double bottom) {
  const point a{left + 1, top + 1}, b{right - 1, top + 1}, c{right - 1, bottom - 1}, d{left + 1, bottom - 1};
  constexpr color red{1, 0, 0};
  makeLine({.points = {a, b, c, d, a, c}, .ink = red});
  makeLine({.points = {b, d}, .ink = red});
}

std::string truncated(const std::string& text, const std::string& font, double size, double width) {
  if (fonts::widthOf(text, font, size) <= width) return text;
  std::vector<std::size_t> ends{0};
  while (ends.back() < text.size()) ends.push_back(utf8::next(text, ends.back()));
  const auto shortened = [&](std::size_t end) { return text.substr(0, end) + "..."; };
  const auto tooLong = std::partition_point(ends.begin() + 1, ends.end(), [&](std::size_t end) {
    return fonts::widthOf(shortened(end), font, size) <= width;
  });
  return shortened(*(tooLong - 1));
}

std::shared_ptr<label> createTruncatedTextbox(label::Args a) {
  a.text = truncated(a.text, a.font, a.size, a.width);
  return make<label>(a);
}

bool isValidEmail(const std::string& text) {
  const auto at = text.find('@');
  if (at == std::string::npos || text.find('@', at + 1) != std::string::npos) return false;
  const auto dot = text.find('.', at);
  return dot != std::string::npos && dot + 1 < text.size();
}
