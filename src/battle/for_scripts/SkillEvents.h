/*
 * Describes the steps of a skill as small records: the base holds the kind and the time, and each
 * derived type adds what its step needs. The constructor of a type fixes its kind, so a reader can
 * look at evtName and then cast to the matching type.
 */
#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// A second way to write down the steps of a skill, for content and scripts. Battles play timelines: see
// assets/TimelineConfig.h.

namespace Kiv::Battle2 {

// The numbers are written out so that a value put in between does not shift the others, on which
// GetEventClassMap relies.
enum class SkillEvents : int {
  PlayAnimation = 0,
  Move = 1,
  PlayVFX = 2,
  PlaySFX = 3,
  FireBullet = 4,
  ShakeCamera = 5,
  PlayCameraAnimation = 6,
  Finish = 7,
  AttackStart = 8,
  BeforeAttackOn = 9,
  AttackOn = 10,
  AfterAttackOn = 11,
};

/// What an effect hangs on.
enum class EffectAnchorParent : int { BONE = 0, BOX = 1, NONE = 2 };

struct SkillEvent : Object {
  // Being const, it also rules out assigning one event to another.
  const SkillEvents evtName;
  float evtTime = 0;  // seconds

  /// Null for a number that is no kind of event.
  static const ClassInfo* GetEventClassMap(SkillEvents evt);

 protected:
  // Protected, so an event is made only through a derived type, which supplies the matching kind.
  explicit SkillEvent(SkillEvents name) : evtName(name) {}
};

struct SkillEventPalyAnimation : SkillEvent {
  SkillEventPalyAnimation() : SkillEvent(SkillEvents::PlayAnimation) {}
  std::string animName;
};

struct SkillEventMove : SkillEvent {
  SkillEventMove() : SkillEvent(SkillEvents::Move) {}
  float duration = 0;
  bool moveBack = false;
};

struct SkillEventPlayVfx : SkillEvent {
  SkillEventPlayVfx() : SkillEvent(SkillEvents::PlayVFX) {}
  std::string vfxName;
  EffectAnchor anchor{};
  // Starts as 0, which is BONE and not NONE: an effect that hangs on nothing has to say so.
  EffectAnchorParent anchorParent{};
  bool onEnemy = false;
};

struct SkillEventPlaySFX : SkillEvent {
  SkillEventPlaySFX() : SkillEvent(SkillEvents::PlaySFX) {}
  std::string sfxName;
  bool cache = false;
  bool loop = false;
};

struct SkillEventFireBullet : SkillEvent {
  SkillEventFireBullet() : SkillEvent(SkillEvents::FireBullet) {}
  std::string vfxName;
  EffectAnchor from{};
  EffectAnchor to{};
  float duration = 0;
};

struct SkillEventShakeCamera : SkillEvent {
  SkillEventShakeCamera() : SkillEvent(SkillEvents::ShakeCamera) {}
  float strength = 0;
};

struct SkillEventCameraAnim : SkillEvent {
  SkillEventCameraAnim() : SkillEvent(SkillEvents::PlayCameraAnimation) {}
  std::string cameraName;
  std::string animName;
};

// Adds no fields, as kind and time say it all; it is a type of its own because GetEventClassMap
// gives each number its class.
struct SkillEventFinish : SkillEvent {
  SkillEventFinish() : SkillEvent(SkillEvents::Finish) {}
};

struct SkillEventAttatkStart : SkillEvent {
  SkillEventAttatkStart() : SkillEvent(SkillEvents::AttackStart) {}
};

struct SkillEventBeforeAttackOn : SkillEvent {
  SkillEventBeforeAttackOn() : SkillEvent(SkillEvents::BeforeAttackOn) {}
};

// Has the effect fields of SkillEventPlayVfx except onEnemy, and anchorParent starts as BONE here
// too.
struct SkillEventAttackOn : SkillEvent {
  SkillEventAttackOn() : SkillEvent(SkillEvents::AttackOn) {}
  std::string vfxName;
  EffectAnchor anchor{};
  EffectAnchorParent anchorParent{};
};

struct SkillEventAfterAttackOn : SkillEvent {
  SkillEventAfterAttackOn() : SkillEvent(SkillEvents::AfterAttackOn) {}
};

}  // namespace Kiv::Battle2
