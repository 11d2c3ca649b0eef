// Combining materials and taking equipment apart, as a new player of the demo world does.
#include "assets/EffectLoader.h"
#include "features/equipment/CombineController.h"
#include "features/equipment/SalvageRules.h"
#include "tests/support/features/PlayerTest.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/dialogs/SmallPopups.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

constexpr int whetstone = 11101, fineWhetstone = 11102, fittings = 11103, silverFittings = 11104;

struct WorkshopTest : PlayerTest {
  WorkshopTest() { add<CombineController>(); }
  int amount(int configId) { return mvc().Find<InventoryModel>()->FindItemAmountByConfig(configId); }
  /// Taps the row of a list.
  void select(const Ref<UIScroller>& list, int row) {
    list->GetItemByIndex(row).to<CommonSelectBox>()->OnItemClick();
    settle();
  }
};

TEST_F(WorkshopTest, CombinesAsOftenAsThePlayerWants) {
  post(Ids::SHOW_COMBINE);
  auto frame = open<CombinePanel>();
  auto panel = open<CombineEqtpartPanel>();
  ASSERT_TRUE(frame && panel);
  press(*panel->ButtonCombine);
  settle();
  EXPECT_EQ(amount(silverFittings), 0) << "nothing is chosen yet";
  panel->SelectDefaultToggle(1);
  select(panel->ItemScroller, 0);
  EXPECT_EQ(panel->Slider->max(), 6) << "20 fittings, 3 for each";
  panel->Slider->setValue(4);
  picture("workshop combine");
  press(*panel->ButtonCombine);
  answered();
  EXPECT_EQ(amount(silverFittings), 4);
  EXPECT_EQ(amount(fittings), 8);
  EXPECT_TRUE(open<CommRewardShowcase>());
  EXPECT_EQ(panel->Slider->max(), 2);
  EXPECT_EQ(panel->TextNum->text(), "1") << "not what is left of the last count";
  for (int step = 0; step < 3; ++step) panel->OnAdd();
  EXPECT_EQ(panel->TextNum->text(), "2");

  frame->ToggleEnhance->clicked({});
  settle();
  auto stones = open<CombineStonePanel>();
  ASSERT_TRUE(stones);
  EXPECT_FALSE(panel->node().active());
  select(stones->ItemScroller, 0);
  EXPECT_EQ(stones->Gold->text(), format("<color=white>200</color>/{0}", account().coin));
  press(*stones->ButtonCombine);
  answered();
  EXPECT_EQ(amount(fineWhetstone), 1);
  EXPECT_EQ(amount(whetstone), 15);
  picture("workshop enhance");
  frame->OnBack();
  settle();
  EXPECT_FALSE(open<CombinePanel>() || open<CombineEqtpartPanel>() || open<CombineStonePanel>());
}

TEST_F(WorkshopTest, TakesApartWhatIsTicked) {
  post(Ids::SHOW_RESOLVE);
  auto panel = open<ResolveEquipPanel>();
  ASSERT_TRUE(panel);
  select(panel->ItemScroller, 6);
  EXPECT_EQ(panel->ItemScroller->GetActiveItemDatas().size(), 1);
  press(*panel->ButtonAuto);
  settle();
  picture("workshop qualities");
  open<SelectOptionPanel>()->OnConfirm({1});
  settle();
  EXPECT_EQ(panel->ItemScroller->GetActiveItemDatas().size(), 4) << "the plain ones, and no others";
  picture("workshop salvage");
  int before = amount(fittings), owned = account().equipments.size();
  press(*panel->ButtonResolve);
  clock.advance(1.2);
  answered();
  EXPECT_EQ(amount(fittings), before + 4);
  EXPECT_EQ(account().equipments.size(), owned - 4);
  EXPECT_TRUE(panel->ItemScroller->GetActiveItemDatas().empty());
  EXPECT_TRUE(panel->node().componentsBelow<EffectLoader>().empty()) << "none goes on over what is left";
  EXPECT_TRUE(open<CommRewardShowcase>());
}

TEST_F(WorkshopTest, APieceOfAnyLevelCanBeTicked) {
  for (auto& piece : account().equipments) piece->enhanceLevel = INT32_MAX;
  post(Ids::SHOW_RESOLVE);
  select(open<ResolveEquipPanel>()->ItemScroller, 0);
  EXPECT_EQ(open<ResolveEquipPanel>()->ItemScroller->GetActiveItemDatas().size(), 1);
}

TEST(SalvageRules, AwardsAreSummedByTheirThing) {
  auto awards = SalvageAwards(
      parseJson(R"({"awardItemList": [{"rewardId": 5, "rewardAmount": 10},
      {"rewardId": 7, "rewardAmount": 1}, {"rewardId": 5, "rewardAmount": 4}]})")
          .value);
  EXPECT_EQ(awards.map([](auto& award) { return award->rewardAmount; }), (List<int>{14, 1}));
  EXPECT_TRUE(SalvageAwards(parseJson("{}").value).empty());
}

}  // namespace
}  // namespace Kiv::UI
