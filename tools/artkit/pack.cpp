#include "pack.h"
#include <algorithm>
#include <limits>
#include <numeric>

namespace artkit {
namespace {

bool overlap(const Rect& a, const Rect& b) {
  return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

/// Keeps the largest free rectangles of a strip that is open below; each new one goes where it ends highest.
class Strip {
 public:
  explicit Strip(int width) : free_{{0, 0, width, 1 << 20}} {}

  void occupy(const Rect& taken) {
    std::vector<Rect> next;
    for (const Rect& f : free_) {
      if (!overlap(f, taken)) {
        next.push_back(f);
        continue;
      }
      const int right = taken.x + taken.width, bottom = taken.y + taken.height;
      if (taken.x > f.x) next.push_back({f.x, f.y, taken.x - f.x, f.height});
      if (right < f.x + f.width) next.push_back({right, f.y, f.x + f.width - right, f.height});
      if (taken.y > f.y) next.push_back({f.x, f.y, f.width, taken.y - f.y});
      if (bottom < f.y + f.height) next.push_back({f.x, bottom, f.width, f.y + f.height - bottom});
    }
    free_.clear();
    for (std::size_t i = 0; i < next.size(); ++i) {
      bool inner = false;
      for (std::size_t j = 0; j < next.size() && !inner; ++j)
        inner = i != j && contains(next[j], next[i]) && (next[j] != next[i] || j < i);
      if (!inner) free_.push_back(next[i]);
    }
  }

  Rect place(int width, int height) {
    const Rect* best = nullptr;
    for (const Rect& f : free_)
      if (f.width >= width && f.height >= height && (!best || std::pair(f.y, f.x) < std::pair(best->y, best->x)))
        best = &f;
    const Rect taken{best->x, best->y, width, height};
    occupy(taken);
    return taken;
  }

 private:
  std::vector<Rect> free_;
};

Sheet packInto(int width, std::vector<Parcel>& parcels, const std::vector<std::size_t>& order, int space) {
  Strip strip(width - space);
  Sheet sheet;
  const auto grow = [&](const Parcel& p) {
    sheet.width = std::max(sheet.width, p.x + p.width + space);
    sheet.height = std::max(sheet.height, p.y + p.height + space);
  };
  for (const Parcel& p : parcels)
    if (p.x >= 0) {
      strip.occupy({p.x - space, p.y - space, p.width + 2 * space, p.height + 2 * space});
      grow(p);
    }
  for (const std::size_t i : order) {
    Parcel& p = parcels[i];
    const Rect place = strip.place(p.width + space, p.height + space);
    p.x = place.x + space;
    p.y = place.y + space;
    grow(p);
  }
  return sheet;
}

}  // namespace

Sheet pack(std::vector<Parcel>& parcels, int space) {
  std::vector<std::size_t> order;
  int widest = 0, sum = space;
  for (std::size_t i = 0; i < parcels.size(); ++i) {
    const Parcel& p = parcels[i];
    widest = std::max(widest, std::max(p.x, space) + p.width + space);
    sum += p.width + space;
    if (p.x < 0) order.push_back(i);
  }
  std::ranges::stable_sort(order, [&](std::size_t a, std::size_t b) { return parcels[a].height > parcels[b].height; });

  Sheet best;
  std::vector<Parcel> result;
  long long smallest = std::numeric_limits<long long>::max();
  for (int width = widest; width <= std::max(widest, sum); width += 8) {
    auto attempt = parcels;
    const Sheet sheet = packInto(width, attempt, order, space);
    const int longest = std::max(sheet.width, sheet.height);
    const long long cost = 1LL * sheet.width * sheet.height + (longest > 2048 ? 1LL << 40 : 0) + longest;
    if (cost < smallest) {
      smallest = cost;
      best = sheet;
      result = std::move(attempt);
    }
  }
  parcels = std::move(result);
  return best;
}

}  // namespace artkit
