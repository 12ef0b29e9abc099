#include "stage/image.h"
#include <cmath>
#include <nlohmann/json.hpp>
#include <unordered_map>
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/painter.h"
#include "stage/picture.h"
#include "stage/report.h"

namespace stage {

image::image(const Args& a) : node(a.at), wantedWidth(a.width), wantedHeight(a.height), fine(a.fine) {
  if (!a.file.empty()) show(a.file);
}

image::image(const std::shared_ptr<picture>& p, const place& at) : node(at), pic(p), fine(false) {}

void image::show(const std::string& file) {
  pic = picture::load(file);
  if (pic) pic->expect(fine, std::abs(xScale) * wantedWidth.value_or(pic->width) / pic->width);
  drawAgain();
}

void image::resize(double w, double h) {
  wantedWidth = w, wantedHeight = h;
  drawAgain();
}

void image::bend(const std::array<point, 4>& offsets) {
  corners = offsets;
  drawAgain();
}

box image::bounds() const {
  const double w = wantedWidth.value_or(pic ? pic->width : 0), h = wantedHeight.value_or(pic ? pic->height : 0);
  const double l = -w * anchorX, t = -h * anchorY;
  return {l, t, l + w, t + h};
}

void image::draw(painter& p) {
  const box b = bounds();
  if (!pic || (!corners && !p.sees(b))) return;
  SDL_Texture* const t = pic->pixels(p.now.scale() * b.width() / pic->width, fine, p.grey);
  if (!t || pic->inked.none()) return;
  if (!corners) {  // without a graphics card, clear pixels cost as much as any
    const box& part = pic->inked;
    const box where{b.left + part.left * b.width(), b.top + part.top * b.height(),
                    b.right - (1 - part.right) * b.width(), b.bottom - (1 - part.bottom) * b.height()};
    return p.rectangle(t, blend, where, part, {}, pic->opaque);
  }

  // Many small pieces follow the bend without a kink along a diagonal.
  constexpr int n = 10;
  std::array<corner, (n + 1) * (n + 1)> grid;
  std::array<int, n * n * 6> order;
  auto next = order.begin();
  const auto& c = *corners;
  const point tl = point{b.left, b.top} + c[0], tr = point{b.right, b.top} + c[1];
  const point br = point{b.right, b.bottom} + c[2], bl = point{b.left, b.bottom} + c[3];
  for (int j = 0; j <= n; ++j)
    for (int i = 0; i <= n; ++i) {
      const double u = i / double{n}, v = j / double{n};
      const point at = (tl * (1 - u) + tr * u) * (1 - v) + (bl * (1 - u) + br * u) * v;
      const int k = j * (n + 1) + i;
      grid[static_cast<std::size_t>(k)] = {at, static_cast<float>(u), static_cast<float>(v), {}};
      if (i == n || j == n) continue;
      for (int o : {0, 1, n + 2, 0, n + 2, n + 1}) *next++ = k + o;
    }
  p.triangles(t, blend, grid, order);
}

namespace {
std::unordered_map<std::string, std::shared_ptr<sheet>>& shelf() {
  static std::unordered_map<std::string, std::shared_ptr<sheet>> all;
  return all;
}
}  // namespace

std::shared_ptr<sheet> sheet::of(const std::string& file, std::vector<sheetFrame> frames) {
  auto pic = picture::load(file);
  if (!pic) return {};
  auto s = std::make_shared<sheet>();
  s->pic = std::move(pic);
  s->frames = std::move(frames);
  for (auto& f : s->frames)
    if (f.sourceW == 0) f.sourceW = f.w, f.sourceH = f.h;
  return s;
}

std::shared_ptr<sheet> sheet::load(const std::string& file) {
  auto& known = shelf()[file];
  if (!known) known = read(file);
  return known;
}

void sheet::forgetUnused() {
  std::erase_if(shelf(), [](auto& entry) { return entry.second.use_count() <= 1; });
}

std::shared_ptr<sheet> sheet::read(const std::string& file) {
  const auto table = files::path(file).replace_extension(".json").string();
  if (!files::exists(table)) {  // a picture without a table is a sheet of one frame
    auto s = of(file, {});
    if (s) s->frames.push_back({"1", 0, 0, s->pic->width, s->pic->height, 0, 0, s->pic->width, s->pic->height});
    return s;
  }
  std::vector<sheetFrame> frames;
  try {
    const auto tree = nlohmann::json::parse(files::resource(table).value_or(""));
    for (auto& f : tree.at("frames"))
      frames.push_back({f.value("name", ""), f.at("x"), f.at("y"), f.at("w"), f.at("h"), f.value("sourceX", 0.),
                        f.value("sourceY", 0.), f.value("sourceW", 0.), f.value("sourceH", 0.)});
  } catch (const nlohmann::json::exception& e) {
    report("The frame table " + table + " can't be read: " + e.what());
    return {};
  }
  return of(file, std::move(frames));
}

int sheet::getFrameIndex(const std::string& name) const {
  for (std::size_t i = 0; i < frames.size(); ++i)
    if (frames[i].name == name) return static_cast<int>(i) + 1;
  return 0;
}

sprite::sprite(const Args& a)
    : node(a.at),
      from(a.sheet ? a.sheet : sheet::load(a.file)),
      sequences(a.sequences),
      shownFrame(a.frame),
      fine(a.fine) {
  if (!sequences.empty()) now = sequences.front();
  if (from) from->pic->expect(fine);
}

void sprite::setFrame(int number) {
  run.cancel();
  shownFrame = number;
}

void sprite::setFrame(const std::string& name) { setFrame(from ? from->getFrameIndex(name) : 0); }

const sheetFrame* sprite::current() const {
  const int i = shownFrame() - 1;
  return from && i >= 0 && i < frames() ? &from->frames[static_cast<std::size_t>(i)] : nullptr;
}

int sprite::steps() const {
  const int n = static_cast<int>(now.frames.size());
  return now.bounce && n > 1 ? 2 * n - 2 : n;
}

void sprite::showStep(int i) {
  const int n = static_cast<int>(now.frames.size());
  shownFrame = now.frames[static_cast<std::size_t>(i < n ? i : 2 * n - 2 - i)];
}

void sprite::play(const std::string& name) {
  for (auto& s : sequences)
    if (s.name == name && !name.empty()) now = s;
  play(sequence(now));
}

void sprite::play(sequence s) {
  run.cancel();
  now = std::move(s);
  if (now.frames.empty() || now.time <= 0) return;
  began = clock::now();
  at = loopsDone = 0;
  showStep(0);
  run = eachFrame([this] { step(); });
}

void sprite::pause() { run.cancel(); }

void sprite::step() {
  const int n = steps();
  const double passes = (clock::now() - began) / now.time + 1e-9;  // sums of frame times may miss the end by a hair
  const int loops = static_cast<int>(passes);
  if (now.loops > 0 && loops >= now.loops) {
    run.cancel();
    if (at != n - 1) showStep(n - 1);
    at = n - 1;
    return postHere(spriteEvent{spriteEvent::ended, shownFrame});
  }
  const int next = std::min(n - 1, static_cast<int>((passes - loops) * n));
  if (next == at && loops == loopsDone) return;
  const bool again = loops != loopsDone;
  loopsDone = loops;
  at = next;
  showStep(next);
  postHere(spriteEvent{again ? spriteEvent::loop : spriteEvent::next, shownFrame});
}

box sprite::bounds() const {
  const auto* f = current();
  const double w = f ? f->sourceW : 0, h = f ? f->sourceH : 0;
  const double l = -w * anchorX, t = -h * anchorY;
  return {l, t, l + w, t + h};
}

void sprite::draw(painter& p) {
  const auto* f = current();
  if (!f) return;
  const box all = bounds();
  if (!p.sees(all)) return;
  // A quarter of the size would mix neighbours.
  SDL_Texture* const t = from->pic->pixels(std::max(p.now.scale(), .3), fine, p.grey);
  if (!t) return;
  const double l = all.left + f->sourceX, u = all.top + f->sourceY, w = from->pic->width, h = from->pic->height;
  p.rectangle(t, blend, {l, u, l + f->w, u + f->h}, {f->x / w, f->y / h, (f->x + f->w) / w, (f->y + f->h) / h}, {});
}

}  // namespace stage
