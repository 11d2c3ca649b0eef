#pragma once
#include "config/GameConfigNew.h"
#include "config/ScriptRows.h"
#include "framework/Prelude.h"
#include "framework/Singlton.h"

namespace Kiv::Config {

/// Loads the game's tables after every login and answers all questions about them.
///
/// A lookup that finds nothing answers none, an empty list or 0, also while no tables are loaded; one that
/// asks for the list of a certain row answers none without that row. Rows belong to the tables: nobody
/// changes them, and whoever holds some keeps them when new tables are loaded.
class GameConfigMgr : public Singlton<GameConfigMgr> {
 public:
  ~GameConfigMgr() override;

  /// The whole document, which all lookups read; none before the first login.
  Ref<GameConfigNew> config() const;
  /// Loads the document from the catalogue, as after every login. When it is missing or damaged, the task
  /// fails with what is wrong and where, and the tables stay as they were.
  Task<> Deserialize();
  /// The same from a text.
  void Load(const std::string& text);
  /// Makes the indexes of `config`, and fills the members of its rows that follow from others. The rows
  /// become read-only only after it, so a script that replaces it can still mend them.
  void Prepare();

  Ref<ConfigInit> FindInitConfig(int id) const;
  /// The value of a constant; 0 without a row.
  int GlobalParam(int id) const;
  Ref<ConfigCharacter> FindAccountExp(int level) const;
  Ref<ConfigPlayerAvatar> FindConfigPlayerAvatar(int id) const;
  Ref<ConfigPlayerAvatar> FindConfigPlayerAvatarFrame(int id) const;
  Ref<ConfigPlayerAvatar> FindConfigClanAvatar(int id) const;
  Ref<ConfigPlayerAvatar> FindConfigClanAvatarFrame(int id) const;
  List<Ref<ConfigLoadingTips>> GetConfigLoadingTipsOfLevel(int level) const;

  // Items, drops and rewards
  Ref<ConfigItem> FindItem(int id) const;
  Ref<ConfigItem> FindItem(const std::string& id) const;
  Ref<ConfigItem> FindItem(GlobalCategory type, int subtype) const;
  /// Of subtype, attribute and level, those below 1 let every item pass.
  List<Ref<ConfigItem>> FindItems(GlobalCategory type, int subtype, AttributeName attr, int level) const;
  /// Rank in the bag, from 1; 10000 without one.
  int FindSortPower(const ConfigItem& item) const;
  int FindSortPower(const ConfigEquipment& equip) const;
  Ref<ConfigInventorySort> FindSortData(const ConfigItem& item) const;
  Ref<ConfigInventorySort> FindSortData(const ConfigEquipment& equip) const;
  Ref<ConfigDrop> FindConfigDrop(int id) const;
  /// Adds all that a drop can give, with nested drops in their places.
  void FindDropItems(List<Ref<ConfigDropItem>>& items, const Ref<ConfigDrop>& drop) const;
  Ref<ConfigBundle> FindConfigBundle(int id) const;
  Ref<ConfigReward> FindReward(int id) const;
  /// The icon's number as text; empty for categories without one.
  std::string FindRewardIcon(const Ref<ConfigReward>& reward) const;
  Opt<int> FindIcon(RewardCategory category, int id) const;
  const List<Ref<ConfigBindInfoReward>>& FindBindRewards() const;

