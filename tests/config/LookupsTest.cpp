#include "config/Values.h"
#include "ConfigTest.h"
#include "engine/script.h"
#include "framework/Languages.h"

namespace Kiv::Config {
namespace {

class Lookups : public ConfigTest {};

TEST_F(Lookups, AnswerTheFirstRowOfTheDocument) {
  config->Load(R"({
    "QuestStage": {"9": {"id": 9, "island": 1, "stage": 3}, "4": {"id": 4, "island": 1, "stage": 1},
                   "5": {"id": 5, "island": 2, "stage": 1, "level": 1}, "6": {"id": 6, "island": 1, "stage": 1}},
    "New_SkillData": {"5": {"id": 7}},
    "ConfSkillLevels": [{"id": 7, "level": 2}, {"id": 7, "level": 1}],
    "QuestTimeLineCutscene": {"7": {"id": 3}},
    "ConfigMonsterShape": {"0": {"id": 0}},
    "DayMission": [{"infos": null}, {"infos": [{"id": 2, "score": 5}]}, {"infos": [{"id": 2, "score": 9}]}],
    "SkillUpgrade": {"a": {"id": "a", "abilityId": 1, "skillEnhanceLevel": 3}, "b": {"id": "b", "abilityId": 1}},
    "ConfigSkillUpgradeCost": {"1": {"id": 1, "skillUpgradeId": "a"}, "2": {"id": 2, "skillUpgradeId": "A"}}
  })");
  EXPECT_EQ(id(config->FindConfigStage(1, 0, 1)), 4);
  EXPECT_EQ(ids(config->FindConfigStages(1, 0)), (std::vector{9, 4, 6}));
  EXPECT_EQ(config->FindConfigChapterCount(0), 1);
  EXPECT_EQ(id(config->FindChapters(0)[1]), 9) << "a chapter stands for its first row, whatever its stage";
  EXPECT_EQ(id(config->FindNewSkillData(7)), 7) << "by id, not by key";
  EXPECT_FALSE(config->FindNewSkillData(5));
  EXPECT_EQ(config->FindSkillLevel(7, 1)->level, 2);
  EXPECT_EQ(id(config->FindConfigQuestTimeLineCutscene(7)), 3) << "by key, not by id";
  EXPECT_FALSE(config->FindMonsterShapeById(0));
  EXPECT_EQ(config->FindDailyMission(2)->score, 5);
  EXPECT_EQ(config->FindSkillUpgradeBySkillID(1)[0]->skillEnhanceLevel, 3);
  EXPECT_EQ(ids(config->FindSkillUpgradeCostList("a")), std::vector{1});
}

TEST_F(Lookups, ItemsByTextAndFilters) {
  config->Load(
      R"({"Items": {"12": {"id": 12, "type": 52, "subType": 1, "level": 2}, "13": {"id": 13, "type": 52, "level": 1},
                             "14": {"id": 14, "type": 53, "subType": 1}, "-3": {"id": -3}}})");
  EXPECT_EQ(id(config->FindItem(" 12 ")), 12);
  EXPECT_EQ(id(config->FindItem("-3")), -3);
  for (std::string wrong : {"", "12a", "99999999999"}) EXPECT_FALSE(config->FindItem(wrong));
  EXPECT_EQ(logged("GameConfig.FindItem.param idStr is error:"), 3);

  EXPECT_EQ(id(config->FindItem(GlobalCategory::GOODS_SPEEDUP, 0)), 13) << "0 is a kind like any other here";
  EXPECT_EQ(ids(config->FindItems(GlobalCategory::GOODS_SPEEDUP, 0, AttributeName::None, -1)),
            (std::vector{12, 13}));
  EXPECT_EQ(
      ids(config->FindItems(GlobalCategory::GOODS_SPEEDUP, 0, AttributeName::None, 2)), std::vector{12});
  EXPECT_TRUE(config->FindItem(14)->CanUse());
  EXPECT_FALSE(config->FindItem(12)->CanUse());
}

