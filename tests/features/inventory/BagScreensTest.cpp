// The bag and the ways to missing things, as a new player of the demo world uses them.
#include "config/GameConfigMgr.h"
#include "features/inventory/BundleDialogs.h"
#include "features/inventory/for_scripts/ItemInfoExtension.h"
#include "features/inventory/GetWayController.h"
#include "features/inventory/InventoryController.h"
#include "tests/support/features/PlayerTest.h"
#include "ui/dialogs/CommRewardShowcase.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

// Config ids from the tables of the demo world. The amounts the tests start from, such as 20
// whetstones, are what its new player owns.
constexpr int chest = 11601, chestOfChoice = 11602, ruby = 11302, emerald = 11312, lesson = 11501;
constexpr int whetstone = 11101, fittings = 11103, fineSword = 1021;

struct BagTest : PlayerTest {
  Ref<InventoryController> controller = add<InventoryController>();

  Ref<InventoryPanel> openBag() {
    post(Ids::SHOW_INVENTORY);
    return open<InventoryPanel>();
  }
  // A toggle carries the number of its tab as text. If none matches, nothing is clicked and the
  // old tab stays.
  void choose(InventoryTab tab) {
    auto panel = open<InventoryPanel>();
    for (auto& toggle : panel->ToggleGroup)
      if (toggle->Data == std::to_string(int(tab))) toggle->clicked({});
    settle();
  }
  /// Taps the cell of a thing.
  void select(int configId) {
    // The result is used unchecked, so a test first chooses a tab that shows the thing.
    controller->FindInventoryItem(configId)->OnItemClick();
    settle();
  }
  int amount(int configId) { return mvc().Find<InventoryModel>()->FindItemAmountByConfig(configId); }
  template <class Pane>
  Ref<Pane> pane() {
    return mvc().Find<Pane>();
  }
};

TEST_F(BagTest, TabsShowWhatBelongsToThem) {
  auto panel = openBag();
  ASSERT_TRUE(panel);
  post(Ids::SHOW_INVENTORY);
  EXPECT_EQ(count<InventoryPanel>(), 1);
  // The list is filled up with empty rows, which are not counted here: four things stand among 20
  // cells.
  auto shown = [&] {
    return panel->ItemScroller->GetDatas().where([](const Value& row) { return !row.none(); }).size();
  };
  EXPECT_EQ(shown(), 4) << "two kinds of chests and two of lessons";
  EXPECT_EQ(panel->ItemScroller->DataCount(), 20);
  picture("bag items");
  choose(InventoryTab::EQUIP);
  EXPECT_EQ(shown(), 7) << "what nobody wears";
  picture("bag equipment");
  choose(InventoryTab::RUNE);
  EXPECT_EQ(shown(), 3);
  picture("bag jewels");
  choose(InventoryTab::FRAGMENT);
  picture("bag fragments");
  choose(InventoryTab::ALL);
  EXPECT_EQ(panel->ItemScroller->DataCount() % 4, 0);
  picture("bag all");
}

TEST_F(BagTest, SellsAfterAQuestion) {
  openBag();
  choose(InventoryTab::MATERIAL);
  select(whetstone);
  auto item = pane<InventoryItemPanel>();
  // The count starts at the whole stack. One press leaves 19 to sell, which bring 190 coins, and
  // one whetstone stays.
  EXPECT_EQ(item->SelectCount->text(), "20");
  press(*item->ButtonDown);
  int coins = account().coin;
  press(*item->BtnSell);
  settle();
  picture("bag sell");
  EXPECT_EQ(amount(whetstone), 20);
  agree();
  EXPECT_EQ(amount(whetstone), 1);
  EXPECT_EQ(account().coin, coins + 190);

  choose(InventoryTab::EQUIP);
  select(fineSword);
  auto piece = pane<InventoryEquipPanel>();
  EXPECT_EQ(piece->NameItem->text(), "Fine sword");
  // Enhancing uses up the last whetstone, so the one that turns up after the sale must have come
  // out of the sword.
  post(Ids::C2S_EQUIP_ENHANCE, piece->Data().as<Ref<DAOEquipment>>()->id, 0);
  answered();
  EXPECT_EQ(amount(whetstone), 0);
  press(*piece->BtnSell);
  settle();
  agree();
  EXPECT_FALSE(mvc().Find<EquipmentModel>()->CheckHaveEquipment(fineSword));
  EXPECT_EQ(amount(whetstone), 1) << "which was in the sword";
  EXPECT_TRUE(open<CommRewardShowcase>());
}

