/*
 * Names the members of the clan records for the class tables: the clan itself, its members and
 * buildings, applications, and the bosses that clans and the world hunt. DAOClanHall holds the
 * other records as members, so its conditions, members, buildings and boss data depend on their
 * own entries here.
 */
#include "net/records/Clans.h"

#include "engine/core/class_tables.h"

// The second argument names a record's base, as DAOClanBossData does with DAOBossData. The row
// interface IListRow is not given as a base for DAOClanMember or DAOClanApproval.
ENGINE_CLASS(Kiv::Model::Dao::DAORecruitCondition, (), (type, condition))
ENGINE_CLASS(Kiv::Model::Dao::DAOClanMember, (),
             (accountId, name, icon, border, weekScore, score, title, position, commander, uuid, idCode))
ENGINE_CLASS(Kiv::Model::Dao::DAOClanBuild, (), (id, level))
ENGINE_CLASS(Kiv::Model::Dao::DAOBossData, (), ())
ENGINE_CLASS(Kiv::Model::Dao::DAOClanBossData, (Kiv::Model::Dao::DAOBossData),
             (challengeEndTime, restEndTime, level, id, hp, feedAmount, lastShotUuid, lastShotName, feedData))
ENGINE_CLASS(
    Kiv::Model::Dao::DAOClanHall, (),
    (id, name, notice, icon, border, level, wealth, honor, totalScore, wood, iron, stone, bossId, bossUuid,
     recruitNotice, recruitSetUp, recruitCondition, clanMembers, clanBuilds, createTime, clanBossDataList,
     latestClanBossData))
ENGINE_CLASS(Kiv::Model::Dao::DAOClanHallVo, (),
             (id, name, icon, border, level, bossName, recruitNotice, recruitCondition, nowCount, maxCount))
ENGINE_CLASS(Kiv::Model::Dao::DAOClanApproval, (),
             (id, clanId, accountId, uuid, name, icon, level, status, createTime, updateTime, border,
              bossName, clanIcon, clanBorder, approvalMaster, nowCount, maxCount))
ENGINE_CLASS(Kiv::Model::Dao::DAOClanHuntingRank, (),
             (rank, uuid, name, feedAmount, hurtAmount, totalContribution, lastShot))
ENGINE_CLASS(Kiv::Model::Dao::DAOWorldBossInfo, (),
             (startTime, endTime, id, level, totalHP, currentHP, currentRound, fightTime))
ENGINE_CLASS(Kiv::Model::Dao::DAOWorldBossRankInfo, (), (accountId, damageVal, rank, name))
