#include "stage/picture.h"
#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <algorithm>
#include <array>
#include <condition_variable>
#include <fstream>
#include <future>
#include <mutex>
#include <optional>
#include <queue>
#include <span>
#include <thread>
#include <unordered_map>
#include "stage/files.h"
#include "stage/prop.h"
#include "stage/report.h"
#include "stage/screen.h"

namespace stage {

void surfaceEnd::operator()(SDL_Surface* s) const { SDL_FreeSurface(s); }
void textureEnd::operator()(SDL_Texture* t) const {
  if (window == screen::opened()) SDL_DestroyTexture(t);
}

namespace {

/// A few threads that decode picture files while the game goes on.
class decoders {
 public:
  decoders() {
    for (unsigned i = 0, n = std::clamp(std::thread::hardware_concurrency(), 2u, 8u); i < n; ++i)
      threads.emplace_back([this] { work(); });
  }
  ~decoders() {
    {
      std::lock_guard hold(lock);
      ending = true;
    }
    wake.notify_all();
    for (auto& t : threads) t.join();
  }
  template <class F>
  auto run(F f) {
    std::packaged_task<surface()> task(std::move(f));
    auto result = task.get_future();
    {
      std::lock_guard hold(lock);
      jobs.push(std::move(task));
    }
    wake.notify_one();
    return result;
  }

