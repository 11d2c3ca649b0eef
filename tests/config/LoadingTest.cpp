#include "ConfigTest.h"
#include "engine/script.h"
#include "tests/support/framework/TestContent.h"

namespace Kiv::Config {
namespace {

class Loading : public ConfigTest {};

TEST_F(Loading, WithoutTablesEveryLookupAnswersItsMiss) {
  EXPECT_FALSE(config->config());
  EXPECT_EQ(config->GlobalParam(313), 0);
  EXPECT_FALSE(config->FindItem(1));
  EXPECT_TRUE(config->FindItems(GlobalCategory::GOODS, 0, AttributeName::None, 0).empty());
  EXPECT_FALSE(config->FindConfigStage(1, 0, 1));
  EXPECT_EQ(config->FindHpTier(1, 5000), 1);
  EXPECT_FALSE(config->FindMonthCheckInCost(1));
  EXPECT_EQ(config->FindClanUnLockByHallLv(3).size(), 6);
  EXPECT_EQ(config->FindSkillGemMaxLevel(), 0);
  EXPECT_TRUE(config->FindAllDrama().empty());
}

TEST_F(Loading, ANewDocumentReplacesTheOldOneAndLeavesItsRowsToTheirHolders) {
  config->Load(R"({"ConfigEquipments": {"1": {"id": 1, "equipGroup": 7, "star": 2}}})");
  auto set = *config->FindEquipmentBundle(7);
  ASSERT_EQ(ids(set), std::vector{1});

  config->Load(R"({"ConfigEquipments": {"2": {"id": 2, "equipGroup": 7}}})");
  EXPECT_EQ(ids(*config->FindEquipmentBundle(7)), std::vector{2});
  EXPECT_FALSE(config->FindEquipment(1));
  EXPECT_EQ(set[0]->star, 2);
}

TEST_F(Loading, FromTheCatalogue) {
  const std::string address = "Export/Config/gameconfig";
  TestClock clock;
  TestContent content(clock);
  auto login = [&] {
    start(config->Deserialize(), Keep{config});
    content.load();
  };
  login();
  EXPECT_FALSE(config->config());
  EXPECT_EQ(logged("there are no game tables at " + address), 1);

  content.add(address, "text", R"({"Items": {"7": {"id": 7}}})");
  login();
  EXPECT_EQ(id(config->FindItem(7)), 7);
  EXPECT_FALSE(catalogue().loaded<TextAsset>(address)) << "the text is needed once";
}

TEST_F(Loading, ADamagedDocumentSaysWhereAndChangesNothing) {
  config->Load(R"({"Items": {"7": {"id": 7}}})");
  struct Case {
    std::string text;
    std::vector<std::string> says;
  };
  for (const Case& damaged : std::vector<Case>{
           {R"({"Items": )", {}},
           {"null", {"empty"}},
           {R"({"Items": {"8": {"level": "5"}}})", {"Items[8]", "level"}},
           {R"({"Items": {"8": {"level": 5.0}}})", {"Items[8]", "level"}},
           {R"({"Items": {"8": {"level": null}}})", {"Items[8]", "level"}},
           {R"({"Items": {"8": {"level": 3000000000}}})", {"Items[8]", "level"}},
           {R"({"Items": {"eight": {"id": 8}}})", {"Items", "eight"}},
           {R"({"Items": {"8": {}, "08": {}}})", {"Items", "8"}},
           {R"({"BtTalk": {"wolf": {}, "wolf": {}}})", {"BtTalk", "wolf"}},
           {R"({"HeroJobs": [{}, {"job": "Ninja"}]})", {"HeroJobs[1]", "job"}},
       }) {
    try {
      config->Load(damaged.text);
      ADD_FAILURE() << "accepted " << damaged.text;
    } catch (const std::exception& failure) {
      for (const std::string& part : damaged.says)
        EXPECT_NE(std::string(failure.what()).find(part), std::string::npos)
            << failure.what() << " lacks " << part;
    }
    EXPECT_EQ(id(config->FindItem(7)), 7) << damaged.text;
  }
}

TEST_F(Loading, RowsTakeWhatTheyKnowAndKeepDefaultsForTheRest) {
  config->Load(R"({
    // comments are allowed
    "Items": {"007": {"Name": "wrong case", "unknown": [1, {"a": 2}], "level": 1, "level": 2, "type": 99}},
    "NoSuchTable": {"1": 5},
    "EquipGroups": null,
    "New_SkillData": {"1": {"id": 1, "compute_para": 16777217, "skill_upgrade_para": 1, "moreover_buff": null}},
    "GameOverConds": [{"id": 1, "conds": [{"not": true}]}]
  })");
  auto item = config->FindItem(7);
  ASSERT_TRUE(item);
  EXPECT_EQ(item->level, 2);
  EXPECT_EQ(item->nameKey, "");
  EXPECT_EQ(int(item->type), 99);
  EXPECT_EQ(config->FindNewSkillData(1)->compute_para, 16777217);
  EXPECT_TRUE(config->FindConfigGameOverCond(1)->conds[0]->not_);
}

TEST_F(Loading, RowsThatAreNullAreLeftOut) {
  config->Load(R"({"ConfigAttrNames": {"1": null, "2": {"name": "Strength"}}, "Items": {"7": null},
                   "BtTalk": {"wolf": null}, "HeroJobs": [null, {"job": 4}, null]})");
  EXPECT_EQ(config->FindAttributes().keys(), List<int>{2});
  EXPECT_TRUE(config->config()->Items.empty());
  EXPECT_TRUE(config->config()->BtTalk.empty());
  ASSERT_EQ(config->config()->HeroJobs.size(), 1);
  EXPECT_EQ(int(config->config()->HeroJobs[0]->job), 4);
  EXPECT_EQ(logged("null"), 1);
  EXPECT_EQ(logged("HeroJobs (2)"), 1);
}

