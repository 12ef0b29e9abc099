// The one road by which the game plays sound: by name, on the channels that the player's settings make loud or silent.
#pragma once
#include <set>
#include <string>
#include <vector>

class addonAudio {
 public:
  addonAudio();

  static constexpr int lastMusicChannel = 8, firstFreeChannel = 17;
  const int totalChannels;
  static const std::vector<std::string> sounds;  // whose files must exist

  struct playing {
    int channel = 0;  // 0 = the first free one from 17 on
    int loops = 0;    // how often it is repeated, -1 = for ever
    double fadein = 0;
    bool rewind = true;  // false: a tune goes on where it stopped
  };

  void loadSound(const std::string& name);
  void loadStream(const std::string& name);
  bool isSoundLoaded(const std::string& name) const;
  /// Loads the sound first if need be. Returns the channel.
  int play(const std::string& name, const playing& how);
  int play(const std::string& name) { return play(name, playing{}); }

  void stop(int channel);
  void fade(int channel, double ms, double volume);
  void fadeOut(int channel, double ms);
  void rewind(const std::string& name);
  bool isChannelPlaying(int channel) const;
  void setVolumes(double volume, int first, int last);
  /// Sets every channel to the player's settings.
  void followSettings();
  /// Stops the sounds of the screen that is left, but for those that are meant to go on into the next one.
  void cleanup();

  /// Interface sounds that could not be loaded are tried again on each resume.
  void retry();

 private:
  static void missSounds();  // throws on a simulated device when one of `sounds` is missing
  double setting(int channel) const;
  std::set<std::string> streams;
  std::vector<std::string> sndPreload;
};
