/*
 * Turns the name of an event met in an animation into a call of the member with that name, which
 * raises the action its listeners wait for. Each name leads to exactly one member, and a name that
 * is not in the table does nothing.
 */
#include "battle/for_scripts/AnimationEventProxy.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(AnimationEventProxy, (engine::Component), ())

void AnimationEventProxy::onAnimationEvent(const std::string& name, const engine::Value& /*value*/) {
  using Proxy = AnimationEventProxy;
  // Built at the first event and shared by all proxies, since it holds pointers to members and no
  // object.
  static const std::map<std::string, void (Proxy::*)()> events{
      {"AnimEvent_OnEnd", &Proxy::AnimEvent_OnEnd},
      {"EventDodgeDone", &Proxy::EventDodgeDone},
      {"EventAttackStart", &Proxy::EventAttackStart},
      {"EventAttackFX", &Proxy::EventAttackFX},
      {"EventAttackOn", &Proxy::EventAttackOn},
      {"EventAttackEnd", &Proxy::EventAttackEnd},
      {"EventHurtEnd", &Proxy::EventHurtEnd},
      {"EventStepRight", &Proxy::EventStepRight},
      {"EventStepLeft", &Proxy::EventStepLeft},
      {"EventDieEnd", &Proxy::EventDieEnd},
      {"EventUltimateStarted", &Proxy::EventUltimateStarted},
      {"EventUltimateLoopOn", &Proxy::EventUltimateLoopOn},
      {"EventUltimateEndHurt", &Proxy::EventUltimateEndHurt},
      {"EventUltimateEnd", &Proxy::EventUltimateEnd},
      {"EventWinStarted", &Proxy::EventWinStarted},
      {"EventOnBlade", &Proxy::EventOnBlade}};
  // The lookup is exact, so a different case or a stray blank counts as unknown.
  if (auto event = events.find(name); event != events.end()) (this->*event->second)();
}