TEST_F(BagTest, ASetMarksTheChosenPieceOfEveryWeapon) {
  // The index counts from 0 among the four pieces of the set, and only the chosen one may have its
  // mark on.
  constexpr int shieldBearersPlate = 4023, second = 1;
  openBag();
  choose(InventoryTab::EQUIP);
  select(shieldBearersPlate);
  auto pieces = pane<InventoryEquipPanel>()->SetGrid->children();
  for (int i = 0; i < 4; ++i) EXPECT_EQ(pieces[i]->child("on")->active(), i == second) << i;
  picture("bag set");
}

TEST_F(BagTest, StaysAtTheChosenThing) {
  auto panel = openBag();
  choose(InventoryTab::ALL);
  select(fittings);
  auto& list = *panel->ItemScroller;
  auto chosen = [&] { return list.GetActiveItemData().to<Ref<DAOItemBase>>(); };
  auto stack = chosen().to<DAOItem>();
  // Noted before the sale, because the position of the stack cannot be looked up afterwards. The
  // row behind it moves up into that position and takes over the selection.
  auto neighbour = list.FindData(list.GetDatas().indexOf(stack) + 1).to<Ref<DAOItemBase>>();
  // Redrawing the list after a sale must not count as looking at its first item.
  account().items.first()->IsNew = true;
  auto sell = [&](int count) {
    mvc().Find<InventoryModel>()->SellItem(stack->id, count);
    answered();
  };
  // Selling part of the stack keeps the same record, so the selection stays and only the count
  // changes.
  sell(1);
  EXPECT_EQ(chosen(), stack);
  EXPECT_EQ(pane<InventoryItemPanel>()->Count->text(), std::to_string(stack->amount));
  sell(stack->amount);
  EXPECT_EQ(amount(fittings), 0);
  EXPECT_EQ(chosen(), neighbour) << "what is now in its place";
  EXPECT_TRUE(account().items.first()->IsNew) << "nobody has looked at it";
}

TEST_F(BagTest, LockedPiecesStay) {
  auto sword = account().equipments.find([](const Ref<DAOEquipment>& piece) {
    return piece->configId == fineSword;
  });
  mvc().Find<ArmoryModel>()->RequestEquipLock(sword, true, {});
  answered();
  EXPECT_TRUE(sword->forLock);
  openBag();
  choose(InventoryTab::EQUIP);
  select(fineSword);
  // While the piece is locked, neither button gets as far as the confirmation.
  for (auto* button : {&pane<InventoryEquipPanel>()->BtnSell, &pane<InventoryEquipPanel>()->BtnResolve}) {
    press(**button);
    settle();
    EXPECT_FALSE(open<CommonConfirmDialog>());
  }
  mvc().Find<ArmoryModel>()->RequestEquipLock(sword, false, {});
  answered();
  int before = amount(fittings);
  press(*pane<InventoryEquipPanel>()->BtnResolve);
  settle();
  agree();
  EXPECT_EQ(amount(fittings), before + 3);
  EXPECT_TRUE(open<CommRewardShowcase>());
}

TEST_F(BagTest, ChestsGiveWhatTheyHold) {
  openBag();
  select(chest);
  int lessons = amount(lesson);
  press(*pane<InventoryItemPanel>()->BtnUse);
  answered();
  EXPECT_EQ(amount(chest), 1) << "one at a time";
  EXPECT_EQ(amount(lesson), lessons + 3);
  ASSERT_TRUE(open<BundlePopUp>());
  picture("bag chest");
  press(*open<BundlePopUp>()->ButtonSure);
  settle();
  EXPECT_FALSE(open<BundlePopUp>());

  select(chestOfChoice);
  press(*pane<InventoryItemPanel>()->BtnUse);
  settle();
  auto dialog = open<SelectBundleDlg>();
  ASSERT_TRUE(dialog);
  EXPECT_FALSE(dialog->BtnReceive->interactable());
  auto entries = dialog->Content->children();
  auto cells = mvc().FindAll([](IMVCComponent& view) { return dynamic_cast<CommonConfigItem*>(&view); });
  auto label = [&](const char* name) { return dialog->node().child(name)->component<Text>(); };
  // The title is changed after the dialog has opened, and still it is this text that returns when
  // a second tap takes the choice back.
  label("Title")->setText("Take one");
  dialog->OnItemSelect(*cells[0].to<CommonConfigItem>());
  EXPECT_EQ(label("Title")->text(), "Ruby");
  EXPECT_EQ(label("Use")->text(), "Adds 8 attack when set into a socket.");
  dialog->OnItemSelect(*cells[0].to<CommonConfigItem>());
  EXPECT_EQ(label("Title")->text(), "Take one");
  EXPECT_EQ(label("Use")->text(), "");
  dialog->OnItemSelect(*cells[0].to<CommonConfigItem>());
  dialog->OnItemSelect(*cells[1].to<CommonConfigItem>());
  EXPECT_FALSE(cells[0].to<CommonConfigItem>()->IsActive()) << "a single choice moves";
  picture("bag choice");
  // Choosing must also work without a title to write to. The taps move the choice to cell 0 and
  // back to cell 1, so the emerald is what arrives.
  destroyNow(label("Title"));
  for (int cell : {0, 1}) dialog->OnItemSelect(*cells[cell].to<CommonConfigItem>());
  press(*dialog->BtnReceive);
  answered();
  EXPECT_EQ(amount(ruby), 0);
  EXPECT_EQ(amount(emerald), 1);
  EXPECT_EQ(amount(chestOfChoice), 0);
}

