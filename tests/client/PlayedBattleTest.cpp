// A battle as a player fights it, with pages of pictures for people in build/pictures.
#include "battle/BattleScene.h"
#include "battle/hud/BattlePopups.h"
#include "battle/hud/BattleUIController.h"
#include "battle/results/DefeatViews.h"
#include "features/stages/PveVictoryView.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv {
namespace {

using Battle3::AvatarInfo;
using Battle3::BattleUIController;

struct PlayedBattleTest : DrawnClientTest {
  void fight(int stage) {
    NotifyCenter::Instance()->Send(
        GameNotifyIds::REQUEST_BATTLE_START, make<NotifyArg>(Value::of(BattleType::PVE, stage)));
    ASSERT_TRUE(reaches<BattleScene>());
  }
  void take(const std::string& name) { savePicture("battle " + name, screenshot()); }

  void tapActor(const AvatarInfo& actor) {
    Vec3 chest = actor.avatarView.lock()->GetBoneTransform(EffectLocation::Chest)->position();
    tap(Vec2(mainCamera()->toScreen(chest)));
  }
  Ref<BattleUIController> hud() { return mvc()->Find<BattleUIController>(); }
  Ref<Battle3::BattleModel> battle() { return mvc()->Find<Battle3::BattleModel>(); }
  bool isAsked() {
    return until([this] { return hud() && hud()->battlePanel && !hud()->IsInputComplete; }, 60);
  }
};

TEST_F(PlayedBattleTest, AStageIsWonByTaps) {
  launch();
  ASSERT_TRUE(playToHome());
  fight(10101);
  ASSERT_TRUE(until([this] { return bool(findNode("Effect")) || hud()->battlePanel->node().active(); }));
  app->frame(8);
  take("begins");

  ASSERT_TRUE(isAsked());
  app->frame(15);
  take("asks");
  auto caster = battle()->caster;
  tapActor(*battle()->rivalAvatars().first());
  EXPECT_TRUE(hud()->IsInputComplete) << "a tap on an enemy is enough";
  app->frame(20);
  take("strikes");
  app->frame(8);
  take("hurts");

  ASSERT_TRUE(isAsked());
  auto skills = hud()->battlePanel->skillViews();
  tap(skills[1]->Icon->node());
  app->frame(5);
  take("chooses");
  ASSERT_TRUE(until(
      [this] { return bool(view<UI::PveVictoryView>()) || (isAsked() && (hud()->InputComplete(), false)); },
      400));
  app->frame(20);
  take("is won 1");
  app->frame(60);
  take("is won 2");
  app->frame(60);
  take("is won 3");
}

TEST_F(PlayedBattleTest, AStageIsLeft) {
  launch();
  ASSERT_TRUE(playToHome());
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  for (int stage : {10101, 10102, 10103}) {  // what new players do not see yet
    auto won = account->stageList.add(make<DAOStage>());
    won->configId = stage;
    won->star = 2;
  }
  fight(10101);
  ASSERT_TRUE(isAsked());
  app->frame(45);
  auto panel = hud()->battlePanel;
  tap(panel->BtnSpeed->node());
  EXPECT_EQ(panel->SpeedIndex(), 2);
  hud()->Release(battle()->hostAvatars().first());
  ASSERT_TRUE(waitFor<Battle3::BattleActorDetailPopup>());
  take("explains");
  tap(Vec2(30, 400));  // beside it
  app->frame(15);
  EXPECT_FALSE(view<Battle3::BattleActorDetailPopup>());
  EXPECT_FALSE(hud()->IsInputComplete) << "that tap was not for the field";

  tap(*panel->StarDetail->child("BtnClose"));
  panel->skillViews()[0]->OnSkillLongPress(panel->skillViews()[0]->skill());
  app->frame(20);
  take("tells its stars");
  tap(panel->BtnPause->node());
  auto question = waitFor<::UI::Battle::BattleOptionPopup>();
  take("is paused");
  tap(question->ButtonQuit->node());
  auto defeat = waitFor<::UI::Battle::PveDefeatView>();
  ASSERT_TRUE(defeat);
  app->frame(20);
  take("is lost");
  tap(defeat->BtnHome->node());
  EXPECT_TRUE(reaches<HomeScene>());
}

}  // namespace
}  // namespace Kiv
