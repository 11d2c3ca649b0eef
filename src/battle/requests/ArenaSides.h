#pragma once
#include "config/Battles.h"
#include "core/GameEnums.h"
#include "net/records/Account.h"
#include "net/records/Arena.h"

// Who meets in the arena, and how it ended.

namespace Kiv::Models {

/// One side. Entries of its lists that have the same index belong to the same fighter.
struct ArenaPlayerWrapper : Object {
  std::string id, name;
  int level = 0, score = 0, photo = 0, photoBorder = 0, gender = 0;
  ArenaPlayerType type{};
  List<Ref<DAOHero>> heroes;
  List<int> poses, monsterIds;
  List<List<double>> attrs;
  List<std::string> ais;

  /// As it is presented, without fighters.
  static Ref<ArenaPlayerWrapper> Of(const DAOGameAccountBase& account, int score);
  static Ref<ArenaPlayerWrapper> Of(const MatchingResult& rival);
};

struct ArenaBattleInfo : Object {
  Ref<ConfigArenaMap> map;
  Ref<ArenaPlayerWrapper> player, enemy;
};

struct ArenaBattleResult : Object {
  int victoryMedalInc = 0, panelScoreInc = 0;
  int panelWinningScore = 0;  ///< a bonus beside `panelScoreInc`
  int hiddenScoreInc = 0;
  List<std::string> heroIds;
  int result = 0;  ///< a BattleResultType; a match that was given up is lost
  BattleType battleType{};
  int prevTier = 0;  ///< no tier: the score before a match
  int currentTier = 0;
  Ref<DAOArenaDetailData> arenaData;
};

/// What battles ask of the arena's model, which is found in the context.
class IArenaModel {
 public:
  virtual ~IArenaModel() = default;
  virtual Ref<DAOArenaDetailData> DetailData() = 0;  ///< never none
  virtual void UpdateArenaDetailData(const Ref<DAOArenaDetailData>& data) = 0;
};

}  // namespace Kiv::Models
