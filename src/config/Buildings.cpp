/*
 * Makes the rows about buildings known to the engine by their member names and looks them up in
 * the loaded tables. Buildings are found by id, type or kind of position, upgrade texts by
 * building and level, and menu entries by their number.
 */
#include "config/Buildings.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(
    Kiv::Config::ConfigBuildLevel, (),
    (level, currency, gold, wood, stone, iron, time, castleLvlReq, charLvlReq, produceResource,
     resourceCapacity, shape, buildingShape, heroSlots, heroLvLimit, resourceBuildLimit, goldMineBuildLimit,
     rotisserieBuildLimit, buffPotion, icon, rewardExp, maxWorkerNum, stageReq))
ENGINE_CLASS(Kiv::Config::ConfigBuild, (),
             (id, name, desc, type, positionType, maxNum, position, buildGroup, isOpen, resource, levels))
ENGINE_CLASS(Kiv::Config::ConfigBuildUpgradeDesc, (),
             (descText, currentParam, nextParam, type, icon, descName))
ENGINE_CLASS(Kiv::Config::ConfigBuildUpgradeTextLevel, (), (level, descs))
ENGINE_CLASS(Kiv::Config::ConfigBuildingUpgradeText, (), (id, levels))
ENGINE_CLASS(Kiv::Config::ConfigHomePopMenuDefine, (), (enumId, id, lockType, desc))

namespace Kiv::Config {

Ref<ConfigBuild> GameConfigMgr::FindBuild(int id) const {
  // The cast gives the number the type of the id member it is compared with.
  return first<&GameConfigNew::Builds, &ConfigBuild::id>(BUILD_CATEGORY(id));
}

void GameConfigMgr::FindBuild(const Value& id) const {
  throw Failure("not implemented: a building by " + id.text());
}

List<Ref<ConfigBuild>> GameConfigMgr::FindBuildByType(BUILD_TYPE type) const {
  // Gives every building of the type, where the lookup by id gives one.
  return all<&GameConfigNew::Builds, &ConfigBuild::type>(type);
}

List<Ref<ConfigBuild>> GameConfigMgr::FindBuildByPosType(BUILD_POSITION_TYPE type) const {
  return all<&GameConfigNew::Builds, &ConfigBuild::positionType>(type);
}

Ref<ConfigBuildUpgradeTextLevel> GameConfigMgr::FindBuildingUpgradeTextLevel(int id, int level) const {
  Ref<ConfigBuildingUpgradeText> row = tables().BuildUpgradeTexts.find(id);
  // Searches by the level member, not by index. With entries for levels 2, 3 and 5, level 5 gives
  // the third and level 4 gives null, as does a building without a row.
  return row ? row->levels.find([&](auto& entry) { return entry && entry->level == level; }) : nullptr;
}

Ref<ConfigHomePopMenuDefine> GameConfigMgr::FindConfigHomePopMenuDefine(int enumId) const {
  // Null is an ordinary answer here, as an entry without a row has no condition.
  return tables().HomePopMenuDefine.find(enumId);
}

}  // namespace Kiv::Config
