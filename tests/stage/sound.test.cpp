#include "stage/sound.h"
#include <doctest/doctest.h>
#include <sndfile.h>
#include <cmath>
#include <numbers>
#include "../freshfolders.h"
#include "stage/clock.h"
#include "stage/loudspeaker.h"
#include "stage/stage.h"

using namespace stage;

namespace {

constexpr int rate = 44100;

template <class F>
void record(const freshFolders& here, const std::string& name, double seconds, F wave) {
  SF_INFO info{};
  info.samplerate = rate;
  info.channels = 1;
  info.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  SNDFILE* f = sf_open((here.base / name).c_str(), SFM_WRITE, &info);
  for (int i = 0; i < seconds * rate; ++i) {
    const float v = static_cast<float>(wave(static_cast<double>(i) / rate));
    sf_write_float(f, &v, 1);
  }
  sf_close(f);
}

void wait(double seconds) {
  for (int i = 0; i < std::lround(seconds * framesPerSecond); ++i) step();
}

/// What is heard on the left while the stage runs on.
std::vector<double> listen(double seconds) {
  std::vector<double> out;
  for (int i = 0; i < std::lround(seconds * framesPerSecond); ++i) {
    step();
    const auto some = loudspeaker::heard(rate / framesPerSecond);
    for (std::size_t k = 0; k < some.size(); k += 2) out.push_back(some[k] / 32767.);
  }
  return out;
}

struct quietRoom {
  const freshFolders here;
  quietRoom() { clock::simulate(0); }
  ~quietRoom() {
    sound::close();
    close();
  }
};

}  // namespace

TEST_CASE("what plays follows the stage's clock") {
  const quietRoom room;
  record(room.here, "second.wav", 1, [](double) { return .1; });
  record(room.here, "music.wav", 4, [](double) { return .1; });
  sound::reserve(16);
  sound::load("second.wav");
  sound::loadStream("music.wav");

  CHECK(sound::play("second.wav") == 17);
  CHECK(sound::play("second.wav", {.loops = 2}) == 18);
  CHECK(sound::play("second.wav", {.channel = 3, .loops = -1}) == 3);
  CHECK(sound::findFree() == 19);
  wait(.9);
  CHECK(sound::playing(17));
  wait(.2);
  CHECK_FALSE(sound::playing(17));
  CHECK(sound::findFree() == 17);
  sound::pause(18);
  CHECK_FALSE(sound::playing(18));
  wait(5);
  CHECK(sound::findFree(18) == 19);
  sound::resume(18);
  wait(1.8);
  CHECK(sound::playing(18));
  wait(.2);
  CHECK_FALSE(sound::playing(18));
  CHECK(sound::playing(3));

  sound::setVolume(4, .5);
  sound::play("music.wav", {.channel = 4});
  wait(3);
  sound::stop(4);
  sound::play("music.wav", {.channel = 4, .rewind = false});
  wait(.9);
  CHECK(sound::playing(4));
  wait(.2);
  CHECK_FALSE(sound::playing(4));
  sound::play("music.wav", {.channel = 4, .rewind = false});  // it had come to its end
  wait(3.9);
  CHECK(sound::playing(4));
  sound::play("music.wav", {.channel = 5});
  CHECK_FALSE(sound::playing(4));
  sound::fadeOut(5, 300);
  wait(.2);
  CHECK(sound::playing(5));
  wait(.2);
  CHECK_FALSE(sound::playing(5));
  CHECK(sound::volume(5) == 1);

  const auto played = sound::takePlayed();
  REQUIRE(played.size() == 7);
  CHECK(played[3].file == "music.wav");
  CHECK(played[3].channel == 4);
  CHECK(played[3].volume == .5);
  CHECK(sound::takePlayed().empty());
  for (int i = 17; i <= sound::channels; ++i) CHECK(sound::play("second.wav") == i);
  CHECK(sound::play("second.wav") == 0);
}

TEST_CASE("loops have no gap, whole sounds and streams alike") {
  const quietRoom room;
  record(room.here, "tone.wav", .7, [](double t) { return .5 * std::sin(2 * std::numbers::pi * 100 * t); });
  loudspeaker::capture();
  for (bool streamed : {false, true}) {
    CAPTURE(streamed);
    if (streamed) sound::loadStream("tone.wav");
    CHECK(sound::play("tone.wav", {.channel = 1, .loops = -1}) == 1);
    listen(.1);
    const auto heard = listen(5);
    double jump = 0, loudest = 0;
    for (std::size_t i = 1; i < heard.size(); ++i) {
      jump = std::max(jump, std::abs(heard[i] - heard[i - 1]));
      loudest = std::max(loudest, heard[i]);
    }
    CHECK(loudest == doctest::Approx(.5).epsilon(.01));
    CHECK(jump < .5 * 2 * std::numbers::pi * 100 / rate * 1.1);
    sound::close();
    loudspeaker::capture();
  }
}

TEST_CASE("music keeps its place, fades and falls silent with the stage") {
  const quietRoom room;
  record(room.here, "steps.wav", 8,
         [](double t) { return .1 * std::floor(t + 1); });  // .1 in the first second, .2 in the next …
  record(room.here, "other.wav", 8, [](double) { return .05; });
  loudspeaker::capture();
  sound::loadStream("steps.wav");
  sound::loadStream("other.wav");
  const auto last = [](double seconds) { return listen(seconds).back(); };
  const auto about = [](double v) { return doctest::Approx(v).epsilon(.001); };

  sound::play("steps.wav", {.channel = 4});
  CHECK(last(2.5) == about(.3));
  sound::stop(4);
  CHECK(last(1) == about(0));
  sound::play("steps.wav", {.channel = 4, .rewind = false});
  CHECK(last(.2) == about(.3));
  sound::play("other.wav", {.channel = 5, .fadein = 200});
  CHECK(last(.1) == about(.325));
  CHECK(last(.5) == about(.45));
  sound::stop(5);
  sound::fade(4, 1000, .5);
  CHECK(last(1.2) == about(.25));
  sound::fadeOut(4, 400);
  CHECK(last(.2) == about(.125));
  CHECK(last(.5) == about(0));
  sound::play("steps.wav", {.channel = 4});
  CHECK(last(.5) == about(.05));  // at the volume that the channel had

  suspend();
  CHECK(loudspeaker::heard(1000).back() == 0);
  resume();
  CHECK(last(.3) == about(.05));
  CHECK(last(.5) == about(.1));
}

TEST_CASE("five coins that land in one frame are no louder than one") {
  const quietRoom room;
  record(room.here, "coin.wav", 1, [](double) { return .15; });
  loudspeaker::capture();
  for (int i = 0; i < 5; ++i) CHECK(sound::play("coin.wav") != 0);
  CHECK(listen(.3).back() == doctest::Approx(.15).epsilon(.01));
}

TEST_CASE("a missing or broken sound plays nothing") {
  const quietRoom room;
  files::write(room.here.base / "broken.ogg", "OggS, but no sound");
  record(room.here, "empty.wav", 0, [](double) { return 0; });
  for (const char* file : {"none.ogg", "broken.ogg", "empty.wav"}) {
    CHECK(sound::play(file) == 0);
    CHECK_FALSE(sound::loadStream(file));
    CHECK_FALSE(sound::loaded(file));
  }
  CHECK(sound::takePlayed().empty());
}
