/*
 * Names the whole numbers that game tables, messages and stored files use for kinds, states and
 * conditions. Every enum is scoped and based on int, so turning a number into a name takes a cast,
 * and a number without a name survives that cast and matches no case. The same word often has
 * different numbers in different enums, so convert between them by name and not by casting. A
 * member initialised with {} holds 0, which is an empty value in many enums, a real choice in some
 * and unnamed in others. The two structs of bits hold plain ints instead, so that their values can
 * be combined without casts.
 */
#pragma once

// Vocabulary of the game tables. The same numbers stand in server messages and stored files.

namespace Kiv::Game::Enum {

// Zero is OTHER, so an unset type reads as a character that is neither hero, monster nor NPC.
enum class CharacterType : int { OTHER = 0, HERO = 1, MONSTER = 2, NPC = 3 };

/// Currencies and resources of an account.
enum class Currency : int {
  // The numbers have gaps: 6, 7, 13 and 14 have no name, and DOLLAR stands apart at 101. Do not
  // loop over the range or size an array by the count of names.
  NONE = 0,
  GEM = 1,
  COIN = 2,
  MEDAL = 3,
  CLAN_SCORE = 4,
  FRIEND_SCORE = 5,
  ENERGY = 8,
  WOOD = 9,
  STONE = 10,
  IRON = 11,
  PVP_ENERGY = 12,
  PAGODA = 15,
  DOLLAR = 101,
};

/// Category of an item or a piece of equipment; the equipment slots are 11 to 15.
enum class GlobalCategory : int {
  NONE = 0,
  // ConfigEquipment::GetEquipPosition subtracts this value to get the slot, so 11 to 15 must keep
  // the order of EquipSlotEnum: HELMET is 12 - 11 = 1, which is HEAD.
  WEAPON = 11,
  HELMET = 12,
  BODY = 13,
  GLOVE = 14,
  FEET = 15,
  // Just past the slots: 16 - 11 = 5 is EquipSlotEnum::NONE, so this category has no place on a
  // hero.
  HELMET_ACC = 16,
  CLOTHS_FASHION = 20,
  RES_CURRENCY = 21,
  RUNE_SKILL = 30,
  RUNE_ATTR = 36,
  MATERIAL = 37,
  GOODS = 38,
  ITEM_RECIPE = 45,
  VOUCHER = 47,
  BUNDLE = 50,
  GOD = 51,
  GOODS_SPEEDUP = 52,
  GOODS_EXP = 53,
  GOODS_CD = 54,
  DUNBEON_KEY = 55,
  EQUIP_FRAGMENT = 56,
};

/// Attributes, battle values and states. Some numbers have two names, one for each place of use.
enum class AttributeName : int {
  None = 0,
  // For these first three, GetEquipAttrVal reads the members str, dex and intelligence of an
  // equipment row.
  Defence = 1,
  Dexterity = 2,
  Damage = 3,
  BasicCritMult = 4,
  Hp = 11,
  Atk = 12,
  Armor = 13,
  Accuracy = 14,
  Speed = 15,
  Evasion = 16,
  Crit = 17,
  CritMult = 18,
  DamageReduce = 20,
  DamageIncrease = 21,
  ADD_CURE = 22,
  REDUCE_CURE = 23,
  DMG_CLEAR = 24,
  CurrentHp = 101,
  Shield = 102,
  // The numbers 101, 102 and 201 to 204 each have two names in this enum. The compiler sees one
  // value, so a switch cannot have a case for both names, and the place of use must tell which one
  // is meant.
  CURR_HP = 101,
  // From 101 to 108 the order is that of Hp to CritMult, 90 higher: Atk is 12 and CURR_ATK is 102.
  CURR_ATK = 102,
  CURR_ARM = 103,
  CURR_ACCURACY = 104,
  CURR_SPD = 105,
  CURR_EVASION = 106,
  CURR_CRIT = 107,
  CURR_CRIT_DMG_MULT = 108,
  CURR_DMG = 109,
  // From 200 to 204 the order is that of DamageReduce to DMG_CLEAR, 180 higher: ADD_CURE is 22 and
  // CURR_ADD_CURE is 202.
  CURR_REDUCEDMG = 200,
  CURR_ADD_DMG = 201,
  CURR_ADD_CURE = 202,
  CURR_REDUCE_CURE = 203,
  CURR_DMG_CLEAR = 204,
  // Far above the other numbers, so an array indexed by attribute number is not practical.
  CURR_RAGE = 16777215,
  Invisible = 201,
  Taunt = 202,
  Slient = 203,
  Freezing = 204,
  Puzzle = 206,
  Stone = 207,
  Dizzy = 208,
  STATUS_CONFUSION = 300,
  STATUS_FREEZE = 301,
  STATUS_SCOFF = 302,
  STATUS_DIZZ = 303,
  STATUS_DIE = 304,
  STATE_CLEAR = 399,
  STATUS_INVISIBLE = 401,
  // An INC number is that of its base attribute plus 1000: Hp is 11 and INC_HP is 1011,
  // DamageReduce is 20 and INC_REDUCEDMG is 1020. Keep the offset when adding one.
  INC_HP = 1011,
  INC_ATK = 1012,
  INC_ARM = 1013,
  INC_ACC = 1014,
  INC_SPD = 1015,
  INC_EVA = 1016,
  INC_CRIT = 1017,
  INC_CRITDMGMULT = 1018,
  INC_REDUCEDMG = 1020,
  HALO_FIRE = 500,
  HALO_WATER = 501,
  HALO_WOOD = 502,
};

/// How the attribute computation keeps an attribute.
enum class AttributeType : int { PRIMARY = 1, FOREIGN = 2, FOREIGN_PERCENT = 3, STATUS = 11, DYNAMIC = 10 };

/// How the values of an attribute are written.
enum class NUMBER_TYPES : int { NONE = 0, ABS = 1, PERCENT = 2, THOUSAND = 3 };

// Agrees with NUMBER_TYPES from 0 to 2, but has no counterpart to THOUSAND, so a 3 cast to this
// type has no name.
enum class AttrValueType : int { NONE = 0, ABSOLUTE = 1, PERCENT = 2 };

// Here 2 is PercentInt and 3 is Percent, while AttrValueType has PERCENT at 2, so a cast between
// the two changes the meaning.
enum class AttrDisplayType : int { None = 0, Integer = 1, PercentInt = 2, Percent = 3 };

// Zero has no name, so an unset value equals no enumerator.
enum class ItemObType : int { STAGE_DROP = 1 };

/// Functions of the game that unlock by a condition.
enum class FunctionID : int {
  FUNCTION_ID_NONE = 0,
  FUNCTION_ID_ARMORY = 1,
  FUNCTION_ID_CRAFTING = 2,
  FUNCTION_ID_CONSTELLATION = 3,
  FUNCTION_ID_ARENA = 4,
  FUNCTION_ID_INVENTORY = 5,
  FUNCTION_ID_QUEST = 6,
  FUNCTION_ID_MAIL = 7,
  FUNCTION_ID_FRIEND = 8,
  FUNCTION_ID_MISSION = 9,
  FUNCTION_ID_SHOP = 10,
  FUNCTION_ID_ACHIEVEMENT = 11,
  FUNCTION_ID_COMBINE = 12,
  FUNCTION_ID_ACTIVITY = 13,
  FUNCTION_ID_ZODIAC_ASTROLABE = 20,
  FUNCTION_ID_ZODIAC_PACK = 21,
  FUNCTION_ID_ZODIAC_COUPLE = 22,
  FUNCTION_ID_ZODIAC_ASTROLOPY = 23,
  // The names from here to 38 extend earlier ones, but no arithmetic leads from one to the other:
  // SHOP is 10 and SHOP_GROCERY 30, COMBINE is 12 and COMBINE_EQUIP 36.
  FUNCTION_ID_CRAFTING_UPGRADE = 24,
  FUNCTION_ID_CRAFTING_ENHANCE = 25,
  FUNCTION_ID_CRAFTING_READJUST = 26,
  FUNCTION_ID_ARMORY_EQUIPMENT = 27,
  FUNCTION_ID_ARMORY_SKILL = 28,
  FUNCTION_ID_ARMORY_ATTRIBUTE = 29,
  FUNCTION_ID_SHOP_GROCERY = 30,
  FUNCTION_ID_SHOP_GUILD = 31,
  FUNCTION_ID_SHOP_ARENA = 32,
  FUNCTION_ID_SHOP_GEMS = 33,
  FUNCTION_ID_MISSION_DAY = 34,
  FUNCTION_ID_MISSION_MAIN = 35,
  FUNCTION_ID_COMBINE_EQUIP = 36,
  FUNCTION_ID_COMBINE_RUNE = 37,
  FUNCTION_ID_COMBINE_MATERIAL = 38,
  FUNCTION_ID_WEEKLY_CHECKIN = 39,
  FUNCTION_ID_MONTHLY_CHECKIN = 40,
  FUNCTION_ID_BUILDING_TEMPLE = 100,
  FUNCTION_ID_IMPROVEMENT_PREV_STAGE = 200,
  FUNCTION_ID_CREATE_HERO = 201,
  FUNCTION_ID_IMPROVEMENT_FORMATION = 202,
  FUNCTION_ID_HERO_CHANGE = 210,
};

enum class CharacterGender : int { NONE = 0, MALE = 1, FEMALE = 2 };

/// A hero's weapon line. Category c holds the jobs 3c - 2 to 3c.
enum class HeroJobCategory : int {
  NONE = 0,
  JOB_SAMURAI = 1,
  JOB_ASSASIN = 2,
  JOB_WITCH = 3,
  // For category 4 the rule gives jobs 10 to 12, LANCER to GRAGOON. Categories 5 and 7 have no
  // name, and neither have jobs 13 to 15 and 19 to 21.
  JOB_KNIGHT = 4,
  JOB_RANGER = 6,
  JOB_PRIEST = 8,
  // The rule holds for the NPC lines too: category 20 covers jobs 58 to 60, and NPCJOB_LANCE is
  // 59.
  JOB_NPC_LANCE = 20,
  JOB_NPC_GIFRE = 21,
  JOB_NPC_DOOKI = 22,
  JOB_NPC_TIKKI = 23,
  JOB_NPC_NOELLE = 24,
  JOB_NPC_SAFIYA = 25,
  // Its jobs would be 76 to 78, none of which has a name in HeroJob.
  JOB_NPC_AMORETTE = 26,
};

// The category follows from the job as (job + 2) / 3 in whole numbers: PALADIN gives 13 / 3 = 4,
// JOB_KNIGHT, and NONE gives 2 / 3 = 0. A new job must take a number inside the three of its
// category.
enum class HeroJob : int {
  NONE = 0,
  WARRIOR = 1,
  BERSERKER = 2,
  GLADIATOR = 3,
  ASSASSIN = 4,
  PIRATE = 5,
  NINJA = 6,
  PYROMANCER = 7,
  ELEMENTALIST = 8,
  NECROMANCER = 9,
  LANCER = 10,
  PALADIN = 11,
  GRAGOON = 12,
  HUNTER = 16,
  ROGUE = 17,
  TRAPPER = 18,
  PRIEST = 22,
  PUNISHER = 23,
  ARCHON = 24,
  // The second number of its category, whereas the other NPC jobs take the first: GIFRE is 3 * 21
  // - 2 = 61.
  NPCJOB_LANCE = 59,
  NPCJOB_GIFRE = 61,
  NPCJOB_DOOKI = 64,
  NPCJOB_TIKKI = 67,
  NPCJOB_NOELLE = 70,
  NPCJOB_SAFIYA = 73,
};

/// Ways to obtain an NPC hero; the highest one is shown.
enum class NPCAccessType : int { NONE = 0, PLOT = 1, TASK = 2, SHOP = 3, FREEACTIVITY = 4, PAYACTIVITY = 5 };

// FindForgeWeapons takes NONE as a request for all weapons. The numbers 20 to 25 are those of the
// same NPCs in HeroJobCategory, but 5 and 7 are named here and not there.
enum class EquipWeaponType : int {
  NONE = 0,
  SWORD = 1,
  DAGGER = 2,
  WAND = 3,
  SHIELD = 4,
  FIST = 5,
  BOW = 6,
  GUN = 7,
  ELEMENT = 8,
  NPC_LANCESWEAPON = 20,
  NPC_GIFREWEAPON = 21,
  NPC_DOOKIWEAPON = 22,
  NPC_TIKKIWEAPON = 23,
  NPC_NOELLEWEAPON = 24,
  NPC_SAFIYAWEAPON = 25,
};

/// Place of a piece of equipment on a hero.
enum class EquipSlotEnum : int { WEAPON = 0, HEAD = 1, BODY = 2, HAND = 3, FEET = 4, NONE = 5 };

// Starts at 1, so a zeroed effect type matches none of the three.
enum class EquipGroupEffectType : int { BaseAttr = 1, PercentAttr = 2, Skill = 3 };

enum class EquipUpgradeType : int { No = 0, Yes = 1 };

enum class EquipMaterialEnum : int {
  NONE = 0,
  UPGRADE = 1,
  AFFIX_ATTR = 2,
  WEAPON_SKILL = 3,
  WEAPON_ATTR = 4,
  SOCKET = 5,
};

// A coarser split than GlobalCategory, where a weapon is 11 and armour has a number for each
// piece. FindForgeCost compares with this one.
enum class ForgeEquipType : int { NONE = 0, WEAPON = 1, ARMOR = 2 };

// Same order as ElementName but other numbers: WATER is 2 here and 501 there. An offset of 499
// fits 1 to 3 but not NONE, which is 0 in both.
enum class GodType : int { NONE = 0, FIRE = 1, WATER = 2, WOOD = 3 };

enum class GodSkillUnlockType : int { None = 0, Level = 1, Gem = 2 };

enum class MonsterType : int {
  NONE = 0,
  NPC = 1,
  SUMMON_GOD = 2,
  NPC_PLUS = 3,
  BOSS = 4,
  WORLD_BOSS = 5,
  SPECIAL_NPC = 6,
  SUMMON_MONSTER = 7,
};

/// The numbers are those of the halo attributes.
enum class ElementName : int { NONE = 0, FIRE = 500, WATER = 501, WOOD = 502 };

/// Formula of the effect of a skill.
enum class SkillComputeStandard : int {
  NONE = 0,
  StandardFormula = 1,
  IgnoreArmorFormula = 2,
  DynamicDamageFormula = 3,
  SummonFormula = 4,
  HealingFormula = 5,
  RandomFormula = 6,
};

/// Difficulty of a stage.
enum class StageLevel : int { NONE = -1, EASY = 0, NORMAL = 1, HARD = 2 };

// There is no empty value, so an unset type reads as NORMAL. Config::StageType has the same two
// numbers but is a separate type.
enum class QuestStageType : int { NORMAL = 0, BOSS = 1 };

enum class QuestStarCondType : int {
  None = 0,
  RoundCount = 1,
  BattleWin = 2,
  NoHeroDie = 3,
  RoundCountBoss = 4,
  HeroHpLimit = 5,
  TeamHpLimit = 6,
  UseAppointHero = 7,
  UseAppointGod = 8,
  HeroCount = 9,
};

// Zero has no name here.
enum class ConfigBattle : int { SPEED_MEND = 1, SPEED_TO_TIME = 2, POSION_TIME = 3 };

enum class BuffAttributeType : int { NONE = 0, ATTRIBUTE = 1, STATUS = 2, ELEMENT = 3 };

enum class AnchorTarget : int { NONE = 0, SELF = 1, SELF_TEAM = 2, TARGET = 3 };

// These are plain numbers and not bits: HAND_LEFT | HAND_RIGHT is 3 | 4 = 7, which is WEAPON_LEFT
// and not HAND_BOTH. Zero is a real anchor, so an unset one means ORIGIN.
enum class EffectAnchor : int {
  ORIGIN = 0,
  HEAD = 1,
  CHEST = 2,
  HAND_LEFT = 3,
  HAND_RIGHT = 4,
  HAND_BOTH = 5,
  TAIL = 6,
  WEAPON_LEFT = 7,
  WEAPON_RIGHT = 8,
  WEAPON_BOTH = 9,
  CAMERA = 10,
  TEAM_CENTER_ENEMY = 11,
  TEAM_CENTER_PLAYER = 12,
  WEAPON_HAND_LEFT = 13,
  WEAPON_HAND_RIGHT = 14,
  WEAPON_HAND_BOTH = 15,
  POSITION_CENTER = 16,
  CHEST_FOLLOW = 17,
};

// Zero is BOX, so there is no way to tell an unset mode from a chosen one.
enum class EffectDeepMode : int { BOX = 0, BONE = 1, SCENE = 2 };

enum class EffectPlayMode : int { NONE = 0, ONCE = 1, LOOP = 2 };

enum class ShopType : int {
  NONE = 0,
  GOODS_STORE = 1,
  ARENA_STORE = 2,
  RECHARGE_STORE = 3,
  BLACK_STORE = 4,
  GUILD_STORE = 5,
  // The numbers jump from 5 to 11 here.
  ENAHNCE_CHARM = 11,
  LUCKY_CHARM = 12,
  // Not the number of the currency: Currency::COIN is 2.
  COIN = 13,
  RECALIBRATE_ITEM = 14,
  RECALIBRATE_LOCK_ITEM = 15,
  CHANGE_MEDICINE = 16,
  SPEED_BUILD = 17,
};

/// The moment of the game that starts a guide.
enum class NewbieGuideTriggerTimeType : int {
  NONE = 0,
  ENTER_CITY = 1,
  ENTER_BATTLE = 2,
  PRE_NEWBIE_GUIDE_COMPLETE = 3,
  BATTLE_VICTORY = 4,
  BATTLE_FAILED = 5,
  ACCOUNT_LEVEL_UP = 6,
  HERO_LEVEL_UP = 7,
  IN_PANEL = 8,
  HERO_CAN_ATTACK = 9,
  HERO_COUNT = 10,
  BEFORE_BATTLE_RESULT_VIC = 11,
  BUILDING_COMPLETE = 12,
  // A moment of its own beside ENTER_CITY; code that tests for 1 does not catch it.
  ENTER_CITY_2 = 13,
  PLAYER_ACTION_OVER = 14,
};

// Shares words with the trigger times but not their numbers: HERO_COUNT is 12 here and 10 there.
enum class NewbieGuideTriggerCondType : int {
  NONE = 0,
  TASK_DOING = 1,
  BUILDING_ACTIVED = 2,
  BUILDING_UNLOCK = 3,
  COMPLETE_GUIDE = 4,
  ACCOUNT_LEVEL = 5,
  HAVE_ITEM = 6,
  HAVE_EQUIPMENT = 7,
  COMPLETE_STAGE = 8,
  FUNCTION_UNLOCK = 9,
  BUILDING_LEVEL = 10,
  BUILDING_DOING = 11,
  HERO_COUNT = 12,
  HERO_LEVEL = 13,
  UNCOMPLETE_STAGE = 14,
  LOGIN_DAYS = 15,
};

// Zero is Equal, so a row without a comparison asks for an exact match. LESS and GREATER leave out
// equality; LE and GE include it.
enum class NewbieGuidTriggerCompareType : int { Equal = 0, LESS = 1, GREATER = 2, LE = 3, GE = 4 };

// Do not cast to NewbieGuideWeakCompCondType: IN_PANEL is 2 here and 1 there, and BUILDING_FINISH
// is 1 here and 3 there.
enum class NewbieGuideCompCondType : int { NONE = 0, BUILDING_FINISH = 1, IN_PANEL = 2 };

/// What a step of a guide waits for or shows.
enum class NewbieGuideScriptType : int {
  // Numbering starts at 1, so a zeroed step type matches no case.
  CLICK_BUTTON = 1,
  NORMAL_DRAMA = 2,
  REWARD_DRAMA = 3,
  CLICK_AVATAR = 4,
  CLICK_BUILDING_MODEL = 5,
  PANEL_LOADING_COMPLETE = 6,
  SIMPLE_DRAMA = 7,
  WAITSECONDS = 8,
  AREA_ANY_KEY = 9,
  DEPLOY = 10,
  LONG_PRESS = 11,
  SKILL_DRAG = 12,
  INVENTORY_BUTTON = 13,
  FUNC_DESC = 14,
};

/// How deep below the named object the target lies.
enum class NewbieGuideBtnSubType : int { TYPE1 = 1, TYPE2 = 2, TYPE3 = 3, TYPE4 = 4, TYPE5 = 5 };

enum class NewbieGuideStageType : int { NONE = 0, PVE = 1, DUNGEON = 2, PVP = 3, WOLRDBOSS = 4, PAGODA = 5 };

enum class NewbieGuideWeakType : int { NONE = 0, UI = 1, MODEL = 2 };

enum class NewbieGuideWeakEffectType : int { NONE = 0, RED = 1, POINTER = 2 };

enum class NewbieGuideWeakCompCondType : int {
  NONE = 0,
  IN_PANEL = 1,
  CHILD_POINT_COMP = 2,
  BUILDING_FINISH = 3,
};

}  // namespace Kiv::Game::Enum

