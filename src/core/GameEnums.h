#pragma once
#include "config/Enums.h"

// Vocabulary of the game's state and battles. That of the tables stands in config/Enums.h.

namespace Kiv::Game::Enum {

enum class BattleType : int {
  NONE = 0,
  PVE = 256,
  PVE_RETRY = 257,
  DUNGEON = 512,
  DUNGEON_RETRY = 513,
  PVP = 1024,
  PVP_REVENGE = 1025,
  PVP_SPAR = 1026,
  HIDELEVEL = 2048,
  PAGODA = 2304,
  CLAN_HUNTING = 4096,
  CLAN_HUNTING_PRIVATE = 8192,
};

enum class BattleResultType : int { NONE = -1, LOSE = 0, WIN = 1, RUN = 2 };

enum class BattleHeroOwnerType : int { NONE = 0, PLAYER = 1, NPC = 2, FRIENDS = 3, OTHER_PLAYER = 4 };

enum class FightTargetType : int { NONE = 0, ENEMY = 1, FRIEND = 2 };

/// States of a fighter. Some share their names, but not their numbers, with attributes.
enum class StatusName : int {
  STATUS_DIE = 300,
  STATUS_POISONING = 301,
  STATUS_DIZZ = 302,
  STATUS_SILENCE = 303,
  STATUS_FREEZE = 304,
  STATUS_SCOFF = 305,
  STATUS_CONFUSION = 306,
  STATUS_STONE = 308,
  STATUS_INVISIBLE = 309,
  STATUS_CURSE = 310,
};

enum class SpecialSkillType : int { NOT_SPECIAL = -1, FRIEND_MIN_HP_PERSENT = 0, SELF = 1, FRIEND_ALL = 2 };

/// A cap that stands in the way of a cost.
enum class LevelLimit : int { None = 0, HeroLevel = 1, MaxHeroLevel = 2, AccountLevel = 3 };

/// The dialogs that offer not to be shown again.
enum class ShowDialogMoudle : int {
  Inventory = 0,
  JewelSocket = 1,
  Recalibrate = 2,
  BuildingSpeed = 3,
  BattlePve = 4,
  WorldBossBuyCount = 5,
  QuickBuyConfirm = 6,
  ConstellationUpgrade = 7,
  ConstellationSpin = 8,
  GodUnlock = 9,
  BuyItemShop = 10,
  BuyArenaShop = 11,
  BuyBlackShop = 12,
  Mission = 13,
  JewelSocketReplace = 14,
};

/// The player's hand, for where tips and pop-ups open.
enum class PlayerHandFav : int { NONE = 0, LEFT = 1, RIGHT = 2 };

enum class GestureType : int {
  None = 0,
  Up = 1,
  Down = 2,
  Left = 3,
  Right = 4,
  Horiontal = 5,
  Vertical = 6,
  Tap = 7,
  Pick_In = 8,
  Pick_Out = 9,
};

}  // namespace Kiv::Game::Enum