  // Combining, smithing and buying
  Ref<ConfigSubCombine> FindSubCombine(int group, int order) const;
  /// The first recipe that makes an item; its group comes out too, 0 without one.
  Ref<ConfigSubCombine> FindSubCombine(int itemId, int* group) const;
  List<Ref<ConfigCombine>> FindCombineItems(CombineType type) const;
  List<Ref<ConfigCombine>> FindUpgradeCombineItems() const;
  List<Ref<ConfigCombine>> FindEnhanceCombineItems() const;
  List<Ref<ConfigCombine>> FindCrystalCombineItems() const;
  Ref<ConfigBuyObtain> FindBuyObtain(int id) const;
  /// How to buy `count` of a thing that is missing. Items and currencies share numbers: name the category
  /// where it is known.
  Ref<ObtainInfo> FindBuyObtainItem(
      int itemId, int count, RewardCategory category = RewardCategory::NONE) const;
  /// Buys a tier once, or with `Down` as often as `count` needs, unless the next tier covers it with less.
  Ref<ObtainInfo> Fill(const Ref<ConfigBuyObtainItem>& tier, const Ref<ConfigBuyObtain>& row, int order,
                       IntDirType type, int count = 0, const Ref<ConfigBuyObtainItem>& next = {}) const;

  // Equipment
  Ref<ConfigEquipment> FindEquipment(int id) const;
  const Map<int, Ref<ConfigEquipment>>& GetEquipments() const;
  Ref<ConfigEquipEnhanceNew> FindEnhance(int equipId) const;
  /// Of the step that reaches this level.
  Ref<ConfigEquipEnhanceCostNew> FindEnahnceCost(int level) const;
  Ref<ConfigEquipUpgrade> FindEquipUpgrade(int equipId) const;
  Ref<ConfigEquipGroup> FindEquipGroup(int id) const;
  Ref<ConfigEquipGroup> FindEquipGroupByChildId(int equipId) const;
  Ref<ConfigEquipTree> FindEquipTreeItem(int weaponType) const;
  Ref<ConfigEquipSpecialJob> FindEquipSpecialJob(int equipId, HeroJobCategory job) const;
  Ref<ConfigEquipExtract> FindConfigEquipExtractItem(int type) const;
  /// The kinds of jewels that fit a slot category.
  Opt<List<int>> FindEquipSocketRelative(int category) const;
  Ref<ConfigWeaponRelation> FindConfigWeaponRelation(int weaponId) const;

  // Attributes
  Ref<ConfigAttrName> FindAttrName(int attr) const;
  const Map<int, Ref<ConfigAttrName>>& FindAttributes() const;
  std::string FindAttributeFullName(int attr) const;
  std::string FindAttributeNickName(int attr) const;
  Ref<ConfAttribute> FindAttribute(int attr) const;

  // Heroes
  Ref<ConfigHeroLevel> FindHeroLevel(int category, int level) const;
  /// Of the first job of a category.
  Ref<ConfigJobInit> FindHeroJobInit(HeroJobCategory category) const;
  Ref<ConfigJobInit> FindHeroJobInit(HeroJob job) const;
  List<Ref<ConfigCreateHeroRandomShape>> FindConfigCreateHeroRandomShapeOfSex(int sex) const;
  List<Ref<ConfigCreateHeroRandomName>> FindCreateHeroRandomNamesOfSex(int sex) const;
  Ref<ConfigOccupationSwitch> FindOccuSwitch(int mainWeapon, int job) const;
  Ref<ConfigAbilityUnlock> FindOccupation(int job) const;
  Ref<ConfigAbilityType> FindOccupationType(int job, int type) const;
  Ref<ConfigOccJob> FindOccJob(int id) const;
  Ref<ConfigTalentTree> FindConfigTalentTree(int id) const;
  Ref<ConfigGod> FindSummonGod(int id) const;
  Ref<ConfigGodMain> FindSummonGodMain(int id) const;
  Ref<ConfigNPCInfo> FindConfigNPCInfo(int npcId) const;

  // Skills
  /// Rows of one skill are not told apart by level.
  Ref<ConfSkillLevel> FindSkillLevel(int skillId, int level = 1) const;
  Ref<ConfigNewSkillData> FindNewSkillData(int id) const;
  Ref<ConfigNewBuffData> FindNewBuffData(int id) const;
  /// These buffs, each followed by all that it brings with it.
  List<Ref<ConfigNewBuffData>> FindBuffChain(const List<int>& buffIds) const;
  List<Ref<ConfigSkillUpgrade>> FindSkillUpgradeBySkillID(int skillId) const;
  List<Ref<Config::ConfigSkillUpgradeCost>> FindSkillUpgradeCostList(const std::string& skillUpgradeId) const;
  const List<Ref<ConfigSkillButtonDisplay>>& skillButtonDisplay() const;
  const Map<int, Ref<ConfigRange>>& range() const;

