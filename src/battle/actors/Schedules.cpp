/*
 * Turns the events of a timeline into schedules that send battle messages when they are executed.
 * CreateSchedule picks the class by the event's type and gives it the event and its time. On
 * execution the schedule settles whom it concerns and tells the NotifyCenter, and the handlers of
 * the message do the visible work. They read the arguments by position, so order and types here
 * must match what they expect.
 */
#include "battle/actors/Schedules.h"

#include "battle/playback/BattleMsgID.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"
#include "framework/mvc/MVCNotifier.h"

namespace Kiv::Battle3 {
namespace {

/// The handlers run within this call.
template <class... Params>
void tell(NotifyId id, Params&&... params) {
  NotifyCenter::Instance()->Send(id, MVCNotifier::argument({}, std::forward<Params>(params)...), true);
}

template <class Event>
class Of : public AvatarSchedule {
 protected:
  // The cast is unchecked. It holds because scheduleFor pairs each event type with its class, and
  // ConfigEvent must be set before any call that reads it.
  const Event& event() const { return static_cast<const Event&>(*ConfigEvent); }
  /// Without targets of its cast it concerns its own avatar, or nobody.
  List<int> whom(const AvatarInfo& info, EffectActor actor) const {
    return targets.orElse({actor == EffectActor::Self ? info.id : 0});
  }
  // An empty list counts as no targets. With targets 12 and 15 the result is 12; without any,
  // avatar 7 gets 7 if orSelf is set and otherwise 0, which the callers take as nobody.
  int firstTarget(const AvatarInfo& info, bool orSelf) const {
    if (targets && !targets->empty()) return (*targets)[0];
    return orSelf ? info.id : 0;
  }
};

/// What only goes to the avatar's body or to the camera.
class Direct : public Of<TimelineEvent> {
 public:
  explicit Direct(NotifyId id) : id_(id) {}
  // The camera controller reads the avatar at 0 and the event at 1.
  void OnExecute(const Ref<AvatarInfo>& info) override { tell(id_, info, ConfigEvent); }