TEST_F(Lookups, PricesOfMissingThings) {
  config->Load(R"({"BuyObtains": {
    "1": {"id": 1, "itemType": 3, "itemId": 2, "intDir": -1, "items": [{"itemNum": 10, "salePrice": 5}, {"itemNum": 50, "salePrice": 20}, {"itemNum": 100, "salePrice": 35}]},
    "2": {"id": 2, "itemType": 2, "itemId": 2, "intDir": 1, "items": [{"itemNum": 10, "salePrice": 5}, {"itemNum": 50, "salePrice": 20}]},
    "3": {"id": 3, "itemType": 2, "itemId": 3, "intDir": -1, "items": [{"itemNum": 10}, {"itemNum": 25}]},
    "4": {"id": 4, "itemType": 2, "itemId": 4, "items": [{"itemNum": 10}]},
    "5": {"id": 5, "itemType": 2, "itemId": 5, "intDir": -1, "items": [{"itemNum": 0}, {"itemNum": 10}, {"itemNum": -1}, {"itemNum": 25}]},
    "6": {"id": 6, "itemType": 2, "itemId": 6, "items": []}}})");
  struct Case {
    RewardCategory category;
    int itemId, count, order, itemNum, repeat;
  };
  constexpr auto Any = RewardCategory::NONE, Item = RewardCategory::ITEM;
  for (const Case& c : std::vector<Case>{
           {Any, 2, 10, 0, 10, 1},
           {Any, 2, 3, 0, 10, 1},
           {Any, 2, 0, 0, 10, 1},
           {Any, 2, 50, 1, 50, 1},
           {Any, 2, 30, 0, 10, 3},
           {Any, 2, 60, 1, 50, 2},
           {Any, 2, 250, 2, 100, 3},
           {Item, 2, 30, 1, 50, 1},  // upwards: the next tier once
           {Item, 3, 21, 1, 25, 1},  // three times 10 would be more than 25
           {Item, 4, 3, 0, 10, 1},
           {Item, 4, 0, 0, 10, 0},  // a single tier is repeated
           {Item, 5, 15, 1, 10, 2},
           {Item, 5, 21, 3, 25, 1},  // tiers that give nothing are passed over
           {Item, 4, 2147483647, 0, 10, 214748365},
       }) {
    auto info = config->FindBuyObtainItem(c.itemId, c.count, c.category);
    ASSERT_TRUE(info);
    EXPECT_EQ(std::tuple(info->order, info->itemNum, info->repeat), std::tuple(c.order, c.itemNum, c.repeat))
        << "thing " << c.itemId << ", count " << c.count;
  }
  EXPECT_FALSE(config->FindBuyObtainItem(6, 1));
  EXPECT_FALSE(config->FindBuyObtainItem(7, 1));
}

TEST_F(Lookups, EnhancingAndStars) {
  config->Load(R"({
    "Enhances": [{"id": 1, "equip": 5, "maxEnhanceLevel": 18, "attrs": [{"minLevel": 1, "maxLevel": 10, "hp": 5}, {"minLevel": 11, "maxLevel": 20, "hp": 8}]}],
    "EquipStars": [{"id": 1, "star": 1, "enhance": 2, "socket": 1}, {"id": 2, "star": 2, "enhance": 5, "socket": 2}, {"id": 3, "star": 3, "enhance": 9, "socket": 2}]
  })");
  EXPECT_EQ(config->FindEnhanceByLevel(5, 11)->hp, 8);
  EXPECT_FALSE(config->FindEnhanceByLevel(5, 21));

  for (auto [level, star] : std::vector<std::pair<int, int>>{{0, 1}, {4, 1}, {5, 2}, {8, 2}, {9, 3}, {50, 3}})
    EXPECT_EQ(config->FindEquipStar(level)->star, star) << level;
  EXPECT_EQ(config->FindEquipStarBySocket(), (List<int>{1, 3, 0, 0, 0}));
}