  // Battles
  Ref<ConfigMonsterShape> FindMonsterShapeById(int id) const;
  Ref<ConfigShowWaveInfo> FindConfigShowWaveInfo(int id) const;
  Ref<ConfigWaveSettlement> FindConfigWaveSettlement(int id) const;
  const Map<int, Ref<ConfigFormation>>& formation() const;
  /// Sections of a health bar; 1 below every tier.
  int FindHpTier(int type, int hp) const;

  // Arena
  const List<Ref<ConfigArenaLevel>>& GetArenaLevel() const;
  Ref<ConfigArenaLevel> GetArenaLevel(int level) const;
  /// The tier of a score: the highest that it reaches, else the first.
  Ref<ConfigArenaLevel> FindArenaTier(int score) const;
  const List<Ref<ConfigArenaMap>>& ArenaMap() const;
  List<Ref<ConfigArenaMap>> FindArenaMap(int type) const;
  std::string FindArenaAI(int score, int job) const;
  Ref<ConfigRobotTeam> FindRobotTeam(int teamId) const;
  Ref<ConfigRobotTeamPos> FindRobotTeamPos(int teamId, int posId) const;

  // Stages, dungeons and the tower
  Ref<ConfigStage> FindConfigStage(int island, int level, int stage) const;
  Ref<ConfigStage> FindConfigStage(int id) const;
  List<Ref<ConfigStage>> FindConfigStages(int island, int level) const;
  /// One stage of each island that has this difficulty.
  Map<int, Ref<ConfigStage>> FindChapters(int level) const;
  int FindConfigChapterCount(int level) const;
  Ref<ConfigQuestStar> FindQuestStarCond(int id) const;
  Ref<ConfigQuestModeReward> FindQuestStarReward(int island, int mode) const;
  Ref<ConfigQuestTimeLineCutscene> FindConfigQuestTimeLineCutscene(int waveId) const;
  Ref<ConfigQuestHidden> FindConfigQuestHiddenOfId(int id) const;
  Ref<ConfigQuestHidden> FindConfigQuestHiddenOfIslandIdAndLevel(int islandId, int level) const;
  const List<Ref<ConfigMonsterHidden>>& MonsterHiddens() const;
  Ref<ConfigMonsterHidden> FindConfigMonsterHidden(int id) const;
  Ref<ConfigDungeon> FindDungeon(int id) const;
  Ref<ConfigDungeon> FindDungeon(int sort, int hard) const;
  /// All difficulties of a dungeon.
  List<Ref<ConfigDungeon>> FindDungeons(int sort) const;
  /// The first difficulty of every dungeon.
  List<Ref<ConfigDungeon>> FindDungeons() const;
  Ref<ConfigDungeon> FindDungeonByWaveId(int waveId) const;
  Ref<ConfigPagoda> FindConfigPagodaById(int id) const;
  Ref<ConfigPagoda> FindConfigPagodaByLevel(int level) const;
  Ref<ConfigPagodaMap> FindConfigPagodaMap(int id) const;

  // Home base
  Ref<ConfigBuild> FindBuild(int id) const;
  /// Fails: buildings are found by their number alone.
  void FindBuild(const Value& id) const;
  Ref<ConfigBuildUpgradeTextLevel> FindBuildingUpgradeTextLevel(int id, int level) const;
  Ref<ConfigHomePopMenuDefine> FindConfigHomePopMenuDefine(int enumId) const;

