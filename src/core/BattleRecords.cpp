/*
 * Lists for the engine's class tables which fields of the battle and map records they know by
 * name. A field that is left out, such as `NewStars` or `IsNewlyOpen` of `StageInfo`, is unknown
 * to these tables.
 */
#include "core/BattleRecords.h"

#include "engine/core/class_tables.h"

// `WorldBossBattleToken` adds `map` and `boss`, which this entry does not cover.
ENGINE_CLASS(Kiv::Model::Domain::BattleToken, (), (id, awardList))
ENGINE_CLASS(
    Kiv::Model::Domain::BattleResult, (),
    (awardList, heroExpRewardList, heroRewardList, upgradeHeroIdList, playerUpgrade, coinReward,
     capacityStatus, userExpReward, totalRewardCost, star, arenaScore, arenaScoreAdd, arenaMedal, damageVal,
     heroDamageVal, result, battleId, battleType, chapter, stage, level, winCount))
ENGINE_CLASS(Kiv::Model::Domain::StageInfo, (), (Star, Cooldown, Unlock, IsHide, configStage))
ENGINE_CLASS(Kiv::Model::Domain::ChapterInfo, (),
             (Island, Level, Stages, IsComplete, Unlock, Name, TotalStar))
ENGINE_CLASS(Kiv::Model::Domain::MapItemInfo, (), (Name, TextureName, Position, MapId, SiblingIndex))
ENGINE_CLASS(Kiv::Model::Domain::MapInfo, (engine::Object), (Id, MapItems, MapTextInfo))