TEST_F(Lookups, HeroLevelsAndJobs) {
  config->Load(R"({
    "HeroLevels": {"1": {"levels": [{"heroLvl": 5, "exp": 0}, {"heroLvl": 6, "exp": 100}, {"heroLvl": 7, "exp": 300}]}},
    "OccupationTree": [{"id": 1, "jobs": [{"occupation": 2}, {"occupation": 1}]}, {"id": 2, "jobs": [null]}],
    "HeroJobs": [{"job": 1, "defaultBodyId": 8}, {"job": 2, "defaultWeaponId": 9}],
    "AbilityUnlock": [{"id": 4, "types": [{"type": 2}]}, {"id": 4, "types": [{"type": 3, "items": [{"weaponId": "2, 5", "occLevel": "3,1"}]}]}]
  })");
  EXPECT_EQ(config->FindHeroLevel(1, 2)->heroLvl, 6);
  for (int level : {-1, 0, 4}) EXPECT_FALSE(config->FindHeroLevel(1, level)) << level;
  EXPECT_FALSE(config->FindHeroLevelByExp(1, -1));
  EXPECT_EQ(config->FindHeroLevelByExp(1, 100)->heroLvl, 6);
  EXPECT_EQ(config->FindHeroLevelByExp(1, 9999)->heroLvl, 7);

  auto first = config->FindHeroJobInit(HeroJobCategory::JOB_SAMURAI);
  EXPECT_EQ(first->GetConfigEquipmentId(EquipSlotEnum::WEAPON), 9);
  EXPECT_EQ(first->GetConfigEquipmentId(EquipSlotEnum::NONE), 0);
  EXPECT_FALSE(config->FindHeroJobInit(HeroJobCategory::JOB_ASSASIN));

  auto abilities = config->FindOccupationType(4, 3);
  ASSERT_TRUE(abilities) << "in any row of the job";
  EXPECT_EQ(abilities->items[0]->iWeaponId(), (List<int>{2, 5}));
  EXPECT_TRUE(config->FindConfigTalentTreeItemOfJobIdAndType(4, 3).empty())
      << "only in the first row of the job";
}

TEST_F(Lookups, LaddersAndTheirEnds) {
  config->Load(R"({
    "HpTier": {"1": {"tiers": [{"tier": 1, "max": 0}, {"tier": 2, "max": 5000}, {"tier": 3, "max": 20000}]}, "2": {"tiers": [{"tier": 2, "max": 100}, {"tier": 3, "max": 50}]}},
    "ArenaLevel": [{"id": 1, "level": 1, "tierScoreMin": 100, "tierScoreMax": 199}, {"id": 2, "level": 2, "tierScoreMin": 200, "tierScoreMax": 299}],
    "ArenaAI": [{"tierScoreMax": 100, "ais": ["none", "easy"]}, {"tierScoreMax": 200, "ais": ["none", "hard"]}],
    "CheckInCost": [{"count": 3, "gem": 50}, {"count": 1, "gem": 10}, {"count": 2, "gem": 20}],
    "ShopRefreshes": {"1": {"gem": 10}, "2": {"gem": 20}, "4": {"gem": 40}},
    "ClanBuildsUpgrade": [{"id": 1, "level": 3}, {"id": 5, "level": 2, "castleLvlReq": 2}, {"id": 5, "level": 1, "castleLvlReq": 1}, {"id": 5, "level": 3, "castleLvlReq": 5}, {"id": 9, "level": 1}],
    "Loadingtips": {"1": {"id": 1, "minLv": 5, "maxLv": 5}, "2": {"id": 2, "minLv": 0, "maxLv": 9}}
  })");
  for (auto [hp, tier] : std::vector<std::pair<int, int>>{{-5, 1}, {4999, 1}, {5000, 2}, {25000, 3}})
    EXPECT_EQ(config->FindHpTier(1, hp), tier) << hp;
  EXPECT_EQ(config->FindHpTier(2, 120), 3);
  EXPECT_EQ(config->FindHpTier(3, 120), 1);

  for (auto [score, tier] : std::vector<std::pair<int, int>>{{0, 1}, {199, 1}, {200, 2}, {5000, 2}})
    EXPECT_EQ(config->FindArenaTier(score)->level, tier) << score;
  EXPECT_EQ(config->GetArenaLevel(0)->level, 1);
  EXPECT_EQ(config->FindArenaAI(100, 1), "easy");
  EXPECT_EQ(config->FindArenaAI(101, 1), "hard");
  EXPECT_EQ(config->FindArenaAI(101, 2), "");
  EXPECT_EQ(config->FindArenaAI(201, 1), "");

  EXPECT_EQ(config->FindMonthCheckInCost(2)->gem, 20);
  EXPECT_EQ(config->FindMonthCheckInCost(7)->gem, 20);
  for (auto [count, gem] : std::vector<std::pair<int, int>>{{0, 0}, {2, 20}, {3, 0}, {4, 40}, {9, 40}})
    EXPECT_EQ(config->FindShopRereshGem(count), gem) << count;

  auto unlocked = config->FindClanUnLockByHallLv(3);
  EXPECT_EQ(unlocked[5]->level, 2);
  EXPECT_FALSE(unlocked[1]);
  EXPECT_EQ(ids(config->GetConfigLoadingTipsOfLevel(5)), (std::vector{1, 2}));
  EXPECT_EQ(ids(config->GetConfigLoadingTipsOfLevel(6)), std::vector{2});
}

