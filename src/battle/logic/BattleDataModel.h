#pragma once
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// Which buffs a field has.
class BattleDataModel : public NetworkModel {
 public:
  /// Adds to `allBuff` those of a wave, and to `activeBuff` those that the player's missions have woken.
  void GetWaveEnvironmentBuff(int waveId, List<int>& allBuff, List<int>& activeBuff) const;
};

}  // namespace Kiv::Models
