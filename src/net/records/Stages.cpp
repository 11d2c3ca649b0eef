/*
 * Lists the fields of the story progress records for the engine's class tables, and holds no
 * logic.
 */
#include "net/records/Stages.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Model::Dao::DAOStage, (), (configId, star))
ENGINE_CLASS(Kiv::Model::Dao::DAOStageFlag, (), (configId, enterCount, winCount))
ENGINE_CLASS(Kiv::Model::Dao::DAOChapterStageSync, (), (level, cid, sid, star, cd))
ENGINE_CLASS(Kiv::Model::Dao::DAOQuestWeather, (), (easy, normal, hard, refreshAt))
