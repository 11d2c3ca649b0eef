#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Clans and their hunts. Clan buildings: 1 hall, 4 hunting ground, 5 storehouse.

namespace Kiv::Config {

/// A button of the clan hall.
struct ConfigClanMain : Object {
  int id = 0;
  std::string name;  // language key
  std::string icon;
  int jumpId = 0;
  int open = 0;  // 1: shown
};

/// Costs of reaching a level, and what a clan building has at that level.
struct ConfigClanBuildsUpgrade : Object {
  int id = 0, level = 0;
  int maxCount = 0;  // members
  int maxWood = 0, maxStone = 0, maxIron = 0, maxWealth = 0, wood = 0, stone = 0, iron = 0, wealth = 0;
  int honor = 0;
  int castleLvlReq = 0;  // hall level needed
};

/// How many members may hold a title at a hall level.
struct ConfigClanMemberTitle : Object {
  int level = 0, titleId = 0, maxCount = 0;
};

struct ConfigClanTitleActivity : Object {
  int id = 0, score = 0;
  std::string nameKey;  // language key
};

struct ConfigClanAuthority : Object {
  int id = 0;
  List<int> positions;
};

/// A boss that the clan hunts together.
struct ConfigClanHunting : Object {
  int id = 0, huntingId = 0, level = 0, requireHuntingGroundLevel = 0, requireResourece = 0, maxFeed = 0;
  int maxRewardAddition = 0;  // at full feeding, in ten-thousandths
  int mainMonster = 0, waveConfig = 0, killReward = 0, publicReward = 0;
  List<int> rankingRewards;
};

/// A hunt for one member.
struct ConfigClanPrivateHunting : Object {
  int id = 0;
  int sort = 0;  // the hunt, and in preconditionId its level
  int preconditionId = 0, huntingGroundLevel = 0, showMonster = 0, waveId = 0;
  int dropId = 0;  // a bundle
  int resultId = 0;

  int huntingId() const;
  int huntingLevel() const;
};

}  // namespace Kiv::Config
