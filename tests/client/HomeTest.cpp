// The home base as a player finds it, in the whole client with the demo world.
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ConfigConstants.h"
#include "engine/data.h"
#include "engine/input.h"
#include "features/equipment/EquipPanel.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingDestroyDialog.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/BuildMinePanel.h"
#include "features/home/HomePanel.h"
#include "features/home/HomePopMenu.h"
#include "features/home/SpeedBuildingPopUp.h"
#include "features/inventory/GetWayPanel.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/missions/MissionPopUp.h"
#include "features/missions/MissionSidePanel.h"
#include "features/shop/shared/ShopPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/ServerClock.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/ClientTest.h"
#include "tests/support/engine/allocations.h"
#include "ui/dialogs/Popups.h"

namespace Kiv {
namespace {

using enum BUILD_CATEGORY;
using enum BUILD_STATUS;

struct HomeTest : ClientTest {
  void SetUp() override {
    launch();
    ASSERT_TRUE(playToHome());
    ASSERT_TRUE(until([this] {
      return home() && home()->homeBuilds.size() == 19 && view<UI::MissionSidePanel>();  // the last to come
    }));
    ASSERT_TRUE(until([this] {
      return home()->homeBuilds.all([](auto& each) { return each->buildState && each->IsReady(); });
    }));
    ASSERT_TRUE(until([] { return !gate().closed(); }));
    app->frame(30);
  }
  Ref<BuildingController> home() { return mvc()->Find<BuildingController>(); }
  Ref<BuildingModel> model() { return mvc()->Find<BuildingModel>(); }
  Ref<HomeBuild> building(BUILD_CATEGORY kind) { return home()->FindBuildScript(int(kind)); }

