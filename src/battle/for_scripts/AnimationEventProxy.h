#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::Game::Enum {

enum class BattleAttackEventType : int { NONE = 0, START = 1, FX = 2, HURT = 3, END = 4 };

}  // namespace Kiv::Game::Enum

/// Hands the events in a character's animations on to whoever cares for them.
class AnimationEventProxy : public engine::Component {
 public:
  using BattleAttackEventType = Kiv::Game::Enum::BattleAttackEventType;

  engine::Action<> OnPlayAnimEnd, OnDodgeDone, OnHurtComplete, OnDieEnd, OnUltimateStart, OnUltimateLoopOn,
      OnUltimateEndHurt, OnUltimateEnd, OnWinStarted, OnEventBlade;
  engine::Action<BattleAttackEventType> OnAttackEvent;
  engine::Action<int> OnRunStep;  ///< 1 the right foot, 2 the left one

  /// The one that the object has, or a new one.
  static engine::Ref<AnimationEventProxy> AttatchAnimatorProxy(const engine::Ref<engine::Node>& owner) {
    return owner->componentOrAdd<AnimationEventProxy>();
  }

  // The events, by their names in the animations
  void AnimEvent_OnEnd() { OnPlayAnimEnd(); }
  void EventDodgeDone() { OnDodgeDone(); }
  void EventAttackStart() { OnAttackEvent(BattleAttackEventType::START); }
  void EventAttackFX() { OnAttackEvent(BattleAttackEventType::FX); }
  void EventAttackOn() { OnAttackEvent(BattleAttackEventType::HURT); }
  void EventAttackEnd() { OnAttackEvent(BattleAttackEventType::END); }
  void EventHurtEnd() { OnHurtComplete(); }
  void EventStepRight() { OnRunStep(1); }
  void EventStepLeft() { OnRunStep(2); }
  void EventDieEnd() { OnDieEnd(); }
  void EventUltimateStarted() { OnUltimateStart(); }
  void EventUltimateLoopOn() { OnUltimateLoopOn(); }
  void EventUltimateEndHurt() { OnUltimateEndHurt(); }
  void EventUltimateEnd() { OnUltimateEnd(); }
  void EventWinStarted() { OnWinStarted(); }
  void EventOnBlade() { OnEventBlade(); }

 protected:
  void onAnimationEvent(const std::string& name, const engine::Value& value) override;
};