 private:
  void work() {
    for (std::unique_lock hold(lock);;) {
      wake.wait(hold, [this] { return ending || !jobs.empty(); });
      if (ending) return SDL_TLSCleanup();
      auto job = std::move(jobs.front());
      jobs.pop();
      hold.unlock();
      job();
      hold.lock();
    }
  }
  std::mutex lock;
  std::condition_variable wake;
  std::queue<std::packaged_task<surface()>> jobs;
  bool ending = false;
  std::vector<std::thread> threads;
};

decoders& helpers() {
  static decoders d;
  return d;
}

std::unordered_map<std::string, std::shared_ptr<picture>>& shelf() {
  static std::unordered_map<std::string, std::shared_ptr<picture>> all;
  return all;
}

/// A PNG file tells its size in its first bytes; others are read whole.
std::optional<std::pair<int, int>> sizeOf(const files::path& file) {
  std::array<unsigned char, 24> head{};
  std::ifstream in(file, std::ios::binary);
  if (!in.read(reinterpret_cast<char*>(head.data()), head.size())) return {};
  if (head[1] != 'P' || head[2] != 'N') {
    const surface s(IMG_Load(file.c_str()));
    return s ? std::optional(std::pair{s->w, s->h}) : std::nullopt;
  }
  auto number = [&](int i) { return head[i] << 24 | head[i + 1] << 16 | head[i + 2] << 8 | head[i + 3]; };
  const int w = number(16), h = number(20);
  if (w <= 0 || h <= 0 || w > 16384 || h > 16384) return {};
  return std::pair{w, h};
}

template <class F>
void eachPixel(SDL_Surface* s, F f) {
  for (int y = 0; y < s->h; ++y) {
    auto* p = static_cast<Uint8*>(s->pixels) + static_cast<std::ptrdiff_t>(y) * s->pitch;
    for (int x = 0; x < s->w; ++x, p += 4) f(p);
  }
}

/// Half as wide and high, each pixel the mean of four: a strongly reduced picture stays smooth.
surface halved(const SDL_Surface* from) {
  const int w = std::max(from->w / 2, 1), h = std::max(from->h / 2, 1);
  surface s(SDL_CreateRGBSurfaceWithFormat(0, w, h, 32, from->format->format));
  if (!s) return s;
  const auto row = [](const SDL_Surface* of, int y) {
    return static_cast<Uint32*>(of->pixels) + static_cast<std::ptrdiff_t>(std::min(y, of->h - 1)) * of->pitch / 4;
  };
  const int next = from->w > 1 ? 1 : 0;
  for (int y = 0; y < h; ++y) {
    const Uint32 *upper = row(from, 2 * y), *lower = row(from, 2 * y + 1);
    Uint32* const out = row(s.get(), y);
    for (int x = 0; x < w; ++x, upper += 2, lower += 2) {
      const auto mean = [&](int shift) {  // of two of the four channels at once
        const auto two = [&](Uint32 pixel) { return pixel >> shift & 0xff00ff; };
        return ((two(upper[0]) + two(upper[next]) + two(lower[0]) + two(lower[next]) + 0x20002) >> 2 & 0xff00ff)
               << shift;
      };
      out[x] = mean(0) | mean(8);
    }
  }
  return s;
}

surface decode(const files::path& file, bool isMask, int halvings) {
  surface s = multiplied(surface(IMG_Load(file.c_str())));
  if (!s) {
    report("The picture " + file.string() + " can't be read: " + IMG_GetError());
    return s;
  }
  if (isMask)
    eachPixel(s.get(),
              [](Uint8* p) { p[0] = p[1] = p[2] = p[3] = static_cast<Uint8>((p[0] * 3 + p[1] * 6 + p[2]) / 10); });
  for (; s && halvings > 0; --halvings) s = halved(s.get());
  return s;
}

std::span<const Uint32> rowOf(const SDL_Surface* s, int y) {
  return {static_cast<const Uint32*>(s->pixels) + static_cast<std::ptrdiff_t>(y) * s->pitch / 4,
          static_cast<std::size_t>(s->w)};
}

/// With a clear pixel around it, into which its edge fades.
box inkedPart(const SDL_Surface* s) {
  box all = box::nothing();
  const auto inked = [](Uint32 pixel) { return pixel != 0; };
  for (int y = 0; y < s->h; ++y) {
    const auto row = rowOf(s, y);
    const auto first = std::ranges::find_if(row, inked);
    if (first == row.end()) continue;
    const auto end = std::find_if(row.rbegin(), row.rend(), inked).base();
    all.add(point{std::max(static_cast<double>(first - row.begin()) - 1, 0.) / s->w, std::max(y - 1., 0.) / s->h});
    all.add(point{std::min((static_cast<double>(end - row.begin()) + 1) / s->w, 1.), std::min((y + 2.) / s->h, 1.)});
  }
  return all;
}

bool isOpaque(const SDL_Surface* s) {
  for (int y = 0; y < s->h; ++y)
    if (!std::ranges::all_of(rowOf(s, y), [](Uint32 pixel) { return pixel >> 24 == 255; })) return false;
  return true;
}

/// Older graphics drivers draw no picture that is wider or higher than 2048 pixels.
bool driverTakes(double w, double h) {
  SDL_RendererInfo most{};
  SDL_GetRendererInfo(screen::renderer(), &most);
  return most.max_texture_width == 0 || (w <= most.max_texture_width && h <= most.max_texture_height);
}

surface greyed(SDL_Surface* from, double grey) {
  surface s(SDL_DuplicateSurface(from));
  const int k = static_cast<int>(grey * 256);
  eachPixel(s.get(), [k](Uint8* p) {
    const int light = (p[0] * 77 + p[1] * 150 + p[2] * 29) >> 8;
    for (int i = 0; i < 3; ++i) p[i] = static_cast<Uint8>(p[i] + (((light - p[i]) * k) >> 8));
  });
  return s;
}

}  // namespace

surface multiplied(surface s) {
  if (!s) return s;
  if (s->format->format != SDL_PIXELFORMAT_ABGR8888)
    s.reset(SDL_ConvertSurfaceFormat(s.get(), SDL_PIXELFORMAT_ABGR8888, 0));
  if (s)
    eachPixel(s.get(), [](Uint8* p) {
      if (p[3] == 255) return;
      for (int i = 0; i < 3; ++i) p[i] = static_cast<Uint8>((p[i] * p[3] + 127) / 255);
    });
  return s;
}

texture upload(SDL_Surface* s) {
  if (!s || !screen::renderer()) return {};
  texture t(SDL_CreateTexture(screen::renderer(), SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, s->w, s->h),
            textureEnd{screen::opened()});
  if (t) SDL_UpdateTexture(t.get(), nullptr, s->pixels, s->pitch);
  return t;
}

struct picture::variant {
  std::future<surface> coming;
  surface pixels;  // kept for masks and for pictures without a file, else freed after the upload
  std::array<texture, 17> greys;
  files::path file;
  bool isMask = false, broken = false;
  int halvings = 0, window = 0;

