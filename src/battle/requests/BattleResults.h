#pragma once
#include "core/GameEnums.h"
#include "core/Rewards.h"
#include "net/records/ClimbingTower.h"

// What the game server gives for a battle.

namespace Kiv::Models {

/// What one fighter gets.
struct HeroBattleResult : Object {
  ActorType actorType{};
  std::string heroId;
  int expUp = 0, occExpUp = 0;
};

/// Of stages, hidden stages, dungeons and private clan hunts.
struct PveLevelResult : Object {
  BattleResultType result = BattleResultType::NONE;
  int userExp = 0, winCount = 0;
  Opt<List<Ref<AwardItem>>> awardList;
  List<Ref<HeroBattleResult>> heroBattleResultList;
};

/// Of a floor of the climbing tower.
struct PagodaLevelResult : Object {
  int userExp = 0;
  Opt<List<Ref<AwardItem>>> awardList;
  List<Ref<DAOHeroPagodaResult>> heroPagodaResults;
  BattleResultType result = BattleResultType::NONE;
};

}  // namespace Kiv::Models