TEST_F(BagTest, WhatWasSeenStaysSeen) {
  auto model = mvc().Find<InventoryModel>();
  auto stack = account().items.find([](const Ref<DAOItem>& item) { return item->configId == lesson; });
  auto other = account().items.find([](const Ref<DAOItem>& item) { return item->configId == chest; });
  stack->IsNew = other->IsNew = true;
  auto panel = openBag();
  select(lesson);
  // Selecting a thing does not clear its mark yet. Closing the bag does, for the things chosen
  // while it was open.
  EXPECT_TRUE(stack->IsNew);
  panel->CloseView();
  settle();
  EXPECT_FALSE(stack->IsNew || other->IsNew) << "the first one was chosen when the bag opened";
  stack->IsNew = true;
  // Going to the background writes down the ids that are marked. Clearing the flag and reading the
  // ids back shows that they are enough to restore it.
  controller->OnAppGoBackGround();
  EXPECT_EQ(preferences().text("wex.inventory.new.ids"), stack->id);
  stack->IsNew = false;
  model->SetItemNewTag();
  EXPECT_TRUE(stack->IsNew);
}

// Missing things

struct GetWayTest : BagTest {
  Ref<GetWayController> ways = add<GetWayController>();

  // A lack names an item with an empty currency, or a currency with item 0; for a level both stay
  // empty. It holds the amount needed and the amount owned, not the difference.
  static Ref<CombineNeedItemData> lack(int item, Currency currency, int need, int have) {
    auto record = make<CombineNeedItemData>();
    record->itemId = item;
    record->resource = currency;
    record->num = need;
    record->ownedNum = have;
    return record;
  }
  List<Ref<GetWayItem>> rows() {
    List<Ref<GetWayItem>> shown;
    // Hidden rows are found as well, so only active ones are taken.
    for (auto& row : mvc().FindAll([](IMVCComponent& view) { return dynamic_cast<GetWayItem*>(&view); }))
      if (auto item = row.to<GetWayItem>(); item->node().active()) shown.add(item);
    return shown;
  }
};

TEST_F(GetWayTest, OneMissingThingLeadsToItsWays) {
  post(Ids::SHOW_LACK_ITEM, List{lack(whetstone, {}, 30, 20)});
  auto popup = open<ShowLackPopup>();
  ASSERT_TRUE(popup);
  EXPECT_TRUE(popup->BtnObtain->node().active());
  picture("lack one");
  press(*popup->BtnObtain);
  settle();
  EXPECT_FALSE(open<ShowLackPopup>());
  ASSERT_TRUE(open<GetWayPanel>());
  picture("ways item");
  // A row is taken by index below, so the test stops here if there are too few.
  ASSERT_GE(rows().size(), 2);

  int gems = account().gem;
  press(*rows()[0]->BtnBuy);
  settle();
  picture("ways buy");
  auto question =
      manager
          ->FindView([](const MVCViewBase& view) {
            return dynamic_cast<const CommonDialogContentSellBasic*>(&view) != nullptr;
          })
          .to<CommonDialogContentSellBasic>();
  press(*question->ButtonOk);
  answered();
  // 20 were owned and 30 needed, so the purchase offered is for the 10 that are lacking.
  EXPECT_EQ(amount(whetstone), 30);
  EXPECT_LT(account().gem, gems);
  EXPECT_TRUE(open<CommRewardShowcase>());

  // The panel from before is still open and is filled again, now for coins.
  post(Ids::SHOW_GETWAY, lack(0, Currency::COIN, 100, 0));
  EXPECT_EQ(count<GetWayPanel>(), 1) << "the same panel again";
  picture("ways gold");
}

