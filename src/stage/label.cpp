#include "stage/label.h"
#include <SDL2/SDL_ttf.h>
#include <cmath>
#include <map>
#include "stage/files.h"
#include "stage/painter.h"
#include "stage/picture.h"
#include "stage/report.h"
#include "stage/utf8.h"

namespace stage {

namespace {

constexpr int measuring = 200;  // pixels at which all widths are taken

struct fontEnd {
  void operator()(TTF_Font* f) const {
    if (TTF_WasInit()) TTF_CloseFont(f);
  }
};
struct face {
  std::string file, bytes;
  bool broken = false;
  std::map<int, std::unique_ptr<TTF_Font, fontEnd>> sizes;
};
std::map<std::string, face>& faces() {
  static std::map<std::string, face> all;
  return all;
}

TTF_Font* open(const std::string& name, int pixels) {
  auto& all = faces();
  auto it = all.find(name);
  if (it == all.end()) it = all.begin();
  if (it == all.end()) return nullptr;
  face& of = it->second;
  if (of.broken) return nullptr;
  auto& f = of.sizes[pixels];
  if (!f) {
    if (!TTF_WasInit()) TTF_Init();
    if (of.bytes.empty()) of.bytes = files::read(of.file).value_or("");
    f.reset(TTF_OpenFontRW(SDL_RWFromConstMem(of.bytes.data(), static_cast<int>(of.bytes.size())), 1, pixels));
    if (!f) {
      of.broken = true;
      report("The font " + of.file + " can't be read: " + TTF_GetError());
      return nullptr;
    }
    TTF_SetFontHinting(f.get(), pixels == measuring ? TTF_HINTING_NONE : TTF_HINTING_LIGHT_SUBPIXEL);
  }
  return f.get();
}

/// Letters that one font draws in one direction.
struct stretch {
  std::string font, letters;
  std::size_t begin = 0;  // its place in the text
  bool leftwards = false;

