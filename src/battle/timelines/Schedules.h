#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/AvatarInfo.h"
#include "framework/IPoolable.h"
#include "framework/messages/NotifyId.h"

namespace Kiv::Battle3::Timeline {

/// What the timeline of an avatar does at one moment. This plain one only takes time; the others become
/// visible through the messages that they send. They come from the object pool, and go back to it when they
/// are done.
class Schedule : public IPoolable {
 public:
  float time = 0;  ///< seconds on that timeline
  int actorId = 0;
  TimelineEventGroupType group{};
  int skill = 0, attackIndex = 0;  ///< of a cast
  BattleStateId battleState{};     ///< of a reaction
  Opt<List<int>> targets;          ///< as a cast has answered the filter
  Ref<TimelineEvent> ConfigEvent;

  void ResetAndClear() override { *this = {}; }
  virtual void Setup(const Ref<TimelineEvent>& timelineEvent);
  /// Whom it wants as its targets.
  virtual EffectActor GetTargetFilter() const { return EffectActor::None; }
  /// `info` is the avatar whose timeline it is.
  virtual void OnExecute(const Ref<AvatarInfo>& /*info*/) {}
  /// Whether the timeline rests until the next frame after it.
  virtual bool Block() const { return false; }

 protected:
  /// The handlers run within this call.
  static void SendNotify(NotifyId msgId, Value args);
  /// Outside of a cast it concerns its own avatar, or nobody.
  List<int> whom(const AvatarInfo& info) const;
  /// 0 for nobody.
  int firstTarget(const AvatarInfo& info) const;
};

struct ScheduleFactory {
  /// None for an event of no kind.
  static Ref<Schedule> CreateSchdule(const Ref<TimelineEvent>& configEvent);
};

// The avatar's body

struct ScheduleActorAnimation : Schedule {
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleActorAnimationLayer : Schedule {
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleActorMove : Schedule {
  EffectActor GetTargetFilter() const override;
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleActorRotate : Schedule {
  EffectActor GetTargetFilter() const override;
  void OnExecute(const Ref<AvatarInfo>& info) override;
  bool Block() const override { return true; }
};

struct ScheduleActorActive : Schedule {
  EffectActor GetTargetFilter() const override;
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleActorTransform : Schedule {
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleActorDelete : Schedule {
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

// Effects, sounds and the camera

struct SchedulePlayVFX : Schedule {
  EffectActor GetTargetFilter() const override;
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleStopVFX : Schedule {
  EffectActor GetTargetFilter() const override;
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleFireBullet : Schedule {
  EffectActor GetTargetFilter() const override;
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct SchedulePlaySFX : Schedule {
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleShakeCamera : Schedule {
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

struct ScheduleCameraAnimation : Schedule {
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

// Word to whoever has filled the timeline

/// A blow lands.
struct ScheduleAttackOn : Schedule {
  Action<int, int, int> onApplyActorAttackIndex;  ///< caster, skill, attack
  void ResetAndClear() override { *this = {}; }
  void OnExecute(const Ref<AvatarInfo>&) override { onApplyActorAttackIndex(actorId, skill, attackIndex); }
};

/// All of a group has been done.
struct ScheduleGroupFinish : Schedule {
  Action<AvatarInfo&, TimelineEventGroupType> action;
  void ResetAndClear() override { *this = {}; }
  void OnExecute(const Ref<AvatarInfo>& info) override { action(*info, group); }
};

}  // namespace Kiv::Battle3::Timeline

namespace Kiv::Battle3 {
using Timeline::Schedule;
}
