#include "stage/painter.h"
#include <algorithm>
#include <array>
#include <cmath>
#include "stage/cover.h"

namespace stage {

namespace {

/// Pixels. A soft rim takes five times the triangles: too dear for swarms of particles, whose short edges hardly show.
constexpr float smallestRimmed = 48;

SDL_BlendMode compose(SDL_BlendFactor from, SDL_BlendFactor to, SDL_BlendFactor fromAlpha, SDL_BlendFactor toAlpha) {
  return SDL_ComposeCustomBlendMode(from, to, SDL_BLENDOPERATION_ADD, fromAlpha, toAlpha, SDL_BLENDOPERATION_ADD);
}

/// Textures hold colours multiplied by their opacity, so the paint must be, too.
SDL_Color packed(const color& c) {
  const float k = std::clamp(c.a, 0.f, 1.f) * 255;
  auto part = [k](float v) { return static_cast<Uint8>(std::clamp(v, 0.f, 1.f) * k + .5f); };
  return {part(c.r), part(c.g), part(c.b), static_cast<Uint8>(k + .5f)};
}

SDL_Rect whole(const box& b) {
  const int l = static_cast<int>(std::floor(b.left)), t = static_cast<int>(std::floor(b.top));
  return {l, t, static_cast<int>(std::ceil(b.right)) - l, static_cast<int>(std::ceil(b.bottom)) - t};
}

SDL_Rect around(std::span<const SDL_Vertex> corners) {
  box all = box::nothing();
  for (auto& c : corners) all.add(point{std::clamp(c.position.x, -1e6f, 1e6f), std::clamp(c.position.y, -1e6f, 1e6f)});
  return whole(all);
}

/// What is left of `b` without `hole`: above it, below it, and at its sides.
void addAround(const box& b, const box& hole, std::vector<box>& to) {
  const box cut{std::max(b.left, hole.left), std::max(b.top, hole.top), std::min(b.right, hole.right),
                std::min(b.bottom, hole.bottom)};
  if (cut.left >= cut.right || cut.top >= cut.bottom) return to.push_back(b);
  for (const box& side : {box{b.left, b.top, b.right, cut.top}, box{b.left, cut.bottom, b.right, b.bottom},
                          box{b.left, cut.top, cut.left, cut.bottom}, box{cut.right, cut.top, b.right, cut.bottom}})
    if (side.left < side.right && side.top < side.bottom) to.push_back(side);
}

}  // namespace

painter::painter(SDL_Renderer* r) : renderer(r) {
  blends[0] = compose(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDFACTOR_ONE,
                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
  blends[1] = compose(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE);
  blends[2] = compose(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDFACTOR_ZERO,
                      SDL_BLENDFACTOR_ONE);
  keepWhereWhite =
      compose(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA);
}

painter::~painter() {
  for (auto& l : layers) SDL_DestroyTexture(l.pixels);
}

void painter::begin(const matrix& contentToPixels, int w, int h) {
  if (w != width || h != height) {
    for (auto& l : layers) SDL_DestroyTexture(l.pixels);
    layers.clear();
  }
  width = w, height = h;
  now = contentToPixels;
  paint = {};
  grey = 0;
  depth = 0;
  ground = SDL_GetRenderTarget(renderer);
  clip = {0, 0, w, h};
  drawn = calls = 0;
  putOff.clear();
  ahead.clear();
  for (const cover* c : cover::inForce()) {
    const box b = now * c->contentBounds();
    ahead.push_back({c, {std::ceil(b.left), std::ceil(b.top), std::floor(b.right), std::floor(b.bottom)}});
  }
  useClip();
}

void painter::end() {
  std::stable_sort(putOff.begin(), putOff.end(), [](auto& a, auto& b) { return a.what->storey() < b.what->storey(); });
  for (std::size_t i = 0; i < putOff.size(); ++i) {
    const putOffNode n = putOff[i];
    now = n.now, paint = n.paint, grey = n.grey;
    n.what->draw(*this);
  }
  flush();
}

void painter::flush() {
  if (indices.empty()) return;
  if (depth > 0) aimAt(around({vertices.data(), corners}));
  if (current)
    SDL_SetTextureBlendMode(current, currentBlend);
  else
    SDL_SetRenderDrawBlendMode(renderer, currentBlend);
  SDL_RenderGeometry(renderer, current, vertices.data(), static_cast<int>(corners), indices.data(),
                     static_cast<int>(indices.size()));
  ++calls;
  corners = 0;
  indices.clear();
}

void painter::use(SDL_Texture* t, SDL_BlendMode how) {
  if (t == current && how == currentBlend) return;
  flush();
  current = t;
  currentBlend = how;
}

SDL_Vertex* painter::room(std::size_t n) {
  if (corners + n > vertices.size()) vertices.resize(std::max(vertices.size() * 2, corners + n + 4096));
  SDL_Vertex* const at = vertices.data() + corners;
  corners += n;
  return at;
}

SDL_Color painter::ink(const color& c) const {
  const color all = c * paint;
  if (grey <= 0) return packed(all);
  const float light = all.light();
  return packed(all.mixed({light, light, light, all.a}, static_cast<float>(std::min(grey, 1.))));
}

void painter::useClip() { SDL_RenderSetClipRect(renderer, &clip); }

bool painter::sees(const box& b) const {
  const point middle = now * b.centre();
  const double w = (std::abs(now.a) * b.width() + std::abs(now.c) * b.height()) / 2 + 1;
  const double h = (std::abs(now.b) * b.width() + std::abs(now.d) * b.height()) / 2 + 1;
  return middle.x + w >= clip.x && middle.x - w <= clip.x + clip.w && middle.y + h >= clip.y &&
         middle.y - h <= clip.y + clip.h && !hidden({middle.x - w, middle.y - h, middle.x + w, middle.y + h});
}

void painter::passed(const cover& c) {
  std::erase_if(ahead, [&c](auto& h) { return h.by == &c; });
}

bool painter::hidden(const box& b) const {
  return std::ranges::any_of(ahead, [&b](auto& h) {
    return h.pixels.contains({b.left, b.top}) && h.pixels.contains({b.right, b.bottom});
  });
}

/// An upright rectangle, in the pieces that lie around the covers.
void painter::uncovered(const box& b, const box& piece, SDL_Color col) {
  std::vector<box> parts{b};
  for (auto& h : ahead) {
    std::vector<box> left;
    for (const box& part : parts) addAround(part, h.pixels, left);
    parts = std::move(left);
  }
  const auto vertex = [&](double x, double y) {
    const double u = piece.left + piece.width() * (x - b.left) / b.width();
    const double v = piece.top + piece.height() * (y - b.top) / b.height();
    return SDL_Vertex{
        {static_cast<float>(x), static_cast<float>(y)}, col, {static_cast<float>(u), static_cast<float>(v)}};
  };
  for (const box& part : parts) {
    const int first = static_cast<int>(corners);
    SDL_Vertex* const v = room(4);
    v[0] = vertex(part.left, part.top);
    v[1] = vertex(part.right, part.top);
    v[2] = vertex(part.right, part.bottom);
    v[3] = vertex(part.left, part.bottom);
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  }
  ++drawn;
}

void painter::triangles(SDL_Texture* t, blending how, std::span<const corner> list, std::span<const int> order) {
  use(t, blends[static_cast<int>(how)]);
  const int first = static_cast<int>(corners);
  SDL_Vertex* v = room(list.size());
  for (auto& c : list) {
    const point p = now * c.at;
    *v++ = {{static_cast<float>(p.x), static_cast<float>(p.y)}, ink(c.paint), {c.u, c.v}};
  }
  for (int i : order) indices.push_back(first + i);
  ++drawn;
}

void painter::rectangle(SDL_Texture* t, blending how, const box& where, const box& piece, const color& c, bool opaque) {
  const SDL_Color col = ink(c);
  const bool covers = opaque && how == blending::normal && col.a == 255 && now.b == 0 && now.c == 0;  // has no rim
  use(t, covers ? SDL_BLENDMODE_NONE : blends[static_cast<int>(how)]);
  const bool upright = now.b == 0 && now.c == 0 && now.a * where.width() > 0 && now.d * where.height() > 0;
  if (upright && !ahead.empty()) return uncovered(now * where, piece, col);
  const int first = static_cast<int>(corners);
  const point at = now * point{where.left, where.top};
  const double w = where.width(), h = where.height();
  const float x = static_cast<float>(at.x), y = static_cast<float>(at.y);
  const float rightX = static_cast<float>(now.a * w), rightY = static_cast<float>(now.b * w);
  const float downX = static_cast<float>(now.c * h), downY = static_cast<float>(now.d * h);
  const float l = static_cast<float>(piece.left), r = static_cast<float>(piece.right);
  const float u = static_cast<float>(piece.top), d = static_cast<float>(piece.bottom);
  SDL_Vertex* const v = room(4);
  v[0] = {{x, y}, col, {l, u}};
  v[1] = {{x + rightX, y + rightY}, col, {r, u}};
  v[2] = {{x + rightX + downX, y + rightY + downY}, col, {r, d}};
  v[3] = {{x + downX, y + downY}, col, {l, d}};
  indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  const float across = rightX * rightX + rightY * rightY, along = downX * downX + downY * downY;
  const bool slanted =
      (std::abs(rightX) > .1f && std::abs(rightY) > .1f) || (std::abs(downX) > .1f && std::abs(downY) > .1f);
  if (slanted && std::max(across, along) >= smallestRimmed * smallestRimmed) soften(first);
  ++drawn;
}

/// A slanted edge would show stairs wherever the picture reaches it: around the four corners from `first` on, its
/// outermost colours fade away within a pixel. The rim lies outside, so pictures that abut leave no seam.
void painter::soften(int first) {
  SDL_Vertex* const rim = room(4);
  const SDL_Vertex* const inner = rim - 4;
  const auto away = [&](int i, int from) {
    const point d{inner[i].position.x - inner[from].position.x, inner[i].position.y - inner[from].position.y};
    return d * (1 / std::max(d.length(), 1.));
  };
  for (int i = 0; i < 4; ++i) {
    const int next = (i + 1) % 4;
    const point out = away(i, next) + away(i, (i + 3) % 4);
    rim[i] = inner[i];
    rim[i].position.x += static_cast<float>(out.x), rim[i].position.y += static_cast<float>(out.y);
    rim[i].color = {0, 0, 0, 0};
    const int a = first + i, b = first + next;
    indices.insert(indices.end(), {a, b, a + 4, b, b + 4, a + 4});
  }
}

bool painter::haveLayer() {
  if (depth < layers.size()) return true;
  SDL_Texture* const t = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_TARGET, width, height);
  if (t) layers.push_back({t, {0, 0, width, height}});
  return t != nullptr;
}

/// Something is about to be drawn there. A layer is only turned to now, for many masks have nothing to show.
void painter::aimAt(const SDL_Rect& area) {
  layer* const l = depth > 0 ? &layers[depth - 1] : nullptr;
  SDL_SetRenderTarget(renderer, l ? l->pixels : ground);
  if (l && !SDL_RectEmpty(&l->stale)) {
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_NONE);
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
    SDL_RenderFillRect(renderer, &l->stale);
    l->stale = {};
  }
  if (SDL_Rect seen; l && SDL_IntersectRect(&area, &clip, &seen)) SDL_UnionRect(&l->used, &seen, &l->used);
  useClip();
}

