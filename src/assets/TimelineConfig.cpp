#include "assets/TimelineConfig.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(Kiv::Battle3::TimelineEventType,
            (ActorAnimation, ActorMove, ActorRotate, ActorActive, ActorTransform, ActorAnimationLayer,
             PlayVFX, PlaySFX, FireBullet, StopVFX, ShakeCamera, CameraAnimation, AttackOn, Stub))
ENGINE_ENUM(Kiv::Battle3::TimelineEventGroupType,
            (None, SkillStarting, SkillEnding, SkillAttack, ShowUp, Miss, Hurt, FrozenHurt, Die, Revival,
             Interactive, CreateShowup, BuffAdd, BuffExecute, BuffRemove, Idle))
ENGINE_ENUM(Kiv::Battle3::EffectActor, (None, Self, MainTarget, SplashTarget, HurtTarget))
ENGINE_ENUM(Kiv::Battle3::TimelineEventActorRotate::RotateTo, (Original, Target, TargetCampCenter))
ENGINE_CLASS(Kiv::Battle3::TimelineMovement, (engine::Object),
             (curveZ, curveX, curveY, deltaEnd, rotation, keepTangent))
ENGINE_CLASS(Kiv::Battle3::TimelineEvent, (engine::Object), (evtTime))
ENGINE_CLASS(Kiv::Battle3::TimelineEventActorAnimation, (Kiv::Battle3::TimelineEvent), (animName, fadeTime))
ENGINE_CLASS(Kiv::Battle3::TimelineEventActorMove, (Kiv::Battle3::TimelineEvent), (jumpBack, movement))
ENGINE_CLASS(Kiv::Battle3::TimelineEventActorRotate, (Kiv::Battle3::TimelineEvent),
             (speed, time, isToe2Toe, to))
ENGINE_CLASS(Kiv::Battle3::TimelineEventActorActive, (Kiv::Battle3::TimelineEvent), (isActive, actor))
ENGINE_CLASS(Kiv::Battle3::TimelineEventActorTransform, (Kiv::Battle3::TimelineEvent), (restore, monsterId))
ENGINE_CLASS(Kiv::Battle3::TimelineEventActorAnimationLayer, (Kiv::Battle3::TimelineEvent), (animLayerName))
ENGINE_CLASS(Kiv::Battle3::TimelineEventPlayVFX, (Kiv::Battle3::TimelineEvent), (vfxName, actor))
ENGINE_CLASS(Kiv::Battle3::TimelineEventPlaySFX, (Kiv::Battle3::TimelineEvent), (sfxName, cache, loop))
ENGINE_CLASS(Kiv::Battle3::TimelineEventFireBullet, (Kiv::Battle3::TimelineEvent),
             (vfxName, toWho, toWhere, movement))
ENGINE_CLASS(Kiv::Battle3::TimelineEventStopVFX, (Kiv::Battle3::TimelineEvent), (vfxName, actor))
ENGINE_CLASS(Kiv::Battle3::TimelineEventShakeCamera, (Kiv::Battle3::TimelineEvent),
             (strengthWithDirection, duration, vibrato, randomness, snapping, fadeOut))
ENGINE_CLASS(Kiv::Battle3::TimelineEventCameraAnimation, (Kiv::Battle3::TimelineEvent),
             (cameraName, animName))
ENGINE_CLASS(Kiv::Battle3::TimelineEventAttackOn, (Kiv::Battle3::TimelineEvent), ())
ENGINE_CLASS(Kiv::Battle3::TimelineEventStub, (Kiv::Battle3::TimelineEvent), ())
ENGINE_CLASS(Kiv::Battle3::TimelineEventGroup, (engine::Object), (groupType, events))
ENGINE_CLASS(Kiv::Battle3::TimelineConfig, (engine::Object), (timeline))

namespace Kiv::Battle3 {

TimelineMovement::TimelineMovement() { curveX.keys = curveY.keys = {{0, 0, 0, 0}, {1, 0, 0, 0}}; }

Ref<TimelineEvent> TimelineEventFactory::CreateTimelineEvent(TimelineEventType type) {
  using enum TimelineEventType;
  // clang-format off
  switch (type) {
    case ActorAnimation:      return make<TimelineEventActorAnimation>();
    case ActorMove:           return make<TimelineEventActorMove>();
    case ActorRotate:         return make<TimelineEventActorRotate>();
    case ActorActive:         return make<TimelineEventActorActive>();
    case ActorTransform:      return make<TimelineEventActorTransform>();
    case ActorAnimationLayer: return make<TimelineEventActorAnimationLayer>();
    case PlayVFX:             return make<TimelineEventPlayVFX>();
    case PlaySFX:             return make<TimelineEventPlaySFX>();
    case FireBullet:          return make<TimelineEventFireBullet>();
    case StopVFX:             return make<TimelineEventStopVFX>();
    case ShakeCamera:         return make<TimelineEventShakeCamera>();
    case CameraAnimation:     return make<TimelineEventCameraAnimation>();
    case AttackOn:            return make<TimelineEventAttackOn>();
    case Stub:                return make<TimelineEventStub>();
  }
  // clang-format on
  return {};
}

List<Ref<TimelineEvent>> TimelineEventGroup::GetEventListOf(TimelineEventType type) const {
  return events.where([&](const auto& event) { return event->evtType == type; });
}

Ref<TimelineEvent> TimelineEventGroup::Add(TimelineEventType evtType, float atTime) {
  auto event = TimelineEventFactory::CreateTimelineEvent(evtType);
  event->evtTime = atTime;
  Add(event);
  return event;
}

void TimelineEventGroup::RemoveAt(int index) {
  if (events.hasIndex(index)) events.removeAt(index);
}

void TimelineEventGroup::Sort() {
  events.sortBy([](const auto& event) { return event->evtTime; });
}

float TimelineEventGroup::duration() const {
  float last = std::numeric_limits<float>::lowest();
  for (const auto& event : events) last = std::max(last, event->evtTime);
  return last;
}

Ref<TimelineEventGroup> TimelineConfig::FindGroup(TimelineEventGroupType type) const {
  return timeline.find([&](const auto& one) { return one->groupType == type; });
}

}  // namespace Kiv::Battle3
