/*
 * Names the members of the climbing tower records for the class tables, from the player's state to
 * fight results and ranking.
 */
#include "net/records/ClimbingTower.h"

#include "engine/core/class_tables.h"

// Member names must match the header as spelled there: the team is heroList in
// DAOClimbingTowerData but heros in DAOBattltPagodaRely.
ENGINE_CLASS(Kiv::Model::Dao::DAOReceivedBuff, (), (id, ids))
ENGINE_CLASS(Kiv::Model::Dao::DAOReceivedReward, (), (level, bundleId))
ENGINE_CLASS(Kiv::Model::Dao::DAOPagodaHero, (), (id, hp, slotIndex, roleType))
ENGINE_CLASS(Kiv::Model::Dao::DAOClimbingTowerData, (),
             (uuid, accountId, maxLevel, currentLevel, startLevel, pagodaMedal, name, buffs, notReceivedBuff,
              noReward, heroList, nextRefreshTime))
ENGINE_CLASS(Kiv::Model::Dao::DAOBattltPagodaRely, (), (heros, buffs))
ENGINE_CLASS(Kiv::Model::Dao::DAOHeroPagodaResult, (), (hp, actorType, heroId, expUp, occExpUp))
ENGINE_CLASS(Kiv::Model::Dao::DAOPagodaRankDetail, (), (uuid, name, pagodaPanelRanking, pagodaPanelScore))
