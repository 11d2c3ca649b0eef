#pragma once
#include <mutex>
#include "engine/media/sound.h"

namespace engine {

/// Mixes all that sounds at once. Whoever has speakers fetches the mix, piece by piece and on any thread.
class Voices : public SoundOutput {
 public:
  int play(const Sound& sound, float pitch, bool loop, float loudness, float from) override;
  void setLoudness(int number, float loudness) override;
  void setPaused(int number, bool paused) override;
  void stop(int number) override;

  /// The next steps of two channels, from -1 to 1.
  void mix(float* into, size_t steps);

 private:
  struct Demand {
    int number;
    float loudness;
    bool paused = false;
  };
  /// A sound that plays, as loud as the loudest of those who asked for it at once.
  struct Voice {
    Sound sound;
    std::unique_ptr<SoundReader> reader;
    bool loop;
    double place;          // seconds, as they are heard
    float loudness;        // at the end of the last piece
    int16_t last[2] = {};  // as it was read
    bool begun = false;
    std::vector<Demand> demands;

    bool rests() const;
    bool silent() const { return rests() && (!begun || loudness == 0); }
    float wanted() const;
  };

  Demand* find(int number);
  void add(Voice& voice, float* into, size_t steps);
  void turnDown(float* values, size_t steps);

  std::mutex mutex_;
  std::vector<Voice> voices_;
  std::vector<int16_t> piece_;
  float level_ = 1;
  int lastNumber_ = 0;
};

}  // namespace engine
