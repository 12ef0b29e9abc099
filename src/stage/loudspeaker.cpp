#include "stage/loudspeaker.h"
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sndfile.h>
#include <algorithm>
#include <cmath>
#include <future>
#include "stage/clock.h"
#include "stage/report.h"

namespace stage::loudspeaker {

namespace {

constexpr int captureRate = 44100;
constexpr double longestKept = 1500;  // ms. To read a longer sound at once would hold up a frame.
constexpr double patience = 5000;     // ms from one look for a device that has gone to the next

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
bool tried = false, capturing = false, resting = false;
bool worked = false;   // there has been a device
bool seeking = false;  // one, while the game goes on in silence
double triedAt = 0;
std::future<void> opening;

template <class F>
F extension(const char* name) {
  return reinterpret_cast<F>(alcGetProcAddress(device, name));
}

void begin(const ALCint* attributes) {
  context = device ? alcCreateContext(device, attributes) : nullptr;
  if (!context || !alcMakeContextCurrent(context)) report("There is no sound device: the game plays without sound.");
}

/// Device and context are another thread's until this has returned.
void awaitDevice() {
  if (opening.valid()) opening.get();
}

bool stillSeeking() {
  return seeking && opening.valid() && opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

using soundFile = std::unique_ptr<SNDFILE, decltype(&sf_close)>;

soundFile openFile(const std::filesystem::path& file, SF_INFO& info) {
  info = {};
  return {sf_open(file.c_str(), SFM_READ, &info), sf_close};
}

/// Up to `frames`, as two channels of whole numbers.
std::vector<std::int16_t> decode(SNDFILE* f, int channels, std::int64_t frames) {
  std::vector<float> raw(static_cast<std::size_t>(frames * channels));
  const auto got = std::max<sf_count_t>(sf_readf_float(f, raw.data(), frames), 0);
  std::vector<std::int16_t> out(static_cast<std::size_t>(got) * 2);
  for (std::size_t i = 0; i < out.size(); ++i) {
    const auto channel = channels == 1 ? 0 : i % 2;
    const float value = raw[i / 2 * static_cast<std::size_t>(channels) + channel];
    out[i] = static_cast<std::int16_t>(std::lround(std::clamp(value, -1.f, 1.f) * 32767));
  }
  return out;
}

}  // namespace

std::shared_ptr<recording> open(const std::filesystem::path& file, bool streamed, std::string& problem) {
  SF_INFO info;
  const soundFile f = openFile(file, info);
  if (!f) {
    problem = sf_strerror(nullptr);
    return {};
  }
  auto r = std::make_shared<recording>(recording{file, streamed, info.samplerate, info.frames, {}, 0});
  if (!streamed && r->length() <= longestKept) {
    r->samples = decode(f.get(), info.channels, info.frames);
    r->frames = std::ssize(r->samples) / 2;
  }
  if (r->frames > 0) return r;
  problem = "it holds no sound";
  return {};
}

/// Hands out a recording piece by piece; at its end it goes on at the beginning as often as was asked.
class voice::reader {
 public:
  reader(std::shared_ptr<const recording> r, double from, int repeats) : whole(std::move(r)), loops(repeats) {
    if (whole->samples.empty()) {
      file = openFile(whole->file, info);
      if (!file) {
        loops = 0;
        over = true;
      }
    }
    seek(std::llround(from * whole->rate / 1000) % whole->frames);
  }
  int rate() const { return whole->rate; }
  bool ended() const { return over; }

  std::vector<std::int16_t> next(std::int64_t frames) {
    std::vector<std::int16_t> out;
    bool none = false;  // nothing came since the beginning: a file that broke while it played
    while (!over && std::ssize(out) / 2 < frames) {
      const auto piece = some(frames - std::ssize(out) / 2);
      out.insert(out.end(), piece.begin(), piece.end());
      if (!piece.empty()) {
        none = false;
        continue;
      }
      over = loops == 0 || none;
      none = true;
      if (loops > 0) --loops;
      seek(0);
    }
    return out;
  }

