// Sounds and quiet music, worked out from a few waves.
#include <array>
#include <cmath>
#include <cstring>

#include "world.h"

namespace art {
namespace {

constexpr int rate = 22050;
constexpr float turn = 6.2831853f;

class Sound {
 public:
  explicit Sound(float seconds) : samples_(size_t(seconds * rate)) {}

  float length() const { return float(samples_.size()) / rate; }

  /// A soft tone that rings out; `bend` slides it by that many octaves.
  void tone(float at, float pitch, float seconds, float loud, float bend = 0, float bright = 0.25f) {
    float phase = 0;
    each(at, seconds, [&](float time) {
      phase += pitch * std::exp2(bend * time / seconds) / rate;
      float wave =
          std::sin(phase * turn) + bright * std::sin(phase * 2 * turn) +
          bright * 0.4f * std::sin(phase * 3 * turn);
      return wave * loud * std::min(1.f, time * 120) * std::exp(-5 * time / seconds);
    });
  }

  /// Rushing air; `dull` from 0 to 1 takes its edge.
  void noise(float at, float seconds, float loud, float dull) {
    uint32_t seed = 12345;
    float held = 0;
    each(at, seconds, [&](float time) {
      seed = seed * 1664525 + 1013904223;
      held += (float(seed >> 8) / 8388608.f - 1 - held) * (1 - dull);
      return held * loud * std::min(1.f, time * 200) * std::exp(-5 * time / seconds);
    });
  }

  std::string wav() const {
    std::vector<int16_t> pcm;
    for (float sample : samples_) pcm.push_back(int16_t(std::tanh(sample) * 30000));
    uint32_t bytes = uint32_t(pcm.size() * 2);
    std::string file =
        "RIFF" + little(36 + bytes, 4) + "WAVEfmt " + little(16, 4) + little(1, 2) + little(1, 2) +
        little(rate, 4) + little(rate * 2, 4) + little(2, 2) + little(16, 2) + "data" + little(bytes, 4);
    return file.append(reinterpret_cast<const char*>(pcm.data()), bytes);
  }

 private:
  // What rings over the end comes in again at the beginning, so music repeats without a seam.
  template <class Wave>
  void each(float at, float seconds, Wave&& wave) {
    size_t first = size_t(at * rate), count = size_t(seconds * rate);
    for (size_t i = 0; i < count; ++i) samples_[(first + i) % samples_.size()] += wave(float(i) / rate);
  }
  static std::string little(uint32_t value, size_t size) {
    return {reinterpret_cast<const char*>(&value), size};
  }

