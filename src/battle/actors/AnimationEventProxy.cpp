/*
 * Turns the names of events that animations send into the proxy's own actions. A name is looked up
 * in three tables: plain moments, phases of an attack, and footsteps, the last two passing a value
 * along. A name in none of them does nothing.
 */
#include "battle/actors/AnimationEventProxy.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(AnimationEventProxy, (engine::Component), ())

void AnimationEventProxy::onAnimationEvent(const std::string& name, const engine::Value& /*value*/) {
  using Proxy = AnimationEventProxy;
  // These hold pointers to members, not actions, so one static table serves all proxies and the
  // call below picks this one's.
  static const std::map<std::string, engine::Action<> Proxy::*> moments{
      {"AnimEvent_OnEnd", &Proxy::OnPlayAnimEnd},
      {"EventDodgeDone", &Proxy::OnDodgeDone},
      {"EventHurtEnd", &Proxy::OnHurtComplete},
      {"EventDieEnd", &Proxy::OnDieEnd},
      {"EventUltimateStarted", &Proxy::OnUltimateStart},
      {"EventUltimateLoopOn", &Proxy::OnUltimateLoopOn},
      {"EventUltimateEndHurt", &Proxy::OnUltimateEndHurt},
      {"EventUltimateEnd", &Proxy::OnUltimateEnd},
      {"EventWinStarted", &Proxy::OnWinStarted},
      {"EventOnBlade", &Proxy::OnEventBlade}};
  static const std::map<std::string, BattleAttackEventType> attacks{
      {"EventAttackStart", BattleAttackEventType::START},
      {"EventAttackFX", BattleAttackEventType::FX},
      {"EventAttackOn", BattleAttackEventType::HURT},
      {"EventAttackEnd", BattleAttackEventType::END}};
  static const std::map<std::string, int> steps{{"EventStepRight", 1}, {"EventStepLeft", 2}};

  // No name stands in two tables, so at most one of the three lookups fires.
  if (auto moment = moments.find(name); moment != moments.end()) (this->*moment->second)();
  if (auto attack = attacks.find(name); attack != attacks.end()) OnAttackEvent(attack->second);
  if (auto step = steps.find(name); step != steps.end()) OnRunStep(step->second);
}
