#pragma once
#include "assets/GameActor.h"
#include "engine/anim.h"
#include "framework/Prelude.h"

// How a skill, a reaction or a display of a character looks: what happens when.

namespace Kiv::Battle3 {

enum class TimelineEventType : int {
  ActorAnimation = 1,
  ActorMove = 2,
  ActorRotate = 3,
  ActorActive = 4,
  ActorTransform = 5,
  ActorAnimationLayer = 6,
  PlayVFX = 11,
  PlaySFX = 12,
  FireBullet = 13,
  StopVFX = 14,
  ShakeCamera = 21,
  CameraAnimation = 22,
  AttackOn = 31,
  Stub = 32,
};

/// What a group of events is for. Names in capitals only bound the ranges.
enum class TimelineEventGroupType : int {
  None = 0,
  MARK_SKILL_GROUP_MIN = 0,
  SkillStarting = 1,
  SkillEnding = 2,
  SkillAttack = 3,  // one for each hit, in their order
  MARK_SKILL_GROUP_MAX = 49,
  MARK_PRECAST_GROUP_MIN = 49,
  ShowUp = 50,
  Miss = 51,
  Hurt = 52,
  FrozenHurt = 53,
  Die = 54,
  Revival = 55,
  Interactive = 70,   // on screens that show heroes
  CreateShowup = 71,  // of a newly created hero
  MARK_PRECAST_GROUP_MAX = 99,
  BUFF_ACTION = 150,
  BuffAdd = 151,
  BuffExecute = 152,
  BuffRemove = 153,
  Idle = 200,
};

/// Whom an event concerns.
enum class EffectActor : int { None = 0, Self = 1, MainTarget = 2, SplashTarget = 3, HurtTarget = 4 };

/// How something gets from here to there.
struct TimelineMovement : Object {
  TimelineMovement();

  Curve curveZ;              // the share of the way; its last key is the end of the movement
  Curve curveX, curveY;      // aside and up, in world units
  float deltaEnd = 0;        // further than the end point, or short of it
  Vec3 rotation;             // added to the direction of the way, in degrees
  bool keepTangent = false;  // turn along the way
};

/// Shared by all that play it: never changed.
struct TimelineEvent : Object {
  const TimelineEventType evtType;
  float evtTime = 0;  // seconds from the start of the group

 protected:
  explicit TimelineEvent(TimelineEventType type) : evtType(type) {}
};

struct TimelineEventActorAnimation : TimelineEvent {
  TimelineEventActorAnimation() : TimelineEvent(TimelineEventType::ActorAnimation) {}
  std::string animName;
  float fadeTime = 0;
};

struct TimelineEventActorMove : TimelineEvent {
  TimelineEventActorMove() : TimelineEvent(TimelineEventType::ActorMove) {}
  bool jumpBack = false;  // to its own place instead of the target
  Ref<TimelineMovement> movement = make<TimelineMovement>();
};

struct TimelineEventActorRotate : TimelineEvent {
  enum class RotateTo : int { Original = 1, Target = 2, TargetCampCenter = 3 };
  TimelineEventActorRotate() : TimelineEvent(TimelineEventType::ActorRotate) {}
  float speed = 40;  // degrees a second, used without a time
  float time = 0;
  bool isToe2Toe = false;
  RotateTo to = RotateTo::Target;
};

struct TimelineEventActorActive : TimelineEvent {
  TimelineEventActorActive() : TimelineEvent(TimelineEventType::ActorActive) {}
  bool isActive = false;
  EffectActor actor{};
};

struct TimelineEventActorTransform : TimelineEvent {
  TimelineEventActorTransform() : TimelineEvent(TimelineEventType::ActorTransform) {}
  bool restore = false;  // back to the first form
  int monsterId = 0;
};

struct TimelineEventActorAnimationLayer : TimelineEvent {
  TimelineEventActorAnimationLayer() : TimelineEvent(TimelineEventType::ActorAnimationLayer) {}
  std::string animLayerName;
};

struct TimelineEventPlayVFX : TimelineEvent {
  TimelineEventPlayVFX() : TimelineEvent(TimelineEventType::PlayVFX) {}
  std::string vfxName;  // under "Effect/Skill/"
  EffectActor actor{};
};

struct TimelineEventPlaySFX : TimelineEvent {
  TimelineEventPlaySFX() : TimelineEvent(TimelineEventType::PlaySFX) {}
  std::string sfxName;  // under "Audio/"
  bool cache = false, loop = false;
};

struct TimelineEventFireBullet : TimelineEvent {
  TimelineEventFireBullet() : TimelineEvent(TimelineEventType::FireBullet) {}
  std::string vfxName;
  EffectActor toWho{};
  EffectLocation toWhere{};
  Ref<TimelineMovement> movement = make<TimelineMovement>();
};

struct TimelineEventStopVFX : TimelineEvent {
  TimelineEventStopVFX() : TimelineEvent(TimelineEventType::StopVFX) {}
  std::string vfxName;
  EffectActor actor{};
};

struct TimelineEventShakeCamera : TimelineEvent {
  TimelineEventShakeCamera() : TimelineEvent(TimelineEventType::ShakeCamera) {}
  Vec3 strengthWithDirection;
  float duration = 0.3f;
  int vibrato = 10;
  float randomness = 90;
  bool snapping = false, fadeOut = true;
};

struct TimelineEventCameraAnimation : TimelineEvent {
  TimelineEventCameraAnimation() : TimelineEvent(TimelineEventType::CameraAnimation) {}
  std::string cameraName, animName;
};

/// The moment in which the hit of the group lands.
struct TimelineEventAttackOn : TimelineEvent {
  TimelineEventAttackOn() : TimelineEvent(TimelineEventType::AttackOn) {}
};

/// Only takes time.
struct TimelineEventStub : TimelineEvent {
  TimelineEventStub() : TimelineEvent(TimelineEventType::Stub) {}
};

struct TimelineEventFactory {
  /// None for a number that is no kind of event.
  static Ref<TimelineEvent> CreateTimelineEvent(TimelineEventType type);
};

class SkillEventEnumerator;

/// Events that are played together: a list for each kind of them, and the order of all.
struct TimelineEventGroup : Object {
  /// Where an event stands: its kind and its place in the list of that kind.
  struct EventPos {
    TimelineEventType evtType{};
    int evtIndex = 0;
  };

