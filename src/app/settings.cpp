#include "app/settings.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/store.h"

static const char* keyOf(heard what) { return what == heard::music ? "music" : "sfx"; }

double volumeOf(heard what) { return getLSItem<double>(keyOf(what), 1); }
bool isOn(heard what) { return volumeOf(what) == 1; }

void setOn(heard what, bool on) {
  setLSItem(keyOf(what), on ? 1 : 0);
  constexpr int music = addonAudio::lastMusicChannel;
  if (what == heard::music)
    APP->audio->setVolumes(on, 1, music);
  else
    APP->audio->setVolumes(on, music + 1, APP->audio->totalChannels);
}

bool remindersOn() { return getLSItem("notifications", 1) == 1; }
void setReminders(bool on) { setLSItem("notifications", on ? 1 : 0); }

std::string cloudCopy() { return getLSItem("cloudsave", ""); }
void setCloudCopy(const std::string& name) { setLSItem("cloudsave", name); }

bool cloudDeclined() { return getLSItem("disablesignin", false); }
void setCloudDeclined(bool declined) { setLSItem("disablesignin", declined); }

void forgetCloudChoice() {
  for (auto key : {"cloudsave", "disablesignin", "lastcloudsave"}) setLSItem(key, nullptr);
}
