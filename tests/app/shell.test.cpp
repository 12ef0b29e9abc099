#include "../ui/withwidgets.h"
#include "app/audio.h"
#include "app/eggload.h"
#include "app/store.h"
#include "framework/appsize.h"
#include "stage/device.h"
#include "stage/sound.h"

namespace {

struct covering : withWidgets {
  std::shared_ptr<eggload> load = make<eggload>({});
  std::string told;
  auto say(const char* what) {
    return [=, this] { told += what; };
  }
  /// How many frames it takes until something is told.
  int framesUntilTold() {
    told.clear();
    for (int n = 1; n < 100; ++n) {
      load->update();
      if (!told.empty()) return n;
    }
    return 0;
  }
};

}  // namespace

TEST_CASE_FIXTURE(covering, "the loading overlay fades in and out by the frame") {
  load->fadein(say("in"));
  CHECK(framesUntilTold() == 13);
  load->fadein(say("again"));
  CHECK(framesUntilTold() == 1);
  load->fadeout(say("out"));
  CHECK(framesUntilTold() == 7);
  CHECK_FALSE(load->shown());

  load->fadein(say("forgotten"));
  load->update();
  load->fadein(say("in"));
  load->update();
  load->fadeout(say("out"));
  CHECK(framesUntilTold() == 2);
  CHECK(told == "out");
}

TEST_CASE_FIXTURE(covering, "nothing beneath the loading overlay is touched, also beside the content area") {
  bool touched = false;
  screen::resize(1400, 640);
  stage::post(windowResized{});
  const auto below = makeTouchArea(4000, 4000, {.index = 1});
  below->onTouch([&](touch&) { return touched = true; });
  const point corner{AS::screen().left + 5, 5};
  load->fadein();
  load->update();
  tap(corner);
  CHECK_FALSE(touched);
  while (load->shown()) {
    load->fadeout();
    load->update();
  }
  tap(corner);
  CHECK(touched);
}

TEST_CASE_FIXTURE(withWidgets, "sounds follow the player's settings") {
  store().items = {{"music", 1}, {"sfx", 1}};
  store().loaded = true;
  addonAudio audio;
  CHECK(audio.play("uibeep") == addonAudio::firstFreeChannel);
  audio.loadStream("musicnhood2");
  audio.play("musicnhood2", {.channel = 4, .loops = -1});
  audio.loadStream("train");
  audio.play("train", {.channel = 9, .loops = -1});
  audio.play("velcro", {.channel = 13, .loops = -1});
  pass(3000);
  audio.cleanup();
  CHECK_FALSE(audio.isChannelPlaying(4));
  CHECK_FALSE(audio.isChannelPlaying(13));
  CHECK(audio.isChannelPlaying(9));  // the train goes on into the next screen

  audio.play("musicnhood2", {.channel = 4, .loops = -1});
  audio.fadeOut(4, 1000);
  setLSItem("music", 0);  // switched off while the tune fades
  audio.followSettings();
  pass(1500);
  CHECK(sound::volume(4) == 0);
  CHECK(sound::volume(17) == 1);
  audio.fade(9, 100, .5);
  audio.fade(4, 100, .5);
  pass(200);
  CHECK(sound::volume(9) == doctest::Approx(.5));
  CHECK(sound::volume(4) == 0);
  store() = {};
  sound::close();
}

TEST_CASE_FIXTURE(withWidgets, "a simulated device misses a sound at its start") {
  device::set({.simulator = true});
  CHECK_NOTHROW(addonAudio{});
  files::setFolders(files::usual(base, base));
  CHECK_THROWS_WITH(addonAudio{}, "alarm1 not found in sounds folder!");
  device::set({});
  sound::close();
}
