#pragma once
#include "battle/autoplay/ActorAgent.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// Lets an actor choose his move by his behaviour tree.
class CastBtController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void OnRunBT(NotifyArg& arg);
  void RunBT(Ai::ActorAgent& castBT);
  static bool IsTargetAndSkillMatch(const Ref<AvatarSkill>& skill, const Ref<ActorPosition>& target);

  void takeChoice(const Ai::ActorAgent& castBT);
  /// In place of a tree that fails: the first thing that can be done.
  void takeFirstSkill();
  void cast(const Ref<AvatarSkill>& skill, const Ref<ActorPosition>& target);

  Ref<BattleModel> battleModel;
};

}  // namespace Kiv::Battle3
