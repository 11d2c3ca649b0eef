/*
 * Lists the members of the home base records by name, for buildings, smith places and field
 * workers alike.
 */
#include "net/records/Buildings.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Model::Dao::DAOBuild, (), (id, configId, pos, level, status, timeAt))
ENGINE_CLASS(Kiv::Model::Dao::DaoSmith, (),
             (id, accountId, status, buildType, positionType, friendAccountId, level, equipType, timeAt))
ENGINE_CLASS(FieldWorkers, (), (resuorceType, workersNum, lastRemain))
