/*
 * Fights one stage through the whole client, restarting in the middle and again after the end.
 * After the first restart the client must return to the battle by itself, where an Onlooker is
 * registered and automatic play brings the fight to its end. The Onlooker takes the result from
 * the success message and asks the task service for the kills. The last launch must lead home,
 * since a finished battle is not resumed.
 */
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "battle/requests/BattleResults.h"
#include "core/TaskService.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/ClientTest.h"

namespace Kiv {
namespace {

struct Onlooker : MVCController {
  Ref<PveLevelResult> result;
  int slain = 0;

  void count(NotifyArg& arg) {
    // Refreshes for other modules are ignored. UpdateCondition has to write the count into
    // `slain`, as nothing else changes it.
    if (arg.As<TaskModulesType>() == TaskModulesType::Battle)
      TaskService::Instance()->UpdateCondition(
          MissionTarget::MISSION_TARGET_BATTLE_MONSTER_KILL, slain, {0, 0, 0, 1});
  }
  void OnRegister() override {
    notifier->AddNotify(GameNotifyIds::Refresh_Tasks, {this, &Onlooker::count});
    notifier->AddNotify(
        GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS,
        {this, [this](NotifyArg& arg) { result = arg.As<Ref<PveLevelResult>>(); }});
  }
};

struct BattleInClientTest : ClientTest {
  void fight() {
    NotifyCenter::Instance()->Send(
        GameNotifyIds::REQUEST_BATTLE_START, make<NotifyArg>(Value::of(BattleType::PVE, 10101)));
    ASSERT_TRUE(reaches<BattleScene>());
  }
};

TEST_F(BattleInClientTest, AStageIsFoughtAndSurvivesARestart) {
  launch();
  ASSERT_TRUE(playToHome());
  fight();
  EXPECT_FALSE(mvc()->Find<Battle3::BattleModel>()->dataProvider->displayInfo->battleInitMsgs.empty());

  launch();  // the player closed the game in the middle of it
  ASSERT_TRUE(reaches<BattleScene>());
  auto onlooker = make<Onlooker>();
  mvc()->Register(onlooker);
  auto hud = mvc()->Find<Battle3::BattleUIController>();
  ASSERT_TRUE(until([&] { return !hud->IsInputComplete; })) << "the player is asked";
  hud->battlePanel->IsAuto(true);
  hud->AutoHandler();
  ASSERT_TRUE(until([&] { return bool(onlooker->result); }, 120));
  EXPECT_EQ(onlooker->result->result, BattleResultType::WIN);
  EXPECT_TRUE(until([&] { return onlooker->slain > 0; })) << "missions can count what has happened";

  launch();
  ASSERT_TRUE(reaches<HomeScene>()) << "it is over";
}

}  // namespace
}  // namespace Kiv
