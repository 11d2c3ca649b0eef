// The campaign as a whole, and what battles tell the server.
#include "demo/server/features/heroes.h"
#include "demo/server/tables.h"
#include "features/missions/AchievementModel.h"
#include "features/stages/BattleModel.h"
#include "features/stages/QuestModel.h"
#include "features/teams/FormationPanel.h"
#include "features/tower/ClimbingTowerModel.h"
#include "features/tower/ClimbingTowerPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/AdventureTest.h"

namespace Kiv {
namespace {

using namespace GameNotifyIds;

struct CampaignTest : AdventureTest {
  void fight(BattleType type, int id) {
    NotifyHelper::Send(REQUEST_BATTLE_START, Value::of(type, id));
    ASSERT_TRUE(closes<VictoryView>());
    fightItOut();
  }
};
INSTANTIATE_TEST_SUITE_P(, CampaignTest, testing::Values(false));

TEST_P(CampaignTest, ANewPlayerClearsTwoIslandsWithTheEnergyThatHeHas) {
  launch();
  ASSERT_TRUE(playToHome());
  for (int stage : {10101, 10102, 10103, 10201, 10202, 10203, 10204}) {
    if (stage == 10204)  // the foreman takes no beginners
      for (auto& hero : mvc()->Find<AccountModel>()->GameAccount->heros) hero->level = 14;
    fight(BattleType::PVE, stage);
    ASSERT_TRUE(view<VictoryView>()) << stage;
  }
  EXPECT_TRUE(mvc()->Find<QuestModel>()->FindChapter(StageLevel::EASY, 3)->Unlock);
  constexpr int slayer = 42;
  EXPECT_TRUE(mvc()->Find<AchievementModel>()->GetAchievement(slayer)->complete);
  EXPECT_GE(timesAsked(ProtocolIds::ACHIEVE_COUNT), 6) << "only the client counts the fallen";
}

TEST_P(CampaignTest, CompanionsWhoFoughtAreAtTheVictory) {
  playAsVeteranWho([this](demo::Account& account) {
    demo::Call gift(world, &account, {});
    demo::giveNpc(gift, 1);
    demo::json::array& team = account.list("pvePos");
    team.resize(3);
    team[2].as_object()["heroId"] = account.list("npcs").back().at("id");
    team[2].as_object()["roleType"] = int(Battle3::ActorType::NPC);
  });
  fight(BattleType::PVE, 10101);
  picture("battle is won by three", 4);
  auto victory = view<VictoryView>();
  EXPECT_TRUE(victory->HeroInfoPos2->active());
  EXPECT_FALSE(victory->HeroInfoPos3->active());
}

TEST_P(CampaignTest, ACompanionKeepsUpWithTheTeamAndMeetsABossWithIt) {
  constexpr int boss = 10204, lance = 1;
  playAsVeteranWho([&](demo::Account& account) {
    for (int stage = 10201; stage < boss; ++stage)
      account.list("stageList").push_back({{"configId", stage}, {"star", 1}});
    demo::Call gift(world, &account, {});
    demo::giveNpc(gift, lance);
  });
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  EXPECT_EQ(account->npcs.first()->level, account->heros.first()->level);

  NotifyHelper::Send(REQUEST_BATTLE_START, Value::of(BattleType::PVE, boss));
  ASSERT_TRUE(reaches<BattleScene>());
  auto battle = mvc()->Find<Battle3::BattleModel>();
  EXPECT_TRUE(until([&] {
    return battle->hostAvatars().any([](auto& fighter) {
      return fighter->actorType == Battle3::ActorType::NPC;
    });
  }));
  picture("battle with a companion", 6);
}

TEST_P(CampaignTest, ScriptsReportOutcomesByMessages) {
  playAsVeteran();
  auto ends = [this](BattleType type, int id, NotifyId message, Value outcome) {
    NotifyHelper::Send(REQUEST_BATTLE_START, Value::of(type, id));
    EXPECT_TRUE(closes<::UI::Battle::DefeatView>() && closes<VictoryView>() && reaches<BattleScene>());
    NotifyHelper::Send(message, outcome);
    return until([this] { return view<VictoryView>() || view<::UI::Battle::DefeatView>(); });
  };
  auto stage = make<BattlePveRequestData>();
  stage->type = int(BattleType::PVE);
  stage->result = int(BattleResultType::WIN);
  stage->star = 2;
  EXPECT_TRUE(ends(BattleType::PVE, 10201, C2S_PVE_BATTLE_RESULT, stage));
  EXPECT_EQ(mvc()->Find<QuestModel>()->GetStageStar(2, StageLevel::EASY, 1), 2);
  EXPECT_EQ(mvc()->Find<Models::BattleModel>()->pveBattleHeroesRecord.size(), 4);
  EXPECT_TRUE(ends(BattleType::DUNGEON, 1, GAME_OVER, {}));
  EXPECT_TRUE(ends(BattleType::PAGODA, 1, GAME_OVER, {}));

  expectComplaint("BattleRequestController");
  bool hasTicket = false;
  NotifyCenter::Instance()->Send(
      C2S_PVE_BATTLE_FIGHT, make<NotifyArg>(10101, NotifyCallback{mvc(), [&] { hasTicket = true; }}));
  EXPECT_TRUE(until([&] { return hasTicket; }));
}

TEST_P(CampaignTest, ScriptsAskForABattleByItsPlaceAndGiveItUp) {
  playAsVeteran();
  expectComplaint("BattleRequestController");
  auto place = NotifyArg::Instance<BattleNotifyArg>();  // goes back to its pool before the server answers
  place->type = BattleType::PVE;
  place->chapter = 1;
  place->stage = 2;
  place->level = StageLevel::EASY;
  bool hasTicket = false;
  place->Callback = {mvc(), [&] { hasTicket = true; }};
  NotifyCenter::Instance()->Send(C2S_BATTLE_FIGHT, place);
  ASSERT_TRUE(until([&] { return hasTicket; }));
  EXPECT_EQ(onServer().hidden.at("battle").at("configId"), 10102);

  bool isSummoned = false;
  NotifyCenter::Instance()->Receive(S2C_BATTLE_CALL_SUMMONGOD, {mvc(), [&] { isSummoned = true; }});
  NotifyHelper::Send(C2S_BATTLE_NPCKILL, 5010);
  NotifyHelper::Send(C2S_BATTLE_CALL_SUMMONGOD, Value::of(1, int(BattleType::PVE)));
  EXPECT_TRUE(until([&] { return isSummoned; }));
  EXPECT_FALSE(sees("That is not possible.", 0.5));

  NotifyHelper::Send(C2S_BATTLE_QUIT, int(BattleType::PVE));
  EXPECT_TRUE(until([this] { return !onServer().hidden.contains("battle"); }));
}

TEST_P(CampaignTest, ProgressOutlastsARestartOfTheServer) {
  playAsVeteran();
  sail(HomePopMenuId::MENUID_CLIMBINGTOWER);
  tap(waitFor<ClimbingTowerPanel>()->BtnGo);
  tap(waitFor<FormationPanel>()->BtnTowerGo);
  fightItOut();
  ASSERT_TRUE(view<VictoryView>());
  fight(BattleType::PVE, 10201);
  auto firstChest =
      demo::table("ConfigQuestStarReward").at_pointer("/0/questModeRewards/0/RewardStarItems/0");
  int chest = int(firstChest.at("itemId").as_int64());
  NotifyHelper::Send(C2S_STARREWARD_CLAIM, chest);
  ASSERT_TRUE(until([this] { return !onServer().list("rewardBundle").empty(); }));
  int stars = mvc()->Find<QuestModel>()->GetStageStar(2, StageLevel::EASY, 1);
  ASSERT_GT(stars, 0);
  quit();

  auto file = saved_ / "players.json";
  world.save(file);
  world.accounts().clear();
  world.load(file);

  launch();
  ASSERT_TRUE(playToHome());
  wait();
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  EXPECT_EQ(mvc()->Find<QuestModel>()->GetStageStar(2, StageLevel::EASY, 1), stars);
  EXPECT_TRUE(account->rewardBundle.contains(chest));
  auto today = account->dayFlags->pveDayCountList.find([](auto& each) { return each->configId == 10201; });
  ASSERT_TRUE(today);
  EXPECT_EQ(today->count, 1);
  sail(HomePopMenuId::MENUID_CLIMBINGTOWER);
  waitFor<ClimbingTowerPanel>();
  EXPECT_EQ(mvc()->Find<ClimbingTowerModel>()->ClimbingTowerData()->currentLevel, 1);
}

}  // namespace
}  // namespace Kiv
