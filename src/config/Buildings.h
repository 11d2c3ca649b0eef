#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// The buildings of the home base.

namespace Kiv::Config {

/// Costs and needs of reaching a level, and what a building has at that level.
struct ConfigBuildLevel : Object {
  int level = 0;
  Currency currency{};
  int gold = 0, wood = 0, stone = 0, iron = 0;
  int time = 0;          // seconds
  int castleLvlReq = 0;  // castle level, account level and stage needed
  int charLvlReq = 0;
  float produceResource = 0;   // an hour
  float resourceCapacity = 0;  // of the iron mine: hours
  std::string shape;           // model, and the node of the layout where it stands
  std::string buildingShape;   // model while it is being built
  int heroSlots = 0;           // limits that the castle sets for the account
  int heroLvLimit = 0, resourceBuildLimit = 0, goldMineBuildLimit = 0, rotisserieBuildLimit = 0;
  int buffPotion = 0;
  int icon = 0;  // under "Icon/"
  int rewardExp = 0, maxWorkerNum = 0, stageReq = 0;
};

/// A kind of building; entry 0 of its levels is level 1.
struct ConfigBuild : Object {
  BUILD_CATEGORY id{};
  std::string name;  // language key
  std::string desc;
  BUILD_TYPE type{};
  BUILD_POSITION_TYPE positionType{};
  int maxNum = 0, position = 0;
  List<int> buildGroup;  // buildings whose workers this one assigns
  int isOpen = 0;        // 1: not available yet
  Currency resource{};
  List<Ref<ConfigBuildLevel>> levels;
};

/// A line about what an upgrade brings.
struct ConfigBuildUpgradeDesc : Object {
  std::string descText;  // language key, a format of currentParam and "+" nextParam
  std::string currentParam, nextParam;
  BUILD_UPGRADE_DESC_TYPE type{};
  std::string icon, descName;
};

struct ConfigBuildUpgradeTextLevel : Object {
  int level = 0;
  List<Ref<ConfigBuildUpgradeDesc>> descs;
};

struct ConfigBuildingUpgradeText : Object {
  BUILD_CATEGORY id{};
  List<Ref<ConfigBuildUpgradeTextLevel>> levels;
};

/// When an entry of the building menu can be used; one without a row always can.
struct ConfigHomePopMenuDefine : Object {
  int enumId = 0;
  int id = 0;        // game condition
  int lockType = 0;  // 0: hidden while locked, else grey
  std::string desc;
};

}  // namespace Kiv::Config
