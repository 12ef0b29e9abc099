#include "stage/shape.h"
#include <numbers>
#include <numeric>
#include "stage/painter.h"

namespace stage {

struct shape::mesh {
  std::vector<corner> corners;
  std::vector<int> order;
  int add(point p, color c) {
    corners.push_back({p, 0, 0, c});
    return static_cast<int>(corners.size()) - 1;
  }
  void four(int a, int b, int c, int d) { order.insert(order.end(), {a, b, c, a, c, d}); }
};

namespace {

double cross(point a, point b, point c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

double area(const std::vector<point>& p) {
  double sum = 0;
  for (std::size_t i = 0; i < p.size(); ++i) {
    const point a = p[i], b = p[(i + 1) % p.size()];
    sum += a.x * b.y - b.x * a.y;
  }
  return sum / 2;
}

/// The directions in which the sides of an outline face out, each 1 long; side i begins at corner i.
std::vector<point> facing(const std::vector<point>& p, bool closed) {
  const std::size_t n = p.size();
  const double side = closed && area(p) < 0 ? -1 : 1;
  std::vector<point> out(n);
  for (std::size_t i = 0; i < n; ++i) {
    const point d = p[(i + 1) % n] - p[i];
    const double l = std::max(d.length(), 1e-9) * side;
    out[i] = {d.y / l, -d.x / l};
  }
  if (!closed) out[n - 1] = out[n - 2];
  return out;
}

/// Directions in which the corners of an outline move out when it grows by 1; sharp ones are not drawn out.
std::vector<point> outward(const std::vector<point>& p) {
  const auto sides = facing(p, true);
  std::vector<point> out(p.size());
  for (std::size_t i = 0; i < p.size(); ++i) {
    const point sum = sides[(i + p.size() - 1) % p.size()] + sides[i];
    out[i] = sum * (2 / std::max(sum.length() * sum.length(), 1.));
  }
  return out;
}

/// Where a stroke lies across its line: once at each corner, twice at a sharp one, which is cut off.
std::vector<std::pair<point, point>> across(const std::vector<point>& p, bool closed) {
  const auto sides = facing(p, closed);
  std::vector<std::pair<point, point>> out;
  for (std::size_t i = 0; i < p.size(); ++i) {
    const point before = !closed && i == 0 ? sides[0] : sides[(i + p.size() - 1) % p.size()], after = sides[i],
                sum = before + after;
    const double k = sum.x * sum.x + sum.y * sum.y;
    if (k < .5) {
      out.emplace_back(p[i], before);
      out.emplace_back(p[i], after);
    } else {
      out.emplace_back(p[i], sum * (2 / k));
    }
  }
  return out;
}

}  // namespace

// Cuts ears until a triangle is left.
std::vector<int> triangulate(const std::vector<point>& p) {
  std::vector<int> left(p.size()), out;
  std::iota(left.begin(), left.end(), 0);
  const double side = area(p) < 0 ? -1 : 1;
  auto at = [&](std::size_t i) { return p[static_cast<std::size_t>(left[i % left.size()])]; };
  for (std::size_t i = 0, tried = 0; left.size() > 3 && tried <= left.size(); ++i, ++tried) {
    const std::size_t n = left.size();
    i %= n;
    const point a = at(i + n - 1), b = at(i), c = at(i + 1);
    if (side * cross(a, b, c) <= 0) continue;
    bool ear = true;
    for (std::size_t k = 0; ear && k + 3 < n; ++k) {
      const point q = at(i + 2 + k);
      ear = !(side * cross(a, b, q) >= 0 && side * cross(b, c, q) >= 0 && side * cross(c, a, q) >= 0);
    }
    if (!ear) continue;
    out.insert(out.end(), {left[(i + n - 1) % n], left[i], left[(i + 1) % n]});
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(i));
    tried = 0;
    i = i ? i - 1 : 0;
  }
  if (left.size() >= 3) out.insert(out.end(), {left[0], left[1], left[2]});
  return out;
}

shape::shape(std::vector<point> o, bool c, const painting& l, const place& at) : node(at), closed(c), look(l) {
  setOutline(std::move(o));
}
shape::~shape() = default;

void shape::setOutline(std::vector<point> o) {
  outline.clear();
  for (auto& p : o)
    if (outline.empty() || (p - outline.back()).length() > 1e-6) outline.push_back(p);
  if (closed && outline.size() > 1 && (outline.front() - outline.back()).length() < 1e-6) outline.pop_back();
  size = box::nothing();
  for (auto& p : o) size.add(p);
  if (size.none()) size = {};
  built.reset();
  drawAgain();
}

void shape::setFill(std::optional<color> c) {
  look.fill = c;
  built.reset();
  drawAgain();
}

void shape::setStroke(std::optional<color> c, double width) {
  look.stroke = c;
  look.strokeWidth = width;
  built.reset();
  drawAgain();
}

void shape::build(double soft) {
  built = std::make_unique<mesh>();
  builtFor = soft;
  auto& m = *built;
  const std::size_t n = outline.size();
  if (n < 2) return;
  auto clear = [](color c) {
    c.a = 0;
    return c;
  };
  auto filled = [&](point p) {
    if (!look.below) return *look.fill;
    // Mixed as the renderer mixes, colour times opacity, so that no triangle shows.
    const float k = static_cast<float>(std::clamp((p.y - size.top) / std::max(size.height(), 1e-9), 0., 1.));
    const color a = *look.fill, b = *look.below;
    const float alpha = a.a + (b.a - a.a) * k, ofB = alpha > 0 ? b.a * k / alpha : k;
    color c = a.mixed(b, ofB);
    c.a = alpha;
    return c;
  };
  if (look.fill && closed && n > 2) {
    const auto out = outward(outline);
    for (std::size_t i = 0; i < n; ++i) m.add(outline[i] - out[i] * (soft / 2), filled(outline[i]));
    m.order = triangulate(outline);
    for (std::size_t i = 0; i < n; ++i) m.add(outline[i] + out[i] * (soft / 2), clear(filled(outline[i])));
    const int k = static_cast<int>(n);
    for (int i = 0; i < k; ++i) m.four(i, (i + 1) % k, k + (i + 1) % k, k + i);
  }
  if (look.stroke && look.strokeWidth > 0) {
    const double half = look.strokeWidth / 2, inner = std::max(half - soft / 2, 0.), outer = half + soft / 2;
    const int first = static_cast<int>(m.corners.size());
    const auto ribs = across(outline, closed);
    const int k = static_cast<int>(ribs.size());
    for (auto& [at, way] : ribs)
      for (double d : {-outer, -inner, inner, outer})
        m.add(at + way * d, std::abs(d) == outer ? clear(*look.stroke) : *look.stroke);
    for (int i = 0; i < (closed ? k : k - 1); ++i) {
      const int a = first + 4 * i, b = first + 4 * ((i + 1) % k);
      for (int s = 0; s < 3; ++s) m.four(a + s, b + s, b + s + 1, a + s + 1);
    }
  }
}

void shape::draw(painter& p) {
  const double edge = look.stroke ? look.strokeWidth : 0;
  if (!p.sees({size.left - edge, size.top - edge, size.right + edge, size.bottom + edge})) return;
  const double soft = 1 / std::max(p.now.scale(), 1e-3);
  if (!built || soft > builtFor * 1.3 || soft < builtFor / 1.3) build(soft);
  if (!built->order.empty()) p.triangles(nullptr, blend, built->corners, built->order);
}

std::vector<point> roundedBox(double width, double height, double corner) {
  const double w = width / 2, h = height / 2, r = std::clamp(corner, 0., std::min(w, h));
  if (r <= 0) return {{-w, -h}, {w, -h}, {w, h}, {-w, h}};
  std::vector<point> out;
  const point middles[] = {{w - r, -h + r}, {w - r, h - r}, {-w + r, h - r}, {-w + r, -h + r}};
  const int steps = std::clamp(static_cast<int>(r / 2), 4, 24);
  for (int q = 0; q < 4; ++q)
    for (int i = 0; i <= steps; ++i) {
      const double turn = (q - 1 + static_cast<double>(i) / steps) * std::numbers::pi / 2;
      out.push_back(middles[q] + point{std::cos(turn), std::sin(turn)} * r);
    }
  return out;
}

rectangle::rectangle(const Args& a) : shape(roundedBox(a.width, a.height, a.corner), true, a.look, a.at) {}
std::shared_ptr<shape> makeRectangle(const rectangleArgs& a) { return make<rectangle>(a); }

disc::disc(const Args& a) : shape(roundedBox(2 * a.radius, 2 * a.radius, a.radius), true, a.look, a.at) {}
std::shared_ptr<shape> makeDisc(const discArgs& a) { return make<disc>(a); }

std::shared_ptr<shape> makePolygon(const polygonArgs& a) { return makeFrom<shape>(a.points, true, a.look, a.at); }

std::shared_ptr<shape> makeLine(const lineArgs& a) {
  return makeFrom<shape>(a.points, false, painting{.fill = {}, .below = {}, .stroke = a.ink, .strokeWidth = a.width},
                         a.at);
}

touchArea::touchArea(const Args& a) : shape(roundedBox(a.width, a.height, 0), true, {.fill = {}}, a.at) {
  hitTestable = true;
}
std::shared_ptr<shape> makeTouchArea(double width, double height, const place& at) {
  return make<touchArea>({width, height, at});
}

}  // namespace stage