TEST_F(Loading, LookupsReadTheTablesWhateverPreparesThem) {
  config->Load(R"({"Items": {"7": {"id": 7, "type": 52}}})");
  patch("Kiv.Config.GameConfigMgr", "Prepare", [this](const PatchedCall&) {
    EXPECT_EQ(id(config->FindItem(GlobalCategory::GOODS_SPEEDUP, 0)), 8);
    config->config()->Items[8]->subType = 3;
    return Value();
  });
  config->Load(R"({"Items": {"8": {"id": 8, "type": 52}}})");
  unpatchAll();
  EXPECT_FALSE(config->FindItem(7));
  EXPECT_EQ(id(config->FindItem(GlobalCategory::GOODS_SPEEDUP, 3)), 8);
}

TEST_F(Loading, HuntsAreSortedByGroundAndLevel) {
  config->Load(
      R"({"ClanHunting": [{"id": 1, "huntingId": 2, "level": 1}, {"id": 2, "huntingId": 1, "level": 2},
                                   {"id": 3, "huntingId": 1, "level": 1}]})");
  EXPECT_EQ(ids(config->config()->ClanHunting), (std::vector{3, 2, 1}));
}

TEST_F(Loading, InventoryRanks) {
  config->Load(R"({
    "InventorySorts": [{"type": 11, "subType": [3, 0, 1]}, {"type": 36, "itemAttr": [5, 2]},
                       {"type": 37, "subType": [0, 4], "itemAttr": [0, 9]}, {"type": 11, "subType": [1]}],
    "Items": {"1": {"id": 1, "type": 36, "subType": 7, "attr": 5}, "2": {"id": 2, "type": 37, "subType": 4},
              "3": {"id": 3, "type": 36, "subType": 5, "attr": 8}},
    "ConfigEquipments": {"1": {"id": 1, "type": 11, "equipType": 1}, "2": {"id": 2, "type": 12}}
  })");
  EXPECT_EQ(config->FindEquipment(1)->SortPower(), 2);
  EXPECT_EQ(config->FindItem(1)->SortPower(), 3);
  EXPECT_EQ(config->FindItem(2)->SortPower(), 5);
  EXPECT_EQ(config->FindItem(2)->SortData()->type, 37);
  EXPECT_EQ(logged("11_1"), 1) << "a place that is named twice is reported, and loading goes on";

  EXPECT_EQ(config->FindEquipment(2)->SortPower(), 10000);
  EXPECT_EQ(config->FindItem(3)->SortPower(), 10000);
  EXPECT_EQ(config->FindItem(3)->SortPower(), 10000);
  EXPECT_EQ(logged("item sort error,Id:3"), 1) << "once for each row";
}

TEST_F(Loading, ShownRewardsComeFromNestedDropsToo) {
  config->Load(R"({"ConfigDrop": {
    "1": {"showReward": [7, 2, 7, 99], "dropItems": [
      {"type": 2, "dropItems": [{"dropId": 7, "dropNum": 1}, {"dropId": 7, "dropNum": 2}]},
      {"type": 4, "dropItems": [{"dropId": 2}, {"dropId": 50}]},
      {"type": 1, "dropItems": [{"dropId": 8}]}]},
    "2": {"dropItems": [{"type": 3, "dropItems": [{"dropId": 2, "dropNum": 300}]},
                        {"type": 4, "dropItems": [{"dropId": 1}]}]}}})");
  List<Ref<ConfigDropItem>> items{nullptr};
  config->FindDropItems(items, config->FindConfigDrop(1));
  ASSERT_EQ(items.size(), 5) << "added behind what the caller had";
  EXPECT_EQ(items[3]->dropNum, 300);
  EXPECT_EQ(items[3]->dropType, RewardCategory::CURRENCY);
  EXPECT_EQ(items[4]->dropId, 8);
  EXPECT_GE(logged("ConfigDrop[1] contains itself"), 1);
  EXPECT_GE(logged("BUNDLE 50"), 1);

  auto& shown = config->FindConfigDrop(1)->showRewards;
  ASSERT_EQ(shown.size(), 4);
  EXPECT_EQ(shown[0]->DropItem->dropNum, 1);
  EXPECT_EQ(shown[1]->DropItem->dropNum, 300);
  EXPECT_EQ(shown[2]->DropItem, shown[0]->DropItem);
  EXPECT_FALSE(shown[3]->DropItem);
}

TEST_F(Loading, APieceOfTwoSetsBelongsToTheLater) {
  config->Load(
      R"({"ConfigEquipments": {"1": {"id": 1}}, "EquipGroups": [{"id": 5, "items": [1, 2]}, {"id": 6, "items": [1]}]})");
  EXPECT_EQ(config->FindEquipment(1)->equipGroup, 6);
  EXPECT_EQ(id(config->FindEquipGroupByChildId(1)), 5);
  EXPECT_FALSE(config->FindEquipmentBundle(5));
}

TEST_F(Loading, TheLaterRelationsOfAJobCount) {
  config->Load(R"({"AttrRelations": [{"job": 1, "relations": [{"primaryAttr": 1}]},
                                     {"job": 1, "relations": [{"primaryAttr": 2}, {"primaryAttr": 3}]}]})");
  EXPECT_EQ(config->FindAttrRelation(HeroJobCategory::JOB_SAMURAI)->size(), 2);
  EXPECT_FALSE(config->FindAttrRelation(HeroJobCategory::JOB_WITCH));
}

}  // namespace
}  // namespace Kiv::Config
