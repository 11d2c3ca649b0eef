/*
 * Checks how teams are read, filled for the first time, saved and synced. DeployModel and
 * FormationModel both work on the lists of the logged-in account, while DeployModelBak keeps teams
 * in the preferences of the device. Tests log in with heroes of one letter and compare teams as
 * texts of six places, with a dash for an empty one. Saves are seen through the tracking events
 * they cause, which saves() collects after a frame.
 */
#include "features/teams/TeamModel.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "features/heroes/HeroModel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "tests/support/net/NetTest.h"

namespace Kiv {
namespace {

// Formation 1 is the one known here and has six cells, hence the teams of six places.
constexpr const char* formation = R"({"Formation": {"1": {"id": 1, "cells":
  [{"slot": 1}, {"slot": 2}, {"slot": 3}, {"slot": 4}, {"slot": 5}, {"slot": 6}]}}})";

struct TowerTeam : MVCModel, IClimbingTowerModel {
  Ref<DAOClimbingTowerData> data = make<DAOClimbingTowerData>();
  Ref<DAOClimbingTowerData> ClimbingTowerData() override { return data; }
  Ref<ConfigPagodaMapItem> GetClimbingTowerMapInfoItem() override { return {}; }
};

struct TeamModelTest : NetTest {
  TeamModelTest() {
    GameConfigMgr::Instance()->Load(formation);
    mvc().Register<AccountModel>();
    clock.frame();
    mvc().Register<HeroModel>();
    clock.frame();
    mvc().Register<DeployModel>().Register<FormationModel>().Register<DeployModelBak>();
    clock.frame();
    deploy = mvc().Find<DeployModel>();
    model = mvc().Find<FormationModel>();
    // The two models report a save by different events, noted as "1 " or "old 1 ", so saves() also
    // tells which of them did it.
    messages().Receive(
        GameNotifyIds::TRACK_EVENT_EDIT_FORMATION,
        {heard, [this](NotifyArg& arg) { *saved += arg.Params.text() + " "; }});
    messages().Receive(
        GameNotifyIds::TRACK_EVENT,
        {heard, [this](NotifyArg& arg) {
           *saved += format("old {0} ", arg.As<Ref<NSThirdSDK::TrackEventFormationEdit>>()->type);
         }});
    count(GameNotifyIds::REFRESH_PANEL);
    logIn("abcdef", {});
  }

  /// Heroes with one letter as their id, and a team for stages like "a-b".
  void logIn(const std::string& heroes, const std::string& team) {
    auto account = make<DAOGameAccount>();
    for (char id : heroes) account->heros.add(make<DAOHero>())->id = id;
    mvc().Find<AccountModel>()->GameAccount = account;
    // With an empty text the account gets no team at all; six dashes store a team of empty places.
    if (!team.empty()) deploy->SetCache(DeployType::PVE_POS, teamOf(team));
  }
  static Team teamOf(const std::string& text) {
    Team team;
    for (char id : text) team.add(id == '-' ? "" : std::string(1, id));
    return team;
  }
  static std::string shown(const Team& team) {
    std::string text;
    for (auto& id : team) text += id.empty() ? "-" : id;
    return text;
  }
  /// The position types of the saves since the last call.
  std::string saves() {
    // Events may still be waiting, so a frame runs before the log is taken and emptied.
    clock.frame();
    return std::exchange(*saved, {});
  }
  template <class Model>
  void sync(const Ref<Model>& target, ChunkType type, ChunkOp op, const std::string& data) {
    target->Sync({type, op, parseJson(data).value});
  }
  DAOGameAccount& account() { return *mvc().Find<AccountModel>()->GameAccount; }

  Ref<DeployModel> deploy;
  Ref<FormationModel> model;
  std::shared_ptr<std::string> saved = std::make_shared<std::string>();
};

