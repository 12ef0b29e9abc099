// The stage's own speed: drawing, standing still, and frames without an allocation.
#include "stage/stage.h"
#include <SDL2/SDL.h>
#include <cstdlib>
#include <new>
#include "allocations.h"
#include "ingame.h"
#include "stage/image.h"
#include "stage/label.h"
#include "stage/picture.h"
#include "stage/shape.h"
#ifdef WITH_SFML
#include <SFML/Graphics.hpp>
#include <condition_variable>
#include <mutex>
#include <thread>
#endif

using namespace stage;

namespace {

constexpr int pictures = 3000, sheets = 3, perRow = 8, side = 32;  // a sheet of 8 x 8 pictures

/// Where the pictures are in a frame: all move and turn.
struct flight {
  double x, y, turn;
};
flight at(int i, int frame) {
  const double way = frame * .7 + i * 1.3;
  return {480 + 440 * std::cos(way * .011 + i), 320 + 290 * std::sin(way * .013 + i * 2), way * 3};
}
color tint(int i) { return {.5f + (i % 5) * .1f, 1, .6f + (i % 3) * .2f, .9f}; }
int frameOf(int i) { return i % (perRow * perRow); }

surface pixels(int number) {
  surface s(SDL_CreateRGBSurfaceWithFormat(0, perRow * side, perRow * side, 32, SDL_PIXELFORMAT_ABGR8888));
  for (int k = 0; k < perRow * perRow; ++k) {
    const SDL_Rect part{k % perRow * side + 2, k / perRow * side + 2, side - 4, side - 4};
    SDL_FillRect(s.get(), &part,
                 SDL_MapRGBA(s->format, Uint8(60 * number + 60), Uint8(k * 3), Uint8(255 - k * 2), 255));
  }
  return s;
}

struct ours {
  std::vector<std::shared_ptr<sprite>> all;
  int frame = 0;
  ours() {
    for (int n = 0; n < sheets; ++n) {
      const auto s = std::make_shared<sheet>();
      s->pic = picture::of(pixels(n), 1);
      for (double k = 0; k < perRow * perRow; ++k)
        s->frames.push_back(
            {"", std::fmod(k, perRow) * side, std::floor(k / perRow) * side, side, side, 0, 0, side, side});
      for (int i = n * pictures / sheets; i < (n + 1) * pictures / sheets; ++i) {
        all.push_back(make<sprite>({.sheet = s, .frame = frameOf(i) + 1}));
        all.back()->tint = tint(i);
      }
    }
  }
  void draw() {
    ++frame;
    for (int i = 0; i < pictures; ++i) {
      const flight f = at(i, frame);
      sprite& s = *all[static_cast<std::size_t>(i)];
      s.x = f.x, s.y = f.y, s.rotation = f.turn;
    }
    bench::paint();
  }
};

/// The same quads from the same sheets, with nothing between them and the renderer.
struct straight {
  std::vector<texture> all;
  std::vector<SDL_Vertex> corners;
  std::vector<int> order;
  const SDL_BlendMode blend =
      SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                 SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  int frame = 0;
  straight() : corners(4 * pictures / sheets) {
    for (int n = 0; n < sheets; ++n) all.push_back(upload(pixels(n).get()));
    for (int first = 0; first < int(corners.size()); first += 4)
      for (int k : {0, 1, 2, 0, 2, 3}) order.push_back(first + k);
  }
  void draw() {
    ++frame;
    SDL_Renderer* const r = screen::renderer();
    SDL_SetRenderDrawColor(r, 0, 0, 0, 255);
    SDL_RenderClear(r);
    for (int n = 0; n < sheets; ++n) {
      SDL_Vertex* next = corners.data();
      for (int i = n * pictures / sheets; i < (n + 1) * pictures / sheets; ++i) {
        const flight f = at(i, frame);
        const double a = f.turn * 3.14159265358979 / 180, c = std::cos(a) * side / 2, s = std::sin(a) * side / 2;
        const color t = tint(i);
        const SDL_Color paint{Uint8(t.r * t.a * 255), Uint8(t.g * t.a * 255), Uint8(t.b * t.a * 255), Uint8(t.a * 255)};
        const float u = float(frameOf(i) % perRow) / perRow, v = float(frameOf(i) / perRow) / perRow, d = 1.f / perRow;
        *next++ = {{float(f.x - c + s), float(f.y - s - c)}, paint, {u, v}};
        *next++ = {{float(f.x + c + s), float(f.y + s - c)}, paint, {u + d, v}};
        *next++ = {{float(f.x + c - s), float(f.y + s + c)}, paint, {u + d, v + d}};
        *next++ = {{float(f.x - c - s), float(f.y - s + c)}, paint, {u, v + d}};
      }
      SDL_SetTextureBlendMode(all[std::size_t(n)].get(), blend);
      SDL_RenderGeometry(r, all[std::size_t(n)].get(), corners.data(), int(corners.size()), order.data(),
                         int(order.size()));
    }
    bench::finish();
  }
};

#ifdef WITH_SFML
/// Draws on a thread of its own: its drawing context and SDL's can't be current on one.
class sfml {
 public:
  sfml() : worker([this] { work(); }) {}
  ~sfml() {
    ask(end);
    worker.join();
  }
  double draw() {
    ask(once);
    return lasted;
  }

