#pragma once
#include "config/Stages.h"
#include "framework/mvc/MVCContext.h"

namespace Kiv::Controllers {

/// The last step before a battle: asks for it when the player can pay what it costs, else tells him what he
/// lacks.
class BattleEntry {
 public:
  explicit BattleEntry(const Ref<LumoSDK::Mvc::MVCContext>& mvc) : mvc_(mvc) {}

  void Arena(int energy) const;
  void Stage(int id, int energy) const;
  void HiddenStage(const Ref<ConfigQuestHidden>& row) const;
  void Dungeon(int id, int energy) const;

  /// Tells what keeps the player out of a hidden stage: map fragments, its key or energy.
  bool CheckHideLevelWar(const ConfigQuestHidden& row) const;
  bool hasEnergy(int energy) const;  ///< tells when it is too little

 private:
  Ref<LumoSDK::Mvc::MVCContext> mvc_;
};

}  // namespace Kiv::Controllers
