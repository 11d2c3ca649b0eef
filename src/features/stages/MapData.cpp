/*
 * Registers four map position types and their fields with the engine's class tables, naming
 * engine::Asset as the base of the two maps.
 */
#include "features/stages/MapData.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::StagePostionInfo, (), (stage, postion))
ENGINE_CLASS(Kiv::Game::MapPostionInfo, (engine::Asset),
             (level, chapterId, areaId, stages, dungeonPos, imgCount, hasHideStge, hidePos, curveInfo))
ENGINE_CLASS(Kiv::Game::AreaPostionInfo, (), (area, normalPos, lockBgPos, lockPos))
ENGINE_CLASS(Kiv::Game::MapAreaPostionInfo, (engine::Asset), (level, chapterId, areas))
