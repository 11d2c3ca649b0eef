#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Constants, account levels, avatars and other small tables of the whole game.

namespace Kiv::Config {

/// A tunable constant; the game names its id in ConfigConstants.
struct ConfigInit : Object {
  int id = 0;
  std::string name;
  int value = 0;
};

/// An account level.
struct ConfigCharacter : Object {
  int id = 0, charLvl = 0;
  int exp = 0;  // completes the level below this one
  int energyCap = 0;
};

/// An avatar or frame of a player or a clan; key and id agree.
struct ConfigPlayerAvatar : Object {
  int id = 0;
  std::string icon;         // under "PlayerIcon/", of clans under "Clan/Sprite/"
  int unlockCondition = 0;  // 1: for VIP accounts only
  int unlockConditionParm = 0;
  std::string desc;
};

}  // namespace Kiv::Config

struct ConfigTime : engine::Object {
  int id = 0;
  int64_t startTime = 0, endTime = 0;
  int cycle = 0, interval = 0;
};

/// A text of the loading screen, for accounts of these levels.
struct ConfigLoadingTips : engine::Object {
  int id = 0, minLv = 0, maxLv = 0;
  std::string desc;
};
