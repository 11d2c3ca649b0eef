// Whatever becomes of a request, and however hastily he taps, the player has a way on and loses nothing.
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "core/AccountModel.h"
#include "features/missions/AchievementPopup.h"
#include "features/stages/PveVictoryView.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/ClientTest.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/Popups.h"

namespace Kiv::UI {
namespace {

using namespace Game::ProtocolIds;

// Breaks, delays or garbles the server's answers around battles, renaming and scene changes, and
// checks that the player always gets a way on. A typical test starts with beginBattle, sets a
// fault with breakAt, lets winBattle send the result, and looks at the popup or scene that
// follows. The order matters: a fault has to be in place before the request it should hit, and
// mend() has to come before the tap that tries again.
struct DeadEndsTest : ClientTest {
  void beginBattle() {
    playAsVeteran();
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10102));
    ASSERT_TRUE(reaches<BattleScene>());
  }
  void winBattle() {
    auto hud = mvc()->Find<Battle3::BattleUIController>();
    auto isOver = [&] {
      // Ends the player's input each time it is open, until the result is submitted; before the
      // battle panel exists there is nothing to complete.
      if (hud->battlePanel && !hud->IsInputComplete) hud->InputComplete();
      return timesAsked(BATTLE_PVE_RESULT_SUBMIT) > 0;
    };
    ASSERT_TRUE(until(isOver, 400));
  }
  int questions() {
    int count = 0;
    mvc()->Find<Utils::MVCViewManager>()->FindView([&](const MVCViewBase& view) {
      count +=
          dynamic_cast<const CommonConfirmDialog*>(&view) || dynamic_cast<const NetErrorPopupView*>(&view);
      // Returning false for each view keeps the search going, so it visits them all and the count
      // is complete.
      return false;
    });
    return count;
  }
  void passMinutes(int minutes) {
    for (int i = 0; i < minutes * 60; ++i) {
      waitForWorkers();
      // Four frames of 0.25 make one second, so 2 minutes are 120 rounds. Workers are waited for
      // before each round, so that time doesn't run ahead of them.
      app->time.frames(4, 0.25f);
    }
  }
};

TEST_F(DeadEndsTest, AVictoryOutlastsAnOutageAndCountsOnce) {
  expectComplaint("no answer");
  beginBattle();
  breakAt("p=10146", {.status = 502});
  winBattle();
  breakAt("p=", {.error = "no answer"});
  passMinutes(2);
  breakAt("p=", {.status = 500});
  passMinutes(1);
  // After three minutes of different failures the player must face one question, not one per
  // failed attempt.
  EXPECT_EQ(questions(), 1);

  mend();
  tapText("Try again");
  auto victory = waitFor<PveVictoryView>();
  ASSERT_TRUE(victory);
  EXPECT_EQ(timesAsked(BATTLE_PVE_RESULT_SUBMIT), 2);

  Vec2 again = reach(victory->BtnAagin->node());
  for (auto kind : {InputEvent::Kind::Down, InputEvent::Kind::Up}) {
    // Both fingers go down in one frame and up in the next. The expected 2 is the battle from
    // beginBattle plus one more; 3 would mean each finger had started its own.
    for (int finger : {1, 2}) input().feed({.kind = kind, .finger = finger, .position = again});
    app->frame();
  }
  wait(3);
  EXPECT_EQ(timesAsked(BATTLE_PVE_ASK), 2) << "two fingers begin one battle";
}

TEST_F(DeadEndsTest, ANightOnTheMapBringsNewEnergy) {
  playAsVeteran();
  // Zeroed on both sides, so that neither the client nor the server still holds the old energy
  // when the night begins.
  onServer().data["curEnergy"] = mvc()->Find<AccountModel>()->GameAccount->curEnergy = 0;
  NotifyHelper::ChangeScene<Scene::SceneQuest>();
  ASSERT_TRUE(reaches<Scene::SceneQuest>());
  auto map = waitFor<QuestPanel>();
  EXPECT_EQ(map->LabelEnergy->text(), "0");
  sleepFor(8 * 3600);
  EXPECT_TRUE(until([&] { return map->LabelEnergy->text() == "88"; }, 35)) << "with the next heartbeat";
}

TEST_F(DeadEndsTest, AResultThatCannotBeUsedLeadsOutOfTheBattle) {
  expectComplaint("10146");
  beginBattle();
  // Valid JSON with a success code, but data is a number, so the failure comes only when the
  // result is used.
  breakAt("p=10146", {.status = 200, .body = R"({"code": 0, "data": 7})"});
  winBattle();
  EXPECT_TRUE(sees("Something went wrong"));
  EXPECT_TRUE(reaches<HomeScene>());
}

TEST_F(DeadEndsTest, AfterAReplyThatCannotBeReadTheNextHeartbeatBringsWhatIsMissing) {
  expectComplaint("a reply that cannot be read");
  playAsVeteran();
  breakAt("p=10013", {.status = 200, .body = "<html>"});
  NotifyHelper::Send(GameNotifyIds::C2S_ACCOUNT_RENAME, "Wren");
  EXPECT_TRUE(sees("Something went wrong"));
  mend();
  EXPECT_EQ(timesAsked(RENAME), 1);
  // Counted after mend(), so only a later heartbeat can satisfy the wait. The rename itself must
  // not be sent a second time.
  int before = timesAsked(SYNC_ACCOUNT_BASIC);
  EXPECT_TRUE(until([&] { return timesAsked(SYNC_ACCOUNT_BASIC) > before; }, 65));
}

TEST_F(DeadEndsTest, TheCrossOfAServerErrorIsAWayOn) {
  beginBattle();
  breakAt("p=10146", {.status = 500});
  winBattle();
  tap(waitFor<NetErrorPopupView>()->BtnClose);
  EXPECT_TRUE(reaches<HomeScene>());
}

TEST_F(DeadEndsTest, ABattleThatCannotBeRecoveredIsAskedAbout) {
  beginBattle();
  leaveUnanswered(BATTLE_INIT_INFORMATION);
  launch();
  playToHome();
  mend();
  tapText("Try again");
  EXPECT_TRUE(reaches<BattleScene>());
}

TEST_F(DeadEndsTest, NoViewFollowsIntoTheNextScene) {
  playAsVeteran();
  // Shifts the request around the scene change: at -2 it comes two frames before, at 0 directly
  // before, at 2 two frames after. The wait then gives a late view time to show up.
  for (int frames = -2; frames <= 2; ++frames) {
    auto ask = [] { NotifyHelper::Send(GameNotifyIds::SHOW_ACHIEVEMENT); };
    if (frames <= 0) ask();
    app->frame(-frames);
    NotifyHelper::ChangeScene<HomeScene>();
    app->frame(frames);
    if (frames > 0) ask();
    wait(2);
    ASSERT_TRUE(reaches<HomeScene>());
    EXPECT_FALSE(view<AchievementPopup>()) << frames;
  }
}

}  // namespace
}  // namespace Kiv::UI
