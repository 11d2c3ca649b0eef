// The bag, its jewels and the ways to missing things, in the whole client.
#include "demo/server/features/equipment.h"
#include "features/equipment/CombinePanels.h"
#include "features/equipment/EquipPanel.h"
#include "features/equipment/for_scripts/ScriptBindings.h"
#include "features/equipment/ResolvePanels.h"
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/shared/HeroPickers.h"
#include "features/inventory/BundleDialogs.h"
#include "features/inventory/GetWayPanel.h"
#include "features/inventory/InventoryController.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/shop/shared/ShopPanel.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "tests/support/client/OwnerTest.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

// Numbers of rows in the configuration, by which the bag is searched and the amounts are read. The
// tests for outfit and companionsWeapon first add these two to the account themselves.
constexpr int chest = 11601, lesson = 11501, smallRuby = 11301, fineSword = 1021, outfit = 7012,
              companionsWeapon = 9001;

struct BagInClientTest : OwnerTest {
  // One record of a shortage. `need` is the whole demand and not the gap: lack(whetstone, 1000, 0)
  // is short of 1000, while lack(silverFittings, owned + 3, owned) is short of three.
  static Ref<CombineNeedItemData> lack(int item, int need, int have) {
    auto record = make<CombineNeedItemData>();
    record->itemId = item;
    record->num = need;
    record->ownedNum = have;
    return record;
  }
};
ON_BOTH_SCREENS(BagInClientTest);

TEST_P(BagInClientTest, ThingsAreUsedWornAndTakenApart) {
  playAsVeteran();
  auto bag = openBag(InventoryTab::ALL);
  tap(bag->FindInventoryItem(chest));
  picture("bag");
  // Counted before three tries at the same chest: one is refused, one gets no answer, and the last
  // succeeds. The comparison with chests - 1 further down thus also proves that the two failures
  // have cost nothing.
  int chests = amount(chest);
  refuse(ProtocolIds::USE_ITEM);
  tapText("Use");
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(ProtocolIds::USE_ITEM);
  tapText("Use");
  ASSERT_TRUE(sees("Try again", 60));
  // The server must answer again before the tap, or the repeated request would meet the same
  // silence.
  mend();
  tapText("Try again");
  auto rewards = waitFor<BundlePopUp>();
  picture("bag, chest");
  tap(rewards->ButtonSure);
  EXPECT_EQ(amount(chest), chests - 1);

  tapText("Items");
  int lessons = amount(lesson);
  tap(bag->FindInventoryItem(lesson));
  tapText("Use");
  auto pupils = waitFor<SelectHeroExpPanel>();
  picture("bag, lessons");
  // The swipe begins on the very icon that is tapped afterwards, so a press that turns into a drag
  // must not count as a choice of this hero.
  Vec2 face = reach(*part<SelectHeroExpItem>()->Icon);
  drag(face, face + Vec2(0, 60));
  EXPECT_EQ(amount(lesson), lessons) << "a swipe over the list teaches nobody";
  tap(part<SelectHeroExpItem>()->Icon);
  EXPECT_TRUE(sees("Your hero has learned from it."));
  EXPECT_LT(amount(lesson), lessons);
  tap(pupils->BtnClose);

  tapText("Equipment");
  tap(bag->FindInventoryItem(fineSword));
  picture("bag, equipment");
  // The piece itself is kept, not its number, because the later checks concern this one object:
  // first that it is worn, then that the bag lists it no longer. Another sword of the same row
  // would not disturb them.
  auto sword = spare(fineSword);
  tapText("Equip");
  auto card = part<HeroEquipInfoPanel>();
  picture("armoury");
  tap(card->ReplaceButton);
  ASSERT_TRUE(until([&] { return sword->forEquip; }));
  // The text is compared with its markup, so the colour of the gain is checked along with its
  // value.
  EXPECT_TRUE(sees("Accuracy</color><color=#00ff00ff>+1%"));
  tap(view<HeroPanel>()->ButtonBack);
  wait();
  EXPECT_FALSE(bag->ItemScroller->GetDatas().contains(sword)) << "what is worn has left the bag";

  auto daggers = spare(2011);
  tap(bag->FindInventoryItem(2011));
  tapText("Dismantle");
  takeRewards();
  EXPECT_FALSE(bag->ItemScroller->GetDatas().contains(daggers));

  tapText("Fragments");
  picture("bag, fragments");
  tap(bag->BtnGem);
  EXPECT_TRUE(waitFor<ShopPanel>());
}

