// The weekday dungeons as a player visits them. The tests begin on a Wednesday.
#include "features/dungeons/DungeonPanel.h"
#include "features/dungeons/DungeonVictoryView.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/teams/FormationPanel.h"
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
  EXPECT_TRUE(sees("Entries today: 2/2"));
  picture("dungeon", 2);
  tap(page->items[1]);
  EXPECT_TRUE(sees("Win level 1 first."));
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
    tap(view<DungeonVictoryView>()->BtnAagin);
    ASSERT_TRUE(closes<DungeonVictoryView>());
  }
  fightItOut();
  picture("dungeon, won", 4);
  EXPECT_FALSE(mvc()->Find<AccountModel>()->IsKeyEnough());
  tap(view<DungeonVictoryView>()->BtnAagin);
  EXPECT_TRUE(sees("No entries are left today"));

  tap(view<DungeonVictoryView>()->BtnContinue);
  arrive();
  page = enter(0);
  EXPECT_EQ(page->currentSelectItem->config->hard, 2);
  tap(page->BtnGo);
  EXPECT_TRUE(sees("Clear stage 4 of Copper Hills first.")) << "before the entries, which are gone too";
  tap(page->CloseBtn);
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

}  // namespace
}  // namespace Kiv