TEST_F(Lookups, EntriesInsideRows) {
  config->Load(R"({
    "Shops": {"1": {"type": 1, "items": [{"itemId": 5}]}, "2": {"type": 11, "items": [{"itemId": 1}, {"itemId": 2}, {"itemId": 9}, {"itemId": 5}]}},
    "Combines": {"3": {"id": 3, "subCombines": [{"order": 1, "itemId": 7}]}, "4": {"id": 4, "subCombines": [{"order": 2, "itemId": 7}, {"order": 1, "itemId": 8}]}},
    "WishingLottery": {"1": {"id": 1, "type": 2, "voucherId": 5}, "2": {"id": 2, "type": 2}},
    "ShopVIP": {"1": null, "2": {"id": 2}},
    "AnimFades": [{"id": 1, "nodes": [{"begin": "idle", "end": "Run", "time": 1}]}, {"id": 1, "nodes": [{"begin": "idle", "end": "run", "time": 0.5}]}],
    "ConfigQuestStarReward": [{"id": 1, "questModeRewards": [{"mode": 0}]}, {"id": 1, "questModeRewards": [{"mode": 2, "RewardStarItems": [{"totalStar": 3}]}]}]
  })");
  ShopType type{};
  int place = 0;
  EXPECT_EQ(config->FindShopItem(9, &type, &place)->itemId, 9);
  EXPECT_EQ(std::pair(type, place), std::pair(ShopType::ENAHNCE_CHARM, 2));
  EXPECT_FALSE(config->FindShopItem(77, &type, &place));
  EXPECT_EQ(std::pair(type, place), std::pair(ShopType::NONE, 0));

  int group = 55;
  EXPECT_EQ(config->FindSubCombine(7, &group)->order, 1);
  EXPECT_EQ(group, 3);
  EXPECT_FALSE(config->FindSubCombine(99, &group));
  EXPECT_EQ(group, 0);
  EXPECT_EQ(config->FindSubCombine(4, 1)->itemId, 8);

  EXPECT_EQ(id(config->FindConfigWishingLotteryForVoucherIdAndType(0, 2)), 2);
  EXPECT_EQ(id(config->GetConfigShopVip()), 2);
  EXPECT_EQ(config->FindAnimFadeDuration(HeroJobCategory::JOB_SAMURAI, "idle", "run"), 0.5f);
  EXPECT_EQ(config->FindQuestStarReward(1, 2)->RewardStarItems[0]->totalStar, 3);
}

