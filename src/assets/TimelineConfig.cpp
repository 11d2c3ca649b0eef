/*
 * Builds timeline event groups and keeps them consistent while they are edited. A group stores its
 * events twice over: the objects lie in one list per kind, and evtPos holds the common order as
 * pairs of kind and index into that list. Reading goes from evtPos through eventAt to the typed
 * list, and withListOf is the one place that maps a kind to its list. Add and RemoveAt change both
 * sides together, while Sort touches only evtPos. An index in evtPos that no longer fits its list
 * would lead to the wrong event or outside the list.
 */
#include "assets/TimelineConfig.h"

#include "engine/core/class_tables.h"

// The tables name what is registered for the types of the header. The range marks of
// TimelineEventGroupType have no entry, and neither has evtType of TimelineEvent, which is const
// and set by the constructor of the concrete event.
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
ENGINE_CLASS(Kiv::Battle3::TimelineEventGroup::EventPos, (), (evtType, evtIndex))
ENGINE_CLASS(Kiv::Battle3::TimelineEventGroup, (engine::Object),
             (groupType, evtPos, actorAnimation, actorMove, actorRotate, actorActive, actorTransform,
              actorAnimationLayers, sfx, vfx, bullet, stopVfx, shakeCamera, cameraAnimation, attackOn, stub))
ENGINE_CLASS(Kiv::Battle3::TimelineConfig, (engine::Object), (timeline))

namespace Kiv::Battle3 {

// The two keys differ only in their first number, 0 and 1, so by default a movement strays neither
// aside nor up. curveZ is not set here.
TimelineMovement::TimelineMovement() { curveX.keys = curveY.keys = {{0, 0, 0, 0}, {1, 0, 0, 0}}; }

// A new kind of event needs a case here and another in withListOf. An unknown number gives null
// here, whereas withListOf throws.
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

// Groups

namespace {

using EventPos = TimelineEventGroup::EventPos;

// Hands the typed list for a kind to a generic callable. Group is a template parameter so that
// const groups yield const lists and Add and RemoveAt can still change theirs. The return type is
// deduced, so the callable must return the same type for whichever list it gets.
template <class Group, class Use>
auto withListOf(Group& group, TimelineEventType type, Use use) {
  using enum TimelineEventType;
  // clang-format off
  switch (type) {
    case ActorAnimation:      return use(group.actorAnimation);
    case ActorMove:           return use(group.actorMove);
    case ActorRotate:         return use(group.actorRotate);
    case ActorActive:         return use(group.actorActive);
    case ActorTransform:      return use(group.actorTransform);
    case ActorAnimationLayer: return use(group.actorAnimationLayers);
    case PlayVFX:             return use(group.vfx);
    case PlaySFX:             return use(group.sfx);
    case FireBullet:          return use(group.bullet);
    case StopVFX:             return use(group.stopVfx);
    case ShakeCamera:         return use(group.shakeCamera);
    case CameraAnimation:     return use(group.cameraAnimation);
    case AttackOn:            return use(group.attackOn);
    case Stub:                return use(group.stub);
  }
  // clang-format on
  throw Failure(format("there are no events of kind {0}", int(type)));
}

// Expects a position that is valid: evtIndex is not checked here, it relies on Add and RemoveAt
// keeping it in step with the lists.
Ref<TimelineEvent> eventAt(const TimelineEventGroup& group, const EventPos& pos) {
  // The conversion to the base type gives the branches of withListOf one common return type.
  return withListOf(group, pos.evtType, [&](auto& list) { return Ref<TimelineEvent>(list[pos.evtIndex]); });
}

}  // namespace

Ref<TimelineEvent> TimelineEventGroup::Item(int index) const {
  return evtPos.hasIndex(index) ? eventAt(*this, evtPos[index]) : nullptr;
}

// The enumerator starts at -1, so MoveNext has to come before the first Current. It reads the
// group live: removing events during a walk shifts the ones that follow.
Ref<SkillEventEnumerator> TimelineEventGroup::GetEnumerator() { return make<SkillEventEnumerator>(this); }

// Builds a new list that refers to the same event objects. Their order is that in which they were
// added, which Sort does not change.
List<Ref<TimelineEvent>> TimelineEventGroup::GetEventListOf(TimelineEventType type) const {
  return withListOf(*this, type, [](auto& list) {
    return list.map([](const auto& event) { return Ref<TimelineEvent>(event); });
  });
}

// Looks at the start times only, so an animation or a shake that runs on after the last start is
// not counted. Events at 0.2, 1.5 and 0.8 give 1.5, sorted or not. A group without events gives
// the lowest float, a huge negative number, not 0.
float TimelineEventGroup::duration() const {
  float last = std::numeric_limits<float>::lowest();
  for (const EventPos& pos : evtPos) last = std::max(last, eventAt(*this, pos)->evtTime);
  return last;
}

// Puts the event at the end of the order whatever its time is; call Sort afterwards if the order
// should follow time.
void TimelineEventGroup::Add(const Ref<TimelineEvent>& evt) {
  // Element is taken twice to get from the list to its Ref and from there to the event class.
  int index = withListOf(*this, evt->evtType, [&](auto& list) {
    using Kind = typename std::remove_reference_t<decltype(list)>::Element::Element;
    // The cast fits because the constructor of each concrete event fixes the evtType that chose
    // this list.
    list.add(evt.as<Kind>());
    return list.size() - 1;
  });
  // The index was taken after the list grew, so it names the new event: a third sound is entered
  // as PlaySFX with index 2.
  evtPos.add({evt->evtType, index});
}

Ref<TimelineEvent> TimelineEventGroup::Add(TimelineEventType evtType, float atTime) {
  auto event = TimelineEventFactory::CreateTimelineEvent(evtType);
  event->evtTime = atTime;
  Add(event);
  return event;
}

// Compares by identity, not by content, and takes out the first position that refers to this very
// object.
void TimelineEventGroup::Remove(const Ref<TimelineEvent>& evt) {
  RemoveAt(evtPos.indexWhere([&](const EventPos& pos) { return eventAt(*this, pos) == evt; }));
}

// Takes the index in the common order, not the one in a typed list. An index out of range changes
// nothing.
void TimelineEventGroup::RemoveAt(int index) {
  if (!evtPos.hasIndex(index)) return;
  // A copy, since the entry itself is removed in the next step while its kind and index are still
  // needed.
  EventPos gone = evtPos[index];
  evtPos.removeAt(index);
  withListOf(*this, gone.evtType, [&](auto& list) { list.removeAt(gone.evtIndex); });
  // Later events of the same kind have moved up by one in their list. With sound 0, move 0, sound
  // 1 and sound 2, removing the first leaves move 0, sound 0 and sound 1. Without this step the
  // last one would point past the end of the sounds.
  for (EventPos& pos : evtPos)
    if (pos.evtType == gone.evtType && pos.evtIndex > gone.evtIndex) --pos.evtIndex;
}

// Reorders only the positions. The typed lists stay as they are, so the stored indices remain
// right.
void TimelineEventGroup::Sort() {
  evtPos.sortBy([this](const EventPos& pos) { return eventAt(*this, pos)->evtTime; });
}

// There may be several SkillAttack groups, one for each hit; this finds just the first, and the
// others have to be read from timeline itself.
Ref<TimelineEventGroup> TimelineConfig::FindGroup(TimelineEventGroupType type) const {
  return timeline.find([&](const auto& one) { return one->groupType == type; });
}

}  // namespace Kiv::Battle3
