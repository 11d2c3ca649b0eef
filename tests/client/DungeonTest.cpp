// The weekday dungeons as a player visits them. The tests begin on a Wednesday.
#include "config/GameConfigMgr.h"
#include "features/dungeons/DungeonPanel.h"
#include "features/dungeons/DungeonVictoryView.h"
#include "features/dungeons/for_scripts/ScriptViews.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/teams/FormationPanel.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/AdventureTest.h"

namespace Kiv {
namespace {

using Scene::View::SceneDungeon;

struct DungeonTest : AdventureTest {
  void arrive() {
    ASSERT_TRUE(reaches<SceneDungeon>());
    ASSERT_TRUE(waitFor<DungeonPanel>());
  }
  Ref<DungeonShowInfoPanel> enter(int place) {
    tap(view<DungeonPanel>()->Content->child(place));
    return waitFor<DungeonShowInfoPanel>();
  }
  std::string label(int place, const char* path) {
    return view<DungeonPanel>()->Content->child(place)->child(path)->component<Text>()->text();
  }
};
ON_BOTH_SCREENS(DungeonTest);

TEST_P(DungeonTest, EntriesAreUsedUpAndThenAKey) {
  playAsVeteranWho([](demo::Account& account) {
    account.list("items").push_back({{"id", "key"}, {"configId", 121}, {"amount", 1}});
  });
  sail(HomePopMenuId::MENUID_DUNGEON);
  arrive();
  picture("dungeons");
  tap(view<DungeonPanel>()->Content->child(1));
  EXPECT_TRUE(sees("This dungeon is closed today."));

  auto page = enter(0);
  EXPECT_TRUE(sees("Entries left: 2/2"));
  picture("dungeon", 2);
  tap(page->items[1]);
  EXPECT_TRUE(sees("Clear level 1 first."));
  refuse(ProtocolIds::BATTLE_DUNGEON_ASK);
  tap(page->BtnGo);
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(ProtocolIds::BATTLE_DUNGEON_ASK);
  tap(page->BtnFormation);
  tap(waitFor<FormationPanel>()->BtnGo);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  ASSERT_TRUE(reaches<BattleScene>());
  picture("dungeon, a battle", 4);

  for (int again = 0; again < 2; ++again) {
    fightItOut();
    bool takesKey = again == 1;
    EXPECT_EQ(view<DungeonVictoryView>()->BtnAagin->node().child("KeyPayBox")->active(), takesKey);
    if (takesKey) picture("dungeon, won, for a key", 4);
    tap(view<DungeonVictoryView>()->BtnAagin);
    ASSERT_TRUE(closes<DungeonVictoryView>());
  }
  fightItOut();
  picture("dungeon, won", 4);
  EXPECT_FALSE(mvc()->Find<AccountModel>()->IsKeyEnough());
  auto price = view<DungeonVictoryView>()->BtnAagin->node().child("KeyPayBox/Amount")->component<Text>();
  EXPECT_EQ(price->text(), "<color=red>1</color>") << "it is used up";
  tap(view<DungeonVictoryView>()->BtnAagin);
  EXPECT_TRUE(sees("No entries are left today"));

  tap(view<DungeonVictoryView>()->BtnContinue);
  arrive();
  page = enter(0);
  EXPECT_EQ(page->currentSelectItem->config->hard, 2);
  tap(page->BtnGo);
  EXPECT_TRUE(sees("No entries are left today"));
  sleepFor(2 * 86400);
  EXPECT_TRUE(sees("Entries left: 2/2", 60)) << "they come back at midnight";
  tap(page->CloseBtn);
  wait();  // a double tap would leave only the page
  tap(view<DungeonPanel>()->CloseBtn);
  EXPECT_TRUE(reaches<HomeScene>());
}

TEST_P(DungeonTest, TheCalendarTurnsAtMidnight) {
  playAsVeteran();
  NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, 10);
  arrive();
  EXPECT_EQ(label(0, "TimerObj/TextTime").substr(0, 4), "13:5");
  auto page = enter(0);
  sleepFor(14 * 3600);
  wait();
  EXPECT_EQ(label(0, "TimerObj/TextCloseOrOpen"), "Opens in");
  EXPECT_EQ(label(1, "TimerObj/TextCloseOrOpen"), "Closes in");
  tap(page->BtnGo);
  EXPECT_TRUE(sees("This dungeon is closed today."));

  sleepFor(2 * 86400);  // Saturday: the second is open until Sunday ends
  wait();
  EXPECT_EQ(label(1, "TimerObj/TextTime").substr(0, 2), "47");
  sleepFor(86400);
  wait();
  EXPECT_EQ(label(1, "TimerObj/TextTime").substr(0, 2), "23");
}

TEST_P(DungeonTest, ScriptsOpenPagesEntrancesAndLevels) {
  playAsVeteran();
  NotifyHelper::ChangeScene<SceneDungeon>();
  arrive();
  enter(0);
  NotifyHelper::Send(GameNotifyIds::SHOW_DUNGEON_SHOWINFOPANEL, 4);
  wait();
  EXPECT_EQ(waitFor<DungeonShowInfoPanel>()->TextName->text(), "Coin cave") << "in place of the other page";

  auto views = mvc()->Find<IMVCViewManager>();
  auto caves = GameConfigMgr::Instance()->FindDungeon(4);
  List<int> asked;
  views->ShowView<DungeonLevelPanel>();
  auto levels = waitFor<DungeonLevelPanel>();
  auto level = levels->InstantiateViewComponent<DungeonLevelItem>(
      levels->GetDependency("UI/Dungeon/DungeonLevelItem"), levels->Content);
  level->config = caves;
  level->level = 2;
  level->Title->setText(caves->name);
  level->LblDesc->setText(caves->desc);
  level->OnFight = {mvc(), [&](int id, int number) { asked.addAll({id, number}); }};
  wait();
  tap(level->BtnGo);
  EXPECT_EQ(asked, (List<int>{4, 2}));

  auto layout = ResourceManager::LoadAsset<Template>("UI/Dungeon/DungeonIslandItem");
  ASSERT_TRUE(until([&] { return layout.done(); }));
  auto island = levels->InstantiateViewComponent<DungeonIslandItem>(layout.result(), levels->root());
  island->node().setLocalPosition({0, -110, 0});
  island->Title->setText(caves->name);
  island->isOpen = true;
  island->RefreshTime();
  picture("dungeons, of a script");
  tap(island->BtnGo);
  EXPECT_TRUE(sees("You have not found this dungeon yet."));

  views->ShowView<DungeonIslandEnter>();
  auto entrance = waitFor<DungeonIslandEnter>();
  entrance->SetData(4, StageLevel::NONE);
  EXPECT_TRUE(sees("Coin cave, infernal"));
  EXPECT_EQ(entrance->Rewards->childCount(), 2);
  picture("dungeon, an entrance", 2);
  entrance->OnFight = {mvc(), [&](const Ref<ConfigDungeon>& row) { asked = {row->id}; }};
  tap(entrance->BtnGo);
  EXPECT_EQ(asked, List<int>{4});
  entrance->OnClose = {mvc(), [&](DungeonIslandEnter& view) { views->CloseView(view); }};
  tap(entrance->BtnClose);
  EXPECT_TRUE(closes<DungeonIslandEnter>());
}

}  // namespace
}  // namespace Kiv
