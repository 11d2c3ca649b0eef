#pragma once
#include "config/Stages.h"
#include "framework/mvc/MVCContext.h"

namespace Kiv::Controllers {

/// The last step before a battle: asks for it when the player can pay what it costs, else tells him what he
/// lacks.
class BattleEntry {
 public:
  /// In energy, where no row names a price: for a floor of the tower, and for a hunt.
  static constexpr int USUAL_PRICE = 5;

  explicit BattleEntry(const Ref<LumoSDK::Mvc::MVCContext>& mvc) : mvc_(mvc) {}

  void Arena(int energy) const;
  void Stage(int id, int energy) const;
  void HiddenStage(const Ref<ConfigQuestHidden>& row) const;
  void Dungeon(int id, int energy) const;

  bool hasEnergy(int energy) const;  ///< tells when it is too little

 private:
  Ref<LumoSDK::Mvc::MVCContext> mvc_;
};

}  // namespace Kiv::Controllers
