// Smithy and workshop in the whole client.
#include "demo/server/features/equipment.h"
#include "features/equipment/CombinePanels.h"
#include "features/equipment/EquipPanel.h"
#include "features/equipment/EquipTreePanels.h"
#include "features/equipment/ResolvePanels.h"
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroPanel.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/shop/shared/ShopPanel.h"
#include "tests/support/client/OwnerTest.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

// Plays the smithy and the workshop as a player would: a test enters through a building, the bag
// or a message, taps its way on, and then compares the panels with the account's data. The calls
// refuse, leaveUnanswered and mend set how the server treats later requests, so each has to stand
// before the tap that is to meet it. References to a piece are taken before a request and read
// after it, because success changes the same object in place.
constexpr int fineSword = 1021, glovesWithThreePaths = 8014, helmetWithTwoPaths = 6012;

struct SmithyInClientTest : OwnerTest {
  // Searches the cells on screen by node name, so path(3) is the one called "EquipUpCell3". The
  // result is empty when there is no such cell, which the check on the helmet's paths relies on.
  Ref<EquipUpCell> path(int cell) {
    return shown<EquipUpCell>().find([&](auto& each) {
      return each->node().name == format("EquipUpCell{0}", cell);
    });
  }
};
ON_BOTH_SCREENS(SmithyInClientTest);

TEST_P(SmithyInClientTest, APieceIsEnhanced) {
  playAsVeteran();
  auto tables = GameConfigMgr::Instance();
  // Looks at the whole table before any tapping: a piece that is no outfit must have a row for
  // enhancing.
  for (const auto& [id, piece] : tables->config()->ConfigEquipments)
    EXPECT_TRUE(demo::isOutfit(id) || tables->FindEnhance(piece->id)) << piece->name;
  EXPECT_GT(mvc()->Find<EquipmentModel>()->RedDotCount(), 0);
  visit(BUILD_CATEGORY::BLACKSMITH, HomePopMenuId::MENUID_BLACKSMITH);
  auto panel = part<EquipEnhancePanel>();
  auto piece = view<EquipPanel>()->currShowEquip;
  picture("smithy");
  int level = piece->enhanceLevel;

  // Two failures with different words: an error code brings the general message, while code 0 with
  // an unchanged level brings the smithy's own.
  refuse(ProtocolIds::EQUIP_ENHANCE);
  tap(panel->BtnEnhance);
  EXPECT_TRUE(sees("That is not possible."));
  refuse(ProtocolIds::EQUIP_ENHANCE, 0);  // a success that leaves the level
  tap(panel->BtnEnhance);
  EXPECT_TRUE(sees("It did not work this time."));
  // The next attempt follows while the failed result is still recent, so a timer left over from it
  // would run out while the success is showing and hide the wrong panel.
  wait(1.5);
  mend();
  tap(panel->BtnEnhance);
  ASSERT_TRUE(until([&] { return piece->enhanceLevel == level + 1; }));
  picture("smithy, enhanced", 1.2);
  EXPECT_TRUE(panel->SuccessPanel->active()) << "the timer of the last result does not end this one";
  EXPECT_FALSE(panel->FailPanel->active());
  tap(view<EquipPanel>()->BtnClose);
  EXPECT_TRUE(closes<EquipPanel>());
  EXPECT_FALSE(view<EquipEnhancePanel>());
}

