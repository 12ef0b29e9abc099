#include "stage/stage.h"
#include <SDL2/SDL.h>
#include <algorithm>
#include <cmath>
#include <set>
#include <vector>
#include "stage/clock.h"
#include "stage/image.h"
#include "stage/label.h"
#include "stage/life.h"
#include "stage/node.h"
#include "stage/physics.h"
#include "stage/picture.h"
#include "stage/touch.h"

namespace stage {

namespace {

constexpr int stepsInARow = 4;  // then the player is heard and sees a picture, however late the frames are

bool asleep = false, wantsToQuit = false, started = false;
bool keepsLit = false;  // the screen, when it wakes
std::vector<std::function<void()>> services;
Uint64 lastService = 0;

struct {
  int perSecond = 10;
  double across = 0, along = 0, owed = 0;
  bool shake = false;
  std::set<std::string> arrows;  // that are held
  bool byKeys = false;
} device;

void readTilt() {
  if (device.byKeys) {
    auto lean = [](double now, const char* less, const char* more, double most) {
      const double goal = most * (device.arrows.contains(more) - device.arrows.contains(less));
      const double step = 180. / framesPerSecond;
      return now + std::clamp(goal - now, -step, step);
    };
    device.across = lean(device.across, "left", "right", 45);
    device.along = lean(device.along, "up", "down", 75);
  }
  const double c = device.across * DEG2RAD, s = device.along * DEG2RAD;
  const double x = -std::cos(c), y = -std::sin(c), z = -std::cos(c) * std::tan(s);
  const double length = std::sqrt(x * x + y * y + z * z);
  for (device.owed += device.perSecond / double{framesPerSecond}; device.owed >= 1; --device.owed)
    post(accelerometer{x / length, y / length, z / length, std::exchange(device.shake, false)});
}

void holdArrow(const std::string& key) {
  if (key != "left" && key != "right" && key != "up" && key != "down") return;
  device.arrows.insert(key);
  device.byKeys = true;
}

void key(const SDL_KeyboardEvent& e) {
  if (e.repeat && e.keysym.sym == SDLK_ESCAPE) return;
  std::string name =
      e.keysym.sym == SDLK_ESCAPE || e.keysym.sym == SDLK_AC_BACK ? "back" : SDL_GetKeyName(e.keysym.sym);
  std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
  pressKey({.name = name,
            .down = e.state == SDL_PRESSED,
            .control = (e.keysym.mod & KMOD_CTRL) != 0,
            .repeated = e.repeat != 0});
}

/// The right button is a second finger, mirrored about the point where it went down.
struct {
  Uint8 held = 0;  // the button that is the finger; others mean nothing meanwhile
  point middle;
  Uint8 missed = 0;  // a button whose release never arrived
} mouse;

bool reallyHeld(Uint8 which) { return (SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON(which)) != 0; }

void pressMouse(Uint8 which, point p) {
  mouse = {which, p};
  fingers::press(0, p);
  if (which == SDL_BUTTON_RIGHT) fingers::press(1, p);
}

void button(const SDL_MouseButtonEvent& e) {
  const point p = screen::fromWindow(e.x, e.y);
  if (e.state != SDL_PRESSED) {
    if (e.button == mouse.missed) pressMouse(e.button, p);
    if (e.button != mouse.held) return;
    mouse.held = 0;
    fingers::lift(0);
    return fingers::lift(1);
  }
  if (e.button != SDL_BUTTON_LEFT && e.button != SDL_BUTTON_RIGHT) return;
  if (e.button != mouse.held && mouse.held && fingers::down(0)) return;
  pressMouse(e.button, p);
}

/// A button that is let go outside, while another window has the focus, is never heard of. SDL takes it for pressed
/// from then on, and so keeps back the next press, but not what follows it.
void mouseCameBack() {
  if (!mouse.held || reallyHeld(mouse.held)) return;
  SDL_PumpEvents();
  if (SDL_HasEvent(SDL_MOUSEBUTTONUP)) return;  // let go just now, inside
  mouse.missed = std::exchange(mouse.held, 0);
  fingers::cancel(0);
  fingers::cancel(1);
}

void mouseMoved(const SDL_MouseMotionEvent& e) {
  const point p = screen::fromWindow(e.x, e.y);
  if (mouse.missed && reallyHeld(mouse.missed)) pressMouse(mouse.missed, p);
  fingers::moveTo(0, p);
  if (mouse.held == SDL_BUTTON_RIGHT) fingers::moveTo(1, mouse.middle * 2 - p);
}

std::vector<SDL_FingerID> onGlass;  // a finger's place in this list is its number

void finger(const SDL_TouchFingerEvent& e) {
  int w = 0, h = 0;
  SDL_GetWindowSize(screen::window(), &w, &h);
  const point p = screen::fromWindow(static_cast<double>(e.x) * w, static_cast<double>(e.y) * h);
  auto it = std::find(onGlass.begin(), onGlass.end(), e.fingerId);
  if (e.type == SDL_FINGERDOWN) {
    it = std::find(onGlass.begin(), onGlass.end(), -1);
    if (it == onGlass.end()) it = onGlass.insert(it, -1);
    *it = e.fingerId;
  }
  if (it == onGlass.end()) return;
  const int id = static_cast<int>(it - onGlass.begin());
  if (e.type == SDL_FINGERDOWN) return fingers::press(id, p);
  fingers::moveTo(id, p);
  if (e.type != SDL_FINGERUP) return;
  *it = -1;
  fingers::lift(id);
}

/// Where the window manager sees clicks first, X11 never tells that a finger is lifted that was down during one. It
/// would keep its number, and no other finger would count any more.
void forgetFingers() {
  for (std::size_t i = 0; i < onGlass.size(); ++i)
    if (onGlass[i] != -1) fingers::cancel(static_cast<int>(i));
  onGlass.clear();
}

void windowEvent(const SDL_WindowEvent& e) {
  if (e.windowID != SDL_GetWindowID(screen::window())) return;  // of one that was closed
  switch (e.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      screen::measure();  // never asks for it: that would become the size to which a maximised window returns
      post(windowResized{});
      break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN: suspend(); break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN: resume(); break;
    case SDL_WINDOWEVENT_EXPOSED: drawAgain(); break;
    case SDL_WINDOWEVENT_ENTER: mouseCameBack(); break;
    case SDL_WINDOWEVENT_FOCUS_LOST: post(windowLeft{}); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: post(windowEntered{}); break;
    default: break;
  }
}

/// A word that is still being composed goes into its field before the finger is lifted from a button that reads it.
void finishWord() {
  if (!SDL_IsTextInputActive() || SDL_HasEvent(SDL_TEXTINPUT)) return;  // what waits would be lost
  SDL_StopTextInput();
  SDL_StartTextInput();
}

void handle(const SDL_Event& e) {
  if (e.type == SDL_MOUSEBUTTONDOWN || e.type == SDL_FINGERDOWN) finishWord();
  switch (e.type) {
    case SDL_QUIT: quit(); break;
    case SDL_WINDOWEVENT: windowEvent(e.window); break;
    case SDL_MOUSEBUTTONDOWN: forgetFingers(); [[fallthrough]];
    case SDL_MOUSEBUTTONUP: button(e.button); break;
    case SDL_MOUSEMOTION: mouseMoved(e.motion); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION: finger(e.tfinger); break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: key(e.key); break;
    case SDL_TEXTINPUT: typeText(e.text.text); break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET: drawAgain(); break;
    default: break;
  }
}

void serve() {
  const Uint64 now = SDL_GetTicks64();
  if (now - lastService < 1000) return;
  lastService = now;
  if (picture::crowded()) {
    sheet::forgetUnused();
    picture::tidy();
  }
  for (auto& s : services) s();
}

}  // namespace

void pressKey(keyEvent k) {
  if (!k.down) device.arrows.erase(k.name);  // whoever takes the key
  keyAbove above{k};
  post(above);
  if (above.taken) return;
  post(k);
  if (k.taken || !k.down) return;
  holdArrow(k.name);
  if (k.name == "space" && !k.repeated) tilt::shake();
}

void typeText(const std::string& text) { post(typedText{text}); }

namespace tilt {
void setFrequency(int perSecond) { device.perSecond = std::clamp(perSecond, 1, 100); }
void lean(double across, double along) {
  device.byKeys = false;
  device.across = across;
  device.along = std::clamp(along, -85., 85.);
}
void shake() { device.shake = true; }
}  // namespace tilt

bool open(const screen::windowArgs& window) { return screen::open(window); }

void step() {
  if (asleep) return;
  if (!std::exchange(started, true)) post(applicationStart{});
  clock::nextFrame();
  readTilt();
  timers().fire(clock::now());
  moves().step(clock::now());
  physics::step();
  timers().frame();
  releaseEnded();
}

void run() {
  const double perMs = static_cast<double>(SDL_GetPerformanceFrequency()) / 1000;
  auto real = [&] { return static_cast<double>(SDL_GetPerformanceCounter()) / perMs; };
  // The first frames only lead to the first screen: they are due at once.
  for (double next = real() - (stepsInARow - 1) * frameTime; !wantsToQuit;) {
    const int patience = asleep ? 500 : std::clamp(static_cast<int>(std::ceil(next - real())), 0, 34);
    SDL_Event e;
    for (bool any = SDL_WaitEventTimeout(&e, patience) != 0; any; any = SDL_PollEvent(&e) != 0) handle(e);
    serve();
    if (asleep) {
      next = real();
      continue;
    }
    if (real() - next > 1000) next = real();  // the machine slept or can't keep up: that time is lost
    for (int row = 0; row < stepsInARow && next <= real() && !wantsToQuit; ++row) {
      step();
      next += frameTime;
    }
    if (detail::pictureChanged && !wantsToQuit) {
      screen::draw();
      screen::present();
    }
  }
  suspend();
  post(applicationExit{});
}

void suspend() {
  if (asleep) return;
  fingers::cancelAll();
  post(applicationSuspend{});
  asleep = true;
  keepsLit = !SDL_IsScreenSaverEnabled();
  SDL_EnableScreenSaver();
}

void resume() {
  if (!asleep) return;
  asleep = false;
  if (keepsLit) SDL_DisableScreenSaver();
  post(applicationResume{});
  drawAgain();
}

bool suspended() { return asleep; }
void quit() { wantsToQuit = true; }
bool quitting() { return wantsToQuit; }

void close() {
  root()->destroy();
  timers().clear();
  moves().clear();
  fingers::reset();
  physics::clear();
  releaseEnded();
  sheet::forgetUnused();
  picture::forgetAll();
  fonts::forgetAll();
  screen::close();
  services.clear();
  asleep = wantsToQuit = started = false;
  device = {};
  clock::reset();
}

void everySecond(std::function<void()> f) { services.push_back(std::move(f)); }

}  // namespace stage
