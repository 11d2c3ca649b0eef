/*
 * Enters the kinds of skill events in the engine's class tables and finds the class that belongs
 * to an event's number. Each row lists just the fields its own class adds, since evtTime comes
 * from the row of the base. evtName is in no row: it is const, and the constructor of each kind
 * sets it. A new kind therefore needs a value in the enum, a class, a row here and a case in the
 * switch.
 */
#include "battle/for_scripts/SkillEvents.h"

#include "engine/core/class_tables.h"

// clang-format off
ENGINE_CLASS(Kiv::Battle2::SkillEvent,               (engine::Object),           (evtTime))
ENGINE_CLASS(Kiv::Battle2::SkillEventPalyAnimation,  (Kiv::Battle2::SkillEvent), (animName))
ENGINE_CLASS(Kiv::Battle2::SkillEventMove,           (Kiv::Battle2::SkillEvent), (duration, moveBack))
ENGINE_CLASS(Kiv::Battle2::SkillEventPlayVfx,        (Kiv::Battle2::SkillEvent), (vfxName, anchor, anchorParent, onEnemy))
ENGINE_CLASS(Kiv::Battle2::SkillEventPlaySFX,        (Kiv::Battle2::SkillEvent), (sfxName, cache, loop))
ENGINE_CLASS(Kiv::Battle2::SkillEventFireBullet,     (Kiv::Battle2::SkillEvent), (vfxName, from, to, duration))
ENGINE_CLASS(Kiv::Battle2::SkillEventShakeCamera,    (Kiv::Battle2::SkillEvent), (strength))
ENGINE_CLASS(Kiv::Battle2::SkillEventCameraAnim,     (Kiv::Battle2::SkillEvent), (cameraName, animName))
ENGINE_CLASS(Kiv::Battle2::SkillEventFinish,         (Kiv::Battle2::SkillEvent), ())
ENGINE_CLASS(Kiv::Battle2::SkillEventAttatkStart,    (Kiv::Battle2::SkillEvent), ())
ENGINE_CLASS(Kiv::Battle2::SkillEventBeforeAttackOn, (Kiv::Battle2::SkillEvent), ())
ENGINE_CLASS(Kiv::Battle2::SkillEventAttackOn,       (Kiv::Battle2::SkillEvent), (vfxName, anchor, anchorParent))
ENGINE_CLASS(Kiv::Battle2::SkillEventAfterAttackOn,  (Kiv::Battle2::SkillEvent), ())
// clang-format on

namespace Kiv::Battle2 {

// The switch has no default, so a compiler can warn of a value without a case. A number outside of
// the enum, such as 12, matches none and reaches the null at the end.
const ClassInfo* SkillEvent::GetEventClassMap(SkillEvents evt) {
  using enum SkillEvents;
  // clang-format off
  switch (evt) {
    case PlayAnimation:       return &classOf<SkillEventPalyAnimation>();
    case Move:                return &classOf<SkillEventMove>();
    case PlayVFX:             return &classOf<SkillEventPlayVfx>();
    case PlaySFX:             return &classOf<SkillEventPlaySFX>();
    // Case and constructor have to agree: number 4 leads to SkillEventFireBullet, whose evtName is
    // again FireBullet. Otherwise an event made from the class would claim another kind than the
    // one asked for.
    case FireBullet:          return &classOf<SkillEventFireBullet>();
    case ShakeCamera:         return &classOf<SkillEventShakeCamera>();
    case PlayCameraAnimation: return &classOf<SkillEventCameraAnim>();
    case Finish:              return &classOf<SkillEventFinish>();
    case AttackStart:         return &classOf<SkillEventAttatkStart>();
    case BeforeAttackOn:      return &classOf<SkillEventBeforeAttackOn>();
    case AttackOn:            return &classOf<SkillEventAttackOn>();
    case AfterAttackOn:       return &classOf<SkillEventAfterAttackOn>();
  }
  // clang-format on
  return nullptr;
}

}  // namespace Kiv::Battle2