TEST_F(Lookups, BuffsWithAllThatTheyBring) {
  config->Load(
      R"({"New_BuffData": {"1": {"buff_id": 1, "moreover_buff": [0, 2, 3]}, "2": {"buff_id": 2, "moreover_buff": [3]}, "3": {"buff_id": 3, "moreover_buff": [1]}}})");
  std::vector<int> chain;
  for (auto& buff : config->FindBuffChain({1, 0, 9})) chain.push_back(buff->buff_id);
  EXPECT_EQ(chain, (std::vector{1, 2, 3, 3})) << "depth first; one that brings itself is not followed again";
}

TEST_F(Lookups, TextsAndNumbersAsPlayersReadThem) {
  LanguageMgr::Instance()->SetupLanguage(
      SystemLanguage::English,
      {{"SWORD", "Sword"}, {"TEXT_ITEM_GETDESC_3", "Buy it"}, {"TIP", "{1} of {4} {9}"}});
  config->Load(R"({
    "Items": {"1": {"name": "SWORD", "desc": "unknown key", "getDesc": 3, "attr": 12}},
    "ConfigAttrNames": {"12": {"nickName": "SWORD", "forceValue": 3}, "13": {"forceValue": 2}, "14": {"forceValue": 1}},
    "ConditionFunctions": {"1": {"tips": "TIP", "param1": 3, "param4": 10}}
  })");
  auto item = config->FindItem(1);
  EXPECT_EQ(item->name(), "Sword");
  EXPECT_EQ(item->desc(), "unknown key");
  EXPECT_EQ(item->GetWayDesc(), "Buy it");
  EXPECT_EQ(item->AttrNickName(), "Sword");
  EXPECT_EQ(item->AttrFullName(), "");
  EXPECT_EQ(getMember(*item, "name")->text(), "Sword") << "scripts read what players read";
  EXPECT_EQ(config->conditionFunctions()[1]->GetFormatTips(), "3 of 10 {9}");

  auto thousandths = config->FindAttrName(12), percent = config->FindAttrName(13),
       plain = config->FindAttrName(14);
  EXPECT_EQ(ConfigExtentions::ToNumString(thousandths, 1234), "12.3%");
  EXPECT_EQ(ConfigExtentions::ToNumString(thousandths, 1500), "15.0%");
  EXPECT_EQ(ConfigExtentions::ToNumString(thousandths, 1234.0f), "12%");
  EXPECT_EQ(ConfigExtentions::ToNumString(percent, 1234), "12%");
  EXPECT_EQ(ConfigExtentions::ToNumString(plain, 1234567), "1,234,567");
  EXPECT_EQ(ConfigExtentions::ToNumString(plain, 41.7f), "42");
}

TEST_F(Lookups, ScriptsAskAsTheGameDoes) {
  config->Load(
      R"({"New_SkillData": {"1": {"id": 1, "compute_para": 1.5}}, "Builds": [{"id": 1, "maxNum": 3}]})");
  Value manager = callStatic("Kiv.Config.GameConfigMgr", "Instance");
  EXPECT_EQ(readMember(callMethod(manager, "FindNewSkillData", {1}), "compute_para")->as<double>(), 1.5);
  EXPECT_EQ(callMethod(manager, "FindSkillUpgradeBySkillID", {1}).items().size(), 0u);
  EXPECT_EQ(readMember(callMethod(manager, "FindBuild", {1}), "maxNum")->as<int>(), 3);
  EXPECT_THROW(callMethod(manager, "FindBuild", {"castle"}), Failure);
}

TEST(ConfigValueParser, Lists) {
  EXPECT_EQ(ConfigValueParser::IntArrayParse(" 3,5 , -7"), (List<int>{3, 5, -7}));
  EXPECT_TRUE(ConfigValueParser::IntArrayParse("").empty());
  for (std::string wrong : {"2,,5", "2,5,", "a", "2147483648"})
    EXPECT_THROW(ConfigValueParser::IntArrayParse(wrong), Failure) << wrong;
  EXPECT_EQ(ConfigValueParser::PonitsParse("(0,1), (2,-3)"), (List<Vec2>{{0, 1}, {2, -3}}));
}

}  // namespace
}  // namespace Kiv::Config
