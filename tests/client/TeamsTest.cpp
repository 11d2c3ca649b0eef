// The team screens in the whole client, against the demo server. Pictures go to build/pictures.
#include "battle/logic/BattleDataProvider.h"
#include "battle/playback/BattleModel.h"
#include "demo/server/features/heroes.h"
#include "features/heroes/HeroModel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/teams/DeployHeroPanel.h"
#include "features/teams/DeployPanel.h"
#include "features/teams/FormationPanel.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "features/teams/TeamModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/AdventureTest.h"

namespace Kiv {
namespace {

// Changes teams on the card panel and on the stage with models, then checks what the client's
// model, the server's record or a battle makes of them. The starting account is shaped on the
// server's side through playAsVeteranWho, and the tests then drag heroes, set teams or send
// requests. Places are numbered from 1 on screen and from 0 in a team, so Slot6 and ModelClick6
// are read back as saved()[5].
struct TeamsTest : AdventureTest {
  void playWithCompanion() {
    playAsVeteranWho([this](demo::Account& player) {
      demo::Call gift(world, &player, {});
      demo::giveNpc(gift, 2);
    });
  }
  // Opens the cards for the stage team, the same type that saved reads. The panel is empty if it
  // does not appear in time.
  Ref<FormationPanel> arrangeCards() {
    auto stage = make<ShowFormationArg>();
    stage->deployType = DeployType::PVE_POS;
    stage->ConfigId = 10101;
    NotifyHelper::Send(GameNotifyIds::SHOW_FORMATION, stage);
    return waitFor<FormationPanel>();
  }
  Team saved() { return mvc()->Find<FormationModel>()->GetTeam(DeployType::PVE_POS); }
};
ON_BOTH_SCREENS(TeamsTest);

TEST_P(TeamsTest, ChangesStayOnThePanelUntilTheServerHasThem) {
  playWithCompanion();
  auto panel = arrangeCards();
  drag(reach(*panel->GetGoBattleItem()[0]->ImageDrag), reach(panel->Slot6->node()));
  drag(reach(*panel->GetGoBattleItem()[1]->ImageDrag), reach(panel->HeroScrollView->node()));
  EXPECT_FALSE(panel->GetGoBattleItem()[1]) << "dropped on the list, a hero leaves";
  tapText("Companions");
  picture("team, cards");
  // Halfway between two slots, so the drop need not hit the middle of one to count.
  Vec2 between = (reach(panel->Slot2->node()) + reach(panel->Slot3->node())) * 0.5f;
  drag(reach(*panel->NpcScrollView->GetItemByIndex(0).as<FormationHeroItem>()->ImageDrag), between);
  EXPECT_EQ(
      panel->GetGoBattleItem().count([](auto& card) { return card && !card->GetItemData()->bIsHero; }), 1);

  refuse(ProtocolIds::BATTLE_DEPLOY);
  tap(panel->BtnReturn);
  tapText("Yes");
  EXPECT_TRUE(sees("That is not possible."));
  // A refused save must leave the panel open, with the changes still on it for the next attempt.
  ASSERT_TRUE(panel);

  leaveUnanswered(ProtocolIds::BATTLE_DEPLOY);
  tap(panel->BtnReturn);
  tapText("Yes");
  EXPECT_TRUE(sees("Try again", 60));
  // The server has to work again before "Try again" repeats the lost save.
  mend();
  tapText("Try again");
  EXPECT_TRUE(closes<FormationPanel>());
  EXPECT_NE(saved()[5], "");
}

TEST_P(TeamsTest, WhoeverHasNoCompanionReadsWhereTheyComeFrom) {
  playAsVeteran();
  ASSERT_TRUE(arrangeCards());
  tapText("Companions");
  EXPECT_TRUE(sees("the tavern companions"));
  picture("team, no companions");
}

TEST_P(TeamsTest, TheOthersStillFightWhenTheSaveOfANewHeroIsLost) {
  // Leaves two members in the stage team. The refusal is set before the hero is created, as the
  // client saves a team by itself after that.
  playAsVeteranWho([](demo::Account& player) { player.list("pvePos").resize(2); });
  refuse(ProtocolIds::BATTLE_DEPLOY);
  mvc()->Find<HeroModel>()->Post(
      ProtocolIds::HERO_CREATE,
      {"name",  "Wren", "gender",     2, "faceShapeId", 1, "hairId",      1, "hairColorId", 1,
       "eyeId", 1,      "eyeColorId", 1, "skinColorId", 1, "jobCategory", 1, "job",         1});
  EXPECT_TRUE(sees("That is not possible."));
  EXPECT_EQ(timesAsked(ProtocolIds::BATTLE_DEPLOY), 1);
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
  auto battle = mvc()->Find<Battle3::BattleModel>();
  // The new hero never reached the saved team, so the two from before fight alone.
  EXPECT_EQ(battle->dataProvider->GetBattleHero(DeployType::PVE_POS).size(), 2);
}

TEST_P(TeamsTest, TheTeamForStagesFightsInTheArenaUntilThatHasItsOwn) {
  playAsVeteranWho([](demo::Account& player) {
    for (const char* arena : {"pvpAttackPos", "pvpGuardPos"}) player.list(arena).clear();
  });
  sleepFor(86'400);  // an account from the time before this rule
  ASSERT_TRUE(until([this] { return !onServer().list("pvpAttackPos").empty(); }, 60));

  auto save = [this](DeployType type, int members) {
    Team team = mvc()->Find<AccountModel>()->GameAccount->heros.map([](auto& hero) { return hero->id; });
    // The first heroes of the account, cut to the wanted number, so the size alone tells later
    // which team was taken over.
    team.resize(members);
    mvc()->Find<FormationModel>()->SetTeam(type, team);
    wait();
  };
  auto places = [this](const char* team) { return onServer().list(team).size(); };
  // Attack has no team of its own yet and follows the stage team to 2. Once it is given 4 of its
  // own it keeps them, while guard, still without one, follows the next change to 3.
  save(DeployType::PVE_POS, 2);
  EXPECT_EQ(places("pvpAttackPos"), 2);
  EXPECT_EQ(mvc()->Find<AccountModel>()->GameAccount->pvpAttackPos.size(), 2);
  save(DeployType::PVP_POS_TYPE_ATTACK, 4);
  save(DeployType::PVE_POS, 3);
  EXPECT_EQ(places("pvpAttackPos"), 4);
  EXPECT_EQ(places("pvpGuardPos"), 3);
}

TEST_P(TeamsTest, TheWholeStageIsWithinReach) {
  using Scene::SceneQuest;
  playWithCompanion();
  NotifyHelper::ChangeScene<SceneQuest>(SceneQuest::JumpPoint(Scene::MapJump::Deploy, 0, 1, 1));
  auto panel = waitFor<DeployPanel>();
  drag(reach(panel->ModelClick1->node()), reach(panel->ModelClick6->node()));
  tap(panel->RightArrow);
  // The list must come to rest first, or the drag would start from a place its entry has already
  // left.
  wait();
  drag(reach(*panel->Content->child(4)->child("DragObj")), reach(panel->ModelClick2->node()));
  // Index 1 is the second place, where the companion was dropped.
  EXPECT_FALSE(panel->util->GetDaoHero(1)->bIsHero) << "the companion takes a hero's place";
  picture("team, stage");
  tap(*panel->Content->child(1)->child("DragObj"));
  ASSERT_TRUE(waitFor<DeployHeroPanel>());
  picture("team, a hero's numbers");
  tap(Vec2(20, 300));  // beside them
  tap(panel->BtnBack);
  // Leaving the panel sends the team off, so the result is waited for.
  EXPECT_TRUE(until([&] { return saved()[5] != ""; }));
}

}  // namespace
}  // namespace Kiv