  void start() {
    if (coming.valid() || pixels || broken || file.empty()) return;
    coming = helpers().run([file = file, isMask = isMask, n = halvings] { return decode(file, isMask, n); });
  }
  /// Reading the file once more would take far longer than to reduce what was read ahead in a larger size.
  void reduce(variant& larger) {
    if (coming.valid() || pixels || larger.halvings >= halvings || !larger.coming.valid() || !larger.ready()) return;
    pixels = std::move(larger.pixels);
    for (int n = larger.halvings; pixels && n < halvings; ++n) pixels = halved(pixels.get());
  }
  SDL_Surface* ready() {
    start();
    if (coming.valid()) {
      pixels = coming.get();
      broken = !pixels;
    }
    return pixels.get();
  }
  bool atHand() const {
    return pixels || broken ||
           (coming.valid() && coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready);
  }
  texture& shade(std::size_t step) {
    if (window != screen::opened()) {  // the old window took its textures with it
      greys = {};
      window = screen::opened();
    }
    return greys[step];
  }
};

picture::picture(std::string file, double w, double h, bool m)
    : name(std::move(file)), width(w), height(h), isMask(m) {}
picture::~picture() = default;

static std::shared_ptr<picture> find(const std::string& file, bool isMask) {
  auto& known = shelf()[isMask ? "mask:" + file : file];
  if (known) return known;
  const auto size = sizeOf(files::where().resources / file);
  if (!size) return {};
  return known = std::make_shared<picture>(file, size->first, size->second, isMask);
}

std::shared_ptr<picture> picture::load(const std::string& file) {
  auto p = find(file, false);
  if (!p) report("The picture " + file + " is missing.");
  return p;
}

std::shared_ptr<picture> picture::mask(const std::string& file) {
  auto p = find(file, true);
  if (!p) report("The mask " + file + " is missing.");
  return p;
}

std::shared_ptr<picture> picture::of(surface pixels, double scale) {
  if (!pixels) return {};
  auto p = std::make_shared<picture>("", pixels->w / scale, pixels->h / scale, false);
  p->at(plain).pixels = std::move(pixels);
  return p;
}

picture::sizes picture::fitting(double scale, bool fine) {
  if (name.empty() || isMask) return plain;
  if (!fine && scale <= .5) return scale <= .25 ? quarter : half;
  if (!fine && scale < 1.6) return plain;
  if (!std::exchange(lookedForTwice, true)) {
    std::error_code none;
    hasTwice = driverTakes(2 * width, 2 * height) && std::filesystem::exists(at(twice).file, none);
  }
  return hasTwice ? twice : plain;
}

picture::variant& picture::at(sizes s) {
  auto& v = variants[s];
  if (!v) {
    v = std::make_unique<variant>();
    v->isMask = isMask;
    v->halvings = s == quarter ? 2 : s == half ? 1 : 0;
    if (!name.empty()) v->file = files::where().resources / name;
    if (s == twice) v->file.replace_filename(v->file.stem().string() + "2x" + v->file.extension().string());
  }
  return *v;
}

SDL_Texture* picture::make(variant& v, std::size_t greyStep) {
  SDL_Surface* const s = v.ready();
  if (!s) return nullptr;
  inked.add(inkedPart(s));
  opaque = opaque && isOpaque(s);
  texture& t = v.shade(greyStep);
  t = greyStep ? upload(greyed(s, static_cast<double>(greyStep) / 16).get()) : upload(s);
  if (!isMask && !v.file.empty()) v.pixels.reset();
  return t.get();
}

SDL_Texture* picture::pixels(double scale, bool fine, double grey) {
  const auto step = grey > 0 ? static_cast<std::size_t>(std::min(grey, 1.) * 16 + .5) : 0;
  variant& best = at(fitting(scale, fine));
  if (SDL_Texture* t = best.shade(step).get()) return t;
  for (const sizes s : {half, plain})
    if (variants[s]) best.reduce(*variants[s]);
  best.start();
  if (patient || best.atHand()) return make(best, step);
  drawAgain();
  for (auto& other : variants)
    if (SDL_Texture* t = other ? other->shade(step).get() : nullptr) return t;
  const bool slow = &best == variants[twice].get() && width * height > 512 * 512;  // the plain one is there far sooner
  return make(slow ? at(plain) : best, step);
}

void picture::expect(bool fine, double scale) {
  if (!readAhead || name.empty()) return;
  variant& v = at(fitting(screen::scale() * scale, fine));
  if (!v.shade(0)) v.start();
}

double picture::opacityAt(point p) {
  const SDL_Surface* s = at(plain).ready();
  if (!s || p.x < 0 || p.y < 0 || p.x >= width || p.y >= height) return 0;
  const int x = static_cast<int>(p.x * s->w / width), y = static_cast<int>(p.y * s->h / height);
  return static_cast<Uint8*>(s->pixels)[static_cast<std::ptrdiff_t>(y) * s->pitch + x * 4 + 3] / 255.;
}

std::size_t picture::bytes() const {
  double n = 0, each = width * height / 4;
  for (auto& v : variants) {
    if (v)
      for (auto& t : v->greys) n += t ? each : 0;
    each *= 4;
  }
  return static_cast<std::size_t>(n);
}

std::size_t picture::memory() {
  std::size_t n = 0;
  for (auto& [name, p] : shelf())
    if (p) n += p->bytes();
  return n;
}

bool picture::crowded(std::size_t room) { return memory() > room; }

void picture::tidy() {
  std::erase_if(shelf(), [](auto& entry) { return entry.second.use_count() <= 1; });
}

void picture::forgetAll() { shelf().clear(); }

}  // namespace stage
