#include "stage/screen.h"
#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <fcntl.h>
#include <malloc.h>
#include <unistd.h>
#include <cmath>
#include <fstream>
#include <future>
#include <memory>
#include <vector>
#include "stage/files.h"
#include "stage/node.h"
#include "stage/painter.h"
#include "stage/picture.h"
#include "stage/report.h"

namespace stage::screen {

namespace {
SDL_Window* win = nullptr;
SDL_Renderer* ren = nullptr;
std::unique_ptr<painter> brush;
int pixelWidth = 960, pixelHeight = 640;  // of the window's drawing area
int windowWidth = 960, windowHeight = 640;
constexpr int leastWidth = 480, leastHeight = 320;
int windows = 0;
std::shared_future<bool> saving;  // a capture on its way to the disk

void paint() {
  const point o = origin();
  const double k = scale();
  SDL_SetRenderDrawColor(ren, 0, 0, 0, 255);
  SDL_RenderSetClipRect(ren, nullptr);
  SDL_RenderClear(ren);
  brush->begin({k, 0, 0, k, -o.x * k, -o.y * k}, pixelWidth, pixelHeight);
  root()->draw(*brush);
  brush->end();
}
}  // namespace

void measure() {
  if (!win) return;
  SDL_GetWindowSize(win, &windowWidth, &windowHeight);
  SDL_GetRendererOutputSize(ren, &pixelWidth, &pixelHeight);
  drawAgain();
}

double scale() { return std::min(pixelWidth / width, pixelHeight / height); }

point origin() {
  const double k = scale();
  return {-(pixelWidth / k - width) / 2, -(pixelHeight / k - height)};
}

box whole() {
  const point o = origin();
  return {o.x, o.y, o.x + pixelWidth / scale(), height};
}

/// The renderer asks for large buffers on every frame. The C library shall keep them instead of giving them back to the
/// system each time, which costs more than the drawing.
static void keepBuffers() {
#ifdef __GLIBC__
  mallopt(M_MMAP_THRESHOLD, 256 << 20);
  mallopt(M_TRIM_THRESHOLD, 256 << 20);
#endif
}

/// Where the window opens, in points of the desktop. On a denser screen it takes more of them, to look as large; on a
/// small one fewer, so that it fits with its frame.
static SDL_Rect firstPlace(const windowArgs& a) {
  SDL_Rect room;
  if (!a.bySight || SDL_GetDisplayUsableBounds(0, &room) || room.w < leastWidth || room.h < leastHeight)
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, a.width, a.height};
  // Only under X11 are points smaller on some screens than on others, and the desktop's own bars no room for windows.
  const bool x11 = !SDL_strcmp(SDL_GetCurrentVideoDriver(), "x11");
  const int border = 10, title = x11 ? 40 : 80;
  double fine = 1;
  // A screen that doesn't know its size is taken for one of the usual size.
  if (float dpi = 0; x11) fine = SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) ? room.h / 1080. : dpi / 96.;
  const double fits = std::min((room.w - border) / width, (room.h - title) / height);
  const double size = std::min(fits, std::max(1., std::min({fine, .8 * room.w / width, .8 * room.h / height})));
  const int w = static_cast<int>(a.width * size), h = static_cast<int>(a.height * size);
  return {room.x + (room.w - w - border) / 2, room.y + (room.h - h - title) / 2, w, h};
}

/// Square, or some desktops don't show it.
static void setIcon(const std::string& name) {
  if (name.empty()) return;
  const surface s(IMG_Load((files::where().resources / name).c_str()));
  if (!s) return report("The window's icon can't be read: " + name);
  const int side = std::max(s->w, s->h);
  const surface square(SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_ARGB8888));
  SDL_Rect middle{(side - s->w) / 2, (side - s->h) / 2, s->w, s->h};
  SDL_SetSurfaceBlendMode(s.get(), SDL_BLENDMODE_NONE);
  SDL_BlitSurface(s.get(), nullptr, square.get(), &middle);
  SDL_SetWindowIcon(win, square.get());
}

/// Ends the game whose desktop has just gone or hangs: under Wayland, opening a window would never return.
struct patience {
  patience() { ::alarm(60); }
  ~patience() { ::alarm(0); }
};

bool open(const windowArgs& a) {
  const patience lasting;
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");  // text fields don't show what is still being composed
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // but for `device::setIdleTimer`
  SDL_SetHint(SDL_HINT_APP_NAME, a.title.c_str());
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    report(std::string("No window can be opened: ") + SDL_GetError());
    return false;
  }
  if (!SDL_getenv("SDL_VIDEODRIVER") && !SDL_strcmp(SDL_GetCurrentVideoDriver(), "offscreen")) {
    report("No window can be opened: there is no desktop.");  // else the game would run unseen
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
  }
  static const bool driver = SDL_GL_LoadLibrary(nullptr) == 0;  // stays, so that another window opens at once
  (void)driver;
  const Uint32 look =
      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (a.hidden ? Uint32{SDL_WINDOW_HIDDEN} : 0u);
  const SDL_Rect at = firstPlace(a);
  win = SDL_CreateWindow(a.title.c_str(), at.x, at.y, at.w, at.h, look);
  if (win)
    ren =
        SDL_CreateRenderer(win, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC);
  if (!ren) {
    const std::string reason = SDL_GetError();
    close();
    // X11 itself may offer no OpenGL, as on some remote desktops. By EGL the driver still draws there, without a card.
    if (!SDL_strcmp(SDL_GetCurrentVideoDriver(), "x11") && !SDL_GetHint(SDL_HINT_VIDEO_X11_FORCE_EGL)) {
      SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
      SDL_QuitSubSystem(SDL_INIT_VIDEO);
      return open(a);
    }
    report("The window can't be drawn to: " + reason);
    return false;
  }
  SDL_SetWindowMinimumSize(win, leastWidth, leastHeight);
  setIcon(a.icon);
  SDL_StopTextInput();              // until a text field asks for it
  SDL_FlushEvent(SDL_WINDOWEVENT);  // the renderer may have hidden the window and shown it again
  ++windows;
  keepBuffers();  // only now: the driver begins with large empty ones, which the system gives for nothing
  brush = std::make_unique<painter>(ren);
  measure();
  return true;
}

