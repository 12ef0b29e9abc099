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

/// Players type what no font of ours has, emoji above all: each stands as a dot, and what only joins or tints them is
/// left out.
std::string drawable(const std::string& text, TTF_Font* f) {
  std::string shown;
  for (std::size_t at = 0; at < text.size(); at = utf8::next(text, at)) {
    const std::string letter = text.substr(at, utf8::next(text, at) - at);
    const char32_t code = utf8::first(letter);
    if (code == 0x200D || code == 0xFE0F || (code >= 0x1F3FB && code <= 0x1F3FF)) continue;
    shown += code < 0x80 || TTF_GlyphIsProvided32(f, code) ? letter : "•";
  }
  return shown;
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
  TTF_Font* const f = open(font, measuring);
  if (!f || text.empty()) return 0;
  // Between two strokes the text counts with the blanks at its ends and without what its letters overhang.
  int all = 0, strokes = 0;
  TTF_SizeUTF8(f, ("|" + drawable(text, f) + "|").c_str(), &all, nullptr);
  TTF_SizeUTF8(f, "||", &strokes, nullptr);
  return (all - strokes) * size / measuring;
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
  std::string text;
  double width = 0;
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
  for (auto& l : fonts::wrap(text, font, points, boxWidth)) {
    row r;
    r.width = fonts::widthOf(l, font, points);
    r.text = std::move(l);
    wide = std::max(wide, r.width);
    rows.push_back(std::move(r));
  }
  if (boxWidth > 0) wide = boxWidth;
  high = boxHeight > 0 ? boxHeight : fonts::lineHeight(font, points) * static_cast<double>(rows.size());
  drawnScale = 0;
  drawAgain();
}

box label::bounds() const {
  const double l = -wide * anchorX, t = -high * anchorY;
  return {l, t, l + wide, t + high};
}

void label::draw(painter& p) {
  const box all = bounds();
  if (text.empty() || !p.sees(all)) return;
  // Letters are drawn at the size at which they are seen; while that size changes, at one that is near.
  const double scale = p.now.scale();
  const bool steady = std::abs(scale - lastScale) < 1e-4;
  if (!steady) drawAgain();
  lastScale = scale;
  const int pixels = std::clamp(static_cast<int>(std::lround(points * scale)), 1, 600);
  if (drawnScale == 0 || (steady && drawnScale != scale) || scale > drawnScale * 1.5 || scale < drawnScale / 2) {
    TTF_Font* const f = open(font, pixels);
    if (!f) return;
    for (auto& r : rows) {
      const std::string letters = drawable(r.text, f);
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
  }
  const double line = fonts::lineHeight(font, points);
  double y = all.top;
  for (auto& r : rows) {
    if (r.pixels) {
      const double w = r.pixelWidth / perPoint, h = r.pixelHeight / perPoint;
      const double spare = wide - r.width;
      double x = all.left +
                 (align == alignment::left    ? 0
                  : align == alignment::right ? spare
                                              : spare / 2) -
                 r.overhang / perPoint;
      double t = y + (line - h) / 2;
      if (steady && p.now.b == 0 && p.now.a > 0 && p.now.d > 0) {  // whole pixels keep letters sharp
        const point at = p.now * point{x, t};
        x += (std::round(at.x) - at.x) / p.now.a;
        t += (std::round(at.y) - at.y) / p.now.d;
      }
      p.rectangle(r.pixels.get(), blend, {x, t, x + w, t + h}, {0, 0, 1, 1}, ink);
    }
    y += line;
  }
}

}  // namespace stage
