/*
 * Gathers the row types of the config headers into one root object, with one container for each
 * table. A Map serves tables that are read by key, a List those that are scanned by a field of the
 * row or read in order. GameConfigMgr reaches the members through tables() and hands out rows or
 * whole containers. Rows refer to each other by plain ids, so joining two tables is the work of
 * the lookups and nothing here enforces that an id exists.
 */
#pragma once
#include "config/Battles.h"
#include "config/Buildings.h"
#include "config/Clans.h"
#include "config/Crafting.h"
#include "config/Equipment.h"
#include "config/General.h"
#include "config/Guide.h"
#include "config/Heroes.h"
#include "config/Items.h"
#include "config/Missions.h"
#include "config/Shops.h"
#include "config/Skills.h"
#include "config/Stages.h"

namespace Kiv::Config {

/// The game's tables, as the configuration document holds them. Rows stand in the order of the document.
struct GameConfigNew : Object {
  List<Ref<ConfigBindInfoReward>> BindInfoReward;
  // The key is the hero category. Each row holds the levels of that category in a list, which
  // FindHeroLevel reads by position: level 1 is entry 0. Not to be confused with HeroJobs, whose
  // rows are starting values.
  Map<int, Ref<ConfigHeroJob>> HeroLevels;
  Map<int, Ref<ConfigAttrName>> ConfigAttrNames;
  Map<int, Ref<ConfigEquipment>> ConfigEquipments;
  List<Ref<ConfigEquipAffixAttr>> ConfigEquipAffixAttrs;
  Map<int, Ref<ConfigItem>> Items;
  Map<int, Ref<ConfigStage>> QuestStage;
  // The type is written with Config:: here and in the other members that share their type's name.
  // Within the struct the bare name means the member once it is declared, so dropping the
  // qualifier would make the declaration ill-formed.
  Map<int, Ref<Config::ConfigMonsterShape>> ConfigMonsterShape;
  Map<int, Ref<Config::ConfigEquipUpgrade>> ConfigEquipUpgrade;
  List<Ref<Config::ConfigItemIndex>> ConfigItemIndex;
  // Read by FindInitConfig and GlobalParam, which take the key as the id of the constant.
  Map<int, Ref<ConfigInit>> ConfigInitArgs;
  Map<int, Ref<ConfigBattleConfig>> ConfigBattle;
  List<Ref<Config::ConfigFriendInviteReward>> ConfigFriendInviteReward;
  Map<int, Ref<Config::ConfigBundle>> ConfigBundle;
  List<Ref<Config::ConfigQuestStarReward>> ConfigQuestStarReward;
  List<Ref<Config::ConfigQuestStar>> ConfigQuestStar;
  Map<int, Ref<Config::ConfigDrop>> ConfigDrop;
  // A list, so FindAccountExp scans it for charLvl; neither the position nor the id of a row
  // serves as the level.
  List<Ref<Config::ConfigCharacter>> ConfigCharacter;
  List<Ref<ConfigBuild>> Builds;
  Map<int, Ref<ConfigBuildingUpgradeText>> BuildUpgradeTexts;
  List<Ref<ConfigSkillGemLevel>> SkillGemLvls;
  Map<int, Ref<ConfigJobSkills>> WeaponSkillTree;
  // Searched by the job field. A hero category gets here through OccupationTree, whose first job
  // names the row.
  List<Ref<ConfigJobInit>> HeroJobs;
  List<Ref<ConfigJobAttrRelation>> AttrRelations;
  Map<int, Ref<ConfigSmith>> EquipSmith;
  Map<int, Ref<ConfigSmithCost>> EquipSmithCost;
  List<Ref<ConfigRecipe>> Recipes;
  Map<int, Ref<ConfigDungeon>> Dungeons;
  Map<int, Ref<ConfigPagoda>> Pagoda;
  Map<int, Ref<ConfigPagodaMap>> PagodaMap;
  List<Ref<ConfigDayMission>> DayMission;
  List<Ref<ConfigDaiyMissionScore>> MissionDayScore;
  Map<int, Ref<ConfigDrama>> Dramas;
  List<Ref<ConfigEquipGroup>> EquipGroups;
  Map<int, Ref<ConfigEquipTree>> EquipTree;
  Map<int, Ref<ConfigGemStar>> GemStars;
  // Holds the levels of a god, by key; the texts, cooldown and skills stand in ConfigGodMains,
  // searched by id.
  Map<int, Ref<ConfigGod>> SummonGods;
  List<Ref<ConfigGodMain>> ConfigGodMains;
  List<Ref<ConfigArenaLevel>> ArenaLevel;
  Map<int, Ref<ConfigBuyObtain>> BuyObtains;
  Map<int, Ref<ConfigShop>> Shops;
  Map<int, Ref<ConfigShopMystery>> ShopMysterys;
  Map<int, Ref<ConfigShopSpecial>> ShopSpecials;
  Map<int, Ref<ConfigShopTreasure>> ShopTreasures;
  Map<int, Ref<ConfigShopMysterRefresh>> ShopMysterRefreshs;
  Map<int, Ref<ConfigWorldBossAI>> WorldBossAIs;
  Map<int, Ref<ConfigWorldBoss>> WorldBosses;
  Map<int, Ref<ConfigCombine>> Combines;
  Map<int, Ref<ConfigEquipEnhanceCostNew>> EnhanceCosts;
  List<Ref<ConfigEquipEnhanceNew>> Enhances;
  List<Ref<ConfigEquipStar>> EquipStars;
  List<Ref<ConfigInventorySort>> InventorySorts;
  Map<int, Ref<ConfigEquipSocketRelative>> EquipSocketRelatives;
  Map<int, Ref<ConfigRuneExchange>> RuneExchanges;
  List<Ref<ConfigAnimFade>> AnimFades;
  Map<int, Ref<ConfigShopRefresh>> ShopRefreshes;
  List<Ref<ConfigAchievement>> Achievements;
  List<Ref<ConfigAchievementScore>> AchievementScores;
  List<Ref<ConfigRuneLevel>> RuneLevel;
  List<Ref<ConfigRuneType>> RuneType;
  Map<int, Ref<ConfigConditionFunction>> ConditionFunctions;
  Map<int, Ref<ConfigEquipSpecial>> EquipSpecial;
  Map<int, Ref<ConfigJumpPoint>> JumpPoint;
  Map<int, Ref<ConfigHpTier>> HpTier;
  List<Ref<ConfigNewbieGuideMainLine>> NewbieGuideMainLine;
  // Joined to NewbieGuideMainLine by mainLineId, not by the script's own id. When two scripts name
  // the same main line, the lookup gives the first.
  List<Ref<ConfigNewbieGuideScript>> NewbieGuideScript;
  Map<int, Ref<ConfigQuestTreasure>> QuestTreasure;
  List<Ref<ConfigImprovement>> Improvements;
  Map<int, Ref<ConfigRange>> Range;
  Map<int, Ref<ConfigFormation>> Formation;
  // Keyed, yet FindConfigTime goes by the id inside the row, so that field has to be right as well
  // as the key.
  Map<int, Ref<ConfigTime>> Time;
  // Keyed by text, because a talker may be a job category, a prefab or a model.
  Map<std::string, Ref<ConfigBtTalk>> BtTalk;
  Map<int, Ref<ConfigLoadingTips>> Loadingtips;
  List<Ref<ConfigCheckIn>> CycleCheckIn;
  List<Ref<ConfigCheckIn>> MonthCheckIn;
  List<Ref<ConfigCheckInCost>> CheckInCost;
  Map<int, Ref<ConfAttribute>> ConfAttrs;
  // Each row wraps a list of parameters, which FindParams hands out without the row.
  Map<int, Ref<Config::ConfParams>> ConfParams;
  Map<std::string, Ref<ConfRange>> ConfRanges;
  Map<int, Ref<ConfBuffGroup>> ConfBuffGroups;
  List<Ref<ConfSkillLevel>> ConfSkillLevels;
  List<Ref<ConfigTalentTree>> TalentTree;
  // The id of a row is compared with a HeroJobCategory. The order of its jobs matters: entry 0 is
  // the one FindHeroJobInit takes for the category.
  List<Ref<ConfigOccupationTree>> OccupationTree;
  // A row is found by weaponID and occupationID together, so neither has to be unique alone.
  List<Ref<ConfigOccupationSwitch>> OccupationSwitch;
  // Several rows may carry the same job id. FindOccupation stops at the first, while
  // FindOccupationType looks through them all.
  List<Ref<ConfigAbilityUnlock>> AbilityUnlock;
  List<Ref<ConfigChangeWeapon>> ChangeWeapon;
  Map<int, Ref<ConfigOccJob>> OccJob;
  List<Ref<ConfigJobUnlock>> JobUnlock;
  Map<int, Ref<ConfigNewbieGuideWeakMainLine>> NewbieGuideWeakMainLine;
  // Many points can belong to one row of NewbieGuideWeakMainLine; GetNewbieGuideWeakPointDic
  // groups them by mainLineId.
  List<Ref<ConfigNewbieGuideWeakPoint>> NewbieGuideWeakPoint;
  List<Ref<ConfigCreateHeroRandomShape>> CreateHeroRandomShapes;
  Map<int, Ref<CfgMission>> Mission;
  List<Ref<ConfigQuestHidden>> QuestHiddens;
  Map<int, Ref<ConfigShowWaveInfo>> ShowWaveInfos;
  List<Ref<ConfigWaveSettlement>> WaveSettlements;
  List<Ref<ConfigEquipExtract>> EquipExtracts;
  List<Ref<ConfigGameOverCond>> GameOverConds;
  List<Ref<ConfigCreateHeroRandomName>> CreateHeroRandomName;
  List<Ref<ConfigRobotTeam>> RobotTeam;
  List<Ref<ConfigArenaMap>> ArenaMap;
  List<Ref<ConfigArenaAI>> ArenaAI;
  List<Ref<ConfigSevenDayMission>> SevenDayMission;
  Map<int, Ref<ConfigShopActivity>> ShopActivity;
  Map<int, Ref<ConfigShopWishing>> ShopWishing;
  Map<int, Ref<ConfigShopGift>> ShopGift;
  Map<int, Ref<ConfigShopRecharge>> ShopRecharge;
  Map<int, Ref<ConfigShopGuild>> ShopGuild;
  Map<int, Ref<ConfigShopExchange>> ShopExchange;
  Map<int, Ref<ConfigShopArena>> ShopArena;
  Map<int, Ref<ConfigShopPagoda>> ShopPagoda;
  Map<int, Ref<ConfigShopBlackMarket>> ShopBlackMarket;
  Map<int, Ref<ConfigShopVip>> ShopVIP;
  List<Ref<ConfigMonsterHidden>> MonsterHidden;
  Map<int, Ref<ConfigWishingLottery>> WishingLottery;
  Map<int, Ref<ConfigWishingLotteryDetails>> WishingLotteryDetails;
  // This table and the next three share one row type but are separate key spaces. An id alone
  // doesn't tell which table it belongs to, so a caller must choose the matching lookup.
  Map<int, Ref<ConfigPlayerAvatar>> PlayerAvatarFrame;
  Map<int, Ref<ConfigPlayerAvatar>> PlayerAvatar;
  Map<int, Ref<ConfigPlayerAvatar>> ClanAvatar;
  Map<int, Ref<ConfigPlayerAvatar>> ClanAvatarFrame;
  List<Ref<ConfigSkillButtonDisplay>> SkillButtonDisplay;
  Map<int, Ref<ConfigQuestTimeLineCutscene>> QuestTimeLineCutscene;
  Map<int, Ref<ConfigGameCondition>> GameCondition;
  Map<int, Ref<ConfigWeaponRelation>> WeaponRelation;
  Map<int, Ref<ConfigHomePopMenuDefine>> HomePopMenuDefine;
  Map<std::string, Ref<ConfigSkillUpgrade>> SkillUpgrade;
  Map<int, Ref<Config::ConfigSkillUpgradeCost>> ConfigSkillUpgradeCost;
  // Searched by NPCId, the row's own field, since a list has no key.
  List<Ref<ConfigNPCInfo>> NPCInfo;
  Map<int, Ref<ConfigReward>> Rewards;
  Map<int, Ref<ConfigNewSkillData>> New_SkillData;
  Map<int, Ref<ConfigNewBuffData>> New_BuffData;
  List<Ref<ConfigClanMain>> ClanMain;
  List<Ref<ConfigClanHunting>> ClanHunting;
  Map<int, Ref<ConfigClanPrivateHunting>> ClanPrivateHunting;
  List<Ref<ConfigClanBuildsUpgrade>> ClanBuildsUpgrade;
  List<Ref<ConfigClanMemberTitle>> ClanMemberTitle;
  List<Ref<ConfigClanTitleActivity>> ClanTitleActivity;
  Map<int, Ref<ConfigClanAuthority>> ClanAuthority;
};

}  // namespace Kiv::Config