namespace Kiv::Config {

/// What the id of a reward, price, drop or bundle entry names.
enum class RewardCategory : int {
  // FindBuyObtainItem takes NONE as any category.
  NONE = 0,
  // An id has meaning just together with its category, since the same number can name a piece of
  // equipment and an item.
  EQUIPMENT = 1,
  ITEM = 2,
  CURRENCY = 3,
  BUNDLE = 4,
  CONSTELLATION_PIECE = 5,
};

/// How a bundle gives its entries.
enum class BundleType : int { NONE = 0, RANDOM_N = 1, CUSTOM_N = 2, ALL = 3 };

enum class SortType : int { NONE = 0, ASC = 1, DESC = 2 };

// FindCombineItems compares the type of a group with these. The numbers are ten apart, so they
// cannot serve as places in a list.
enum class CombineType : int { NONE = 0, UPGRADE_ITEM = 11, ENHANCE_SCROLLER = 21, RUNE = 31, CRYSTAL = 41 };

/// How an amount between two price tiers is priced.
enum class IntDirType : int { Up = 1, Down = -1, Right = 0 };

enum class EquipForgeType : int { NONE = 0, FORGE = 1, BLACK_MARKET = 2 };

enum class ShopCondition : int {
  // The free case is 1 and not 0, so a zeroed condition is not the same as no condition.
  NO_CONDITION = 1,
  CREAT_ACCOUNT_DAYS = 2,
  SERVICE_TIME_AT = 3,
  ACCOUNT_LEVEL = 4,
  ENHANCE_LEVEL = 5,
  SPEEDITEM_LEVEL = 6,
  SPECIAL_OFFER = 7,
};

// Normal is 1, so a zeroed unlock type is not Normal.
enum class OccupationUnlockType : int { Normal = 1, AccountLevel = 2, HeroLevel = 3, Occupation = 4 };

/// Groups of the abilities of a job.
enum class AbilitySkillType : int { NormalATK = 1, CommonSkill = 2, AbilitySkill = 3, Unique = 4 };

// The reverse of TalentTreeShowType, where SKILL is 1 and ATTR is 2.
enum class SkillUpgradeType : int { Attr = 1, Skill = 2 };

// Zero is a real reference, so an unset one means InputPosition.
enum class RangePostionRefs : int { InputPosition = 0, CasterPosition = 1, GloablPosition = 2 };

enum class SkillDestPosDirEnum : int { NONE = 0, BACK = 1 };

enum class BuffEffectType : int { NONE = 0, BUFF = 1, DEBUFF = 2, DISPEL = 3, IMMUNITY = 4 };

enum class BuffTriggerType : int {
  NONE = 0,
  IMMEDIATELY = 1,
  DOT = 2,
  ROUND = 3,
  ROUND_TRIGGER = 4,
  ROUND_SACRIFICE = 5,
  HALO = 6,
};

enum class BuffDataType : int { NONE = 0, BUFF_TARGET = 1, BUFF_CASTER = 2 };

// The same numbers as AttrValueType, with NUMBER in the place of ABSOLUTE.
enum class BuffValueType : int { NONE = 0, NUMBER = 1, PERCENT = 2 };

// After NONE the values come in pairs: the odd one is before an event and the next even one after
// it, as 5 and 6 for CURE.
enum class BuffBornType : int {
  NONE = 0,
  BEFORE_ATTACK = 1,
  AFTER_ATTACK = 2,
  BEFORE_UNATTACK = 3,
  AFTER_UNATTACK = 4,
  BEFORE_CURE = 5,
  AFTER_CURE = 6,
  BEFORE_ONCURE = 7,
  AFTER_ONCURE = 8,
};

enum class StageType : int { Normal = 0, Boss = 1 };

/// Whose health bar it is.
enum class ConfigHpTierType : int { Hero = 1, Monster = 2, Boss = 3 };

enum class GameOverCondType : int { GameOver = 1, GameLose = 2 };

// The numbers fall into two ranges, 1001 to 1003 and 2001 to 2002, with None at zero.
enum class GameOverParamCondType : int {
  None = 0,
  AllPlayersDead = 1001,
  AllEnemiesDead = 1002,
  TargetRoleDead = 1003,
  PlayerCoundRound = 2001,
  EnemeyCoundRound = 2002,
};

// Zero is And, so an unset operation asks for both sides to hold.
enum class BooleanOperation : int { And = 0, Or = 1 };

enum class WorldBossSkillCondType : int { None = 0, Time = 1, HPPercent = 2, HP = 3, Round = 4 };

/// Kinds of buildings; the level of the castle sets the limits of the others.
enum class BUILD_CATEGORY : int {
  NONE = 0,
  CASTLE = 1,
  GUILD = 2,
  COMBINE = 3,
  // The resource buildings run in the opposite order to the currencies: IRON, STONE, WOOD are 4,
  // 5, 6 here but 11, 10, 9 in Currency.
  IRON = 4,
  STONE = 5,
  WOOD = 6,
  GOLDMINE = 7,
  ROTISSERIE = 8,
  JEWEL = 9,
  ALTAR = 10,
  BLACKMARKET = 11,
  QUEST = 12,
  ARENA = 13,
  RUINS = 14,
  ACHIEVEMENT = 15,
  FRIEND = 16,
  BAG = 17,
  MAIL = 18,
  BLACKSMITH = 19,
  ASTROLOGY = 20,
};

enum class BUILD_TYPE : int { NONE = 0, FEATURE = 1, RESOURCE = 2 };

enum class BUILD_POSITION_TYPE : int { SPECIFY = 1, ANYWHERE = 2 };

enum class BUILD_UPGRADE_DESC_TYPE : int { LIMIT = 1, NUMBER = 2, UNLOCK = 3, HEROLEVEL = 4 };

// NUMBER is 1 here but 2 in BUILD_UPGRADE_DESC_TYPE, so keep the two fields of a description
// apart.
enum class BUILD_UPGRADE_DESCVALUE : int { NUMBER = 1, RATE = 2 };

enum class MissionType : int { NONE = 0, MAIN = 1, SPECIAL = 2, BRANCH = 3, DAILY = 4 };

/// What a condition tests; its four parameters stand beside it in the row.
enum class MissionTarget : int {
  MISSION_TARGET_Def = -2,
  MISSION_TARGET_FALSE = -1,
  // Zero is TRUE, so a target left at 0 names this one and not an empty value; the negative
  // numbers are FALSE and Def.
  MISSION_TARGET_TRUE = 0,
  // The numbers from here to 5070 leave gaps for related targets, so test for names and never for
  // consecutive values.
  MISSION_TARGET_PVE_STAGE_UNLOCK = 1010,
  MISSION_TARGET_PVE_STAGE_STARS = 1011,
  MISSION_TARGET_PVE_ILAND_UNLOCK = 1030,
  MISSION_TARGET_PVE_ILAND_STARS = 1031,
  MISSION_TARGET_DUNGEON_TOTAL_COUNT = 1050,
  MISSION_TARGET_DAILY_DUNGEON_COUNT = 1051,
  MISSION_TARGET_PEV_STAGE_COUNT = 1060,
  MISSION_TARGET_DAILY_PEV_STAGE_COUNT = 1061,
  MISSION_TARGET_PVE_HIDE_STAGE = 1070,
  MISSION_TARGET_HERO_COUNT = 2010,
  MISSION_TARGET_HERO_LEVEL = 2020,
  MISSION_TARGET_HERO_LEVEL_AMOUNT = 2025,
  MISSION_TARGET_HERO_JOB_AMOUNT = 2030,
  MISSION_TARGET_HERO_SWITHCH_JOB = 2040,
  MISSION_TARGET_NPC_COUNT = 2050,
  MISSION_TARGET_HERO_OCC_EXP = 2060,
  MISSION_TARGET_NEW_HERO_ACCOUNT = 2070,
  MISSION_TARGET_HERO_NPC_COUNT = 2080,
  MISSION_TARGET_HERO_GENDER_COUNT = 2090,
  MISSION_TARGET_EQUIP_UPGRADE = 3010,
  MISSION_TARGET_EQUIP_ENHANCE = 3020,
  MISSION_TARGET_EQUIP_ENHANCE_LEVEL = 3025,
  MISSION_TARGET_EQUIP_REF = 3030,
  MISSIONG_TARGET_GET_EQUIPMENT = 3035,
  MISSIONG_TARGET_GET_EQUIPMENT_SET = 3037,
  MISSION_TARGET_COMBINE_ITEM = 3040,
  MISSION_TARGET_EQUIP_ON_HEROS = 3050,
  MISSION_TARGET_BUILD_UNLOCK = 4010,
  MISSION_TARGET_BUILD_CREATE = 4020,
  MISSION_TARGET_BUILD_UPGRADE = 4030,
  MISSION_TARGET_BUILD_GET = 4040,
  MISSION_TARGET_AMOUNT_ITEM = 5010,
  MISSION_TARGET_HAS_ITEM = 5015,
  MISSION_TARGET_HAD_ITEM = 5018,
  MISSION_TARGET_HAD_BUNDLE = 5019,
  MISSION_TARGET_AMOUNT_COIN = 5020,
  MISSION_TARGET_AMOUNT_ACHIEVEMENT = 5030,
  MISSION_TARGET_FINISH_ACHIEVEMENT = 5031,
  MISSION_TARGET_LOTTERY_COUNT = 5070,
  MISSION_TARGET_ACCOUNT_LV = 10010,
  MISSION_TARGET_MAIN_MISSION = 10011,
  MISSION_TARGET_FINISH_NEWBEE = 10013,
  MISSION_TARGET_LOGIN_DAYS = 10020,
  MISSION_TARGET_PVE_CLAIM_CAHEST = 10030,
  MISSION_TARGET_PURCHASE_ITEMS = 11010,
  MISSION_TARGET_INVITE_FRIENDS = 12010,
  MISSION_TARGET_DAY_MISSION = 13010,
  MISSION_TARGET_FINISH_MISSION = 14010,
  MISSION_TARGET_CLIAM_MISSION = 14020,
  MISSION_TARGET_OPEN_BLACK_MARKET = 20001,
  // From here to 20047 there are no gaps, so a new target cannot be put next to a related one.
  MISSION_TARGET_BATTLE_SKILL_COUNT = 20031,
  MISSION_TARGET_BATTLE_VECTORY_WITH_JOB = 20032,
  MISSION_TARGET_BATTLE_VECTORY_HERO_COUNT = 20033,
  MISSION_TARGET_BATTLE_VECTORY_LOW_HP = 20034,
  MISSION_TARGET_BATTLE_MONSTER_KILL = 20035,
  MISSION_TARGET_BATTLE_STILL_STAND = 20036,
  MISSION_TARGET_ARENA_FIGHT = 20037,
  MISSION_TARGET_ARENA_WIN = 20038,
  MISSION_TARGET_ARENA_COMBO = 20039,
  MISSION_TARGET_ARENA_DEFEND = 20040,
  MISSION_TARGET_ARENA_SCORE = 20041,
  // Lies among the arena targets: a range test from 20037 to 20043 would catch this one too.
  MISSION_TARGET_FRIEND_COUNT = 20042,
  MISSION_TARGET_ARENA_DAILY_WIN = 20043,
  MISSION_TARGET_BATTLE_VECTORY_HAS_JOB = 20044,
  MISSION_TARGET_BATTLE_QUICK_FINISH = 20045,
  MISSION_TARGET_BATTLE_FOCUS_ON_MONSTER = 20046,
  MISSION_TARGET_BATTLE_SKILL_TARGET_COUNT = 20047,
};

enum class DailyMissionScoreRewardType : int { None = 0, Ordinary = 1, VIP = 2 };

/// The part of the game state that changed, so that its conditions are tested again.
enum class TaskModulesType : int {
  None = 0,
  ACCOUNT = 1,
  Battle = 2,
  Arean = 3,
  Quest = 4,
  Building = 5,
  Other = 6,
};

/// Kind of an activity in tracking events.
enum class ActivityType : int { NONE = 0, SEVEN_DAYS = 1, CHEST = 2, WISH = 3, SIGN_MONTH = 99 };

/// The view that plays a line of dialogue.
enum class DramaType : int { NONE = 0, TEXT = 1, PICTURE = 2 };

/// Bits of ConfSkillLevel::category.
struct SkillCategoryBit {
  // Powers of two, joined with | and tested with &: ATTACK | DAMAGE is 5, and 5 & ABILITY is 0.
  // Comparing the whole value with == fails as soon as a second bit is set.
  static constexpr int ATTACK = 1, ABILITY = 2, DAMAGE = 4, SUMMON = 8, TRANS = 16, MIRROR = 32;
};

/// Bits of the cast_target of a skill; SLOT is compared as the whole value.
struct ConfSkillSelectSymbols {
  // ENEMY | ALIVE is 18, and each part is tested with &. SLOT is 256 + 4 and so contains the bit
  // of ALLY: 260 & ALLY is not 0. Compare with SLOT before testing that bit.
  static constexpr int FRONT = 1, ENEMY = 2, ALLY = 4, SELF = 8, ALIVE = 16, DEATH = 32, SLOT = 260;
};

}  // namespace Kiv::Config

/// Kinds of wishing draws.
enum class WishingLotteryType : int {
  NONE = 0,
  // COIN is 1 here but 2 in Currency, where 1 is GEM.
  COIN = 1,
  GEM_TICKET = 2,
  BLUE_CAR_TICKET = 3,
  PURPLE_CAR_TICKER = 4,
  VOUCHER = 5,
};

/// The period after which a purchase limit starts anew.
enum class ShopLimitType : int { NONE = 0, DAILY = 1, LIFELONG = 2, TIME = 3, WEEK = 4, Month = 5 };

// The reverse of SkillUpgradeType, where Attr is 1 and Skill is 2; a cast between them would swap
// the two.
enum class TalentTreeShowType : int { SKILL = 1, ATTR = 2 };