  // Clans
  Ref<ConfigClanMain> FindClanMain(int id) const;
  Ref<ConfigClanBuildsUpgrade> FindConfigClanBuildsSingle(int buildId, int level) const;
  /// The highest level of each clan building, by its number 0 to 5, that a hall of this level allows.
  List<Ref<ConfigClanBuildsUpgrade>> FindClanUnLockByHallLv(int hallLevel) const;
  List<Ref<ConfigClanMemberTitle>> FindClanMemberTitle(int hallLevel) const;
  Ref<ConfigClanTitleActivity> FindConfigClanTitleActivity(int id) const;
  Ref<ConfigClanHunting> FindConfigClanHunting(int huntingId, int level) const;
  List<Ref<ConfigClanHunting>> FindConfigClanHunting(int groundLevel) const;
  Ref<ConfigClanHunting> FindConfigClanHuntingById(int id) const;
  Ref<ConfigClanPrivateHunting> FindConfigClanPrivateHunting(int sort, int level) const;
  List<Ref<ConfigClanPrivateHunting>> FindConfigClanPrivateHunting(int groundLevel) const;

  // Shops and wishing draws
  List<ShopType> shopQuickAry{
      ShopType::ENAHNCE_CHARM,    ShopType::LUCKY_CHARM,           ShopType::COIN,
      ShopType::RECALIBRATE_ITEM, ShopType::RECALIBRATE_LOCK_ITEM, ShopType::CHANGE_MEDICINE,
      ShopType::SPEED_BUILD};
  Ref<ConfigShopActivity> FindConfigShopActivity(int id) const;
  Ref<ConfigShopWishing> FindConfigShopWishing(int id) const;
  Ref<ConfigShopGift> FindConfigShopGift(int id) const;
  Ref<ConfigShopExchange> FindConfigShopExchange(int id) const;
  Ref<ConfigShopBlackMarket> FindConfigShopBlackMarket(int id) const;
  Ref<ConfigShopArena> FindConfigShopArena(int id) const;
  Ref<ConfigShopPagoda> FindConfigShopPagoda(int id) const;
  Ref<ConfigShopVip> GetConfigShopVip() const;
  Ref<ConfigWishingLottery> FindConfigWishingLotteryForVoucherId(int voucherId) const;
  Ref<ConfigWishingLottery> FindConfigWishingLotteryForVoucherIdAndType(int voucherId, int type) const;
  Ref<ConfigWishingLotteryDetails> FindConfigWishingLotteryDetails(int id) const;

  // Conditions, missions and check-ins
  Ref<ConfigGameCondition> FindGameCondition(int id) const;
  const Map<int, Ref<ConfigConditionFunction>>& conditionFunctions() const;
  const Map<int, Ref<ConfigJumpPoint>>& jumpPoint() const;
  Ref<ConfigJumpPoint> FindJumpPoint(int id) const;
  const List<Ref<ConfigImprovement>>& Improvements() const;
  Ref<CfgMission> FindMission(int id) const;
  Ref<ConfigMission> FindDailyMission(int id) const;
  const List<Ref<ConfigAchievement>>& achievements() const;
  const List<Ref<ConfigAchievementScore>>& achievementScores() const;
  Ref<ConfigCheckIn> FindWeekCheckIn(int day, int pool) const;
  Ref<ConfigCheckIn> FindMonthCheckIn(int month, int day) const;
  /// Beyond the table, the last row.
  Ref<ConfigCheckInCost> FindMonthCheckInCost(int count) const;

  // Guide and dialogue
  const List<Ref<ConfigNewbieGuideMainLine>>& GetNewbieGuideMainLine() const;
  Ref<ConfigNewbieGuideMainLine> FindNewbieGuideMainLine(int id) const;
  Ref<ConfigNewbieGuideScript> FindNewbieGuideScript(int mainLineId) const;
  const Map<int, Ref<ConfigNewbieGuideWeakMainLine>>& newbieGuideWeakMainLineDic() const;
  /// By their weak main line.
  Map<int, List<Ref<ConfigNewbieGuideWeakPoint>>> GetNewbieGuideWeakPointDic() const;
  Ref<ConfigNewbieGuideWeakPoint> GetNewbieGuideWeakPoint(int id) const;
  Ref<ConfigDrama> FindDrama(int id) const;
  Opt<List<Ref<ConfigBtTalkList>>> FindBtTalkList(const std::string& talker) const;

