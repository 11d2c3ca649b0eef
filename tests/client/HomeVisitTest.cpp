// A visit to the home base by taps alone: collecting, building, upgrading, tearing down, leaving and coming
// back.
#include "features/home/BuildingController.h"
#include "features/home/BuildingDestroyDialog.h"
#include "features/home/BuildingModel.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/BuildMinePanel.h"
#include "features/home/HomeBuildState.h"
#include "features/home/HomePopMenu.h"
#include "features/home/SpeedBuildingPopUp.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv::UI {
namespace {

using enum BUILD_CATEGORY;
using enum BUILD_STATUS;
using enum HomePopMenuId;

// Plays at the home base by taps and then reads what they changed. Taps go to the building objects
// in the scene, which building() finds, while most checks read the account's own data through
// record(). The first test is one chain: the rotisserie it builds is the one it tears down, and
// the gold mine it upgrades must still be at level 2 after a logout and a second login. The other
// two tests start from a veteran's account and stand alone.
struct HomeVisitTest : BothScreensTest {
  Ref<DAOBuild> record(BUILD_CATEGORY kind) {
    return mvc()->Find<BuildingModel>()->FindBuildByConfigId(int(kind));
  }
  Ref<HomeBuild> building(BUILD_CATEGORY kind) {
    return mvc()->Find<BuildingController>()->FindBuildScript(int(kind));
  }
  // Taps the progress bubble if it is active in the tree, else the background. So one helper
  // serves to collect, to start a building and to ask for a speed-up.
  void tapBubble(BUILD_CATEGORY kind) {
    wait(1);
    auto bubble = building(kind)->buildState;
    tap(bubble->Progress->activeInTree() ? bubble->Progress : bubble->Bg);
  }
  // Hides the inherited choose(entry), which is why that one is called by its full name. The tap
  // on the building has to come first, for it opens the menu that holds the entry.
  void choose(BUILD_CATEGORY kind, HomePopMenuId entry) {
    wait(1);
    tapBuilding(kind);
    picture("home, before " + std::string(nameOf(entry)));
    ClientTest::choose(entry);
  }
  void hearCongratulations(const std::string& name) {
    auto tips = waitFor<HomeBuildingTips>();
    picture(name);
    auto& page = tips->NewBuild->active() ? tips->NewBuild : tips->LevelUp;
    EXPECT_TRUE(page->child("BuildIcon")->component<Image>()->sprite()) << "the building is shown";
    tap(tips->node().child("mask"));
  }
};
ON_BOTH_SCREENS(HomeVisitTest);

TEST_P(HomeVisitTest, WhatIsBuiltAndTornDownStaysSo) {
  launch();
  ASSERT_TRUE(playToHome());
  picture("home, arrival", 1.5);
  drawFrame();
  drawFrame();
  EXPECT_LE(gpu::backend().lastFrame().draws, 150);
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  // The number is kept as it was before the tap, while the account is held by reference, so the
  // wait sees new coins only if that same account object is updated.
  auto coins = account->coin;
  tapBubble(GOLDMINE);
  EXPECT_TRUE(until([&] { return account->coin > coins; }));
  picture("home, collecting");

  tapBubble(ROTISSERIE);
  ASSERT_TRUE(until([&] { return record(ROTISSERIE)->status == BUILDING; }));
  picture("home, a site");
  ASSERT_TRUE(until([&] { return record(ROTISSERIE)->status == NORMAL; }, 60));
  hearCongratulations("home, built");

  choose(GOLDMINE, MENUID_UPGRADE);
  auto details = waitFor<BuildingPopUp>();
  picture("home, a building");
  tap(details->ButtonUpgrade);
  // The popup must be gone as well, since the next tap goes to the bubble in the scene behind it.
  ASSERT_TRUE(until([&] { return record(GOLDMINE)->status == BUILDING && !view<BuildingPopUp>(); }));
  tapBubble(GOLDMINE);
  ASSERT_TRUE(waitFor<SpeedBuildingPopUp>());
  picture("home, speeding up");
  tapText("Use");
  ASSERT_TRUE(until([&] { return record(GOLDMINE)->level == 2; }));
  hearCongratulations("home, upgraded");

  tapBubble(IRON);  // a building with something to collect opens no menu
  choose(IRON, MENUID_IRON);
  auto mine = waitFor<BuildMinePanel>();
  tap(mine->AutoAssignBtn);
  picture("home, a mine");
  tap(mine->SaveBtn);
  EXPECT_TRUE(until([&] { return mvc()->Find<BuildingModel>()->IdleWorkers() == 0; }));
  tap(mine->ButtonClose);
  // The menu is still open behind the mine's panel, so it is closed before another building is
  // tapped.
  tap(view<HomePopMenu>()->MaskControl);

  choose(ROTISSERIE, MENUID_DESTROY);
  auto question = waitFor<BuildingDestroyDialog>();
  picture("home, tearing down");
  tap(question->yesButton);
  ASSERT_TRUE(until([&] { return record(ROTISSERIE)->status == CAN_BUILD; }));

  choose(CASTLE, MENUID_UPGRADE);
  ASSERT_TRUE(waitFor<BuildingPopUp>());
  picture("home, the castle");

  mvc()->Find<AccountModel>()->RequestLogout();
  NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::Logout);
  ASSERT_TRUE(waitFor<LoginPanel>());
  ASSERT_TRUE(playToHome());
  // record() asks the model again after the second login, so nothing held from before the logout
  // can answer here.
  EXPECT_EQ(record(GOLDMINE)->level, 2);
  EXPECT_EQ(record(ROTISSERIE)->status, CAN_BUILD);
}

TEST_P(HomeVisitTest, NothingIsLockedForTheVeteran) {
  playAsVeteran();
  picture("home, the veteran's", 5);
  for (auto& each : mvc()->Find<AccountModel>()->GameAccount->builds)
    EXPECT_NE(each->status, LOCK) << each->configId;
  drawFrame();
  drawFrame();
  EXPECT_LE(gpu::backend().lastFrame().draws, 150);
}

TEST_P(HomeVisitTest, AnOutlineEndsWhenTheCameraLeaves) {
  playAsVeteran();
  auto castle = building(CASTLE);
  mvc()->Find<BuildingController>()->CreateBuildOutLine(castle->Model());
  auto outline = castle->Model()->component<Highlighter>();
  EXPECT_FALSE(outline->enabled()) << "scripts switch it on";
  wait(1);
  tapBuilding(CASTLE);
  auto menu = waitFor<HomePopMenu>();
  // The test plays the script's part and switches the outline on while the menu is open. Closing
  // the menu is then what has to switch it off.
  outline->setEnabled(true);
  picture("home, an outline", 1);
  tap(menu->MaskControl);
  EXPECT_TRUE(until([&] { return !outline->enabled(); }));
}

}  // namespace
}  // namespace Kiv::UI
