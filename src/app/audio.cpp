#include "app/audio.h"
#include "app/settings.h"
#include "stage/sound.h"

using namespace stage;

namespace {
std::string file(const std::string& name) { return "sound/" + name + ".ogg"; }
constexpr int reserved = 16;
}  // namespace

addonAudio::addonAudio() : totalChannels(sound::channels) {
  missSounds();
  sound::reserve(reserved);
  sndPreload = {"camera_click", "chaching", "coinpickup", "cork", "swoosh2", "swoosh3", "uibeep"};
  retry();
}

void addonAudio::retry() {
  for (auto& name : sndPreload) loadSound(name);
  std::erase_if(sndPreload, [this](auto& name) { return isSoundLoaded(name); });
}

void addonAudio::loadSound(const std::string& name) {
  if (!isSoundLoaded(name)) sound::load(file(name));
}

void addonAudio::loadStream(const std::string& name) {
  if (isSoundLoaded(name)) return;
  sound::loadStream(file(name));
  streams.insert(name);
}

bool addonAudio::isSoundLoaded(const std::string& name) const { return sound::loaded(file(name)); }

double addonAudio::setting(int channel) const {
  return volumeOf(channel <= lastMusicChannel ? heard::music : heard::sfx);
}

int addonAudio::play(const std::string& name, const playing& how) {
  loadSound(name);
  const int channel = how.channel ? how.channel : sound::findFree(firstFreeChannel);
  if (!channel) return 0;
  sound::setVolume(channel, setting(channel));
  return sound::play(
      file(name),
      {.channel = channel, .loops = how.loops, .fadein = how.fadein, .rewind = how.rewind || !streams.contains(name)});
}

void addonAudio::stop(int channel) { sound::stop(channel); }
void addonAudio::fade(int channel, double ms, double volume) { sound::fade(channel, ms, volume * setting(channel)); }
void addonAudio::fadeOut(int channel, double ms) { sound::fadeOut(channel, ms); }
void addonAudio::rewind(const std::string& name) { sound::rewind(file(name)); }
bool addonAudio::isChannelPlaying(int channel) const { return sound::playing(channel); }

void addonAudio::setVolumes(double volume, int first, int last) {
  for (int c = first; c <= last; ++c) sound::setVolume(c, volume);
}

void addonAudio::followSettings() {
  for (int c = 1; c <= totalChannels; ++c) sound::setVolume(c, setting(c));
}

void addonAudio::cleanup() {
  for (int c = 4; c <= totalChannels; ++c) {
    if (c > lastMusicChannel && c < 13) continue;
    sound::stop(c);
    sound::setVolume(c, setting(c));
  }
}
