#pragma once
#include "battle/logic/LocalDataProvider.h"
#include "net/records/Arena.h"

// The battles of the arena. A match is computed by a room: see RemoteDataProvider.h.

namespace Kiv::Battle3 {

struct BattlePvpMatchDisplayInfo : BattleDisplayInfo {
  Ref<MatchingResult> matchingResult;
};

struct BattlePvpRevengeDisplayInfo : BattleDisplayInfo {
  Ref<ArenaRequestResultData> arenaRequestResultData;
  std::string revengeLogId;  ///< the attack that is avenged
};

struct BattlePvpSprDisplayInfo : BattleDisplayInfo {
  Ref<CheckRankingData> checkRankingData;
};

}  // namespace Kiv::Battle3

namespace Kiv::Battle3::DataProvider {

/// The player's attack team against guards, computed by the scripts.
class PvpLocalDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;

 protected:
  void AddBothTeams(
      const List<Ref<DAOBattlePos>>& guards, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs);
};

class PvpRevengeBattleDataProvider : public PvpLocalDataProvider {
 public:
  using PvpLocalDataProvider::PvpLocalDataProvider;

 protected:
  void BuildBattleInitMsg() override;
};

class PvpSparBattleDataProvider : public PvpLocalDataProvider {
 public:
  using PvpLocalDataProvider::PvpLocalDataProvider;

 protected:
  void BuildBattleInitMsg() override;
};

}  // namespace Kiv::Battle3::DataProvider