  TimelineEventGroupType groupType{};
  List<EventPos> evtPos;

  List<Ref<TimelineEventActorAnimation>> actorAnimation;
  List<Ref<TimelineEventActorMove>> actorMove;
  List<Ref<TimelineEventActorRotate>> actorRotate;
  List<Ref<TimelineEventActorActive>> actorActive;
  List<Ref<TimelineEventActorTransform>> actorTransform;
  List<Ref<TimelineEventActorAnimationLayer>> actorAnimationLayers;
  List<Ref<TimelineEventPlaySFX>> sfx;
  List<Ref<TimelineEventPlayVFX>> vfx;
  List<Ref<TimelineEventFireBullet>> bullet;
  List<Ref<TimelineEventStopVFX>> stopVfx;
  List<Ref<TimelineEventShakeCamera>> shakeCamera;
  List<Ref<TimelineEventCameraAnimation>> cameraAnimation;
  List<Ref<TimelineEventAttackOn>> attackOn;
  List<Ref<TimelineEventStub>> stub;

  int eventCount() const { return evtPos.size(); }
  /// None outside of the group.
  Ref<TimelineEvent> Item(int index) const;
  Ref<SkillEventEnumerator> GetEnumerator();
  /// When the last event begins.
  float duration() const;

  // For those who make timelines
  void Add(const Ref<TimelineEvent>& evt);
  Ref<TimelineEvent> Add(TimelineEventType evtType, float atTime);
  void Remove(const Ref<TimelineEvent>& evt);
  void RemoveAt(int index);

  // For scripts
  List<Ref<TimelineEvent>> GetEventListOf(TimelineEventType type) const;
  /// By time.
  void Sort();
};

/// Walks through the events of a group in their order. It begins before the first one.
class SkillEventEnumerator : public Object {
 public:
  explicit SkillEventEnumerator(Ref<TimelineEventGroup> group) : group_(std::move(group)) {}

  Ref<TimelineEvent> Current() const { return group_->Item(index_); }
  bool MoveNext() { return ++index_ < group_->eventCount(); }
  void Reset() { index_ = -1; }
  void Dispose() { group_ = nullptr; }

 private:
  Ref<TimelineEventGroup> group_;
  int index_ = -1;
};

class TimelineConfig : public Object {
 public:
  List<Ref<TimelineEventGroup>> timeline;

  /// The first group of this type, or none.
  Ref<TimelineEventGroup> FindGroup(TimelineEventGroupType type) const;
};

}  // namespace Kiv::Battle3