void painter::masked(SDL_Texture* mask, const box& where, const matrix& place, const std::function<void()>& what) {
  const matrix toMask = now * place;
  const SDL_Rect outer = clip, covered = whole(toMask * where);
  SDL_Rect inner;
  if (!SDL_IntersectRect(&outer, &covered, &inner) || hidden(toMask * where)) return;
  if (!mask || !haveLayer()) return what();
  flush();
  clip = inner;
  ++depth;
  what();
  flush();

  layer& mine = layers[depth - 1];
  clip = std::exchange(mine.used, {});
  const bool shows = !SDL_RectEmpty(&clip);
  if (shows) {
    mine.stale = clip;
    useClip();
    keepUnderWhite(mask, where, toMask);
  }
  --depth;
  if (shows || SDL_GetRenderTarget(renderer) != ground) aimAt(clip);
  if (shows) {
    SDL_SetTextureBlendMode(mine.pixels, blends[0]);
    SDL_RenderCopy(renderer, mine.pixels, &clip, &clip);
  }
  clip = outer;
  useClip();
}

/// Outside the mask's picture nothing stays.
void painter::keepUnderWhite(SDL_Texture* mask, const box& where, const matrix& toMask) {
  auto keep = [&](SDL_Texture* t, std::span<const SDL_Vertex> v, std::span<const int> i) {
    if (t)
      SDL_SetTextureBlendMode(t, keepWhereWhite);
    else
      SDL_SetRenderDrawBlendMode(renderer, keepWhereWhite);
    SDL_RenderGeometry(renderer, t, v.data(), static_cast<int>(v.size()), i.data(), static_cast<int>(i.size()));
  };
  const double far = 4 * (width + height);
  const double farX = far / std::max(std::hypot(toMask.a, toMask.b), 1e-3),
               farY = far / std::max(std::hypot(toMask.c, toMask.d), 1e-3);
  const box out{where.left - farX, where.top - farY, where.right + farX, where.bottom + farY};
  const SDL_FPoint uv[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  std::array<SDL_Vertex, 4> shown;
  std::array<SDL_Vertex, 8> ring;
  for (std::size_t i = 0; i < 4; ++i) {
    auto corner = [&](const box& b) {
      const point p = toMask * point{uv[i].x > 0 ? b.right : b.left, uv[i].y > 0 ? b.bottom : b.top};
      return SDL_FPoint{static_cast<float>(p.x), static_cast<float>(p.y)};
    };
    shown[i] = {corner(where), {255, 255, 255, 255}, uv[i]};
    ring[2 * i] = {corner(where), {0, 0, 0, 0}, {0, 0}};
    ring[2 * i + 1] = {corner(out), {0, 0, 0, 0}, {0, 0}};
  }
  constexpr int two[] = {0, 1, 2, 0, 2, 3};
  constexpr int eight[] = {0, 1, 2, 1, 3, 2, 2, 3, 4, 3, 5, 4, 4, 5, 6, 5, 7, 6, 6, 7, 0, 7, 1, 0};
  keep(mask, shown, two);
  keep(nullptr, ring, eight);
}

void painter::clipped(const box& area, const std::function<void()>& what) {
  flush();
  const SDL_Rect outer = clip, inner = whole(now * area);
  if (SDL_IntersectRect(&outer, &inner, &clip)) {
    useClip();
    what();
    flush();
  }
  clip = outer;
  useClip();
}

}  // namespace stage
