// The sound device and the voices that play on it. Without a device nothing is heard and nothing else changes.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace stage::loudspeaker {

/// A sound file: kept in memory if it is short and no stream, else read anew by each voice.
struct recording {
  std::filesystem::path file;
  bool streamed = false;
  int rate = 44100;
  std::int64_t frames = 0;
  std::vector<std::int16_t> samples;  // left and right in turn; empty when the voices read the file
  double place = 0;                   // where a stream goes on, in ms
  double length() const { return static_cast<double>(frames) * 1000 / rate; }
};
/// Nothing, and the reason, when the file is missing or broken.
std::shared_ptr<recording> open(const std::filesystem::path& file, bool streamed, std::string& problem);

/// Plays one recording from a place (ms) on, `loops` times more or without end (-1), with no gap between.
class voice {
 public:
  voice(std::shared_ptr<const recording> r, double from, int loops, double gain);
  ~voice();
  voice(const voice&) = delete;
  voice& operator=(const voice&) = delete;

  /// Reads ahead; called on every frame.
  void feed();
  void setGain(double gain);
  void pause();
  void resume();
  bool ended() const;

 private:
  class reader;
  std::unique_ptr<reader> from;
  unsigned source = 0;
  std::vector<unsigned> idle, buffers;
  bool paused = false;
};

/// Begins to open the device in the background.
void expect();
/// Whether voices can be heard: not before the device is open, which begins at the first call. A simulated clock plays
/// to nobody.
bool works();
/// The device has gone, or it is time to look for another one again: after `close`, `works` begins to.
bool lost();
/// True once when one has come, also the first.
bool found();
void pauseAll();
void resumeAll();
/// After all voices have gone.
void close();

/// From now on the sound is not played but kept for `heard`: left and right in turn, 44100 of each a second.
void capture();
std::vector<std::int16_t> heard(int frames);

}  // namespace stage::loudspeaker
