// Sounds on numbered channels. What plays, and for how long, follows the stage's clock; the loudspeaker follows that.
#pragma once
#include <string>
#include <vector>

namespace stage::sound {

inline constexpr int channels = 32;  // they count from 1

/// Short sounds are loaded whole. Loading twice does nothing; false when the file is missing or broken.
bool load(const std::string& file);
/// Music is read while it plays. It keeps its place when its channel stops, and plays on one channel at a time.
bool loadStream(const std::string& file);
bool loaded(const std::string& file);

struct playArgs {
  int channel = 0;     // 0 = the first free one that is not reserved
  int loops = 0;       // how often it is repeated; -1 = without end
  double fadein = 0;   // ms
  bool rewind = true;  // false: music goes on where it stopped
};
/// The channel, or 0 when nothing plays: the file can't be loaded, or no channel is free.
int play(const std::string& file, const playArgs& a = {});

// Channel 0 means all of them.
void stop(int channel = 0);
void pause(int channel = 0);
void resume(int channel = 0);
/// Back to the start, playing or not.
void rewind(const std::string& file);
bool playing(int channel);
/// The first free channel from `from` on that is not reserved; 0 when there is none.
int findFree(int from = 1);
/// Channels 1 to `count` are left to those who name them.
void reserve(int count);

/// The volume belongs to the channel and stays for what plays there next.
void setVolume(int channel, double volume);
double volume(int channel);
/// To another volume in `ms`.
void fade(int channel, double ms, double volume);
/// To silence, then the channel stops. Its volume stays as it was.
void fadeOut(int channel, double ms);

struct played {
  std::string file;
  int channel = 0, loops = 0;
  double volume = 1;  // of the channel when it began
};
/// What has begun to play since this was last asked.
std::vector<played> takePlayed();

/// Stops everything and closes the sound device.
void close();

}  // namespace stage::sound