TEST_P(BagInClientTest, WhatIsMadeOfNothingIsNotTakenApart) {
  playAsVeteran();
  auto& pieces = onServer().list("equipments");
  // Neither piece may offer to be dismantled, but they differ in whether they can be upgraded. The
  // pane must therefore decide about its two buttons separately.
  struct {
    int row;
    bool canGrow;
  } cases[] = {{outfit, false}, {companionsWeapon, true}};
  for (auto& each : cases) {
    // Each piece goes to both sides: into the server's list and, read from the same record, into
    // the client's account, so that the two agree about it. The reference is used only within its
    // own pass, as a further emplace_back may move the elements.
    auto& piece = pieces.emplace_back(demo::newPiece(world, each.row));
    account().equipments.add(read<Ref<DAOEquipment>>(piece));
  }
  auto bag = openBag(InventoryTab::ALL);
  for (auto& [row, canGrow] : cases) {
    tap(bag->FindInventoryItem(row));
    auto pane = part<InventoryEquipPanel>();
    EXPECT_FALSE(pane->BtnResolve->node().activeInTree()) << row;
    EXPECT_EQ(pane->BtnUpgrade->node().activeInTree(), canGrow) << row;
    picture(format("bag, {0}", row));
  }
  NotifyHelper::Send(Ids::SHOW_RESOLVE);
  auto listed = part<ResolveEquipPanel>()->ItemScroller->GetDatas();
  // The sword is the counterexample: without it, an empty list would pass the two checks that
  // follow.
  EXPECT_TRUE(listed.contains(spare(fineSword)));
  for (auto& each : cases) EXPECT_FALSE(listed.contains(spare(each.row))) << each.row;
}

TEST_P(BagInClientTest, TheWayBackFromTheSmithyLeadsToTheSamePiece) {
  playAsVeteran();
  auto piece = openBag(InventoryTab::EQUIP)->ItemScroller->FindData(2).as<Ref<DAOEquipment>>();
  tap(view<InventoryPanel>()->ItemScroller->GetItemByIndex(2));
  tapText("Enhance");
  tap(waitFor<EquipPanel>()->BtnClose);
  auto bag = waitFor<InventoryPanel>();
  ASSERT_TRUE(bag);
  EXPECT_EQ(bag->currTab, InventoryTab::EQUIP);
  EXPECT_EQ(bag->ItemScroller->GetActiveItemData().to<Ref<DAOEquipment>>(), piece);
  // The position is read after a wait, so a list that yields to the finger and returns is
  // accepted. One that stays scrolled by more than 0.1 is not.
  Rect& rows = *bag->ItemScroller->ItemContent;
  Vec2 cell = reach(bag->ItemScroller->GetItemByIndex(2)->node());
  drag(cell, cell + Vec2(0, 150));
  wait();
  EXPECT_NEAR(rows.anchoredPosition().y, 0, 0.1f) << "nothing lies below its two lines";
}

TEST_P(BagInClientTest, ScreensBelowHearWhatHappensAbove) {
  playAsVeteran();
  auto bag = openBag(InventoryTab::EQUIP);
  tap(bag->FindInventoryItem(fineSword));
  tapText("Equip");
  ASSERT_TRUE(part<HeroEquipInfoPanel>());
  auto hero = view<HeroPanel>();
  auto list = part<HeroEquipPanel>();
  auto sword = spare(fineSword);
  auto isListed = [&](auto& screen) { return screen->ItemScroller->GetDatas().contains(sword); };
  // Both screens must list the sword beforehand, or the wait for its absence would succeed at once
  // and prove nothing.
  ASSERT_TRUE(isListed(list) && isListed(bag));
  // The model is asked directly, so no other screen has to be opened: the bag and the hero's panel
  // both still exist when the piece goes, and each has to drop it by itself.
  mvc()->Find<InventoryModel>()->EquipResolve(sword, {});  // as the workshop does
  EXPECT_TRUE(until([&] { return !isListed(list) && !isListed(bag); }));
  EXPECT_TRUE(until([&] { return !hero->BoxCon->active(); })) << "the card of a piece that is gone";
}

