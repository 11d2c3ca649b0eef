// The climbing tower as a player climbs it.
#include "battle/hud/SpecialBuffViewPopup.h"
#include "config/GameConfigMgr.h"
#include "demo/server/features/heroes.h"
#include "features/arena/shared/CheckRankInfoPanel.h"
#include "features/shop/GoodsPanels.h"
#include "features/shop/shared/ShopPanel.h"
#include "features/shop/ShopBuyItemConfirmMsg.h"
#include "features/teams/FormationPanel.h"
#include "features/tower/ClimbingTowerChooseBuffPop.h"
#include "features/tower/ClimbingTowerDeployPanel.h"
#include "features/tower/ClimbingTowerPanel.h"
#include "features/tower/PagodaRankingPanel.h"
#include "features/tower/PagodaVictoryView.h"
#include "features/tower/shared/ScenePagoda.h"
#include "features/tower/shared/ShopPagodaPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/AdventureTest.h"
#include "tests/support/client/Reach.h"
#include "ui/common.h"
#include "ui/dialogs/ArenaHelpPanel.h"

namespace Kiv {
namespace {

using Scene::View::ScenePagoda;

// climb() is the server's own JSON and tower() the model that the client keeps, so a test can
// change the one and check what reaches the other.
struct TowerTest : AdventureTest {
  /// The climb as the server knows it.
  boost::json::object& climb() { return onServer().hidden.at("tower").as_object(); }
  Ref<DAOClimbingTowerData> tower() { return mvc()->Find<ClimbingTowerModel>()->ClimbingTowerData(); }