  /// The server has something new about a building.
  void tell(BUILD_CATEGORY kind, int level, BUILD_STATUS status,
            ChunkOp op = ChunkOp::CHUNK_OPERATION_MODIFY) {
    auto record = model()->FindBuildByConfigId(int(kind));
    auto news = format(
        R"({"id": {0}, "configId": {1}, "level": {2}, "status": {3}, "pos": {4}, "timeAt": {5}})", record->id,
        int(kind), level, int(status), record->pos, ServerTimeMills() + 60'000);
    model()->Sync({ChunkType::CHUNK_TYPE_BUILD, op, parseJson(news).value});
  }
  Vec2 placeOf(const Node& body) {
    return Vec2(mainCamera()->toScreen(body.toWorld(body.component<BoxCollider>()->center * 0.7f)));
  }
  Vec2 placeOf(const HomeBuild& build) { return placeOf(build.node()); }
  Ref<UI::HomePopMenu> openMenu(BUILD_CATEGORY kind) {
    home()->ShowBuildingMenu(*building(kind));
    return waitFor<UI::HomePopMenu>();
  }
};

TEST_F(HomeTest, TheNewestRecordIsWhatStands) {
  auto mine = building(GOLDMINE);
  for (int level : {2, 3, 4, 5, 2, 3}) {
    tell(GOLDMINE, level, level % 2 ? BUILDING : NORMAL);
    if (level == 4) app->frame();  // others come while a model is still on its way
  }
  ASSERT_TRUE(until([&] { return mine->IsReady() && mine->SiteModel(); }));
  EXPECT_TRUE(mine->Model()->name.starts_with("goldmine_3"));
  tell(GOLDMINE, 4, NORMAL);
  tell(GOLDMINE, 4, BUILDING);
  tell(GOLDMINE, 5, NORMAL);
  ASSERT_TRUE(until([&] { return mine->IsReady() && mine->Model()->name.starts_with("goldmine_5"); }));
  EXPECT_TRUE(until([&] { return mine->node().children().size() == 1; })) << "one model, no leftovers";
  EXPECT_FALSE(mine->SiteModel());
}

TEST_F(HomeTest, MenusFollowTheirBuilding) {
  auto menu = openMenu(GOLDMINE);
  ASSERT_TRUE(menu);
  auto offers = [&](UI::HomePopMenuId entry) { return menu->Entries().contains(entry); };
  EXPECT_TRUE(offers(UI::HomePopMenuId::MENUID_UPGRADE));
  tell(GOLDMINE, 1, BUILDING);
  app->frame();
  EXPECT_TRUE(offers(UI::HomePopMenuId::MENUID_SPEEDUP));
  EXPECT_FALSE(offers(UI::HomePopMenuId::MENUID_UPGRADE));

  menu->OnClick(UI::HomePopMenuId::MENUID_SPEEDUP);
  ASSERT_TRUE(waitFor<UI::SpeedBuildingPopUp>());
  tell(STONE, 1, NORMAL);
  app->frame(5);
  EXPECT_TRUE(view<UI::SpeedBuildingPopUp>()) << "that was another building";
  tell(GOLDMINE, 2, NORMAL);
  EXPECT_TRUE(until([this] { return !view<UI::SpeedBuildingPopUp>(); }));

  tell(GOLDMINE, 2, NORMAL, ChunkOp::CHUNK_OPERATION_DELETE);
  EXPECT_TRUE(until([this] { return !view<UI::HomePopMenu>(); }));
  app->frame(15);  // the camera comes back
  home()->ShowBuildingPopUp(*building(CASTLE), nullptr);
  ASSERT_TRUE(waitFor<UI::BuildingPopUp>());
  tell(FRIEND, 1, NORMAL, ChunkOp::CHUNK_OPERATION_DELETE);
  app->frame(60);
  EXPECT_TRUE(view<UI::BuildingPopUp>()) << "that was another building";
  tell(CASTLE, 1, NORMAL, ChunkOp::CHUNK_OPERATION_DELETE);
  EXPECT_TRUE(until([this] { return !view<UI::BuildingPopUp>(); }));
}

TEST_F(HomeTest, EveryEntryOfAMenuHasItsNameAndIcon) {
  auto menu = openMenu(CASTLE);
  for (auto& build : home()->homeBuilds) {
    tell(build->Category(), 1, NORMAL);
    menu->SetData(build);
    menu->Refresh();
    EXPECT_LE(menu->Entries().size(), menu->Buttons().size());
    for (UI::HomePopMenuId entry : menu->Entries()) {
      EXPECT_NE(ToLang(nameOf(entry)), nameOf(entry));
      EXPECT_TRUE(menu->Buttons()[0]->IconClip->images.hasIndex(int(entry))) << nameOf(entry);
    }
  }
}

TEST_F(HomeTest, ABubbleShowsTheStateOfItsBuilding) {
  struct Case {
    BUILD_STATUS status;
    bool lock, hammer, time;
  };
  auto bubble = building(IRON)->buildState;
  for (Case each :
       {Case{LOCK, true, false, false},
        {CAN_BUILD, false, true, false},
        {BUILDING, false, false, true},
        {NORMAL, false, false, false}}) {
    SCOPED_TRACE(int(each.status));
    tell(IRON, 1, each.status);
    app->frame(2);
    EXPECT_EQ(bubble->StateLock->activeInTree(), each.lock);
    EXPECT_EQ(bubble->StateCreate->node().activeInTree(), each.hammer);
    EXPECT_EQ(bubble->ProgressText->node().activeInTree(), each.time);
  }
}

TEST_F(HomeTest, ABubbleIsAsWideAsWhatItShows) {
  auto widthOf = [this](BUILD_CATEGORY kind) {
    app->frame(2);
    return Rect::of(*building(kind)->buildState->Progress).width();
  };
  float withNumber = widthOf(STONE), without = widthOf(IRON);
  EXPECT_LT(without, withNumber);
  tell(IRON, 1, BUILDING);
  EXPECT_EQ(widthOf(IRON), withNumber) << "it counts down";
  auto mine = building(IRON)->buildState;
  mine->CompleteAt(0);  // long ago: there is iron to fetch
  mine->UpdateStatus(int(IRON), 1, NORMAL);
  EXPECT_EQ(widthOf(IRON), without);
}

TEST_F(HomeTest, OnlyWhatLeadsOnHasTheWhiteArrow) {
  auto arrow = [this](BUILD_CATEGORY kind) {
    Ref<Node> place = building(kind)->buildState->StateUp;
    EXPECT_TRUE(place->activeInTree()) << "both can be upgraded";
    return place->child("Wanted")->activeInTree();
  };
  EXPECT_TRUE(arrow(CASTLE));
  EXPECT_FALSE(arrow(GOLDMINE));

  constexpr int biggerWalls = 4;
  auto mission = make<DAOMissionInfo>();
  mission->configId = biggerWalls;
  mission->type = MissionType::MAIN;
  mission->MainConfig()->tp1 = int(GOLDMINE);
  mvc()->Find<AccountModel>()->GameAccount->missions.add(mission);
  NotifyHelper::Send(GameNotifyIds::S2C_SYNC_MISSION, ChunkOp::CHUNK_OPERATION_ADD, mission);
  app->frame(2);
  EXPECT_TRUE(arrow(GOLDMINE));
}

TEST_F(HomeTest, ARedDotIsAskedForByTheKindOfBuilding) {
  auto name = building(IRON)->buildState->buildingUIName;
  building(IRON)->Data()->id = 1234;
  ASSERT_GT(model()->IdleWorkers(), 0);
  name->SetRedHotState(0);
  tell(IRON, 1, NORMAL);
  EXPECT_TRUE(until([&] { return name->RedDot->node().activeInTree(); }, 1));
}

TEST_F(HomeTest, MoreHourglassesAreOfferedInPlaceOfTheDialog) {
  tell(CASTLE, 1, BUILDING);
  home()->ShowBuildingBoostMenu(building(CASTLE)->Data());
  auto dialog = waitFor<UI::SpeedBuildingPopUp>();
  ASSERT_TRUE(dialog);
  dialog->OnBuy(GameConfigMgr::Instance()->FindItem(11403), building(CASTLE)->Data());
  auto page = waitFor<UI::GetWayPanel>();
  ASSERT_TRUE(page);
  EXPECT_TRUE(until([this] { return !view<UI::SpeedBuildingPopUp>(); }));
  EXPECT_TRUE(until([&] { return !page->Content->children().empty(); }));
  page->OnBack();
  EXPECT_TRUE(waitFor<UI::SpeedBuildingPopUp>()) << "the way back leads to it";
}

TEST_F(HomeTest, AGoldMineShowsWhatLiesReady) {
  GameConfigMgr::Instance()->FindInitConfig(ConfigConstants::GOLD_MINE_CYCLE)->value = 200;
  auto bubble = building(GOLDMINE)->buildState;
  bubble->RefreshStatus();
  app->frame(2);
  EXPECT_EQ(bubble->ProgressText->text(), "360") << "three hours of 120, not the next 200";
}

TEST_F(HomeTest, WhatCanBeUnlockedSparklesUntilItIs) {
  auto bubble = building(ARENA)->buildState;
  for (auto status : {LOCK_ACTIVE, CAN_BUILD, LOCK_ACTIVE, NORMAL}) {
    bubble->UpdateStatus(int(ARENA), 1, status);
    wait(3);
    auto stars = bubble->EffectParent->componentsBelow<Image>(false);
    bool shine = stars.any([](auto& star) { return star->node().localScale().x > 0; });
    EXPECT_EQ(shine, status == LOCK_ACTIVE) << nameOf(status);
  }
}

TEST_F(HomeTest, EnergySpentFromFullComesBackWhenItsCountdownEnds) {
  constexpr int firstStage = 10101;
  auto model = mvc()->Find<AccountModel>();
  auto player = model->GameAccount;
  auto countdown = [this] { return view<UI::HomePanel>()->TimeText->text(); };
  for (const char* before : {"he has rested", "a gift has filled it while a point was on its way"}) {
    onServer().data["curEnergy"] = player->maxEnergy;
    model->Post(ProtocolIds::SYNC_ACCOUNT_BASIC);
    wait(100);
    ASSERT_EQ(player->curEnergy, player->maxEnergy) << before;
    model->Post(ProtocolIds::BATTLE_PVE_ASK, {"configId", firstStage});
    ASSERT_TRUE(until([&] { return player->curEnergy < player->maxEnergy; })) << before;
    int left = player->curEnergy;
    wait(1);
    EXPECT_GT(countdown(), "04:55") << before;
    sleepFor(280);
    ASSERT_TRUE(until([&] { return countdown() == "00:00"; }, 30)) << before;
    EXPECT_EQ(player->curEnergy, left) << before;
    EXPECT_TRUE(until([&] { return player->curEnergy == left + 1; }, 3)) << before;
  }
}

TEST_F(HomeTest, AFullStoreHopsEachTimeItHasFilled) {
  auto bubble = building(ROTISSERIE)->buildState;
  auto store = [&](int days) {
    bubble->CompleteAt(ServerTimeMills() - days * 86'400'000);
    bubble->UpdateStatus(int(ROTISSERIE), 1, NORMAL);
    app->frame(8);
    return bubble->point->localScale().y;
  };
  for (int time = 0; time < 2; ++time) {
    EXPECT_NE(store(3), 1);
    wait(2);
    EXPECT_EQ(bubble->point->localScale().y, 1) << "a resting base is not drawn";
    EXPECT_EQ(store(0), 1);
  }
  store(3);
  EXPECT_EQ(store(0), 1) << "collected in the middle of a hop";
}

TEST_F(HomeTest, APopUpClosedWhileTheCameraMovesLeavesTheBaseFree) {
  home()->ShowBuildingPopUp(*building(CASTLE), nullptr);
  ASSERT_TRUE(until([this] { return bool(view<UI::BuildingPopUp>()); }));
  view<UI::BuildingPopUp>()->OnCloseClick();
  ASSERT_TRUE(closes<UI::BuildingPopUp>());
  wait(1);
  tapBuilding(ALTAR);
  EXPECT_TRUE(waitFor<UI::HomePopMenu>());
}

TEST_F(HomeTest, NewsComeOneAfterAnother) {
  tell(CASTLE, 1, BUILDING);
  home()->ShowBuildingBoostMenu(building(CASTLE)->Data());
  auto dialog = waitFor<UI::SpeedBuildingPopUp>();
  ASSERT_TRUE(dialog);
  for (auto kind : {CASTLE, ALTAR}) home()->OnUnlockTips(building(kind));
  wait(1);
  EXPECT_FALSE(view<UI::HomeBuildingTips>()) << "the player is busy";
  dialog->OnCloseClick();
  for (const char* which : {"first", "second"}) {
    SCOPED_TRACE(which);
    auto news = waitFor<UI::HomeBuildingTips>();
    ASSERT_TRUE(news);
    wait(1);
    tap(news->node().child("mask"));
    EXPECT_TRUE(until([&] { return !news; }));
  }
  wait(1);
  EXPECT_FALSE(view<UI::HomeBuildingTips>());
}

TEST_F(HomeTest, GreetingsWaitFromTheMomentInWhichABuildIsFinished) {
  tell(CASTLE, 1, BUILDING);
  app->frame(2);
  EXPECT_FALSE(home()->KeepsBack(UI::Turn::Greeting, ""));
  tell(CASTLE, 2, NORMAL);
  EXPECT_TRUE(home()->KeepsBack(UI::Turn::Greeting, "")) << "the building has not heard of it yet";
  EXPECT_TRUE(until([this] { return !home()->KeepsBack(UI::Turn::Greeting, ""); }));
  EXPECT_TRUE(waitFor<UI::HomeBuildingTips>());
}

TEST_F(HomeTest, AMaskThatAScriptHasPutUpDoesNotStayOverTheNews) {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_SHOW_MASK);
  home()->OnUnlockTips(building(CASTLE));
  NotifyHelper::Send(GameNotifyIds::SHOW_HOME);
  auto news = waitFor<UI::HomeBuildingTips>();
  ASSERT_TRUE(news);
  wait(1);
  tap(news->node().child("mask"));
  EXPECT_TRUE(until([&] { return !news; }));
}

TEST_F(HomeTest, NothingOpensByItselfWhileAMenuIsOnItsWay) {
  wait(1);
  tapBuilding(ALTAR);
  home()->OnUnlockTips(building(CASTLE));
  auto menu = waitFor<UI::HomePopMenu>();
  ASSERT_TRUE(menu);
  wait(1);
  EXPECT_FALSE(view<UI::HomeBuildingTips>());
  tap(menu->MaskControl);
  EXPECT_TRUE(waitFor<UI::HomeBuildingTips>());
}

TEST_F(HomeTest, NewsWaitWhereOneWindowLeadsToTheNext) {
  NotifyHelper::Send(GameNotifyIds::SHOW_MISSION);
  auto missions = waitFor<UI::MissionPopUp>();
  home()->OnUnlockTips(building(CASTLE));
  wait(1);
  missions->OnCloseClick();  // as its "Go" does
  NotifyHelper::Send(GameNotifyIds::SHOW_EQUIP);
  auto smithy = waitFor<UI::EquipPanel>();
  ASSERT_TRUE(smithy);
  wait(1);
  EXPECT_FALSE(view<UI::HomeBuildingTips>());
  tap(smithy->BtnClose);
  EXPECT_TRUE(waitFor<UI::HomeBuildingTips>());
}

TEST_F(HomeTest, WhatTheServerRefusesOrMissesIsNotLost) {
  using namespace Game::ProtocolIds;
  auto record = model()->FindBuildByConfigId(int(GOLDMINE));
  auto upgrade = [this] {
    wait(1);
    tapBuilding(GOLDMINE);
    choose(UI::HomePopMenuId::MENUID_UPGRADE);
    tap(waitFor<UI::BuildingPopUp>()->ButtonUpgrade);
  };
  refuse(UPGRADE_BUILDING);
  upgrade();
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(UPGRADE_BUILDING);
  upgrade();
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  ASSERT_TRUE(until([&] { return record->status == BUILDING; }));

  refuse(UPDATE_BUILDING);  // by its clock the work is not over yet
  ASSERT_TRUE(until([this] { return timesAsked(UPDATE_BUILDING) > 0; }, 70));
  mend();
  EXPECT_TRUE(until([&] { return record->level == 2; }));
}

TEST_F(HomeTest, ScriptsLearnWhichSkillsAHeroHasHad) {
  auto hero = mvc()->Find<AccountModel>()->GameAccount->heros[0];
  auto talent = make<ConfigTalentTreeItem>();
  talent->attr = 77;
  talent->unlockValue = hero->level + 1;
  EXPECT_FALSE(home()->FindNoEquipSKill(hero, talent)) << "too early";
  talent->unlockValue = hero->level;
  EXPECT_TRUE(home()->FindNoEquipSKill(hero, talent));
  preferences().set(hero->id + "_OldSKills", "5_77");
  EXPECT_FALSE(home()->FindNoEquipSKill(hero, talent));
}

TEST_F(HomeTest, WhatIsTornDownCanBeBuiltAgain) {
  auto mine = building(GOLDMINE);
  auto record = mine->Data();
  openMenu(GOLDMINE)->OnClick(UI::HomePopMenuId::MENUID_DESTROY);
  auto question = waitFor<UI::BuildingDestroyDialog>();
  ASSERT_TRUE(question);
  app->click(question->yesButton->node());
  ASSERT_TRUE(until([&] { return mine->Data() && mine->Data() != record; }));
  EXPECT_EQ(mine->Data()->status, CAN_BUILD);
  ASSERT_TRUE(until([&] { return mine->buildState && mine->IsReady(); }));
  app->frame(120);  // the old one has sunk
  EXPECT_EQ(mine->node().children().size(), 1);
  EXPECT_EQ(home()->homeBuilds.size(), 19);

  home()->SelectBuilding(*mine);
  EXPECT_TRUE(until([&] { return !mine->SiteModel() && mine->Model()->name.starts_with("goldmine_1"); }));
  EXPECT_EQ(mine->BuildType, LumoSDK::Mvc::NodeType::RES) << "and brings coins again";
}

TEST_F(HomeTest, WhatIsTornDownBringsItsCoinsOnce) {
  auto flights = [this] {
    return view<UI::HomePanel>()->root()->children().count([](auto& each) {
      return each->name == "Effect Play Box";
    });
  };
  auto mine = building(GOLDMINE);
  auto coins = Value::of(mine->Data()->id, 20);
  tell(GOLDMINE, 1, NORMAL, ChunkOp::CHUNK_OPERATION_DELETE);  // and no word of the ruins
  NotifyHelper::Send(GameNotifyIds::S2C_COLLECT_RESOURCE, coins);
  EXPECT_TRUE(until([&] { return flights() == 1; }, 0.5));
  ASSERT_TRUE(until([&] { return mine->IsReady() && mine->Model() && flights() == 0; }));
  NotifyHelper::Send(GameNotifyIds::S2C_COLLECT_RESOURCE, coins);
  EXPECT_FALSE(until([&] { return flights() > 0; }, 0.5)) << "those are ruins";
}

TEST_F(HomeTest, AFingerMovesTheBaseAndTapsNothingOnTheWay) {
  Node& camera = mainCamera()->node();
  Vec3 before = camera.position();
  Vec2 from = placeOf(*building(CASTLE));
  app->press(from);
  for (int i = 1; i <= 10; ++i) app->move(from + Vec2(float(i) * 12, 0));
  app->release(from + Vec2(120, 0));
  app->frame(30);
  EXPECT_GT(glm::distance(camera.position(), before), 5);
  EXPECT_FALSE(view<UI::HomePopMenu>());

  for (int sweep = 0; sweep < 20; ++sweep) {
    app->press({900, 300});
    app->move({100, 300});
    app->release({100, 300});
  }
  auto limits = camera.component<UI::HomeCameraDrag>();
  EXPECT_TRUE(glm::all(glm::greaterThanEqual(camera.position(), limits->lowest)));
  EXPECT_TRUE(glm::all(glm::lessThanEqual(camera.position(), limits->highest)));

  float size = mainCamera()->orthographicSize;
  app->move({600, 400});
  input().feed({.kind = InputEvent::Kind::Wheel, .position = {600, 400}, .wheel = {0, 3}});
  app->frame();
  EXPECT_LT(mainCamera()->orthographicSize, size);
}

TEST_F(HomeTest, ADragThatBeginsOnANameMovesTheBaseAndTapsNothing) {
  for (float way : {15.f, 150.f}) {  // after the short one the finger is still on the name
    Vec2 from = reach(building(CASTLE)->buildState->buildingUIName->node());
    Vec3 before = mainCamera()->node().position();
    drag(from, from + Vec2(way, 0));
    EXPECT_NE(mainCamera()->node().position(), before) << way;
    wait();
    EXPECT_FALSE(view<UI::HomePopMenu>()) << way;
  }
  Vec2 from = placeOf(*building(CASTLE));
  drag(from, from + Vec2(15, 0));
  wait();
  EXPECT_FALSE(view<UI::HomePopMenu>()) << "nor does a short one on the building";
}

TEST_F(HomeTest, OnlyWholeUnitsFillABuilding) {
  auto row = BuildingRules::LevelRow(building(GOLDMINE)->Config, 1);
  const_cast<ConfigBuildLevel&>(*row).resourceCapacity = 10.5f;
  sleepFor(86'400);
  auto bubble = building(GOLDMINE)->buildState;
  building(GOLDMINE)->SetBuildState();
  wait();
  EXPECT_EQ(bubble->ProgressText->text(), "10");
  EXPECT_EQ(bubble->ProgressVal->fillAmount(), 1);
}

TEST_F(HomeTest, TheMineHasNoStoreOfItsOwn) {
  for (auto [kind, stores] : {std::pair(GOLDMINE, true), std::pair(IRON, false)}) {
    home()->GotoUpgrade(*building(kind));
    auto popup = waitFor<UI::BuildingPopUp>();
    EXPECT_EQ(popup->ButtonRes->running(), stores) << nameOf(kind);
    tap(popup->ButtonClose);
    ASSERT_TRUE(closes<UI::BuildingPopUp>());
    wait(1);
  }
}

TEST_F(HomeTest, ASecondTapOnABuildingLeavesItsMenuOpen) {
  for (double between : {0.2, 0.4, 0.55}) {
    Vec2 at = reach(building(CASTLE)->node());
    app->tap(at);
    wait(between);
    app->tap(at);
    auto menu = waitFor<UI::HomePopMenu>();
    ASSERT_TRUE(menu) << between;
    tap(menu->MaskControl);
    ASSERT_TRUE(closes<UI::HomePopMenu>());
    wait(1);
  }
}

TEST_F(HomeTest, ASecondSlowTapOnABubbleOnlyCollects) {
  auto bubble = building(GOLDMINE)->buildState;
  Vec2 at = reach(*bubble->Progress);
  app->tap(at);
  ASSERT_TRUE(until([&] { return !bubble->point->activeInTree(); }));
  wait(0.5);
  app->tap(at);
  wait(1);
  EXPECT_FALSE(view<UI::HomePopMenu>());
  app->tap(at);
  EXPECT_TRUE(waitFor<UI::HomePopMenu>()) << "later he means the mine";
}

TEST_F(HomeTest, WhoCannotPayComesBackToTheBuilding) {
  mvc()->Find<AccountModel>()->GameAccount->coin = 0;
  home()->GotoUpgrade(*building(GOLDMINE));
  for (const char* way : {"Cancel", "Buy"}) {
    tap(waitFor<UI::BuildingPopUp>()->ButtonUpgrade);
    ASSERT_TRUE(waitFor<UI::ShowLackPopup>());
    ASSERT_TRUE(closes<UI::BuildingPopUp>());
    tapText(way);
    EXPECT_TRUE(waitFor<UI::BuildingPopUp>()) << way;
  }
}

TEST_F(HomeTest, TheWayToTheGemsLeadsBackToTheBuilding) {
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  account->coin = account->gem = 0;
  home()->GotoUpgrade(*building(GOLDMINE));
  for (const char* way : {"Cancel", "Go", "Go"}) {
    tap(waitFor<UI::BuildingPopUp>()->ButtonUpgrade);
    ASSERT_TRUE(waitFor<UI::ShowLackPopup>());
    tapText("Buy");
    tapText(way);
    if (auto shop = waitFor<UI::ShopPanel>()) {
      EXPECT_FALSE(view<UI::BuildingPopUp>());
      NotifyHelper::Send(GameNotifyIds::SHOW_MAllPANEL_CURRENRY, Currency::GEM);  // he lacks more there
      wait();
      tap(shop->CloseButton);
    }
    EXPECT_TRUE(waitFor<UI::BuildingPopUp>()) << way;
  }
}

TEST_F(HomeTest, TheShipBelongsToTheHarbour) {
  app->tap(placeOf(*building(QUEST)->Model()->child("Ship")));
  auto menu = waitFor<UI::HomePopMenu>();
  ASSERT_TRUE(menu);
  EXPECT_EQ(menu->Build, building(QUEST));
}

TEST_F(HomeTest, ATapFindsTheBuilding) {
  app->tap(placeOf(*building(CASTLE)));
  auto menu = waitFor<UI::HomePopMenu>();
  ASSERT_TRUE(menu);
  tap(menu->MaskControl);
  ASSERT_TRUE(closes<UI::HomePopMenu>());
  wait(1);
  tap(Ref<Node>(&building(ALTAR)->buildState->buildingUIName->node()));
  menu = waitFor<UI::HomePopMenu>();
  ASSERT_TRUE(menu);
  EXPECT_EQ(menu->Build, building(ALTAR));
  tap(menu->MaskControl);
  ASSERT_TRUE(closes<UI::HomePopMenu>());
  wait(1);
  tap(building(GOLDMINE)->buildState->StateUp);
  menu = waitFor<UI::HomePopMenu>();
  ASSERT_TRUE(menu);
  EXPECT_EQ(menu->Build, building(GOLDMINE));

  auto upgrade = menu->Buttons().find([](const auto& button) {
    return button->ID() == UI::HomePopMenuId::MENUID_UPGRADE;
  });
  Text& name = *upgrade->LabelName;
  tap(Canvas::toScreen(name.node().position(), name.rect()));
  EXPECT_TRUE(waitFor<UI::BuildingPopUp>()) << "the name belongs to its button";
}

TEST_F(HomeTest, WorkersAreSharedOut) {
  home()->ShowBuildMinePanel(*building(IRON));
  auto panel = waitFor<UI::BuildMinePanel>();
  ASSERT_TRUE(panel);
  app->click(panel->AutoAssignBtn->node());
  app->click(panel->SaveBtn->node());
  ASSERT_TRUE(until([this] { return model()->IdleWorkers() == 0; }));
  auto& workers = mvc()->Find<AccountModel>()->GameAccount->workers;
  for (auto& field : workers) EXPECT_GE(field->workersNum, 1) << "all get about as many";
}

TEST_F(HomeTest, WorkersBeyondTheLimitCanBeTakenOff) {
  home()->ShowBuildMinePanel(*building(IRON));
  auto panel = waitFor<UI::BuildMinePanel>();
  ASSERT_TRUE(panel);
  auto row = panel->FindResourceAllocationItem(WOOD);
  row->CurrentWorkerNum(row->MaxWorkerNum() + 2);
  app->click(row->ReduceBtn->node());
  EXPECT_EQ(row->CurrentWorkerNum(), row->MaxWorkerNum() + 1);
}

TEST_F(HomeTest, NothingIsAllocatedWhileNothingChanges) {
  if (!test::countsAllocations) GTEST_SKIP();
  constexpr int script = 1;  // is called in every frame
  app->frame(200);
  int quiet = 0;
  for (int i = 0; i < 60; ++i) {
    long before = test::allocations();
    app->frame();
    quiet += test::allocations() - before <= script;
  }
  EXPECT_GE(quiet, 54) << "only the seconds of countdowns are written anew";
}

}  // namespace
}  // namespace Kiv