TEST_P(SmithyInClientTest, APieceIsUpgradedOnTheChosenPath) {
  playAsVeteran();
  // The same object is read again after the upgrade, when its configId has become 2024.
  auto gloves = spare(glovesWithThreePaths);
  tap(openBag(InventoryTab::EQUIP)->FindInventoryItem(glovesWithThreePaths));
  tapText("Enhance");
  tap(waitFor<EquipPanel>()->ToggleGroup[1]);
  auto panel = part<EquipUpgradePanel>();
  EXPECT_FALSE(path(1)->Active->node().active()) << "of several paths the player chooses one himself";
  tap(panel->BtnUpgrade);
  EXPECT_TRUE(sees("Choose an upgrade."));
  picture("smithy, choose", 0.5);
  tap(path(3));
  picture("smithy, upgrade", 2.5);
  // The text holds two numbers around a slash. Only the second is compared, as the first depends
  // on what the account owns.
  EXPECT_TRUE(panel->Gold->text().ends_with("/2500")) << "the price of this path";

  give(silverFittings, 10);
  tap(panel->BtnUpgrade);
  leaveUnanswered(ProtocolIds::EQUIP_UPGRADE);
  tap(panel->BtnUpgrade);
  ASSERT_TRUE(sees("Try again", 60));
  // Set before "Try again" is tapped, so the repeated request is the one that gets refused.
  refuse(ProtocolIds::EQUIP_UPGRADE);
  tapText("Try again");
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  // The count is taken after the failed attempts, so they do not matter: had there been 3
  // requests, two quick taps may raise the number to 4 but not to 5.
  int asked = timesAsked(ProtocolIds::EQUIP_UPGRADE);
  tap(panel->BtnUpgrade);
  tap(panel->BtnUpgrade);
  ASSERT_TRUE(until([&] { return gloves->configId == 2024; }));
  picture("smithy, at the top", 2.5);
  EXPECT_EQ(timesAsked(ProtocolIds::EQUIP_UPGRADE), asked + 1);
  EXPECT_TRUE(panel->EquipTreeMax->active());

  tap(panel->BtnIllu);
  auto tree = waitFor<DefenseTreePanel>();
  tap(shown<EquipTreeCell>().first()->Icon);
  EXPECT_TRUE(waitFor<CommonEquipInfo>());
  picture("smithy, tree");
  // A tap in the corner, beside the info card, before the tree below it is closed.
  tap(Vec2(5, 5));
  tap(tree->BtnClose);
  EXPECT_TRUE(closes<DefenseTreePanel>());

  // Back to the first tab, so that the message has to change both the tab and the piece.
  tap(view<EquipPanel>()->ToggleGroup[0]);
  auto wish = make<EquipPanelNotifyArg>();
  wish->paramDAOEquipment = spare(helmetWithTwoPaths);
  wish->groupIndex = EquipPanelTabType::Upgrade;
  NotifyHelper::Send(Ids::SHOW_EQUIP, wish);
  wait();
  EXPECT_TRUE(path(1) && !path(2) && path(3)) << "the open smithy turns to the wanted piece and tab";
}

TEST_P(SmithyInClientTest, TheMissionToUpgradeLeadsToAPieceThatHasAnUpgrade) {
  constexpr int upgrades = 17;  // a jump point
  playAsVeteran();
  // Empty slots are dropped here, so worn[1] is the second piece really worn, whatever slot it is
  // in.
  auto worn = account().heros.first()->equipments.where([](auto& piece) { return bool(piece); });
  ASSERT_GT(worn.size(), 1);
  // The first piece becomes one that the jump has to pass over, which leaves worn[1] as the
  // expected choice.
  worn.first()->configId = fineSword;
  NotifyHelper::Send(Ids::JUMP_2_UI, upgrades);
  auto panel = part<EquipUpgradePanel>();
  EXPECT_TRUE(panel->EquipTree->active());
  EXPECT_EQ(view<EquipPanel>()->currShowEquip, worn[1]);
}

TEST_P(SmithyInClientTest, APieceThatIsGoneLeavesTheSmithy) {
  playAsVeteran();
  tap(openBag(InventoryTab::EQUIP)->FindInventoryItem(fineSword));
  tapText("Enhance");
  ASSERT_TRUE(part<EquipEnhancePanel>());
  auto smithy = view<EquipPanel>();
  auto list = part<HeroEquipPanel>();
  auto sword = smithy->currShowEquip;
  ASSERT_TRUE(until([&] { return bool(list->ItemScroller->GetActiveItem()); }));
  auto& cell = Rect::of(list->ItemScroller->GetActiveItem()->node());
  auto& window = Rect::of(list->ItemScroller->node());
  // Two opposite corners inside the window mean that the whole cell is inside. They are moved
  // inwards by 1 so that rounding at the edge does not decide.
  for (Vec2 corner : {cell.min() + 1.0f, cell.max() - 1.0f})
    EXPECT_TRUE(Canvas::contains(Canvas::toScreen(cell.node().toWorld(Vec3(corner, 0)), cell), window));
  mvc()->Find<InventoryModel>()->EquipResolve(sword, {});  // as the workshop does
  ASSERT_TRUE(until([&] { return smithy->currShowEquip != sword; }));
  EXPECT_FALSE(list->ItemScroller->GetDatas().contains(sword));
  // Waited for, because the list may mark its new cell some frames after the smithy has changed
  // its piece.
  EXPECT_TRUE(until([&] { return list->ItemScroller->GetActiveItemData() == Value(smithy->currShowEquip); }));
}