  // Kept apart from enter(), because after a battle the game comes back to the tower by itself and
  // nobody sails there from home.
  Ref<ClimbingTowerPanel> arrive() {
    EXPECT_TRUE(reaches<ScenePagoda>());
    return waitFor<ClimbingTowerPanel>();
  }
  // Starts from the home scene, where haveBeenThere() leaves the player.
  Ref<ClimbingTowerPanel> enter() {
    sail(HomePopMenuId::MENUID_CLIMBINGTOWER);
    return arrive();
  }
  /// Once, so that the server has a climb to change.
  void haveBeenThere() {
    // climb() looks up "tower" with at(), which throws while the member is absent. So this visit
    // has to come before the first call of climb(), and the way home lets the next enter() load
    // what was changed since.
    playAsVeteran();
    tap(enter()->MenuHome);
    ASSERT_TRUE(reaches<HomeScene>());
    wait();
  }
  // Expects the tower's panel to be open already. It does not wait for the battle, because a team
  // without a living hero gets a message here instead.
  void setOut() {
    tap(view<ClimbingTowerPanel>()->BtnGo);
    tap(waitFor<FormationPanel>()->BtnTowerGo);
  }
};
ON_BOTH_SCREENS(TowerTest);

TEST_P(TowerTest, WoundsAndBuffsLastFromFloorToFloor) {
  haveBeenThere();
  // currentLevel counts the cleared floors: at 0 the panel offers level 1, and at the maximum of
  // 10 it says that all are cleared. With 1, floor 2 is the next to fight.
  climb()["currentLevel"] = 1;
  // hp is a share of the full health, so this hero goes in half wounded.
  climb()["heroList"].at(0).at("hp") = 0.5;
  auto panel = enter();
  picture("tower");
  tap(panel->levelItems[3]->child("Bg"));
  EXPECT_TRUE(sees("Clear floor 3 first."));

  setOut();
  ASSERT_TRUE(reaches<BattleScene>());
  picture("tower, a battle", 4);
  EXPECT_FALSE(view<Battle3::BattlePanel>()->Star0->running()) << "no floor gives stars";
  fightItOut();
  picture("tower, won", 4);
  // One more refresh of the open view, after which the medals and wounds checked below must still
  // be right.
  view<PagodaVictoryView>()->Refresh();
  tap(view<PagodaVictoryView>()->BtnContinue);
  arrive();
  // He began at 0.5, so a value near 1 would mean that the wounds had been forgotten between the
  // floors.
  EXPECT_LE(tower()->heroList[0]->hp, 0.75) << "a healer may have helped a little";
  EXPECT_EQ(tower()->pagodaMedal, 220);

  auto choice = view<ClimbingTowerChooseBuffPop>();
  NotifyHelper::Send(GameNotifyIds::REFRESH_PANEL);  // opens no second one
  tap(choice->chooseBuffItems[1]->BtnSelect);
  picture("tower, buffs");
  // The choice gets no answer, so the client has to offer another try. mend() comes before that
  // tap, or the second request would be lost like the first.
  leaveUnanswered(ProtocolIds::REQUEST_CLIMBING_TOWER_BUFF);
  tap(choice->BtnChoose);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  ASSERT_TRUE(closes<ClimbingTowerChooseBuffPop>());
  // Exactly one 5: the choice survives the retry and is not entered twice.
  EXPECT_EQ(tower()->buffs, List<int>{5});

  // Read just before the healing, so that the difference of 20 is the price of that alone.
  int64_t gems = onServer().number("gem");
  tap(view<ClimbingTowerPanel>()->BtnGo);
  tap(waitFor<FormationPanel>()->BtnAddHp);
  tapText("Yes");
  EXPECT_TRUE(sees("Your heroes are well again."));
  EXPECT_EQ(onServer().number("gem"), gems - 20);
  tap(view<FormationPanel>()->BtnBuff);
  auto buffs = waitFor<SpecialBuffViewPopup>();
  picture("tower, the team's spells");
  tap(buffs->BtnClose);
  tap(view<FormationPanel>()->BtnTowerGo);
  ASSERT_TRUE(reaches<BattleScene>());
  // The avatars appear some time after the scene does, hence the wait, and the test for an empty
  // list before the first one is looked at.
  EXPECT_TRUE(until([this] {
    auto heroes = mvc()->Find<Battle3::BattleModel>()->hostAvatars();
    return !heroes.empty() && !heroes[0]->buffs.empty();
  }));
}

TEST_P(TowerTest, ARefusedChoiceOfABuffIsOver) {
  haveBeenThere();
  // In the first round the offer vanishes from the server's climb while the popup is open; in the
  // second it stays and the request itself is refused. The client must treat both alike.
  for (bool stillStands : {false, true}) {
    climb()["currentLevel"] = 2;
    // Written anew in each round, since the first round erases it.
    climb()["notReceivedBuff"] = {{"id", 2}, {"ids", {4, 5}}};
    enter();
    auto choice = waitFor<ClimbingTowerChooseBuffPop>();
    if (stillStands)
      refuse(ProtocolIds::REQUEST_CLIMBING_TOWER_BUFF);
    else
      climb().erase("notReceivedBuff");
    // Entering has already asked for the data, so only a count above this one proves that the
    // refusal made the client ask again.
    int asked = timesAsked(ProtocolIds::REQUEST_CLIMBING_TOWER_DATA);
    tap(choice->BtnChoose);
    EXPECT_TRUE(sees("That is not possible."));
    EXPECT_TRUE(until([&] { return timesAsked(ProtocolIds::REQUEST_CLIMBING_TOWER_DATA) > asked; }));
    wait();
    tap(waitFor<ClimbingTowerPanel>()->MenuHome);
    ASSERT_TRUE(reaches<HomeScene>());
    wait();
  }
}

TEST_P(TowerTest, ANewClimbBeginsUnderAnOpenTeam) {
  haveBeenThere();
  climb()["currentLevel"] = 9;
  climb()["heroList"].at(0).at("hp") = 0.5;
  tap(enter()->BtnGo);
  auto team = waitFor<FormationPanel>();
  // The awaited 0 is neither the 9 that the client has loaded nor the 10 that the server now
  // holds, so only a new climb can bring it.
  climb()["currentLevel"] = 10;
  int64_t gems = onServer().number("gem");
  // A whole day in seconds, spent with the team's panel open above the tower.
  sleepFor(86'400);
  ASSERT_TRUE(until([this] { return tower()->currentLevel == 0; }));
  wait();
  // The panel was opened when the first hero stood at 0.5. It has to judge by the new climb, where
  // nobody is hurt, and so must not take gems.
  tap(team->BtnAddHp);
  EXPECT_TRUE(sees("Your heroes are all well."));
  EXPECT_EQ(onServer().number("gem"), gems);
  tap(team->BtnReturn);
  ASSERT_TRUE(closes<FormationPanel>());
  // The panel underneath must have followed too, although it was covered when the climb changed.
  EXPECT_EQ(view<ClimbingTowerPanel>()->configPagoda->level, 1);
  picture("tower, a new climb");
}

TEST_P(TowerTest, HealingTheHealthyCostsNothing) {
  haveBeenThere();
  climb()["heroList"].at(0).at("hp") = 0.5;
  tap(enter()->BtnGo);
  // Healed on the server only, after the client has loaded 0.5. The client therefore still asks
  // its question, and it is the server that refuses and leaves the gems alone.
  climb()["heroList"].at(0).at("hp") = 1.0;
  int64_t gems = onServer().number("gem");
  tap(waitFor<FormationPanel>()->BtnAddHp);
  tapText("Yes");
  EXPECT_TRUE(sees("That is not possible."));
  EXPECT_EQ(onServer().number("gem"), gems);
}

TEST_P(TowerTest, ACompanionBringsHisWoundsIntoTheBattle) {
  playAsVeteran();
  demo::Call gift(world, &onServer(), {});
  // Given before the first visit to the tower, because the test expects to find him as the last
  // entry of the climb's heroList.
  demo::giveNpc(gift, 1);
  quit();
  haveBeenThere();
  auto& climbers = climb()["heroList"].as_array();
  // References into the server's JSON, so the writes below change what the client will load.
  auto& companion = climbers.back();
  ASSERT_EQ(companion.at("roleType"), int(Battle3::ActorType::NPC));
  // The companion takes over the slot of the first hero, who is left with 0. The team thus keeps
  // its size of four.
  companion.at("slotIndex") = std::exchange(climbers[0].at("slotIndex"), 0);
  companion.at("hp") = 0.5;
  enter();
  setOut();
  ASSERT_TRUE(reaches<BattleScene>());
  auto fighters = [this] { return mvc()->Find<Battle3::BattleModel>()->hostAvatars(); };
  ASSERT_TRUE(until([&] { return fighters().size() == 4; }));
  float health = 0;
  for (const auto& each : fighters()) health += ratio(each->hp(), each->maxHp());
  // Three healthy fighters and one at half: 3 * 1.0 + 0.5 = 3.5. Lost wounds would give 4.
  EXPECT_NEAR(health, 3.5, 0.02);
}

TEST_P(TowerTest, ADefeatLeavesTheTeamDown) {
  haveBeenThere();
  climb()["currentLevel"] = 9;
  // So little health that the team is sure to be beaten.
  for (boost::json::value& hero : climb()["heroList"].as_array()) hero.at("hp") = 0.05;
  enter();
  setOut();
  fightItOut();
  tap(waitFor<::UI::Battle::PagodaDefeatView>()->ButtonContinue);
  arrive();
  // A lost battle does not clear the floor, but its wounds stay: the first hero is at 0.
  EXPECT_EQ(tower()->currentLevel, 9);
  EXPECT_EQ(tower()->heroList[0]->hp, 0);
  // With everybody down the same taps must end in a message and not in a battle.
  setOut();
  EXPECT_TRUE(sees(ToLang("TEXT_QUEST_NULL_TEAM")));
}

TEST_P(TowerTest, TheRoofHasAChestAndARanking) {
  haveBeenThere();
  climb()["currentLevel"] = climb()["maxLevel"] = 10;
  climb()["startLevel"] = 4;
  climb()["noReward"] = boost::json::array{boost::json::object{{"level", 10}, {"bundleId", 140010}}};
  auto panel = enter();
  picture("tower, the roof");
  EXPECT_EQ(panel->LabelGo->text(), "All floors cleared");
  tap(panel->BtnGo);
  EXPECT_TRUE(sees("You have reached the roof."));
  tap(panel->BtnRevice);
  waitFor<CommRewardShowcase>()->OnCloseView();
  EXPECT_EQ(panel->LabelCoin->text(), "400");
  EXPECT_FALSE(panel->BtnRevice->node().active());

  tap(panel->MenuRank);
  auto ranking = waitFor<PagodaRankingPanel>();
  picture("tower, ranking");
  // Not each row need offer the button, so the first that does is taken instead of a fixed index.
  // The lambda is generic, which makes row a dependent type, and as<> then needs the word
  // template.
  auto other = ranking->ItemScroller->GetItems().find([](const auto& row) {
    return row.template as<PagodaRankingItem>()->CheckBtn->node().active();
  });
  tap(other.as<PagodaRankingItem>()->CheckBtn);
  EXPECT_EQ(
      waitFor<CheckRankInfoPanel>()->checkRankingData->name, other.as<PagodaRankingItem>()->rankData->name);
  view<CheckRankInfoPanel>()->Close();
  tap(ranking->BtnClose);
  tap(panel->MenuRule);
  EXPECT_TRUE(sees("Wounds stay from floor to floor."));
}

TEST_P(TowerTest, MedalsBuyGoods) {
  playAsVeteran();
  tap(enter()->MenuShop);
  auto page = waitFor<ShopPagodaPanel>();
  EXPECT_TRUE(until([&] { return page->TextTime->text().size() > 0; }));
  picture("tower, the shop");
  EXPECT_TRUE(placeToTouch(view<ShopPanel>()->currentFirstButton->tabButton->node()))
      << "its entry is in sight";
  int before = tower()->pagodaMedal;
  tap(page->shopCommonItems[0]->ButtonBuy);
  tap(waitFor<ShopBuyItemConfirmMsg>()->BuyBtn);
  // Waits, because the medals drop by the price of 30 only when the server has answered.
  EXPECT_TRUE(until([&] { return tower()->pagodaMedal == before - 30; }));
}

TEST_P(TowerTest, AShopFarFromHomeTellsWhatIsMissing) {
  playAsVeteran();
  enter();
  NotifyHelper::Send(GameNotifyIds::SHOW_SHOP_PANEL, List<int>{int(ShopTypeNew::SHOP_BLACK_MARKET), 0});
  auto goods = waitFor<ShopBlackmarketPanel>()->shopCommonItems.find([](const Ref<ShopCommonItem>& each) {
    return each->costId == int(Currency::COIN);
  });
  // Emptied in the client's account, and only after the goods have been loaded.
  mvc()->Find<AccountModel>()->GameAccount->coin = 0;
  tap(goods->ButtonBuy);
  tap(waitFor<ShopBuyItemConfirmMsg>()->BuyBtn);
  EXPECT_TRUE(sees("You need more coins."));
}

TEST_P(TowerTest, ATowerThatIsRefusedLeadsHome) {
  playAsVeteran();
  refuse(ProtocolIds::REQUEST_CLIMBING_TOWER_DATA);
  sail(HomePopMenuId::MENUID_CLIMBINGTOWER);
  // The scene opens first; the refusal then leads home without a tap.
  ASSERT_TRUE(reaches<ScenePagoda>());
  EXPECT_TRUE(reaches<HomeScene>());
}

TEST_P(TowerTest, ATowerWithoutMapsIsClimbed) {
  haveBeenThere();
  climb()["currentLevel"] = 1;
  // Empties the table in the running client's configuration, so no floor has a map. The panel must
  // hide its buff button, and the battle must start all the same.
  GameConfigMgr::Instance()->config()->PagodaMap.clear();
  auto panel = enter();
  EXPECT_FALSE(panel->BtnBuffInfo->node().active());
  setOut();
  EXPECT_TRUE(reaches<BattleScene>());
}

TEST_P(TowerTest, ScriptsOpenTheStageOfTheTeam) {
  haveBeenThere();
  climb()["heroList"].at(1).at("hp") = 0;
  auto panel = enter();
  NotifyHelper::Send(GameNotifyIds::SHOW_CLIMING_TOWER_DEPLOY);
  auto stage = waitFor<ClimbingTowerDeployPanel>();
  picture("tower, the team");
  std::string fallen = tower()->heroList[1]->id;
  // Found by the hero's id, so the test does not depend on the order of the cards.
  auto card = stage->heroListItems.find([&](const auto& each) { return each->hero()->id == fallen; });
  EXPECT_FALSE(card->IsJoin());
  EXPECT_FALSE(card->DragObj->active());
  tap(stage->BtnHeal);
  tapText("Yes");
  ASSERT_TRUE(until([&] { return card->DragObj->active(); }));
  wait(2.5);
  auto free = stage->util->Slots.find([](const auto& slot) { return !slot->OwnerItem(); });
  // The slot stands in the world while a drag is given in points of the screen, so the camera has
  // to convert its position.
  drag(reach(*card->DragObj), Vec2(stage->util->WorldCamera->toScreen(free->point->position())));
  EXPECT_TRUE(card->IsJoin());
  tap(stage->BtnBack);
  ASSERT_TRUE(closes<ClimbingTowerDeployPanel>());
  EXPECT_TRUE(panel->node().active());

  // Opened a second time, now to leave by the battle button instead of the way back.
  NotifyHelper::Send(GameNotifyIds::SHOW_CLIMING_TOWER_DEPLOY);
  tap(waitFor<ClimbingTowerDeployPanel>()->BtnBattle);
  EXPECT_TRUE(reaches<BattleScene>());
}

}  // namespace
}  // namespace Kiv