TEST_F(TeamModelTest, WhoHasNoTeamGetsHisFirstHeroes) {
  // The number is the position type of the expected save; dungeons share that of the stages.
  for (auto [type, posType] :
       {std::pair(DeployType::PVE_POS, "1 "),
        {DeployType::PVP_POS_TYPE_ATTACK, "2 "},
        {DeployType::PVP_POS_TYPE_GUARD, "3 "},
        {DeployType::CLAN_HUNTING, "5 "},
        {DeployType::DUNGEON, "1 "}}) {
    logIn("abcdef", {});
    EXPECT_EQ(shown(model->GetTeam(type)), "abcd--");
    EXPECT_EQ(saves(), posType);
    EXPECT_EQ(shown(model->GetTeam(type)), "abcd--");
    EXPECT_EQ(saves(), "") << "once is enough";
  }
  logIn("ab", {});
  EXPECT_EQ(shown(deploy->GetTeam(BattleType::PVP)), "ab----");
  EXPECT_EQ(saves(), "old 2 ");
  EXPECT_EQ(account().pvpAttackPos.first()->roleType, ActorType::Hero) << "battles leave out all others";
  // The first team is made for the kind that was asked for, and the list for stages stays empty.
  EXPECT_TRUE(account().pvePos.empty());
  logIn("", {});
  EXPECT_EQ(shown(model->GetTeam(DeployType::PVE_POS)), "------");
  EXPECT_EQ(saves(), "") << "nobody to save";
}

TEST_F(TeamModelTest, TeamsAreReadBySlots) {
  logIn("ab", {});
  // Slots count from 1. The second entry for slot 5 loses to the first, and slots 0 and 7 lie
  // outside the six places, so x appears nowhere. The entries are taken although the chunk says
  // delete.
  sync(model, ChunkType::CHUNK_TYPE_PVE_HERO_POS, ChunkOp::CHUNK_OPERATION_DELETE,
       R"([{"slotIndex": 2, "heroId": "a"}, {"slotIndex": 5, "heroId": "b"}, {"slotIndex": 5, "heroId": "x"},
           {"slotIndex": 0, "heroId": "x"}, {"slotIndex": 7, "heroId": "x"}])");
  for (auto type : {DeployType::PVE_POS, DeployType::DUNGEON, DeployType::CLAN_HUNTING, DeployType::NONE})
    EXPECT_EQ(shown(model->GetTeam(type)), "-a--b-");
  for (auto type : {BattleType::PVE, BattleType::DUNGEON, BattleType::PVP_SPAR})
    EXPECT_EQ(shown(deploy->GetTeam(type)), "-a--b-");
  sync(model, ChunkType::CHUNK_TYPE_PVE_CLAN_POS, ChunkOp::CHUNK_OPERATION_ALL,
       R"([{"slotIndex": 1, "heroId": "b"}])");
  EXPECT_EQ(account().clanPos.size(), 1);
  // All five entries are kept as they came; the useless ones are left out when a team is read.
  EXPECT_EQ(account().pvePos.size(), 5);
  EXPECT_FALSE(deploy->Syncable(ChunkType::CHUNK_TYPE_PVE_CLAN_POS));
}

TEST_F(TeamModelTest, PanelsHearOfArenaTeams) {
  // The comma runs the frame first and reads the count after it.
  auto refreshed = [&] { return clock.frame(), (*heard)[GameNotifyIds::REFRESH_PANEL]; };
  sync(deploy, ChunkType::CHUNK_TYPE_PVE_HERO_POS, ChunkOp::CHUNK_OPERATION_ALL, "[]");
  EXPECT_EQ(refreshed(), 0);
  sync(deploy, ChunkType::CHUNK_TYPE_PVP_HERO_GUARD_POS, ChunkOp::CHUNK_OPERATION_ALL,
       R"([{"slotIndex": 3, "heroId": "c"}])");
  EXPECT_EQ(refreshed(), 1);
  EXPECT_EQ(shown(model->GetTeam(DeployType::PVP_POS_TYPE_GUARD)), "--c---");
}

