#include "screens/settings.h"
#include <cstdlib>
#include "app/app.h"
#include "app/audio.h"
#include "app/store.h"
#include "app/tuning.h"
#include "framework/appconsts.h"
#include "framework/log.h"
#include "ui/webpage.h"

static std::string keyOf(heard what) { return what == heard::music ? "music" : "sfx"; }

bool isOn(heard what) { return getLSItem(keyOf(what), 1) == 1; }

void setOn(heard what, bool on) {
  setLSItem(keyOf(what), on ? 1 : 0);
  constexpr int music = addonAudio::lastMusicChannel;
  if (what == heard::music)
    APP->audio->setVolumes(on, 1, music);
  else
    APP->audio->setVolumes(on, music + 1, APP->audio->totalChannels);
}

static const std::string& ratePage() {
  const auto& d = device::about();
  if (CONST::ANDROID()) return d.appStore == "amazon" ? B.rateUsURLAmazon : B.rateUsURLAndroid;
  const auto digits = d.platformVersion.find_first_of("0123456789");
  const int major = digits == std::string::npos ? 0 : std::atoi(d.platformVersion.c_str() + digits);
  Log::debug("The platform's major version is {}", major);
  return major >= 7 ? B.rateUsURLiOS7 : B.rateUsURL;
}

bool openRatePage() { return openWebPage(ratePage()); }
bool openLikePage() { return openWebPage(B.likeUsURL); }
