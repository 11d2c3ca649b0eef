/*
 * Registers the root object of the configuration with the engine's class tables, naming the
 * members of GameConfigNew that take part. The lookups of GameConfigMgr read those members through
 * tables(), so this list stands between the configuration data and the rest of the config code. It
 * has no logic of its own and must be kept in step with the struct.
 */
#include "config/GameConfigNew.h"
#include "engine/core/class_tables.h"

// A new table needs two edits: the member in the struct and its name here, since declaring the
// member alone doesn't register it. Names are registered as spelled, so renaming a member changes
// its registered name too, unless the entry takes the pair form that ConfigDrama uses with
// (contentKey, "content").
ENGINE_CLASS(
    Kiv::Config::GameConfigNew, (),
    (BindInfoReward, HeroLevels, ConfigAttrNames, ConfigEquipments, ConfigEquipAffixAttrs, Items, QuestStage,
     ConfigMonsterShape, ConfigEquipUpgrade, ConfigItemIndex, ConfigInitArgs, ConfigBattle,
     ConfigFriendInviteReward, ConfigBundle, ConfigQuestStarReward, ConfigQuestStar, ConfigDrop,
     ConfigCharacter, Builds, BuildUpgradeTexts, SkillGemLvls, WeaponSkillTree, HeroJobs, AttrRelations,
     EquipSmith, EquipSmithCost, Recipes, Dungeons, Pagoda, PagodaMap, DayMission, MissionDayScore, Dramas,
     EquipGroups, EquipTree, GemStars, SummonGods, ConfigGodMains, ArenaLevel, BuyObtains, Shops,
     ShopMysterys, ShopSpecials, ShopTreasures, ShopMysterRefreshs, WorldBossAIs, WorldBosses, Combines,
     EnhanceCosts, Enhances, EquipStars, InventorySorts, EquipSocketRelatives, RuneExchanges, AnimFades,
     ShopRefreshes, Achievements, AchievementScores, RuneLevel, RuneType, ConditionFunctions, EquipSpecial,
     JumpPoint, HpTier, NewbieGuideMainLine, NewbieGuideScript, QuestTreasure, Improvements, Range, Formation,
     Time, BtTalk, Loadingtips, CycleCheckIn, MonthCheckIn, CheckInCost, ConfAttrs, ConfParams, ConfRanges,
     ConfBuffGroups, ConfSkillLevels, TalentTree, OccupationTree, OccupationSwitch, AbilityUnlock,
     ChangeWeapon, OccJob, JobUnlock, NewbieGuideWeakMainLine, NewbieGuideWeakPoint, CreateHeroRandomShapes,
     Mission, QuestHiddens, ShowWaveInfos, WaveSettlements, EquipExtracts, GameOverConds,
     CreateHeroRandomName, RobotTeam, ArenaMap, ArenaAI, SevenDayMission, ShopActivity, ShopWishing, ShopGift,
     ShopRecharge, ShopGuild, ShopExchange, ShopArena, ShopPagoda, ShopBlackMarket, ShopVIP, MonsterHidden,
     WishingLottery, WishingLotteryDetails, PlayerAvatarFrame, PlayerAvatar, ClanAvatar, ClanAvatarFrame,
     SkillButtonDisplay, QuestTimeLineCutscene, GameCondition, WeaponRelation, HomePopMenuDefine,
     SkillUpgrade, ConfigSkillUpgradeCost, NPCInfo, Rewards, New_SkillData, New_BuffData, ClanMain,
     ClanHunting, ClanPrivateHunting, ClanBuildsUpgrade, ClanMemberTitle, ClanTitleActivity, ClanAuthority))