 private:
  enum orders { none, once, end };
  void ask(orders o) {
    std::unique_lock hold(lock);
    order = o;
    wake.notify_all();
    wake.wait(hold, [this] { return order == none; });
  }
  void work() {
    sf::RenderTexture target;
    target.create(960, 640);
    const auto wait = reinterpret_cast<void (*)()>(sf::Context::getFunction("glFinish"));
    std::vector<sf::Texture> textures(sheets);
    for (int n = 0; n < sheets; ++n) {
      const surface s = pixels(n);
      sf::Image i;
      i.create(unsigned(s->w), unsigned(s->h), static_cast<const sf::Uint8*>(s->pixels));
      textures[std::size_t(n)].loadFromImage(i);
      textures[std::size_t(n)].setSmooth(true);
    }
    std::vector<sf::Sprite> all;
    for (int i = 0; i < pictures; ++i) {
      const int k = frameOf(i);
      all.emplace_back(textures[std::size_t(i / (pictures / sheets))],
                       sf::IntRect(k % perRow * side, k / perRow * side, side, side));
      const color t = tint(i);
      all.back().setOrigin(side / 2, side / 2);
      all.back().setColor({Uint8(t.r * 255), Uint8(t.g * 255), Uint8(t.b * 255), Uint8(t.a * 255)});
    }
    std::unique_lock hold(lock);
    for (int frame = 1;; ++frame) {
      wake.wait(hold, [this] { return order != none; });
      auto paint = [&] {
        target.clear();
        for (int i = 0; i < pictures; ++i) {
          const flight f = at(i, frame);
          sf::Sprite& s = all[std::size_t(i)];
          s.setPosition(float(f.x), float(f.y));
          s.setRotation(float(f.turn));
          target.draw(s);
        }
        target.display();
        wait();
      };
      if (order == once) lasted = bench::own(paint);
      const bool ends = order == end;
      order = none;
      wake.notify_all();
      if (ends) return;
    }
  }
  std::mutex lock;
  std::condition_variable wake;
  orders order = none;
  double lasted = 0;
  std::thread worker;
};
#endif

void drawing() {
  ours a;
  straight b;
  auto mine = [&] { return bench::own([&] { a.draw(); }); };
  bench::figure("3000 moving, turned, tinted pictures, against SDL's renderer alone",
                bench::ratio(
                    mine, [&] { return bench::own([&] { b.draw(); }); }, 300),
                1.2);
  const std::string name = "the same, against SFML";
#ifdef WITH_SFML
  if (!std::getenv("DISPLAY")) return bench::skipped(name, "SFML needs a display (Xvfb serves)");
  sfml c;
  bench::figure(name, bench::ratio(mine, [&] { return c.draw(); }), .7);
#else
  bench::skipped(name, "SFML (libsfml-dev) is missing");
#endif
}

/// One turn of the game's loop: a frame, and a picture if anything has changed.
void turn() {
  step();
  if (detail::pictureChanged) bench::paint();
}

void standing() {
  std::vector<std::shared_ptr<group>> rows;
  std::shared_ptr<node> one;
  for (int r = 0; r < 200; ++r) {
    const auto row = make<group>({.at = {.y = r * 3.}});
    for (int i = 0; i < 100; ++i)
      one = makeRectangle(
          {.width = 8, .height = 2, .look = {.fill = color{1, 1, 1}}, .at = {.parent = row, .x = i * 9.}});
  }
  const auto watch = makeFrom<group>(group::Args{});
  int heard = 0;
  watch->hear<accelerometer>([&] { ++heard; });
  watch->eachFrame([&] { ++heard; });
  for (int i = 0; i < 5; ++i) turn();
  auto still = [] {
    for (int i = 0; i < 100; ++i) turn();
  };
  auto busy = [&] {
    one->x += 1;
    turn();
  };
  bench::figure("a still frame of 20000 objects, against one in which an object moves",
                bench::ratio(still, busy, 40) / 100, .01);
  const long long before = allocations;
  still();
  bench::figure("allocations in a frame in which nothing changes, against none", double(allocations - before) / 100, 0);
}

}  // namespace

int main() {
  if (!open({})) return 1;
  drawing();
  root()->clear();
  releaseEnded();
  standing();
  close();
  return bench::result();
}