 private:
  void seek(std::int64_t frame) {
    place = frame;
    if (file) sf_seek(file.get(), frame, SEEK_SET);
  }
  std::vector<std::int16_t> some(std::int64_t frames) {
    if (file) return decode(file.get(), info.channels, frames);
    const auto from = whole->samples.begin() + place * 2;
    const auto count = std::min(frames, whole->frames - place);
    place += count;
    return {from, from + count * 2};
  }

  std::shared_ptr<const recording> whole;
  SF_INFO info{};
  soundFile file{nullptr, sf_close};
  std::int64_t place = 0;
  int loops;
  bool over = false;
};

voice::voice(std::shared_ptr<const recording> r, double place, int loops, double gain)
    : from(std::make_unique<reader>(std::move(r), place, loops)), buffers(8) {
  alGenSources(1, &source);
  alGenBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
  idle = buffers;
  alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
  setGain(gain);
  feed();
}

voice::~voice() {
  alSourceStop(source);
  alDeleteSources(1, &source);
  alDeleteBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
}

void voice::feed() {
  ALint done = 0;
  for (alGetSourcei(source, AL_BUFFERS_PROCESSED, &done); done > 0; --done)
    alSourceUnqueueBuffers(source, 1, &idle.emplace_back());
  for (int i = 0; i < 2 && !idle.empty() && !from->ended(); ++i) {
    const auto samples = from->next(from->rate() / 4);
    if (samples.empty()) break;
    alBufferData(idle.back(), AL_FORMAT_STEREO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof samples[0]), from->rate());
    alSourceQueueBuffers(source, 1, &idle.back());
    idle.pop_back();
  }
  ALint state = 0;
  alGetSourcei(source, AL_SOURCE_STATE, &state);
  if (state != AL_PLAYING && !paused && idle.size() < buffers.size()) alSourcePlay(source);  // also after a long load
}

void voice::setGain(double gain) { alSourcef(source, AL_GAIN, static_cast<float>(gain)); }

void voice::pause() {
  paused = true;
  alSourcePause(source);
}
void voice::resume() {
  paused = false;
  feed();
}

bool voice::ended() const { return from->ended() && idle.size() == buffers.size(); }

void expect() {
  if (clock::simulated() || std::exchange(tried, true)) return;
  triedAt = clock::now();
  seeking = true;
  opening = std::async(std::launch::async, [] {
    device = alcOpenDevice(nullptr);
    begin(nullptr);
  });
}

bool works() {
  if (!capturing && clock::simulated()) return false;
  expect();
  if (stillSeeking()) return false;
  awaitDevice();
  worked = worked || (context && !capturing);
  return context != nullptr;
}

bool lost() {
  if (opening.valid() || capturing) return false;
  if (!context) return worked && tried && clock::now() - triedAt > patience;
  ALCint connected = ALC_TRUE;
  alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
  return !connected;
}

bool found() {
  if (stillSeeking() || !std::exchange(seeking, false)) return false;
  return works();
}

void pauseAll() {
  resting = true;
  if (stillSeeking()) return;
  awaitDevice();
  if (auto f = extension<LPALCDEVICEPAUSESOFT>("alcDevicePauseSOFT"); f && context && !capturing) f(device);
}
void resumeAll() {
  resting = false;
  if (stillSeeking()) return;
  awaitDevice();
  if (auto f = extension<LPALCDEVICERESUMESOFT>("alcDeviceResumeSOFT"); f && context && !capturing) f(device);
}

void close() {
  awaitDevice();
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
  device = nullptr;
  context = nullptr;
  tried = capturing = resting = seeking = false;
}

void capture() {
  close();
  tried = capturing = true;
  if (auto f = extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")) device = f(nullptr);
  const ALCint form[] = {
      ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, captureRate, 0};
  begin(form);
}

std::vector<std::int16_t> heard(int frames) {
  std::vector<std::int16_t> out(static_cast<std::size_t>(frames) * 2);
  if (auto f = extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT"); f && capturing && !resting)
    f(device, out.data(), frames);
  return out;
}

}  // namespace stage::loudspeaker