  TTF_Font* ready(int pixels) const {
    TTF_Font* const f = open(font, pixels);
    if (!f) return f;
    TTF_SetFontDirection(f, leftwards ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
    TTF_SetFontScriptName(f, leftwards ? "Arab" : "Zzzz");  // Arabic letters join; "Zzzz" is no script of its own
    return f;
  }
};

/// Hebrew, Arabic and their kin, but not their digits.
bool runsLeft(char32_t code) {
  const bool digit = (code >= 0x660 && code < 0x66A) || (code >= 0x6F0 && code < 0x6FA);
  return code >= 0x590 && code < 0x900 && !digit;
}

/// Players type what a font lacks: the first other, by name, that has it lends it. What none has, most emoji above all,
/// stands as a dot, and what only joins or tints them is left out.
std::vector<stretch> stretches(const std::string& text, const std::string& font) {
  std::vector<stretch> all{{font}};
  for (std::size_t at = 0, end = 0; at < text.size(); at = end) {
    end = utf8::next(text, at);
    stretch s{font, text.substr(at, end - at), at};
    const char32_t code = utf8::first(s.letters);
    if (code == 0x200D || code == 0xFE0F || (code >= 0x1F3FB && code <= 0x1F3FF)) continue;
    const auto has = [code](const std::string& name) {
      TTF_Font* const f = open(name, measuring);
      return f && TTF_GlyphIsProvided32(f, code);
    };
    stretch& last = all.back();
    s.leftwards = runsLeft(code) ||  // also blanks between, and the last one
                  (last.leftwards && (end < text.size() ? runsLeft(utf8::first(text.substr(end))) : code == ' '));
    if ((code >= 0x80 || s.leftwards) && has(last.font)) {
      s.font = last.font;  // a mark stays with its letter
    } else if (code >= 0x80 && !has(font)) {
      const auto lender = std::ranges::find_if(faces(), [&](auto& f) { return has(f.first); });
      if (lender == faces().end())
        s.letters = "•";
      else
        s.font = lender->first;
    }
    if (s.font == last.font && s.leftwards == last.leftwards)
      last.letters += s.letters;
    else
      all.push_back(s);
  }
  return all;
}

/// Line breaks fall behind blanks; a blank that would overhang stays with its line but does not count.
std::string withoutTail(std::string s) {
  s.erase(s.find_last_not_of(' ') + 1);
  return s;
}

}  // namespace

namespace fonts {

void define(const std::string& name, const std::string& file, const std::vector<std::string>& otherwise) {
  std::vector<std::string> choices{(files::where().resources / file).string()};
  choices.insert(choices.end(), otherwise.begin(), otherwise.end());
  std::error_code none;
  for (auto& c : choices)
    if (std::filesystem::is_regular_file(c, none)) {
      faces()[name] = face{.file = c};
      return;
    }
  report("The font " + name + " (" + file + ") is missing.");
}

bool known(const std::string& name) { return faces().contains(name); }

double lineHeight(const std::string& font, double size) {
  TTF_Font* const f = open(font, measuring);
  return f ? TTF_FontHeight(f) * size / measuring : size * 1.2;
}

double widthOf(const std::string& text, const std::string& font, double size) {
  int width = 0;
  for (auto& s : stretches(text, font)) {
    TTF_Font* const f = s.ready(measuring);
    if (!f) return 0;
    // Between two strokes the text counts with the blanks at its ends and without what its letters overhang.
    int all = 0, strokes = 0;
    TTF_SizeUTF8(f, ("|" + s.letters + "|").c_str(), &all, nullptr);
    TTF_SizeUTF8(f, "||", &strokes, nullptr);
    width += all - strokes;
  }
  return width * size / measuring;
}

double placeOf(std::size_t place, const std::string& text, const std::string& font, double size) {
  const auto all = stretches(text, font);
  double before = 0;
  for (std::size_t i = 0; i < all.size(); ++i) {
    const auto begin = all[i].begin, end = i + 1 < all.size() ? all[i + 1].begin : text.size();
    const double width = widthOf(text.substr(begin, end - begin), font, size);
    if (place <= end && begin < end) {
      const double within = widthOf(text.substr(begin, place - begin), font, size);
      return before + (all[i].leftwards ? width - within : within);
    }
    before += width;
  }
  return before;
}

std::vector<std::string> wrap(const std::string& text, const std::string& font, double size, double width) {
  std::vector<std::string> lines;
  for (std::size_t begin = 0; begin <= text.size();) {
    const auto end = std::min(text.find('\n', begin), text.size());
    std::string line;
    for (std::size_t at = begin; at < end;) {
      auto next = text.find(' ', at);
      next = next >= end ? end : next + 1;
      const std::string word = text.substr(at, next - at);
      if (width > 0 && !line.empty() && widthOf(withoutTail(line + word), font, size) > width) {
        lines.push_back(withoutTail(line));
        line.clear();
      }
      line += word;
      at = next;
    }
    lines.push_back(line);
    begin = end + 1;
  }
  return lines;
}

void forgetAll() { faces().clear(); }

}  // namespace fonts

struct label::row {
  stretch part;
  double before = 0, width = 0;  // of the line's parts before it, and of the whole line
  bool last = false;             // in its line
  texture pixels;
  double pixelWidth = 0, pixelHeight = 0;
  double overhang = 0;  // pixels by which the first letter begins before its place
};

label::label(const Args& a)
    : node(a.at),
      ink(a.ink),
      text(a.text),
      font(a.font),
      points(a.size),
      boxWidth(a.width),
      boxHeight(a.height),
      align(a.align) {
  layOut();
}
label::~label() = default;

void label::write(const std::string& t) {
  if (t == text) return;
  text = t;
  layOut();
}

void label::setSize(double size) {
  if (size == points) return;
  points = size;
  layOut();
}

void label::setFont(const std::string& name) {
  font = name;
  layOut();
}

void label::shrinkTo(double width) {
  if (wide > width && wide > 0) setSize(points * width / wide);
}

void label::fitHeight(double most) {
  while (height() > most && size() > 12) setSize(size() - 1);
}

void label::layOut() {
  rows.clear();
  wide = 0;
  int lines = 0;
  for (auto& l : fonts::wrap(text, font, points, boxWidth)) {
    const double width = fonts::widthOf(l, font, points);
    double before = 0;
    for (auto& s : stretches(l, font)) {
      rows.push_back({.part = s, .before = before, .width = width});
      before += fonts::widthOf(s.letters, s.font, points);
    }
    rows.back().last = true;
    wide = std::max(wide, width);
    ++lines;
  }
  if (boxWidth > 0) wide = boxWidth;
  high = boxHeight > 0 ? boxHeight : fonts::lineHeight(font, points) * lines;
  drawnScale = 0;
  drawAgain();
}

box label::bounds() const {
  const double l = -wide * anchorX, t = -high * anchorY;
  return {l, t, l + wide, t + high};
}

bool label::drawLetters(double scale) {
  const int pixels = std::clamp(static_cast<int>(std::lround(points * scale)), 1, 600);
  for (auto& r : rows) {
    TTF_Font* const f = r.part.ready(pixels);
    if (!f) return false;
    const std::string& letters = r.part.letters;
    const surface s = letters.empty()
                          ? surface()
                          : multiplied(surface(TTF_RenderUTF8_Blended(f, letters.c_str(), {255, 255, 255, 255})));
    r.pixels = upload(s.get());
    r.pixelWidth = s ? s->w : 0, r.pixelHeight = s ? s->h : 0;
    int left = 0;
    TTF_GlyphMetrics32(f, utf8::first(letters), &left, nullptr, nullptr, nullptr, nullptr);
    r.overhang = std::max(0, -left);
  }
  drawnScale = scale;
  perPoint = pixels / points;
  return true;
}

void label::draw(painter& p) {
  const box all = bounds();
  if (text.empty() || !p.sees(all)) return;
  // Letters are drawn at the size at which they are seen; while that size changes, at one that is near.
  const double scale = p.now.scale();
  const bool steady = std::abs(scale - lastScale) < 1e-4;
  if (!steady) drawAgain();
  lastScale = scale;
  const bool near = drawnScale != 0 && scale <= drawnScale * 1.5 && scale >= drawnScale / 2;
  if ((!near || (steady && drawnScale != scale)) && !drawLetters(scale)) return;

  const double line = fonts::lineHeight(font, points);
  double y = all.top;
  for (auto& r : rows) {
    if (r.pixels) {
      const double w = r.pixelWidth / perPoint, h = r.pixelHeight / perPoint;
      const double spare = wide - r.width;
      const double indent = align == alignment::left ? 0 : align == alignment::right ? spare : spare / 2;
      double x = all.left + r.before + indent - r.overhang / perPoint;
      double t = y + (line - h) / 2;
      if (steady && p.now.b == 0 && p.now.a > 0 && p.now.d > 0) {  // whole pixels keep letters sharp
        const point at = p.now * point{x, t};
        x += (std::round(at.x) - at.x) / p.now.a;
        t += (std::round(at.y) - at.y) / p.now.d;
      }
      p.rectangle(r.pixels.get(), blend, {x, t, x + w, t + h}, {0, 0, 1, 1}, ink);
    }
    if (r.last) y += line;
  }
}

}  // namespace stage