TEST_P(BagInClientTest, AJewelIsSetIntoASocketAndTakenOut) {
  playAsVeteran();
  auto bag = openBag(InventoryTab::RUNE);
  tap(bag->FindInventoryItem(smallRuby));
  picture("bag, jewels");
  int rubies = amount(smallRuby);
  tapText("Socket");
  auto screen = waitFor<::UI::View::UIJewelSocketPanel>();
  ASSERT_TRUE(screen);
  auto pieces = Value(screen->Scroller->GetDatas()).as<List<Ref<DAOEquipment>>>();
  // Only the categories are compared, so pieces of one category may stand in any order. The same
  // index then serves for the data and for the row: pieces[1] is the piece whose row is tapped
  // next.
  EXPECT_TRUE(std::ranges::is_sorted(pieces.items(), {}, [](auto& each) { return each->Category(); }));
  auto piece = pieces[1];
  tap(screen->Scroller->GetItemByIndex(1));
  tap(screen->JewelTypePanel->child("Row1"));
  EXPECT_TRUE(sees("This piece has no empty socket."));

  auto socket = screen->MainPanel->child("Sockets/Socket1");
  // With 100 coins in place of the real sum, the 500 for a socket cannot be paid. The client has
  // to notice this by itself, since no request may go out; the old sum is put back before the
  // second try.
  int coins = std::exchange(account().coin, 100);
  tap(socket);
  tapText("Cancel");  // in place of buying coins
  EXPECT_EQ(timesAsked(ProtocolIds::EQUIP_ADDSLOT), 0);
  account().coin = coins;
  tap(socket);
  EXPECT_TRUE(sees("Open a socket for 500 coins?"));
  tapText("Yes");
  ASSERT_TRUE(until([&] { return piece->sockets.size() == 1; }));
  Vec2 kind = reach(*screen->JewelTypePanel->child("Row1"));
  tap(kind);
  tap(kind);
  picture("jewels, grades", 2.5);
  tap(screen->JewelLevelsContent->child("Row1"));
  // The wait is for SocketAmount() because sockets.size() has been 1 since the socket was bought
  // and would tell nothing about the jewel.
  ASSERT_TRUE(until([&] { return piece->SocketAmount() == 1; }));
  EXPECT_EQ(amount(smallRuby), rubies - 1);
  picture("jewels");
  tap(screen->BtnSwitch);
  EXPECT_TRUE(sees("+4 Attack"));
  picture("jewels, attributes");

  // The same tap that bought the socket now asks about the jewel in it. After the answer the
  // number of rubies must be what it was at the start.
  tap(socket);
  tapText("Yes");
  EXPECT_TRUE(until([&] { return amount(smallRuby) == rubies; }));
  tap(screen->EquipFilterPanel[2]);
  EXPECT_EQ(screen->Scroller->FindData(0).as<Ref<DAOEquipment>>()->Category(), GlobalCategory::HELMET);
  tap(screen->node().child("BtnClose"));
  EXPECT_TRUE(closes<::UI::View::UIJewelSocketPanel>());
}