TEST_P(SmithyInClientTest, TheSmithyOpensBesideTheHero) {
  playAsVeteran();
  tap(openBag(InventoryTab::EQUIP)->FindInventoryItem(fineSword));
  tapText("Equip");
  tap(part<HeroEquipInfoPanel>()->StrengthenButton);
  auto panel = part<EquipEnhancePanel>();
  picture("armoury, smithy");
  tap(panel->BtnEnhance);
  EXPECT_TRUE(until([&] { return spare(fineSword)->enhanceLevel == 1; }));
  tap(view<EquipPanel>()->BtnClose);
  EXPECT_TRUE(closes<EquipPanel>());
  EXPECT_TRUE(view<HeroPanel>());
}

TEST_P(SmithyInClientTest, TheWorkshopCombinesAndTakesApart) {
  playAsVeteran();
  visit(BUILD_CATEGORY::COMBINE, HomePopMenuId::MENUID_COMBINE);
  auto materials = part<CombineEqtpartPanel>();
  tapText("Fittings");
  tap(materials->ItemScroller->GetItemByIndex(0));
  picture("workshop");
  // Counted before the refused attempt, so silver + 1 at the end also shows that the refusal made
  // nothing.
  int silver = amount(silverFittings);
  refuse(ProtocolIds::COMBINE_QUICK);
  tap(materials->ButtonCombine);
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  tap(materials->ButtonCombine);
  picture("workshop, made", 2.5);
  takeRewards();
  EXPECT_EQ(amount(silverFittings), silver + 1);
  tap(view<CombinePanel>()->ToggleEnhance);
  tap(part<CombineStonePanel>()->ItemScroller->GetItemByIndex(0));
  picture("workshop, whetstones");
  tap(view<CombinePanel>()->BtnCoinAdd);
  auto shop = waitFor<ShopPanel>();
  ASSERT_TRUE(shop);
  tap(shop->CloseButton);
  ASSERT_TRUE(closes<ShopPanel>());
  // Exactly one: none would mean that the tab was lost, two that it was opened again on top.
  EXPECT_EQ(shown<CombineStonePanel>().size(), 1) << "the workshop has waited at its tab";
  tap(view<CombinePanel>()->ButtonBack);
  ASSERT_TRUE(closes<CombinePanel>());

  choose(HomePopMenuId::MENUID_RESOLVE);
  auto salvage = part<ResolveEquipPanel>();
  int pieces = account().equipments.size();
  tap(salvage->ButtonResolve);
  EXPECT_TRUE(sees("Choose a piece of equipment."));
  tap(salvage->ItemScroller->GetItemByIndex(0));
  picture("workshop, salvage");
  leaveUnanswered(ProtocolIds::RESOLVE_EQUIP_BATCH);
  tap(salvage->ButtonResolve);
  ASSERT_TRUE(sees("Try again", 60));
  refuse(ProtocolIds::RESOLVE_EQUIP_BATCH);
  tapText("Try again");
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  // The piece is not tapped again, so the choice must have outlived both the lost and the refused
  // request.
  tap(salvage->ButtonResolve);
  takeRewards();
  EXPECT_EQ(account().equipments.size(), pieces - 1);
}

TEST_P(SmithyInClientTest, TheWorkshopComesBackFromAShopThatIsOpenBelowIt) {
  playAsVeteran();
  // The shop has to be open first. The coin button then leads to a panel that already lies below
  // the workshop, and closing that same panel must bring the workshop back.
  NotifyHelper::Send(Ids::SHOW_SHOP_PANEL);
  auto shop = waitFor<ShopPanel>();
  NotifyHelper::Send(Ids::SHOW_COMBINE);  // to make what is missing there
  // Called only to wait until the tab is there.
  part<CombineEqtpartPanel>();
  tap(view<CombinePanel>()->BtnCoinAdd);
  wait(1);
  tap(shop->CloseButton);
  ASSERT_TRUE(closes<ShopPanel>());
  EXPECT_EQ(shown<CombineEqtpartPanel>().size(), 1);
}

}  // namespace
}  // namespace Kiv::UI