void close() {
  saving = {};
  brush.reset();
  if (ren) SDL_DestroyRenderer(std::exchange(ren, nullptr));
  if (win) SDL_DestroyWindow(std::exchange(win, nullptr));
}

void resize(int w, int h) {
  if (win && (w != windowWidth || h != windowHeight)) SDL_SetWindowSize(win, w, h);
  measure();
}

SDL_Renderer* renderer() { return ren; }
SDL_Window* window() { return win; }
int opened() { return ren ? windows : 0; }

point fromWindow(double x, double y) {
  const point o = origin();
  return {o.x + x * pixelWidth / windowWidth / scale(), o.y + y * pixelHeight / windowHeight / scale()};
}

box toWindow(const box& b) {
  const point o = origin();
  const double kx = scale() * windowWidth / pixelWidth, ky = scale() * windowHeight / pixelHeight;
  return {(b.left - o.x) * kx, (b.top - o.y) * ky, (b.right - o.x) * kx, (b.bottom - o.y) * ky};
}

void draw() {
  if (!ren) return;
  detail::pictureChanged = false;  // what changes while drawing is drawn once more
  paint();
}

void present() {
  if (ren) SDL_RenderPresent(ren);
}

surface pixels() {
  surface s(SDL_CreateRGBSurfaceWithFormat(0, pixelWidth, pixelHeight, 32, SDL_PIXELFORMAT_ABGR8888));
  if (!ren || !s) return {};
  // On a canvas of its own: the window's may still have the size that it had at first.
  const std::unique_ptr<SDL_Texture, void (*)(SDL_Texture*)> canvas(
      SDL_CreateTexture(ren, s->format->format, SDL_TEXTUREACCESS_TARGET, pixelWidth, pixelHeight), SDL_DestroyTexture);
  SDL_SetRenderTarget(ren, canvas.get());
  picture::patient = true;
  for (int tries = 0; tries < 3; ++tries) {  // letters that just found their size settle
    draw();
    if (!detail::pictureChanged) break;
  }
  picture::patient = false;
  const bool read = SDL_RenderReadPixels(ren, nullptr, s->format->format, s->pixels, s->pitch) == 0;
  SDL_SetRenderTarget(ren, nullptr);
  drawAgain();  // in the window
  return read ? std::move(s) : surface();
}

bool shot(const std::string& file) {
  const surface s = pixels();
  return s && IMG_SavePNG(s.get(), file.c_str()) == 0;
}

/// Whole or not at all. It is packed in memory, for the packer takes no notice of a full disk.
static bool keep(SDL_Surface* s, const files::path& file) {
  std::vector<char> bytes(static_cast<std::size_t>(s->pitch + 64) * static_cast<std::size_t>(s->h + 64));
  const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> packed(
      SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose);
  if (IMG_SavePNG_RW(s, packed.get(), 0) != 0) return false;
  const files::path part = file.parent_path() / ".capture";
  std::error_code problem;
  std::filesystem::remove(part, problem);  // never written through a link that stands there
  std::ofstream out(part, std::ios::binary);
  out.write(bytes.data(), SDL_RWtell(packed.get()));
  out.close();
  if (const int written = ::open(part.c_str(), O_RDONLY | O_CLOEXEC); written >= 0) {
    if (::fsync(written) != 0) out.setstate(std::ios::badbit);  // else a power cut may leave the name and no picture
    ::close(written);
  }
  if (out) std::filesystem::rename(part, file, problem);
  if (out && !problem) return true;
  std::filesystem::remove(part, problem);
  return false;
}

/// Packing the pixels takes several frames.
static void saveMeanwhile(surface s, const std::string& file) {
  captureSaved();
  saving = std::async(std::launch::async, [s = std::move(s), file] {
    const bool kept = s && keep(s.get(), file);
    if (!kept) report("The picture can't be saved in " + file);
    SDL_TLSCleanup();
    return kept;
  });
}

std::shared_ptr<picture> capture(const std::string& file) {
  surface s = pixels();
  if (!file.empty()) saveMeanwhile(surface(s ? SDL_DuplicateSurface(s.get()) : nullptr), file);
  return picture::of(std::move(s), scale());
}

bool captureSaved() { return saving.valid() && saving.get(); }

}  // namespace stage::screen