TEST_F(TeamModelTest, NewHeroesTakeFreePlaces) {
  struct {
    const char *team, *hero, *saves;
  } cases[] = {
      {"ab-d--", "c", "old 1 "},
      {"ab-d--", "a", ""},   // is there already
      {"abcd--", "e", ""}};  // four are enough
  // Here saved is the expected text and hides the log of the fixture; saves() still reads the log.
  for (auto& [team, hero, saved] : cases) {
    logIn("abcdef", team);
    deploy->ChangePVETeam(hero);
    EXPECT_EQ(saves(), saved) << hero << " joins " << team;
    EXPECT_EQ(shown(deploy->GetTeam(DeployType::PVE_POS)), team) << "until the server has taken it";
  }
}

// Four in the team make it full although two places are free, and three out of three heroes leave
// nobody to add.
TEST_F(TeamModelTest, SomebodyCanJoinWhileThereAreHeroesAndRoom) {
  struct {
    const char *heroes, *team;
    bool canJoin;
  } cases[] = {
      {"abcdef", "abcd--", false}, {"abc", "abc---", false}, {"a", "", true}, {"abcd", "abc---", true}};
  for (auto& [heroes, team, canJoin] : cases) {
    logIn(heroes, team);
    EXPECT_EQ(model->CheckTeamNotFull(DeployType::PVE_POS), canJoin) << team << " of " << heroes;
    EXPECT_EQ(deploy->CheckTeamNotFull(DeployType::PVE_POS), canJoin);
  }
}

TEST_F(TeamModelTest, TheTowerKeepsItsOwnTeam) {
  logIn("ab", "------");
  mvc().Register<TowerTeam>();
  clock.frame();
  auto tower = mvc().Find<TowerTeam>();
  EXPECT_EQ(shown(model->GetTeam(DeployType::PVE_CLIMB_TOWER)), "------");
  clock.frame();
  // Six empty places count as no team, so this read is answered with the first heroes.
  EXPECT_EQ(shown(deploy->GetTeam(DeployType::PVE_POS)), "ab----") << "a first team for stages";
  // The slots 6 and 2 count from 1; -1 and 9 name no place and leave their heroes out.
  for (auto [id, slot] : {std::pair("a", 6), {"b", -1}, {"c", 2}, {"d", 9}}) {
    auto& hero = tower->data->heroList.add(make<DAOPagodaHero>());
    hero->id = id;
    hero->slotIndex = slot;
  }
  EXPECT_EQ(shown(model->GetTeam(DeployType::PVE_CLIMB_TOWER)), "-c---a");
}

TEST_F(TeamModelTest, ADeviceRemembersTeamsOfItsOwn) {
  auto store = mvc().Find<DeployModelBak>();
  int formation = 0;
  EXPECT_TRUE(store->IsVaildTeam(BattleType::PVE));
  // Five heroes go into this first team, not four as in the other models.
  EXPECT_EQ(shown(store->GetTeam(BattleType::PVE, formation)), "abcde-");
  EXPECT_EQ(formation, 1);
  // The formation comes first, then the six places, parted by commas; the text ends with a comma
  // because the sixth place is empty.
  EXPECT_EQ(preferences().text("kiv.pve.deploy.team"), "1,a,b,c,d,e,");
  EXPECT_TRUE(store->HasTeam(BattleType::DUNGEON));
  EXPECT_FALSE(store->HasTeam(BattleType::PVP_REVENGE));
  store->SetTeam(BattleType::PVE, 1, teamOf("--a---"));
  // The newcomer takes the first free place, before a, and is there at once, without a server.
  store->ChangePVETeam("f");
  EXPECT_EQ(shown(store->GetTeam(BattleType::PVE, formation)), "f-a---");
  store->SetTeam(BattleType::PVE, 1, teamOf("------"));
  EXPECT_FALSE(store->IsVaildTeam(BattleType::PVE));
  // The table has no formation 7. Storing it passes, and the failure comes when the team is read.
  store->SetTeam(BattleType::PVE, 7, teamOf("a-----"));
  EXPECT_THROW(store->GetTeam(BattleType::PVE, formation), Failure);
}

}  // namespace
}  // namespace Kiv
