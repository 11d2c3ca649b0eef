#pragma once
#include "engine/assets/asset.h"
#include "engine/media/decoder.h"
#include "engine/scene/component.h"
#include "engine/scene/sound_target.h"

namespace engine {

/// A loaded sound.
class SoundClip : public Asset {
 public:
  explicit SoundClip(Sound sound) : sound_(std::move(sound)) {}
  float length() const { return float(sound_.seconds); }
  const Sound& sound() const { return sound_; }

 private:
  Sound sound_;
};

struct SoundGroup {
  std::string name;
  std::string volume;  // the number that sets its loudness in dB
  std::string pitch;   // the number that sets its pitch; none is 1
};

/// Groups of sounds, and the numbers that set how they sound.
class Mixer : public Asset {
 public:
  List<SoundGroup> groups;
  Map<std::string, float> numbers;

  /// An unknown number reads 0 and cannot be set.
  float number(std::string_view name) const { return numbers.orElse(name, 0); }
  bool setNumber(std::string_view name, float value);
  bool hasGroup(std::string_view name) const;

  /// From 0 to 1 and above; -80 dB is silent.
  float loudness(std::string_view group) const;
  float pitch(std::string_view group) const;
};

/// Plays a clip.
class SoundSource : public Component, public SoundTarget {
 public:
  Ref<SoundClip> clip;
  Ref<Mixer> mixer;  // none: as loud as it is
  std::string group;
  bool loop = false;
  bool playOnStart = false;
  float volume = 1;

  void play(float from = 0);
  void pause();
  void resume();
  void stop();
  bool playing() const { return state_ == State::Playing; }
  /// Seconds from the clip's start; its length once it was played to the end.
  float position() const { return position_; }

  void playTimelineSound(const Ref<Asset>& sound, float from) override;
  void stopTimelineSound() override { stop(); }

 protected:
  void onStart() override;
  void onLateFrame() override;
  void onDisable() override { stop(); }
  void onPause() override;
  void onResume() override;

 private:
  enum class State { Silent, Playing, Paused };
  float loudness() const;

  State state_ = State::Silent;
  bool heldByPause_ = false;
  float position_ = 0;
  double seen_ = 0;  // when the position was counted last, by the steady clock
  float pitch_ = 1;
  int voice_ = 0;
};

/// What makes sounds heard.
class SoundOutput {
 public:
  virtual ~SoundOutput() = default;
  /// Answers a number for the calls below, or 0 when nothing more can be played at once.
  virtual int play(const Sound& sound, float pitch, bool loop, float loudness, float from) { return 0; }
  virtual void setLoudness(int voice, float loudness) {}
  virtual void setPaused(int voice, bool paused) {}
  virtual void stop(int voice) {}
};

/// The silent one until another is put in place; none restores it.
SoundOutput& soundOutput();
void setSoundOutput(std::unique_ptr<SoundOutput> output);
/// The device's speakers, or the silent one where there are none.
std::unique_ptr<SoundOutput> speakers();

}  // namespace engine