TEST_P(BagInClientTest, WhatIsMissingIsBoughtOrMade) {
  playAsVeteran();
  int owned = amount(silverFittings);
  NotifyHelper::Send(Ids::SHOW_LACK_ITEM, List{lack(silverFittings, owned + 3, owned)});
  auto popup = waitFor<ShowLackPopup>();
  picture("lack");
  tap(popup->BtnObtain);
  auto page = waitFor<GetWayPanel>();
  picture("ways");
  // Several rows may be shown, and the recipe is the one whose button for combining is visible. It
  // is kept for two taps: one without coins, which must not reach the server, and one with them.
  auto recipe = shown<GetWayItem>().find([](auto& row) { return row->BtnCombine->node().activeInTree(); });
  int coins = std::exchange(account().coin, 0);
  tap(recipe->BtnCombine);
  EXPECT_TRUE(sees("You need more coins."));
  EXPECT_EQ(timesAsked(ProtocolIds::COMBINE_QUICK), 0);
  account().coin = coins;
  tap(recipe->BtnCombine);
  takeRewards();
  // One tap makes one piece, although three were missing.
  EXPECT_EQ(amount(silverFittings), owned + 1);
  tap(page->BtnBack);
  ASSERT_TRUE(closes<GetWayPanel>());

  NotifyHelper::Send(Ids::SHOW_GETWAY, lack(whetstone, 1000, 0));
  page = waitFor<GetWayPanel>();
  std::string order;
  // A title is added only if the text does not already end with it, so neighbouring rows of one
  // kind count once: Buy, Dungeon, Dungeon, Stage gives " Buy Dungeon Stage". A kind that came
  // back after another would appear twice and fail the check.
  for (auto& row : shown<GetWayItem>())
    if (std::string title = row->Title->text(); !order.ends_with(title)) order += " " + title;
  EXPECT_EQ(order, " Buy Dungeon Stage");
  int rewards = 0;
  for (auto& row : shown<GetWayItem>()) {
    const Rect& window = Rect::of(*row->ItemContent->parent());
    for (const Ref<Node>& cell : row->ItemContent->children().items()) {
      if (!cell->active()) continue;
      // The lower corner of each reward is carried through world space into the space of the
      // window around it, where both can be compared. Only the bottom edge is checked.
      Vec2 low(window.node().toLocal(cell->toWorld(Vec3(Rect::of(*cell).min(), 0))));
      EXPECT_GE(low.y, window.min().y) << "it is cut off";
      ++rewards;
    }
  }
  EXPECT_GT(rewards, 2 * shown<GetWayItem>().size()) << "some stages have more than two";
  Vec2 drops = reach(*shown<GetWayItem>()[2]->ItemContent->parent());
  drag(drops, drops - Vec2(150, 0));
  EXPECT_GT(page->Content->componentAbove<ScrollView>()->position().x, 0) << "the drops let the list move";
  picture("ways, whetstones");
  auto purchase = shown<GetWayItem>().first();
  // The row's data is read anew at each call, so the same row can be asked before and after the
  // refresh. An offer of 20 things repeated 50 times counts as 1000.
  auto offered = [&] {
    auto offer = purchase->Data().as<Ref<ObtainInfo>>();
    return offer->itemNum * offer->repeat;
  };
  EXPECT_GE(offered(), 1000);
  // Now 1000 - 995 = 5 are missing. The bound is 100 and not 5 because an offer is a multiple of
  // itemNum and may exceed the need.
  give(whetstone, 995);
  NotifyHelper::Send(Ids::REFRESH_PANEL);
  wait();
  EXPECT_LT(offered(), 100) << "only what is still missing";

  // The page is still open and has been scrolled sideways, so this also checks that a thing
  // without any way puts the content back to its start.
  NotifyHelper::Send(Ids::SHOW_GETWAY, lack(11901, 1, 0));
  picture("ways, none");
  EXPECT_TRUE(shown<GetWayItem>().empty());
  EXPECT_EQ(Rect::of(*page->Content).anchoredPosition(), Vec2(0))
      << "where it tells so, whatever was scrolled";
}

TEST_P(BagInClientTest, AScriptSaysWhoWearsAPiece) {
  playAsVeteran();
  tap(openBag(InventoryTab::EQUIP)->FindInventoryItem(fineSword));
  tapText("Equip");
  auto hero = waitFor<HeroPanel>()->ShowHero();
  auto sword = spare(fineSword);
  mvc()->Find<HeroPanel>()->viewManager()->ShowView<SelectHeroPanel>();
  ASSERT_TRUE(waitFor<SelectHeroPanel>());
  // The controller gets the hero as an argument while the list has no selection. The owner must
  // come from that argument, and the panel must close as it does after a tap.
  mvc()->Find<Controllers::InventoryController>()->OnHeroSelect(hero);  // no row was tapped
  EXPECT_TRUE(until([&] { return sword->ownerHero == hero->id; }));
  EXPECT_TRUE(closes<SelectHeroPanel>());
}

TEST_P(BagInClientTest, TheClosedSmithyTellsWhatIsMissing) {
  playAsVeteran();
  // Changes the condition in the shared configuration, then runs the model's login step again so
  // that it takes up the change. The function must have a row, since what find returns is used
  // unchecked.
  auto setCondition = [this](FunctionID function, int condition) {
    GameConfigMgr::Instance()->conditionFunctions().find(int(function))->condition = condition;
    mvc()->Find<LockedFunctionsModel>()->LoginResetComplete();
  };
  constexpr int none = 0, notYet = 1;
  // With both functions closed the button may only give the reason, and the same bag must stay
  // open. Later the upgrade alone is opened, and the same button has to lead to that tab.
  setCondition(FunctionID::FUNCTION_ID_CRAFTING_ENHANCE, notYet);
  setCondition(FunctionID::FUNCTION_ID_CRAFTING_UPGRADE, notYet);
  auto bag = openBag(InventoryTab::ALL);
  tapText("Equipment");
  tap(bag->FindInventoryItem(fineSword));
  tapText("Enhance");
  EXPECT_TRUE(sees("Not yet"));
  EXPECT_EQ(view<InventoryPanel>(), bag);

  wait(2.5);
  setCondition(FunctionID::FUNCTION_ID_CRAFTING_UPGRADE, none);
  tapText("Enhance");
  EXPECT_TRUE(part<EquipUpgradePanel>()) << "it opens on the tab that is open";
}

}  // namespace
}  // namespace Kiv::UI
