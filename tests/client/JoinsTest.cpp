// A lower room asks a higher one through an interface that it finds in the context. One that nobody
// implements fails without a sound, so each has its row here.
#include "battle/BattleScene.h"
#include "battle/logic/Neighbours.h"
#include "battle/playback/Neighbours.h"
#include "battle/requests/ArenaSides.h"
#include "core/IFunctionLocks.h"
#include "core/IJumpController.h"
#include "core/IPushTokenSource.h"
#include "features/activities/shared/IActivityCentre.h"
#include "features/guide/shared/INewbieGuideController.h"
#include "features/home/shared/IHomeBuildings.h"
#include "features/home/shared/IHomePanel.h"
#include "features/inventory/shared/IBagCells.h"
#include "features/stages/shared/IHiddenStageCheck.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/tower/ClimbingTowerModel.h"
#include "features/tower/shared/ScenePagoda.h"
#include "framework/IAccount.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/SceneAttribute.h"
#include "tests/support/client/ClientTest.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/IExitRule.h"
#include "ui/dialogs/InTurn.h"

namespace Kiv {
namespace {

// Looks up interfaces in the context of a running client and names those that nobody answers to.
// Some are asked for right after the login, others only once their panel or scene has been
// reached, so the first test walks through the shop, the tower, the stage map and a battle. The
// other tests check that the listed scene roles have a scene and that a controller's dialog runs
// the right choice.
struct JoinsTest : ClientTest {
  template <class Interface>
  void expect() {
    // A missing interface is noted and the test goes on, so one run names the others that are
    // missing too.
    EXPECT_TRUE(mvc()->Find<Interface>()) << "nobody is the " << className(typeid(Interface));
  }
};

TEST_F(JoinsTest, EveryInterfaceIsFound) {
  playAsVeteran();
  expect<IAccount>();
  expect<UI::IExitRule>();
  expect<UI::IKeepsTurns>();
  expect<IFunctionLocks>();
  expect<IJumpController>();
  expect<IPushTokenSource>();
  expect<IArenaModel>();
  expect<IHeroModel>();
  expect<IClanModel>();
  expect<IClimbingTowerModel>();
  expect<IMissionModel>();
  expect<IQuestModel>();
  expect<IActivityCentre>();
  expect<UI::IHomePanel>();
  expect<INewbieGuideModel>();
  expect<INewbieGuideController>();
  expect<IHomeBuildings>();
  expect<IBagCells>();

  NotifyHelper::Send(GameNotifyIds::SHOW_SHOP_PANEL);
  waitFor<IShopHeader>();
  expect<IShopHeader>();
  NotifyHelper::ChangeScene<Scene::View::ScenePagoda>();
  // The test stops if the scene is not reached, since the row below would then fail for the wrong
  // reason.
  ASSERT_TRUE(reaches<Scene::View::ScenePagoda>());
  expect<IClimbingTowerScreens>();
  NotifyHelper::ChangeScene<Scene::SceneQuest>();
  ASSERT_TRUE(reaches<Scene::SceneQuest>());
  expect<IHiddenStageCheck>();

  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
#ifdef DEVELOPER_BUILD
  expect<Battle3::IBattleDebugInput>();
#endif
  expect<Battle3::IBattleGuide>();
}

TEST_F(JoinsTest, EveryRoleHasItsScene) {
  // The roles are listed by hand, so a new one is tested only when it is added here.
  for (SceneRole role : {SceneRole::Login, SceneRole::Home, SceneRole::StageMap, SceneRole::Battle})
    EXPECT_NO_THROW(SceneOf(role)) << int(role);
}

TEST_F(JoinsTest, AControllerAsksInADialogThatClosesBeforeTheChoiceRuns) {
  playAsVeteran();
  auto controller = mvc()->Find<MVCController>();
  std::string chosen;
  auto choose = [&](const char* what) -> Action<> {
    // The action belongs to the controller and not to the dialog. The word is captured by value,
    // because the parameter is gone when choose returns, but the string by reference, so that the
    // test can read it.
    return {controller, [&chosen, what] { chosen += what; }};
  };
  controller->ShowCommonConfirmDialog(ShowDialogType::YES_NO, "Sure?", {}, choose("yes"), choose("no"));
  ASSERT_TRUE(sees("Sure?"));
  tap(waitFor<UI::CommonDialogContentTextBasic>()->ButtonOk);
  // Choices are appended, so this also proves that only one ran, and once: both would give
  // "yesno". It is read without waiting, so the choice must have run by the time the tap returns.
  EXPECT_EQ(chosen, "yes");

  controller->ShowPopupMsg("Done.");
  EXPECT_TRUE(sees("Done."));
}

}  // namespace
}  // namespace Kiv
