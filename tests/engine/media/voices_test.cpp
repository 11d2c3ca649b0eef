#include "engine/media/voices.h"
#include <gtest/gtest.h>
#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr float loud = 0.25f, steep = 0.05f;

/// A tone that repeats without a seam after a second.
Sound tone(int steps = soundRate) {
  Samples samples;
  for (int i = 0; i < steps; ++i)
    samples.values.insert(
        samples.values.end(), 2, int16_t(loud * 32768 * std::sin(float(i % 126) * 0.049867f)));
  return samples;
}

/// What comes out of the speakers, in pieces of a fortieth of a second.
struct VoicesTest : testing::Test {
  Voices voices;
  float loudest = 0, steepest = 0, last = 0;

  void listen(int pieces) {
    loudest = steepest = 0;
    for (float piece[soundRate / 40][2]; pieces > 0; --pieces) {
      voices.mix(*piece, std::size(piece));
      for (auto [left, right] : piece) {
        loudest = std::max(loudest, std::abs(left));
        steepest = std::max(steepest, std::abs(left - std::exchange(last, left)));
      }
    }
  }
  float heard() {
    listen(1);
    return loudest;
  }
};

}  // namespace

TEST_F(VoicesTest, NoChangeClicks) {
  auto glides = [&] {
    listen(10);  // in all more than a round
    return steepest < loud * steep * 1.1f;
  };
  Sound music = tone();
  int number = voices.play(music, 1, true, 1, 0);
  EXPECT_TRUE(glides());
  for (float loudness : {0.2f, 1.0f}) {
    voices.setLoudness(number, loudness);
    EXPECT_TRUE(glides());
    EXPECT_NEAR(heard(), loud * loudness, 0.001f);
  }
  for (bool paused : {true, false}) {
    voices.setPaused(number, paused);
    EXPECT_TRUE(glides());
    EXPECT_NEAR(heard(), paused ? 0 : loud, 0.001f);
  }
  voices.stop(number);
  voices.play(music, 1, true, 1, 0.512f);
  EXPECT_TRUE(glides());
}

TEST_F(VoicesTest, TheSameSoundBegunAtOnceIsHeardOnce) {
  Sound blow = tone();
  voices.play(blow, 1, false, 1, 0);
  EXPECT_NEAR(heard(), loud, 0.001f);
  voices.stop(voices.play(blow, 1, false, 1, 0));
  int louder = voices.play(blow, 1, false, 2, 0);
  listen(1);
  EXPECT_NEAR(heard(), loud * 2, 0.001f);
  voices.stop(louder);
  listen(1);
  EXPECT_NEAR(heard(), loud, 0.001f);
  voices.play(blow, 1, false, 1, 0);  // an eighth of a second after the first
  EXPECT_GT(heard(), loud * 1.2f);
}

TEST_F(VoicesTest, WhatIsTooLoudIsTurnedDownAsAWhole) {
  for (int i = 0; i < 10; ++i) voices.play(tone(), 1, false, 1, 0);
  listen(4);
  EXPECT_NEAR(heard(), 1, 0.001f);
  EXPECT_LT(steepest, steep * 1.1f);  // cut off, it would be as steep as before
}

TEST_F(VoicesTest, WhatEndsInMidWaveDiesAway) {
  voices.play(tone(soundRate - 30), 1, false, 1, 0);
  listen(50);
  EXPECT_LT(steepest, loud * steep * 1.1f);
  EXPECT_EQ(last, 0);
}

TEST_F(VoicesTest, WhatIsStoppedBeforeItIsHeardStaysSilent) {
  voices.stop(voices.play(tone(), 1, false, 1, 0));
  EXPECT_EQ(heard(), 0);
}

TEST(SpeakersTest, MayGoWhileTheyPlay) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  EXPECT_GT(speakers()->play(tone(), 1, true, 1, 0), 0);
  unsetenv("SDL_AUDIODRIVER");
}