  // For scripts
  void SimpleDeserialize() {}
  int FindAccountMaxEnergy(int level) const;
  Ref<ConfigTime> FindConfigTime(int id) const;
  Ref<ConfigLoadingTips> GetConfigLoadingTips(int id) const;
  List<Ref<ConfigItem>> FindLuckyCharm() const;
  Ref<ConfigItemIndex> FindItemIndex(int itemId) const;
  void FillDropShowReward() {}
  Ref<ConfigFriendInviteReward> FindFriendInviteReward(int id) const;
  List<Ref<ConfigCombine>> FindGemCombineItems() const;
  Ref<ConfigRecipe> FindRecipe(int rawItemId) const;
  Ref<ConfigSmithCostType> FindForgeCost(ForgeEquipType type, int star) const;
  Opt<List<int>> FindRecipeGroup(int itemId) const;
  Ref<ConfigEquipForge> FindEquipForgeByEquipId(int id) const;
  /// The offers of one kind, or with NONE all of them.
  Opt<List<Ref<ConfigEquipForge>>> FindForgeWeapons(EquipWeaponType type = EquipWeaponType::NONE) const;
  Opt<List<Ref<ConfigEquipForge>>> FindForgeArmors(GlobalCategory type = GlobalCategory::NONE) const;
  Ref<ConfigEquipAffixAttr> FindEquipAffixAttr(int level, int isSet, int isWeapon) const;
  int FindEquipSocketByStar(int star) const;
  Ref<ConfigRuneLevel> GetRuneLevelInfo(int level) const;
  const List<Ref<ConfigRuneLevel>>& GetAllRuneLevelInfo() const;
  Ref<ConfigRuneType> GetRuneTypeInfo(int type) const;
  const List<Ref<ConfigRuneType>>& GetAllRuneTypeInfo() const;
  Ref<ConfigRuneExchange> FindRuneExchange(int id) const;
  Ref<ConfigGemStar> FindRuneUpgradeStar(int configId) const;
  /// By position, from 0.
  Ref<ConfigSkillGemLevel> FindSkillGemLevel(int position) const;
  int FindAttrValueType(int name) const;
  List<Ref<ConfAttribute>> FindAllAttributes() const;
  Opt<List<Ref<ConfParam>>> FindParams(int id) const;
  Ref<ConfigCreateHeroRandomName> FindCreateHeroRandomNameOfId(int id) const;
  List<Ref<ConfigTalentTreeType>> FindTalentTypeWithoutNormal(int id) const;
  const List<Ref<ConfigGodMain>>& FindAllSummonGodMain() const;
  Opt<List<Ref<ConfRangePosition>>> FindRange(const std::string& id) const;
  float FindBattleConfig(int id) const;
  Ref<ConfigWorldBossAI> FindConfigWorldBossAI(int bossId) const;
  Ref<ConfigWorldBossLevel> FindConfigWorldBossLevel(int id, int level) const;
  Ref<ConfigWorldBossReward> FindConfigWorldBossReward(int bossId, int level) const;
  Ref<ConfigQuestTreasureItem> FindTreasureItem(int groupId, int monsterId) const;
  Ref<ConfigQuestHidden> FindConfigQuestHidden(int islandId) const;
  List<Ref<ConfigBuild>> FindBuildByType(BUILD_TYPE type) const;
  List<Ref<ConfigBuild>> FindBuildByPosType(BUILD_POSITION_TYPE type) const;
  Ref<ConfigClanAuthority> FindConfigClanAuthority(int id) const;
  Ref<ConfigShop> FindShop(ShopType type) const;
  const Map<int, Ref<ConfigShopMystery>>& GetMysteryShopDict() const;
  const Map<int, Ref<ConfigShopSpecial>>& GetShopSpecialDict() const;
  const Map<int, Ref<ConfigShopTreasure>>& GetShopTreasureDict() const;
  Ref<ConfigShopMysteryItem> FindConfigShopMysteryItem(int itemId) const;
  Ref<ConfigShopSpecial> FindConfigShopSpecial(int id) const;
  Ref<ConfigShopSpecialItem> FindConfigShopSpecialItem(int itemId) const;
  Ref<ConfigShopTreasure> FindConfigShopTreasure(int id) const;
  Ref<ConfigShopTreasureItem> FindConfigShopTreasureItem(int itemId) const;
  Ref<ConfigShopMysterRefresh> FindConfigShopMysterRefresh(int id) const;
  Ref<ConfigShopRecharge> FindConfigShopRecharge(int id) const;
  Ref<ConfigShopGuild> FindConfigShopGuild(int id) const;
  Ref<ConfigWishingLottery> FindConfigWishingLottery(int id) const;
  Ref<ConfigWishingLottery> FindConfigWishingLotteryForType(WishingLotteryType type) const;
  Ref<ConfigEnhanceAttr> FindEnhanceByLevel(int equipId, int level) const;
  Ref<ConfigEquipStar> FindEquipStar(int enhanceLevel) const;
  /// The stars needed for one socket, for two, and so on up to five.
  List<int> FindEquipStarBySocket() const;
  /// All pieces of a set.
  Opt<List<Ref<ConfigEquipment>>> FindEquipmentBundle(int setId) const;
  int FindSkillGemMaxLevel() const;
  /// By primary attribute.
  Opt<Map<AttributeName, Ref<ConfigAttrRelation>>> FindAttrRelation(HeroJobCategory job) const;
  Ref<ConfigHeroLevel> FindHeroLevelByExp(int category, int exp) const;
  List<Ref<ConfigAbilityItem>> FindConfigTalentTreeItemOfJobIdAndType(int job, int type) const;
  Ref<ConfigGameOverCond> FindConfigGameOverCond(int id) const;
  float FindAnimFadeDuration(HeroJobCategory job, const std::string& begin, const std::string& end) const;
  /// The shop's type and the place in its goods come out too.
  Ref<ConfigShopItem> FindShopItem(int itemId, ShopType* type, int* index) const;
  /// Gems for the n-th refresh; beyond the table, what its last row says.
  int FindShopRereshGem(int count) const;
  Ref<ConfigShopMystery> FindConfigShopMystery(int id) const;
  const Map<int, Ref<ConfigDrama>>& FindAllDrama() const;

 private:
  void rankInventory();
  void relateAttributes();
  void fillShownRewards();
  void fillEquipmentSets();
  /// `path` holds the drops that this one is nested in.
  void flatten(List<Ref<ConfigDropItem>>& items, List<Ref<ConfigDrop>> path,
               const Ref<ConfigDrop>& drop) const;
  Ref<ObtainInfo> priced(const Ref<ConfigBuyObtain>& row, int count) const;

  Map<std::string, int> sortPower;  // ranks from 1, by "category_kind"
  Map<HeroJobCategory, Map<AttributeName, Ref<ConfigAttrRelation>>> attributeRelations;

  // No table holds forge offers or recipe groups: these stay empty unless a script fills them.
  List<Ref<ConfigEquipForge>> forgeWeapons, forgeArmors;
  Map<EquipWeaponType, List<Ref<ConfigEquipForge>>> forgeWeaponDic;
  Map<GlobalCategory, List<Ref<ConfigEquipForge>>> forgeArmorDic;
  Map<int, Ref<ConfigEquipForge>> equipForges;  // by equipment
  Map<int, List<int>> combineItemGroups;        // by item
};

}  // namespace Kiv::Config
