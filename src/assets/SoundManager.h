#pragma once
#include <deque>

#include "engine/media.h"
#include "framework/Prelude.h"

namespace Kiv::SoundManagement {

enum class SoundPlayState : int { None = 0, Playing = 1, Paused = 2, Stopped = 3 };

/// A source of sound and what it is doing.
class SoundPlayCtrl : public Object {
 public:
  explicit SoundPlayCtrl(Ref<SoundSource> source) : source(std::move(source)) {}

  Ref<SoundSource> source;
  SoundPlayState state = SoundPlayState::None;

  bool expired() const { return state == SoundPlayState::Stopped; }
  void Play(const Ref<SoundClip>& clip, bool loop);
  void Pause();
  void UnPause();
  void Stop();
  /// Notices that the clip has ended.
  void Tick();
};

class SoundManager;

/// Plays the sounds of one group of the mixer. It registers itself with the manager when it starts.
class SoundPlayerBase : public Component {
 public:
  std::string groupName;
  /// None when the mixer has no group of that name.
  Opt<std::string> mixerGroup() const;

  virtual void Play(const Ref<SoundClip>& clip, bool loop) = 0;
  virtual void Pause() = 0;
  // NOLINTNEXTLINE(bugprone-virtual-near-miss): onPause is something else
  virtual void UnPause() = 0;
  virtual void Stop() = 0;

 protected:
  virtual void OnInit() {}
  virtual void OnRemove() {}
  void onStart() override;
  void onDestroy() override;
  /// A source on this node that plays through the group.
  Ref<SoundSource> newSource();

 private:
  Weak<SoundManager> manager_;
};

/// One piece of music at a time, each faded in.
class BgmPlayer : public SoundPlayerBase {
 public:
  static constexpr float FadeTime = 0.3f;

  /// The piece that is on goes on as it is.
  void Play(const Ref<SoundClip>& clip, bool loop) override;
  void Pause() override { playCtrl_->Pause(); }
  void UnPause() override { playCtrl_->UnPause(); }
  void Stop() override { playCtrl_->Stop(); }

 protected:
  void OnInit() override { playCtrl_ = make<SoundPlayCtrl>(newSource()); }

 private:
  Ref<SoundPlayCtrl> playCtrl_;
};

/// Any number of sounds at once. Idle sources are kept for the next ones.
class SfxPlayer : public SoundPlayerBase {
 public:
  int cacheSize = 5;

  void Play(const Ref<SoundClip>& clip, bool loop) override;
  void Pause() override;
  void UnPause() override;
  void Stop() override;

 protected:
  void onFrame() override;

 private:
  Ref<SoundPlayCtrl> borrow();
  void giveBack(const Ref<SoundPlayCtrl>& ctrl);

  std::deque<Ref<SoundPlayCtrl>> inactiveCtrls_;
  List<Ref<SoundPlayCtrl>> activeCtrls_;
};

/// The sounds of battles, which follow the speed of the battle.
class BattleSfxPlayer : public SfxPlayer {};

/// Holds the mixer and a player for each of its groups. Sounds are asked for by SCENE_PLAYSFX, not here.
class SoundManager : public Component {
 public:
  /// Lives from its first use to the end of the program.
  static Ref<SoundManager> Instance();

  Ref<Mixer> mixer;
  /// None when the mixer has no such group.
  Opt<std::string> GetMixerGroup(const std::string& path) const;
  void SetFloat(const std::string& parameter, float value);

  /// Two players of one group throw.
  void AddPlayer(const Ref<SoundPlayerBase>& player);
  void RemovePlayer(const SoundPlayerBase& player);

  void Play(const std::string& groupName, const Ref<SoundClip>& clip, bool loop = false);
  void StopAll();

  // For scripts
  /// 0 when the mixer has no such number.
  float GetFloat(const std::string& parameter) const { return mixer ? mixer->number(parameter) : 0; }
  /// Throws for a group without a player.
  Ref<SoundPlayerBase> FindSoundPlayer(const std::string& groupName) const { return playerMap_[groupName]; }

 protected:
  void onCreate() override;

 private:
  Map<std::string, Ref<SoundPlayerBase>> playerMap_;
  static Weak<SoundManager>& instance();
};

/// Decibels and the share of full volume that sliders show.
struct SoundUtils {
  static constexpr int VolumeLower = -80, VolumeUpper = 0;
  static float DB(float normalised) { return lerp(float(VolumeLower), float(VolumeUpper), normalised); }

  // For scripts
  static float Normalize(int decibels) {
    return clamp01(float(decibels - VolumeLower) / (VolumeUpper - VolumeLower));
  }
};

/// Makes an image sound when it is tapped.
class ImageClickSfx : public Component {
 public:
  std::string sfx = "click";
  void PlaySFX();

 protected:
  void onStart() override;
};

}  // namespace Kiv::SoundManagement