 private:
  NotifyId id_;
};

class ActorMove : public Of<TimelineEventActorMove> {
 public:
  EffectActor GetTargetFilter() const override {
    // A jump back is aimed at the avatar himself. His own id then arrives as the target, by which
    // the camera controller knows the way home.
    return event().jumpBack ? EffectActor::Self : EffectActor::MainTarget;
  }
  void OnExecute(const Ref<AvatarInfo>& info) override {
    // With target 0 no message is sent.
    if (int target = firstTarget(*info, event().jumpBack))
      tell(BattleMsgID::AVATAR_MOVE, info, target, event().movement);
  }
};

class ActorRotate : public Of<TimelineEventActorRotate> {
 public:
  using To = TimelineEventActorRotate::RotateTo;
  EffectActor GetTargetFilter() const override {
    // Turning back to the original direction needs no one else, so the avatar is his own target.
    return event().to == To::Original ? EffectActor::Self : EffectActor::MainTarget;
  }
  void OnExecute(const Ref<AvatarInfo>& info) override {
    if (int target = firstTarget(*info, event().to == To::Original))
      tell(BattleMsgID::AVATAR_ROTATE, info, target, ConfigEvent);
  }
  bool Block() const override { return true; }
};

class ActorActive : public Of<TimelineEventActorActive> {
 public:
  EffectActor GetTargetFilter() const override { return event().actor; }
  void OnExecute(const Ref<AvatarInfo>& info) override {
    // Sends the flag itself and not the event, unlike the effects below.
    tell(BattleMsgID::AVATAR_ACTIVE, whom(*info, event().actor), event().isActive);
  }
};

class PlayVFX : public Of<TimelineEventPlayVFX> {
 public:
  EffectActor GetTargetFilter() const override { return event().actor; }
  void OnExecute(const Ref<AvatarInfo>& info) override {
    // The effect controller reads the ids at 0 and the event at 1.
    tell(BattleMsgID::PLAY_VFX, whom(*info, event().actor), ConfigEvent);
  }
};

class StopVFX : public Of<TimelineEventStopVFX> {
 public:
  EffectActor GetTargetFilter() const override { return event().actor; }
  void OnExecute(const Ref<AvatarInfo>& info) override {
    tell(BattleMsgID::STOP_VFX, whom(*info, event().actor), ConfigEvent);
  }
};

class FireBullet : public Of<TimelineEventFireBullet> {
 public:
  EffectActor GetTargetFilter() const override { return event().toWho; }
  void OnExecute(const Ref<AvatarInfo>& info) override {
    // Here the shooter comes first, so the ids are at 1 and the event at 2.
    tell(BattleMsgID::FIRE_BULLET, info, whom(*info, event().toWho), ConfigEvent);
  }
};

class PlaySFX : public Of<TimelineEventPlaySFX> {
 public:
  void OnExecute(const Ref<AvatarInfo>&) override {
    auto sound = make<SoundNotifyArg>(event().sfxName, SoundType::Battle, event().loop);
    // Set before sending, because the handlers run within tell.
    sound->Cache = event().cache;
    tell(GameNotifyIds::SCENE_PLAYSFX, sound);
  }
};

// Reports a blow through a callback instead of a message, and reads no event. CreateSchedule fills
// in only the event and the time, so the callback, actorId, skill and attackIndex must be set by
// whoever uses the schedule.
class AttackOn : public AvatarSchedule {
 public:
  void OnExecute(const Ref<AvatarInfo>&) override { onApplyActorAttackIndex(actorId, skill, attackIndex); }
};

// Events that differ only in the message they send share Direct. A stub gets the plain base
// schedule, and a value outside the enumeration falls through to the throw.
Ref<AvatarSchedule> scheduleFor(TimelineEventType type) {
  switch (type) {
    case TimelineEventType::ActorAnimation:
      return make<Direct>(BattleMsgID::AVATAR_ANIMATION);
    case TimelineEventType::ActorAnimationLayer:
      return make<Direct>(BattleMsgID::AVATAR_ANIMATION_LAYER);
    case TimelineEventType::ActorTransform:
      return make<Direct>(BattleMsgID::AVATAR_TRANSFORME);
    case TimelineEventType::ShakeCamera:
      return make<Direct>(BattleMsgID::SHACK_CAMERA);
    case TimelineEventType::CameraAnimation:
      return make<Direct>(BattleMsgID::PLAY_CAMERA_ANIMATION);
    case TimelineEventType::ActorMove:
      return make<ActorMove>();
    case TimelineEventType::ActorRotate:
      return make<ActorRotate>();
    case TimelineEventType::ActorActive:
      return make<ActorActive>();
    case TimelineEventType::PlayVFX:
      return make<PlayVFX>();
    case TimelineEventType::StopVFX:
      return make<StopVFX>();
    case TimelineEventType::FireBullet:
      return make<FireBullet>();
    case TimelineEventType::PlaySFX:
      return make<PlaySFX>();
    case TimelineEventType::AttackOn:
      return make<AttackOn>();
    case TimelineEventType::Stub:
      return make<AvatarSchedule>();
  }
  throw Failure("a timeline has an event of no kind");
}

}  // namespace

Ref<AvatarSchedule> CreateSchedule(const Ref<TimelineEvent>& configEvent) {
  auto schedule = scheduleFor(configEvent->evtType);
  schedule->ConfigEvent = configEvent;
  schedule->time = configEvent->evtTime;
  return schedule;
}

void ScheduleActorDelete::OnExecute(const Ref<AvatarInfo>& info) {
  // Carries the bare id, which the effect controller reads as an int to end the loops of that
  // avatar. No timeline event is needed for it.
  tell(BattleMsgID::AVATAR_REMOVE, info->id);
}

}  // namespace Kiv::Battle3