  std::vector<float> samples_;
};

float note(int half) { return 220 * std::exp2(float(half) / 12); }

/// Four chords, a plucked pattern over them and a melody of a few steps, which comes back turned around.
struct Song {
  float beat;  // seconds
  std::array<int, 4> roots;
  std::array<bool, 4> minor;
  std::array<int, 16> melody;  // steps of the scale above the root, -1 is a rest
  float drums;
};

std::string music(const Song& song) {
  constexpr int bars = 16;
  Sound sound(song.beat * 4 * bars);
  const int scale[] = {0, 2, 4, 7, 9, 12, 14, 16};
  for (int bar = 0; bar < bars; ++bar) {
    float at = float(bar) * song.beat * 4;
    int root = song.roots[size_t(bar % 4)], third = song.minor[size_t(bar % 4)] ? 3 : 4;
    const int chord[] = {0, third, 7, 12};
    sound.tone(at, note(root - 12), song.beat * 4, 0.22f, 0, 0.1f);
    for (int step = 0; step < 8; ++step)
      sound.tone(
          at + song.beat * 0.5f * float(step), note(root + chord[step * 3 % 4]), song.beat * 1.6f, 0.085f);
    for (int beat = 0; beat < 4; ++beat) {
      int place = bar % 4 * 4 + beat;
      int step = song.melody[size_t(bar < bars / 2 ? place : 15 - place)];
      if (step >= 0)
        sound.tone(at + song.beat * float(beat), note(12 + scale[step]), song.beat * 1.8f, 0.15f, 0, 0.12f);
      if (song.drums > 0) {
        sound.tone(at + song.beat * float(beat), 95, 0.2f, song.drums, -1.2f, 0);
        sound.noise(at + song.beat * (float(beat) + 0.5f), 0.09f, song.drums * 0.45f, 0.2f);
      }
    }
  }
  return sound.wav();
}

template <class Make>
void effect(Content& content, const std::string& name, float seconds, Make make) {
  content.add("Audio/" + name, "sound", ".wav", [=] {
    Sound sound(seconds);
    make(sound);
    return sound.wav();
  });
}

/// The shows of the altar rise for two seconds and burst; a card rings the longer, the better it is.
void addWishes(Content& content) {
  static constexpr int scale[] = {0, 2, 4, 7, 9};
  for (auto [name, key] : {std::pair{"Kiv_SE124", 0}, {"Kiv_SE125", 5}, {"Kiv_SE126", -3}})
    effect(content, name, 4, [key = key](Sound& s) {
      s.tone(0, note(key - 12), 2.2f, 0.25f, 0.3f);
      for (int i = 0; i < 15; ++i)
        s.tone(2 * std::sqrt(float(i) / 15), note(key + i / 5 * 12 + scale[i % 5]), 0.5f, 0.13f);
      s.noise(2, 0.7f, 0.5f, 0.6f);
      for (int half : {-12, 0, 7, 16, 24}) s.tone(2, note(key + half), 1.9f, 0.15f);
    });
  for (int grade = 0; grade < 4; ++grade)
    effect(content, "Kiv_SE" + std::to_string(127 + grade), 1.8f, [grade](Sound& s) {
      s.noise(0, 0.1f, 0.35f, 0.5f);
      for (int i = 0; i <= 3 * grade; ++i)
        s.tone(0.1f + 0.07f * float(i), note(12 + i / 5 * 12 + scale[i % 5]), 0.25f + 0.25f * float(grade),
               0.16f);
    });
}

}  // namespace

void addSounds(Content& content) {
  addWishes(content);
  effect(content, "click", 0.12f, [](Sound& s) { s.tone(0, 720, 0.1f, 0.35f, 0.5f); });
  effect(content, "open", 0.35f, [](Sound& s) {
    s.tone(0, 440, 0.2f, 0.25f, 0.4f), s.tone(0.08f, 660, 0.25f, 0.22f);
  });
  effect(content, "level", 1.2f, [](Sound& s) {
    for (int i = 0; i < 4; ++i)
      s.tone(0.07f * float(i), note(std::array{7, 12, 16, 19}[size_t(i)]), 0.9f, 0.14f);
  });
  effect(content, "coin", 0.5f, [](Sound& s) {
    s.tone(0, 1320, 0.16f, 0.22f), s.tone(0.08f, 1760, 0.4f, 0.25f);
  });
  effect(content, "reward", 1.1f, [](Sound& s) {
    for (int i = 0; i < 5; ++i)
      s.tone(0.09f * float(i), note(std::array{12, 16, 19, 24, 28}[size_t(i)]), 0.7f, 0.2f);
  });
  effect(content, "swing", 0.25f, [](Sound& s) { s.noise(0, 0.22f, 0.6f, 0.75f); });
  effect(content, "hit", 0.3f, [](Sound& s) {
    s.noise(0, 0.12f, 0.8f, 0.6f), s.tone(0, 150, 0.25f, 0.7f, -1);
  });
  effect(content, "shot", 0.35f, [](Sound& s) {
    s.tone(0, 900, 0.2f, 0.3f, -1.6f), s.noise(0, 0.15f, 0.3f, 0.5f);
  });
  effect(content, "fire", 0.9f, [](Sound& s) {
    s.noise(0, 0.85f, 1, 0.85f), s.tone(0, 110, 0.6f, 0.4f, -0.6f);
  });
  effect(content, "ice", 0.8f, [](Sound& s) {
    for (int i = 0; i < 6; ++i) s.tone(0.05f * float(i), 1500 + 310.f * float(i * 5 % 6), 0.45f, 0.11f);
  });
  effect(content, "heal", 1, [](Sound& s) {
    for (int i = 0; i < 4; ++i) s.tone(0.12f * float(i), note(12 + i * 4), 0.7f, 0.18f, 0.05f);
  });
  effect(content, "fall", 0.6f, [](Sound& s) {
    s.tone(0, 320, 0.5f, 0.35f, -1.4f), s.noise(0.32f, 0.2f, 0.5f, 0.8f);
  });
  effect(content, "growl", 1.5f, [](Sound& s) {
    for (float pitch : {86.f, 93.f, 131.f}) s.tone(0, pitch, 1.4f, 0.2f, -0.5f, 0.8f);
    s.noise(0, 1.3f, 0.7f, 0.9f);
  });
  effect(content, "build", 0.7f, [](Sound& s) {
    for (int i = 0; i < 3; ++i)
      s.noise(0.2f * float(i), 0.09f, 0.8f, 0.5f), s.tone(0.2f * float(i), 340, 0.12f, 0.4f, -0.5f);
  });

  const Song home{
      0.44f,
      {0, -3, 5, -5},
      {false, true, false, false},
      {2, 3, 4, -1, 3, 2, 1, -1, 2, 4, 5, 4, 3, -1, 1, -1},
      0};
  const Song battle{
      0.3f,
      {0, 0, -4, -2},
      {true, true, false, false},
      {0, -1, 3, 4, 3, -1, 1, 0, 2, -1, 4, 5, 4, 3, 1, -1},
      0.5f};
  const Song quiet{
      0.55f,
      {-3, 5, 0, -5},
      {true, false, false, false},
      {4, -1, 3, -1, 2, -1, 3, -1, 4, -1, 5, -1, 3, -1, -1, -1},
      0};
  const Song happy{
      0.34f,
      {0, 5, -5, 0},
      {false, false, false, false},
      {4, 5, 6, 7, 5, 6, 5, 4, 3, 4, 5, 6, 7, -1, 7, -1},
      0.25f};
  content.add("Audio/home", "sound", ".wav", [=] { return music(home); });
  content.add("Audio/battle", "sound", ".wav", [=] { return music(battle); });
  content.add("Audio/quiet", "sound", ".wav", [=] { return music(quiet); });
  content.add("Audio/happy", "sound", ".wav", [=] { return music(happy); });

  const std::pair<const char*, const char*> names[] = {
      {"BGM01", "quiet"}, {"BGM02", "home"},        {"BGM03", "battle"}, {"BGM04", "battle"},
      {"BGM05", "happy"}, {"BGM06", "quiet"},       {"BGM07", "happy"},  {"BGM09", "quiet"},
      {"BGM10", "happy"}, {"battle_boss", "battle"}};
  for (auto [name, song] : names) content.alias(std::string("Audio/") + name, std::string("Audio/") + song);
  for (const char* name : {"Kiv_SE004", "Kiv_SE006", "Kiv_SE010", "Wex_SE132"})
    content.alias(std::string("Audio/") + name, "Audio/reward");
  content.alias("Audio/Wex_SE134", "Audio/build");  // gear is taken apart, and brings its rewards later

  content.add("Audio/AudioMixer", "mixer", ".json", R"({
  "groups": [{"name": "Music", "volume": "MusicVolume"}, {"name": "SoundEffect", "volume": "SoundEffectVolume"},
             {"name": "Battle", "volume": "BattleVolume", "pitch": "BattlePitch"}],
  "numbers": {"MusicVolume": 0, "SoundEffectVolume": 0, "BattleVolume": 0, "BattlePitch": 1}})");
}

}  // namespace art
