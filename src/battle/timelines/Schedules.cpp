/*
 * Turns configured timeline events into pooled schedules, and turns each schedule, when its moment
 * comes, into a message. The factory picks the class by event type and Setup copies in the event
 * and its time; whoever fills the timeline supplies the rest, such as the targets. GetTargetFilter
 * tells which targets a schedule wants, and OnExecute uses the answer or falls back to the avatar
 * itself. Most of the work ends in SendNotify, so the visible effect lies with the message
 * handlers.
 */
#include "battle/timelines/Schedules.h"

#include "battle/playback/BattleMsgID.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/SoundNotifyArg.h"
#include "framework/ObjectPool.h"

namespace Kiv::Battle3::Timeline {

using namespace BattleMsgID;

namespace {

// Each case asks the pool for the exact class, since the overrides decide what happens later. A
// type that matches no case gives null. Deletion and group finish have no event type here, so they
// cannot come from this factory.
Ref<Schedule> scheduleFor(TimelineEventType type) {
  using enum TimelineEventType;
  ObjectPool& pool = *ObjectPool::Instance();
  // clang-format off
  switch (type) {
    case ActorAnimation:      return pool.GetObjectInstance<ScheduleActorAnimation>();
    case ActorMove:           return pool.GetObjectInstance<ScheduleActorMove>();
    case ActorRotate:         return pool.GetObjectInstance<ScheduleActorRotate>();
    case ActorActive:         return pool.GetObjectInstance<ScheduleActorActive>();
    case ActorTransform:      return pool.GetObjectInstance<ScheduleActorTransform>();
    case ActorAnimationLayer: return pool.GetObjectInstance<ScheduleActorAnimationLayer>();
    case PlayVFX:             return pool.GetObjectInstance<SchedulePlayVFX>();
    case PlaySFX:             return pool.GetObjectInstance<SchedulePlaySFX>();
    case FireBullet:          return pool.GetObjectInstance<ScheduleFireBullet>();
    case StopVFX:             return pool.GetObjectInstance<ScheduleStopVFX>();
    case ShakeCamera:         return pool.GetObjectInstance<ScheduleShakeCamera>();
    case CameraAnimation:     return pool.GetObjectInstance<ScheduleCameraAnimation>();
    case AttackOn:            return pool.GetObjectInstance<ScheduleAttackOn>();
    case Stub:                return pool.GetObjectInstance<Schedule>();
  }
  // clang-format on
  return {};
}

}  // namespace

// Setup must come before GetTargetFilter or OnExecute, because many overrides read ConfigEvent.
// Fields such as actorId, skill and group, and the callback of an attack, are not set here.
Ref<Schedule> ScheduleFactory::CreateSchdule(const Ref<TimelineEvent>& configEvent) {
  auto schedule = scheduleFor(configEvent->evtType);
  if (schedule) schedule->Setup(configEvent);
  return schedule;
}

void Schedule::Setup(const Ref<TimelineEvent>& timelineEvent) {
  ConfigEvent = timelineEvent;
  time = timelineEvent->evtTime;
}

void Schedule::SendNotify(NotifyId msgId, Value args) {
  auto arg = NotifyArg::Instance();
  arg->Params = std::move(args);
  NotifyCenter::Instance()->Send(msgId, arg, true);
  // The argument goes back as soon as Send returns, so a handler must not keep it; it should take
  // what it needs from Params during the call.
  arg->Recycle();
}

List<int> Schedule::whom(const AvatarInfo& info) const {
  // An answered but empty target list stays empty. Only when targets was never set does the filter
  // decide: an avatar with id 7 gives {7} for Self and {0} for any other filter.
  return targets.orElse({GetTargetFilter() == EffectActor::Self ? info.id : 0});
}

int Schedule::firstTarget(const AvatarInfo& info) const {
  // Unlike whom, an empty list counts as no answer here and falls back to the filter, so a Self
  // schedule still yields its own avatar.
  if (targets && !targets->empty()) return targets->first();
  return GetTargetFilter() == EffectActor::Self ? info.id : 0;
}

// The avatar's body

void ScheduleActorAnimation::OnExecute(const Ref<AvatarInfo>& info) {
  SendNotify(AVATAR_ANIMATION, Value::of(info, ConfigEvent));
}

void ScheduleActorAnimationLayer::OnExecute(const Ref<AvatarInfo>& info) {
  SendNotify(AVATAR_ANIMATION_LAYER, Value::of(info, ConfigEvent));
}

EffectActor ScheduleActorMove::GetTargetFilter() const {
  // Jumping back concerns the avatar itself and so works outside of a cast too; jumping forward
  // needs a main target.
  return ConfigEvent.as<TimelineEventActorMove>()->jumpBack ? EffectActor::Self : EffectActor::MainTarget;
}

void ScheduleActorMove::OnExecute(const Ref<AvatarInfo>& info) {
  // Without a target nothing is sent and the avatar stays where it is. The message carries just
  // the movement, not the whole event.
  if (int target = firstTarget(*info))
    SendNotify(AVATAR_MOVE, Value::of(info, target, ConfigEvent.as<TimelineEventActorMove>()->movement));
}

/// The main target also tells which camp is meant.
EffectActor ScheduleActorRotate::GetTargetFilter() const {
  bool turnsBack =
      ConfigEvent.as<TimelineEventActorRotate>()->to == TimelineEventActorRotate::RotateTo::Original;
  return turnsBack ? EffectActor::Self : EffectActor::MainTarget;
}

void ScheduleActorRotate::OnExecute(const Ref<AvatarInfo>& info) {
  // Sends the whole event, unlike the move, so the handler can read which way to turn. Target 0
  // sends nothing.
  if (int target = firstTarget(*info)) SendNotify(AVATAR_ROTATE, Value::of(info, target, ConfigEvent));
}

EffectActor ScheduleActorActive::GetTargetFilter() const {
  return ConfigEvent.as<TimelineEventActorActive>()->actor;
}

void ScheduleActorActive::OnExecute(const Ref<AvatarInfo>& info) {
  // Without targets and with a filter other than Self, whom would give {0}; the check keeps that
  // list from being sent.
  if (targets || GetTargetFilter() == EffectActor::Self)
    SendNotify(AVATAR_ACTIVE, Value::of(whom(*info), ConfigEvent.as<TimelineEventActorActive>()->isActive));
}

void ScheduleActorTransform::OnExecute(const Ref<AvatarInfo>& info) {
  SendNotify(AVATAR_TRANSFORME, Value::of(info, ConfigEvent));
}

// The payload is the bare id, not the avatar's info as in the body messages above.
void ScheduleActorDelete::OnExecute(const Ref<AvatarInfo>& info) { SendNotify(AVATAR_REMOVE, info->id); }

// Effects, sounds and the camera

EffectActor SchedulePlayVFX::GetTargetFilter() const { return ConfigEvent.as<TimelineEventPlayVFX>()->actor; }

void SchedulePlayVFX::OnExecute(const Ref<AvatarInfo>& info) {
  // There is no check for missing targets here, so handlers can receive {0} and must take 0 as
  // nobody. The same holds for stopping effects and for bullets.
  SendNotify(PLAY_VFX, Value::of(whom(*info), ConfigEvent));
}

EffectActor ScheduleStopVFX::GetTargetFilter() const { return ConfigEvent.as<TimelineEventStopVFX>()->actor; }

void ScheduleStopVFX::OnExecute(const Ref<AvatarInfo>& info) {
  SendNotify(STOP_VFX, Value::of(whom(*info), ConfigEvent));
}

EffectActor ScheduleFireBullet::GetTargetFilter() const {
  return ConfigEvent.as<TimelineEventFireBullet>()->toWho;
}

void ScheduleFireBullet::OnExecute(const Ref<AvatarInfo>& info) {
  // The avatar comes first as the shooter, then those it shoots at, so both ends of the flight are
  // known.
  SendNotify(FIRE_BULLET, Value::of(info, whom(*info), ConfigEvent));
}

void SchedulePlaySFX::OnExecute(const Ref<AvatarInfo>& /*info*/) {
  auto event = ConfigEvent.as<TimelineEventPlaySFX>();
  // Sounds use their own argument type and a general game message, so they bypass SendNotify; this
  // argument is newly made and is not recycled here.
  auto sound = make<SoundNotifyArg>(event->sfxName, SoundType::Battle, event->loop);
  sound->Cache = event->cache;
  NotifyCenter::Instance()->Send(GameNotifyIds::SCENE_PLAYSFX, sound, true);
}

void ScheduleShakeCamera::OnExecute(const Ref<AvatarInfo>& info) {
  SendNotify(SHACK_CAMERA, Value::of(info, ConfigEvent));
}

void ScheduleCameraAnimation::OnExecute(const Ref<AvatarInfo>& info) {
  SendNotify(PLAY_CAMERA_ANIMATION, Value::of(info, ConfigEvent));
}

}  // namespace Kiv::Battle3::Timeline
