#include "net/records/Teams.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Model::Dao::DAOBattlePos, (), (slotIndex, heroId, roleType))
ENGINE_CLASS(Kiv::Model::Dao::DAORankInfo, (), (accountId, arenaScore, rank, name))