TEST_F(GetWayTest, MissingMoneyIsBoughtTogether) {
  int coins = account().coin;
  post(Ids::SHOW_LACK_ITEM, List{lack(0, Currency::COIN, 900, 0), lack(0, Currency::WOOD, 100, 0)});
  auto popup = open<ShowLackPopup>();
  ASSERT_TRUE(popup);
  EXPECT_EQ(popup->LabelPay->text(), "20");
  picture("lack money");
  press(*popup->BtnBuy);
  answered();
  // The offer covers the 900 that are lacking with a round 1000, so the player ends up with more
  // than was asked for.
  EXPECT_EQ(account().coin, coins + 1000);
  EXPECT_FALSE(open<ShowLackPopup>());

  post(Ids::SHOW_LACK_ITEM, List{lack(whetstone, {}, 30, 20), lack(0, Currency::COIN, 900, 0)});
  picture("lack several");
  EXPECT_EQ(open<ShowLackPopup>()->MultiItemGroup->childCount(), 2);
}

TEST_F(GetWayTest, WhatIsMissingInTheShopDoesNotCutOffTheWayBack) {
  int cameBack = 0;
  NotifyCallback onBack{controller, [&] { ++cameBack; }};
  // The callback travels with the request and belongs to the panel with the ways. Closing the
  // popup above must not call it, and going back must call it once.
  post(Ids::SHOW_GETWAY, make<NotifyArg>(lack(whetstone, {}, 30, 20), onBack));
  post(Ids::SHOW_LACK_ITEM, List{lack(0, Currency::COIN, 900, 0)});  // the shop lies above the ways
  press(*open<ShowLackPopup>()->BtnCancel);
  settle();
  EXPECT_EQ(cameBack, 0);
  open<GetWayPanel>()->OnBack();
  settle();
  EXPECT_EQ(cameBack, 1);
}

TEST_F(GetWayTest, PricesInTwoCurrenciesAreWrittenOut) {
  constexpr int offerOfWood = 3;
  // Changes the loaded row itself, so that wood costs coins while stone still costs gems.
  GameConfigMgr::Instance()->FindBuyObtain(offerOfWood)->saleType = Currency::COIN;
  post(Ids::SHOW_LACK_ITEM, List{lack(0, Currency::STONE, 100, 0), lack(0, Currency::WOOD, 100, 0)});
  auto popup = open<ShowLackPopup>();
  EXPECT_EQ(popup->LabelPay->text(), "10 Gems + 10 Coins");
  // One icon cannot stand for two currencies, so the label names both and the icon is hidden.
  EXPECT_FALSE(popup->ImgCurrency->node().active());
  picture("lack two currencies");
  // With 9 of 10 coins just that part turns red, and having enough gems does not make the purchase
  // go through.
  account().coin = 9;
  popup->Refresh();
  EXPECT_EQ(popup->LabelPay->text(), "10 Gems + <color=red>10 Coins</color>");
  press(*popup->BtnBuy);
  settle();
  EXPECT_TRUE(open<ShowLackPopup>()) << "each of them must do";
}

TEST_F(GetWayTest, EveryListHasAFormWithAWayOn) {
  using enum ShowLackPopup::UIType;
  auto item = lack(whetstone, {}, 2, 0), coins = lack(0, Currency::COIN, 2, 0), level = lack(0, {}, 5, 1);
  level->levelLimit = LevelLimit::AccountLevel;
  // One item alone has the simple form, several share a list, an item with a currency gets the
  // mixed form, and a currency alone has its own. Item 11112 gets the form of a currency, and a
  // level gets the item list even when it is alone.
  const std::pair<List<Ref<CombineNeedItemData>>, ShowLackPopup::UIType> cases[] = {
      {{item}, SimpleItem},
      {{item, item}, MultiItem},
      {{item, coins}, MultiItemAndRes},
      {{coins}, MultiResource},
      {{lack(11112, {}, 2, 0)}, MultiResource},
      {{level}, MultiItem},
      {{lack(0, Currency::MEDAL, 2, 0)}, MultiItemAndRes}};  // not for sale
  for (auto& [lacks, form] : cases) EXPECT_EQ(ShowLackPopup::CheckUIType(lacks), form);

  post(Ids::SHOW_GETWAY, level);
  EXPECT_EQ(open<GetWayPanel>()->ItemName->text(), "Player level");
}

TEST_F(BagTest, AJewelTellsWhatItAdds) {
  auto jewel = make<ConfigItem>();
  // The same 1250 is shown whole for Atk but as hundredths of a percent for INC_HP: 1250 / 100 =
  // 12.5. Only the end of the second text is compared, which leaves the name before the colon
  // open.
  jewel->attrValue = 1250;
  jewel->attr = AttributeName::Atk;
  EXPECT_EQ(ItemInfoExtension::GetAttrValue(jewel), "Attack:1250");
  jewel->attr = AttributeName::INC_HP;
  EXPECT_TRUE(ItemInfoExtension::GetAttrValue(jewel).ends_with(":12.5%"));
}

}  // namespace
}  // namespace Kiv::UI
