#include "stage/sound.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include "stage/bus.h"
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/loudspeaker.h"
#include "stage/report.h"
#include "stage/stage.h"
#include "stage/timers.h"

namespace stage::sound {

namespace {

using loudspeaker::recording;
using loudspeaker::voice;

/// A value on its way from one height to another.
struct ramp {
  double from = 1, to = 1, began = 0, time = 0;
  double now() const {
    const double share = time > 0 ? std::min((clock::now() - began) / time, 1.) : 1;
    return from + (to - from) * share;
  }
};

struct channel {
  std::shared_ptr<recording> plays;
  int loops = 0;
  double began = 0;              // when the recording's beginning would have played, had there been no pause
  std::optional<double> paused;  // since when
  ramp volume, level;            // of the channel; of what plays
  bool stopsWhenSilent = false;
  std::unique_ptr<voice> out;

  double played() const { return paused.value_or(clock::now()) - began; }
  double gain() const { return volume.now() * level.now(); }
  /// The same wave twice at one moment is no second sound, only a louder one.
  bool doubled() const;
  /// From where the recording stands by now.
  void speak() {
    out.reset();
    if (!loudspeaker::works() || doubled()) return;
    const double length = plays->length(), done = std::floor(played() / length);
    const int left = loops < 0 ? -1 : loops - static_cast<int>(done);
    out = std::make_unique<voice>(plays, played() - done * length, left, gain());
    if (paused) out->pause();
  }
};

std::map<std::string, std::shared_ptr<recording>> sounds;
std::array<channel, channels> all;
std::vector<std::unique_ptr<voice>> lastWords;  // of sounds that are over: the device is a moment behind the clock
std::vector<played> begun;
int reserved = 0;
timer frames;
const auto always = std::make_shared<spanOfLife>();

void end(channel& c, double place) {
  if (c.plays) c.plays->place = place;
  c.plays.reset();
  c.paused.reset();
  c.out.reset();
}

bool channel::doubled() const {
  return std::ranges::any_of(all, [this](const channel& c) {
    return &c != this && c.out && c.plays == plays && c.began == began && c.loops == loops;
  });
}

/// Ends what is over by now.
channel& settled(int number) {
  channel& c = all.at(static_cast<std::size_t>(number - 1));
  if (!c.plays || c.paused) return c;
  const double length = c.plays->length();
  if (c.stopsWhenSilent && clock::now() >= c.level.began + c.level.time) {
    end(c, std::fmod(c.played(), length));
  } else if (c.loops >= 0 && c.played() >= length * (c.loops + 1)) {
    if (c.out) lastWords.push_back(std::move(c.out));
    end(c, 0);
  }
  return c;
}

void speakUp() {
  for (int i = 1; i <= channels; ++i)
    if (channel& c = settled(i); c.plays) c.speak();
}

/// The headphones were pulled out, or the sound server has died: everything goes on where the desktop plays next.
void changeDevice() {
  lastWords.clear();
  for (channel& c : all) c.out.reset();
  loudspeaker::close();
  speakUp();
}

void frame() {
  if (loudspeaker::lost()) changeDevice();
  if (loudspeaker::found()) speakUp();
  for (int i = 1; i <= channels; ++i) {
    channel& c = settled(i);
    if (!c.out) continue;
    c.out->setGain(c.gain());
    c.out->feed();
  }
  for (auto& v : lastWords) v->feed();
  std::erase_if(lastWords, [](auto& v) { return v->ended(); });
}

/// The stage forgets its frame work when it closes.
void followTheStage() {
  if (!frames.running()) frames = timers().addFrame(always, frame);
  static const bool once = [] {
    applicationBus().add<applicationSuspend>(always, [] {
      if (!quitting()) loudspeaker::pauseAll();  // a server that hangs would hold up the end
    });
    applicationBus().add<applicationResume>(always, [] { loudspeaker::resumeAll(); });
    return true;
  }();
  static_cast<void>(once);
}

bool get(const std::string& file, bool streamed) {
  if (sounds.contains(file)) return true;
  std::string problem;
  auto r = loudspeaker::open(files::where().resources / file, streamed, problem);
  if (r)
    sounds[file] = std::move(r);
  else
    report("The sound " + file + " can't be played: " + problem);
  return sounds.contains(file);
}

template <class F>
void forEach(int number, F f) {
  for (int i = number ? number : 1; i <= (number ? number : channels); ++i)
    if (channel& c = settled(i); c.plays) f(c);
}

}  // namespace

bool load(const std::string& file) { return get(file, false); }
bool loadStream(const std::string& file) { return get(file, true); }
bool loaded(const std::string& file) { return sounds.contains(file); }

int play(const std::string& file, const playArgs& a) {
  if (!get(file, false)) return 0;
  const auto& r = sounds[file];
  const int number = a.channel ? a.channel : findFree();
  if (!number) return 0;
  if (r->streamed)
    for (int i = 1; i <= channels; ++i)
      if (settled(i).plays == r) stop(i);
  stop(number);
  followTheStage();

  if (a.rewind || !r->streamed) r->place = 0;
  channel& c = settled(number);
  c.plays = r;
  c.loops = a.loops;
  c.began = clock::now() - r->place;
  c.level = {a.fadein > 0 ? 0. : 1., 1, clock::now(), a.fadein};
  c.stopsWhenSilent = false;
  c.speak();
  if (begun.size() == 1000) begun.erase(begun.begin());  // nobody asks
  begun.push_back({file, number, a.loops, c.volume.now()});
  return number;
}

void stop(int number) {
  forEach(number, [](channel& c) { end(c, std::fmod(c.played(), c.plays->length())); });
}

void pause(int number) {
  forEach(number, [](channel& c) {
    if (c.paused) return;
    c.paused = clock::now();
    if (c.out) c.out->pause();
  });
}

void resume(int number) {
  forEach(number, [](channel& c) {
    if (!c.paused) return;
    c.began += clock::now() - *c.paused;
    c.paused.reset();
    if (c.out) c.out->resume();
  });
}

void rewind(const std::string& file) {
  const auto r = sounds.find(file);
  if (r == sounds.end()) return;
  r->second->place = 0;
  forEach(0, [&](channel& c) {
    if (c.plays != r->second) return;
    c.began = c.paused.value_or(clock::now());
    c.speak();
  });
}

bool playing(int number) {
  const channel& c = settled(number);
  return c.plays && !c.paused;
}

int findFree(int from) {
  for (int i = std::max(from, reserved + 1); i <= channels; ++i)
    if (!settled(i).plays) return i;
  return 0;
}

void reserve(int count) { reserved = count; }

void setVolume(int number, double volume) { fade(number, 0, volume); }
double volume(int number) { return settled(number).volume.now(); }

void fade(int number, double ms, double volume) {
  ramp& v = settled(number).volume;
  v = {v.now(), std::clamp(volume, 0., 1.), clock::now(), ms};
}

void fadeOut(int number, double ms) {
  channel& c = settled(number);
  if (!c.plays) return;
  c.level = {c.level.now(), 0, clock::now(), ms};
  c.stopsWhenSilent = true;
}

std::vector<played> takePlayed() { return std::exchange(begun, {}); }

void close() {
  for (channel& c : all) c = {};
  lastWords.clear();
  sounds.clear();
  begun.clear();
  reserved = 0;
  frames.cancel();
  loudspeaker::close();
  loudspeaker::resumeAll();  // what is opened next is not suspended
}

}  // namespace stage::sound
