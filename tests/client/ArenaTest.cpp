// The arena as a player goes through it, with a room in the same thread.
#include "core/Actors.h"
#include "core/TaskService.h"
#include "demo/server/features/arena_teams.h"
#include "demo/server/features/heroes.h"
#include "features/arena/ArenaMatchPopup.h"
#include "features/arena/ArenaRules.h"
#include "features/arena/ArenaTierRewardPanel.h"
#include "features/arena/DefenseLogPanel.h"
#include "features/arena/GlobalRankingPanel.h"
#include "features/arena/PvpResultController.h"
#include "features/arena/shared/CheckRankInfoPanel.h"
#include "features/arena/shared/ShopArenaPanel.h"
#include "features/arena/TeamFigures.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/mail/MailModel.h"
#include "features/shop/ShopBuyItemConfirmMsg.h"
#include "features/stages/BattleModel.h"
#include "features/teams/FormationPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/client/ArenaPlay.h"
#include "tests/support/client/ClanPlay.h"
#include "tests/support/client/HeardMusic.h"
#include "ui/dialogs/ArenaHelpPanel.h"

namespace Kiv {
namespace {

using Battle3::ArenaTierChangePopup;

struct ArenaScreensTest : ArenaPlay<BothScreensTest> {};
ON_BOTH_SCREENS(ArenaScreensTest);

TEST_P(ArenaScreensTest, AMatchIsWonAndBringsTheNextTier) {
  auto arena = enterArena();
  picture("arena");
  weakenTownsfolk(world);
  int before = record()->arenaPanelScore;

  refuse(ProtocolIds::ARENA_BATTLE_MACHING);
  tap(arena->BtnMatch);
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(ProtocolIds::ARENA_BATTLE_MACHING);
  tap(arena->BtnMatch);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  ASSERT_TRUE(waitFor<ArenaMatchPopup>());
  picture("arena, match", 0);
  EXPECT_EQ(rivalKind(), ArenaPlayerType::Robot);

  ASSERT_TRUE(playersTurn());
  picture("arena, battle");
  playAutomatically();
  auto result = outcome();
  ASSERT_TRUE(waitFor<ArenaTierChangePopup>());
  picture("arena, promoted", 0.2);
  EXPECT_TRUE(sees("Promoted!"));
  EXPECT_TRUE(closes<ArenaTierChangePopup>());
  picture("arena, won", 0);
  EXPECT_EQ(result->TxtMedalCount->text(), "5");
  EXPECT_EQ(result->TxtPoints->text(), "Points this match: 15");

  tap(result->BtnContinue);
  arena = backInArena();
  EXPECT_EQ(arena->TxtScore->text(), format("Points: {0}", before + 15));
  EXPECT_EQ(arena->TxtWinCount->text(), "Won: 1");
  EXPECT_EQ(arena->LabelCoin->text(), "205");
  EXPECT_EQ(arena->LabelEnergy->text(), "4");
  EXPECT_EQ(arena->TierImg->ClipIndex(), 1);
}

TEST_P(ArenaScreensTest, TheMenuIsRead) {
  auto arena = enterArena();
  tap(arena->FormationToggle);
  picture("arena, guards");

  tap(arena->MenuRule);
  auto rules = waitFor<ArenaHelpPanel>();
  picture("arena, rules");
  tap(rules->BtnBack);

  tap(arena->MenuTierReward);
  auto tiers = waitFor<ArenaTierRewardPanel>();
  picture("arena, tiers");
  EXPECT_EQ(tiers->items.map([](auto& row) { return row->TxtRange->text(); }),
            (List<std::string>{"1500+", "1000-1499", "0-999"}));
  EXPECT_EQ(tiers->items.map([](auto& row) { return row->BgState->ClipIndex(); }), (List<int>{0, 0, 1}));
  tap(tiers->BtnBack);

  tap(arena->MenuDefenseLog);
  auto log = waitFor<DefenseLogPanel>();
  picture("arena, log");
  EXPECT_EQ(log->defenseLogDatas.size(), 3);
  tap(log->BtnClose);

  tap(arena->MenuRank);
  auto ranking = waitFor<GlobalRankingPanel>();
  picture("arena, ranking");
  EXPECT_EQ(ranking->globalRankingItemDatas.size(), 31);
  tapText("View");
  auto card = waitFor<CheckRankInfoPanel>();
  picture("arena, card");
  EXPECT_TRUE(sees("Queen Maud (p"));

  tap(card->HeroContent->child(2)->child("BgCircle"));
  EXPECT_EQ(card->LabelHeroName->text(), card->currentDAOHeroes[2]->name);
  EXPECT_EQ(card->showHeros.map([](auto& model) { return model->node().active(); }),
            (List<bool>{false, false, true, false}));
  Vec2 skill = reach(*card->SKills->child(1));
  app->press(skill);
  picture("arena, card with a skill", 1);
  EXPECT_TRUE(card->ZoneTips->activeInTree());
  app->release(skill);
  wait();
  EXPECT_FALSE(card->ZoneTips->activeInTree());

  tap(card->SparBtn);
  giveUp();
  auto result = outcome();
  picture("arena, lost");
  tap(result->BtnContinue);
  backInArena();
  EXPECT_EQ(record()->arenaChallengeCount, 0);
}

TEST_P(ArenaScreensTest, CompanionsGuardAndAttack) {
  playAsVeteran();
  demo::Account& rival = world.accountBy("uuid", "other");
  auto sendCompanion = [&](demo::Account& account, int npc, DeployType team) {
    demo::Call gift(world, &account, {});
    demo::giveNpc(gift, npc);
    demo::json::value id = account.list("npcs").back().at("id");
    askAs(world, account, ProtocolIds::BATTLE_DEPLOY,
          {{"posType", int(team)}, {"heroIds", id}, {"heroPoses", "2"}});
    return std::string(id.as_string());
  };
  std::string guard = sendCompanion(rival, 2, DeployType::PVP_POS_TYPE_GUARD);
  std::string attacker = sendCompanion(onServer(), 1, DeployType::PVP_POS_TYPE_ATTACK);
  quit();
  auto arena = enterArena();
  ASSERT_TRUE(until([&] { return bool(arena->gameHeroes[0]); }));
  EXPECT_EQ(MemberIdOf(arena->gameHeroes[0]), attacker);
  EXPECT_FALSE(arena->SetSkillGroup[0]->running()) << "his skills are his own";
  picture("arena, a companion attacks");

  NotifyHelper::Send(GameNotifyIds::C2S_ARENE_CHECK_RANK_INFO, demo::idFor(onServer(), rival));
  auto card = waitFor<CheckRankInfoPanel>();
  picture("arena, card of a companion");
  EXPECT_EQ(card->LabelHeroName->text(), "Gifre");
  EXPECT_EQ(card->showHeros.map(MemberIdOf), List<std::string>{guard});
  tap(card->SparBtn);
  giveUp();
  tap(outcome()->BtnContinue);

  arena = backInArena();
  demo::arenaRecord(rival)["arenaPanelScore"] = demo::scoreOf(onServer());
  tap(arena->BtnMatch);
  ASSERT_TRUE(playersTurn());
  EXPECT_EQ(battle()->rivalAvatars().size(), 1);
  playAutomatically();
  outcome();
  picture("arena, a companion has fought");
  EXPECT_EQ(rival.hidden.at("defenceLog").as_array().size(), 1);
}

TEST_P(ArenaScreensTest, HealersWhoWouldFightForEverAreToldOfSuddenDeath) {
  playAsVeteran();
  auto sendHealer = [&](demo::Account& account, const char* team) {
    demo::Recruit healer{.name = "Nurse", .category = 8, .job = 22};
    account.list(team) = {
        {{"slotIndex", 1}, {"heroId", enlist(account, world, healer, 9).at("id")}, {"roleType", 1}}};
  };
  sendHealer(onServer(), "pvpAttackPos");
  for (demo::Account* each : demo::townsfolk(world)) sendHealer(*each, "pvpGuardPos");
  quit();
  tap(enterArena()->BtnMatch);
  playAutomatically();
  EXPECT_TRUE(sees("Sudden death", 200));
  picture("arena, sudden death", 0.3);
  EXPECT_TRUE(view<Battle3::BattlePanel>()->pvpFire->activeInTree());
  outcome();
}

TEST_P(ArenaScreensTest, ADefeatAtTheFootOfATierRelegates) {
  auto arena = enterArena();
  demo::arenaRecord(onServer())["arenaPanelScore"] = record()->arenaPanelScore = 1000;
  tap(arena->BtnMatch);
  giveUp();
  auto result = outcome();
  auto change = waitFor<ArenaTierChangePopup>();
  picture("arena, relegated", 0.2);
  EXPECT_TRUE(sees("Demoted"));
  EXPECT_EQ(change->Tier->text(), "1");
  EXPECT_FALSE(change->EffectParent->active());
  EXPECT_TRUE(closes<ArenaTierChangePopup>());
  tap(result->BtnContinue);
  EXPECT_EQ(backInArena()->TierImg->ClipIndex(), 0);
}

TEST_P(ArenaScreensTest, MedalsAreSpent) {
  auto arena = enterArena();
  tap(arena->MenuShop);
  auto page = waitFor<ShopArenaPanel>();
  picture("arena, shop");
  EXPECT_EQ(page->TextTime->text(), "4d 13h");
  tap(page->shopCommonItems[0]->ButtonBuy);
  tap(waitFor<ShopBuyItemConfirmMsg>()->BuyBtn);
  ASSERT_TRUE(waitFor<CommRewardShowcase>());
  EXPECT_EQ(arena->LabelCoin->text(), "150");
}

struct ArenaTest : ArenaPlay<ClientTest> {
  List<std::string> onStands(ArenaPanel& arena) {
    wait();
    return arena.gameHeroes.where([](auto& each) { return bool(each); })
        .map([](const Ref<GameCharacter>& each) { return each.as<HeroConstructer>()->hero->name; });
  }

  std::string newestLetter() {
    auto mails = mvc()->Find<MailModel>()->GetShowMailList();
    mails.sort([](auto& a, auto& b) { return MailModel::CompareSendtime(a, b) < 0; });
    return mails.empty() ? "" : mails[0]->ContentString();
  }

  /// Shows the card of a reply, as the ranking would.
  Ref<CheckRankInfoPanel> cardOf(const demo::json::object& profile) {
    NotifyHelper::Send(GameNotifyIds::S2C_ARENE_CHECK_RANK_INFO, make<Box<JsonValue>>(profile));
    return waitFor<CheckRankInfoPanel>();
  }
};

TEST_F(ArenaTest, EachTeamHasItsOwnMembersAndSkills) {
  auto arena = enterArena();
  tap(arena->FormationToggle);
  tap(arena->BtnDefenseDeploy);
  ASSERT_TRUE(waitFor<FormationPanel>());
  arena->viewManager()->CloseView<FormationPanel>();
  auto teams = mvc()->Find<DeployModel>();
  Team guards = teams->GetTeam(DeployType::PVP_POS_TYPE_GUARD);
  guards[0] = guards[2] = "";
  teams->SetTeam(DeployType::PVP_POS_TYPE_GUARD, guards);
  EXPECT_EQ(onStands(*arena), (List<std::string>{"Mirin", "Sela"}));
  EXPECT_TRUE(arena->BtnDefenseDeploy->node().child("red")->activeInTree());
  EXPECT_FALSE(arena->SetSkillGroup[2]->running());

  tap(arena->SetSkillGroup[0]);
  auto skills = waitFor<HeroSkillShowPanel>();
  auto mirin = mvc()->Find<HeroModel>()->FindHero(guards[1]);
  int carried = mirin->pvpGuardSkills.size(), last = mirin->pvpGuardSkills.last()->id;
  ASSERT_EQ(HeroSkillShowPanel::deployType, DeployType::PVP_POS_TYPE_GUARD);
  constexpr int takeOff = 2;
  skills->OnChangeHeroSkill(mirin->id, last, carried, takeOff, mirin->job, HeroSkillShowPanel::deployType);
  EXPECT_TRUE(until([&] { return !skills->CheckSkillEquiped(last); }));
  EXPECT_EQ(mvc()->Find<HeroModel>()->FindHero(guards[1])->pvpAttackSkills.size(), carried);
  tap(skills->closeBtn);

  for (int i = 0; i < 3; ++i) clicks(*arena->FormationToggle).clicked({});  // faster than anybody is built
  EXPECT_EQ(onStands(*arena), (List<std::string>{"Aldo", "Mirin", "Fenn", "Sela"}));
  EXPECT_TRUE(arena->TeamRed->running());
  tap(arena->BtnBack);
  EXPECT_TRUE(reaches<HomeScene>());
}

TEST_F(ArenaTest, ADefeatOfTheGuardsIsAvengedOnce) {
  auto arena = enterArena();
  demo::Account& attacker = *demo::townsfolk(world)[5];
  attacker.data["name"] = "<color=red>Imp</color>";
  demo::bookDefence(world, attacker, onServer(), false, world.now());
  weakenTownsfolk(world);
  int64_t before = demo::scoreOf(onServer());

  tap(arena->MenuDefenseLog);
  auto log = waitFor<DefenseLogPanel>();
  auto newest = log->ItemScroller->GetItemByIndex(0).as<DefenseLogItem>();
  EXPECT_TRUE(newest->TextName->plain());
  EXPECT_EQ(newest->TextDays->text(), "Just now");
  tap(newest->RevengeBtn);
  playAutomatically();
  EXPECT_TRUE(sees(attacker.data["name"].as_string().c_str())) << "the battle's bar names the player";
  tap(outcome()->BtnContinue);

  arena = backInArena();
  EXPECT_EQ(record()->arenaPanelScore, before + 3);
  tap(arena->MenuDefenseLog);
  newest = waitFor<DefenseLogPanel>()->ItemScroller->GetItemByIndex(0).as<DefenseLogItem>();
  EXPECT_FALSE(newest->RevengeBtn->running());
}

TEST_F(ArenaTest, AMatchThatARestartOfTheServerCutOffCostsNothing) {
  auto arena = enterArena();
  tap(arena->BtnMatch);
  ASSERT_TRUE(playersTurn());
  onServer().hidden["match"].as_object()["run"] = "an earlier one";
  int64_t energy = onServer().number("arenaEnergy");
  quit();
  arena = enterArena();
  tap(arena->BtnMatch);
  ASSERT_TRUE(playersTurn());
  EXPECT_EQ(onServer().number("arenaEnergy"), energy);
  EXPECT_EQ(record()->arenaChallengeCount, 0);
}

TEST_F(ArenaTest, AMatchThatCannotBeReadIsToldAndGivesWay) {
  expectComplaint("match");
  auto arena = enterArena();
  HeardMusic music;
  auto& answer = demo::registry().answers.at(ProtocolIds::ARENA_BATTLE_MACHING);
  auto sound = answer;
  for (const char* missing : {"matchingResult", "initParam"}) {
    answer = [&](demo::Call& call) {
      demo::json::value reply = sound(call);
      reply.as_object().erase(missing);
      return reply;
    };
    tap(arena->BtnMatch);
    EXPECT_TRUE(sees("Something went wrong", 10)) << missing;
    EXPECT_TRUE(closes<ArenaMatchPopup>());
    wait(4);
  }
  EXPECT_EQ(music.pieces.last(), "Audio/BGM02") << "that of the arena";
  answer = sound;
  tap(arena->BtnMatch);
  EXPECT_TRUE(playersTurn());
}

TEST_F(ArenaTest, EnergyComesBackByTheServersClock) {
  auto arena = enterArena();
  onServer().data["arenaEnergy"] = 0;
  arena->OnRequestEnergyRefresh();
  wait();
  tap(arena->BtnMatch);
  EXPECT_TRUE(sees("You need more arena energy. It comes back with time."));
  EXPECT_EQ(timesAsked(ProtocolIds::ARENA_BATTLE_MACHING), 0);

  world.pass(2 * 3600);
  arena->OnRequestEnergyRefresh();
  wait();
  EXPECT_EQ(arena->LabelEnergy->text(), "2");
}

TEST_F(ArenaTest, AMatchThatWasLeftIsPlayedToItsEndAndToldInALetter) {
  auto arena = enterArena();
  weakenTownsfolk(world);
  int before = record()->arenaPanelScore;
  tap(arena->BtnMatch);
  ASSERT_TRUE(playersTurn());
  quit();
  enterArena();
  EXPECT_EQ(record()->arenaChallengeCount, 1);
  EXPECT_EQ(record()->arenaWinCount, 1);
  EXPECT_GT(record()->arenaPanelScore, before);
  EXPECT_TRUE(newestLetter().starts_with(
      "You had gone before the referee could announce the result. Your heroes won!"));
}

TEST_F(ArenaTest, ARefusedOutcomeLeadsBackWhereItIsBooked) {
  auto arena = enterArena();
  int before = record()->arenaPanelScore;
  tap(arena->BtnMatch);
  refuse(ProtocolIds::ARENA_BATTLE_COMMIT);
  giveUp();
  EXPECT_TRUE(sees("That is not possible.", 20));
  arena = backInArena();
  wait();
  EXPECT_EQ(record()->arenaPanelScore, before - 10);
  EXPECT_TRUE(newestLetter().ends_with("Your heroes were beaten. Points lost: 10."));

  mend();
  tap(arena->BtnMatch);
  giveUp();
  EXPECT_EQ(outcome()->TxtPoints->text(), "Points this match: <color=#ff0000>-10</color>");
  EXPECT_EQ(record()->arenaPanelScore, before - 20);
  EXPECT_EQ(record()->arenaChallengeCount, 2);
}

TEST_F(ArenaTest, ANewTierIsToldThoughTheRecordComesFirst) {
  auto arena = enterArena();
  demo::arenaRecord(onServer())["arenaPanelScore"] = record()->arenaPanelScore = 1000;
  auto& answer = demo::registry().answers.at(ProtocolIds::ARENA_BATTLE_COMMIT);
  auto sound = answer;
  answer = [sound](demo::Call& call) {
    demo::json::value reply = sound(call);
    call.sync(ChunkType::CHUNK_TYPE_ARENA_DATA, ChunkOp::CHUNK_OPERATION_MODIFY, reply.at("arenaData"));
    return reply;
  };
  tap(arena->BtnMatch);
  giveUp();
  outcome();
  EXPECT_TRUE(waitFor<ArenaTierChangePopup>());
  answer = sound;
}

TEST_F(ArenaTest, ARealPlayerIsARivalAndFindsTheAttackInHisLog) {
  auto arena = enterArena();
  demo::Account& other = world.accountBy("uuid", "other");
  other.data["name"] = "Neighbour";
  demo::arenaRecord(other)["arenaPanelScore"] = record()->arenaPanelScore;
  tap(arena->BtnMatch);
  EXPECT_TRUE(sees("Neighbour"));
  EXPECT_EQ(rivalKind(), ArenaPlayerType::RealPlayer);
  giveUp();
  outcome();
  EXPECT_EQ(other.hidden.at("defenceLog").at(0).at("attackerName"), "Veteran");
  EXPECT_EQ(demo::arenaRecord(other).at("arenaDefendWinCount"), 1);

  int matches = 0;
  EXPECT_TRUE(TaskService::Instance()->IsConditonMeet(
      MissionTarget::MISSION_TARGET_ARENA_FIGHT, matches, {0, 0, 0, 1}));
}

TEST_F(ArenaTest, NoReplyTellsTheIdWithWhichAnotherPlayerLogsIn) {
  enterArena();
  demo::Account& other = *demo::townsfolk(world)[5];
  demo::bookDefence(world, other, onServer(), false, world.now());
  demo::json::value code = other.data.at("idCode");
  const std::pair<int, demo::json::object> requests[] = {
      {ProtocolIds::ARENA_RANK, {}},
      {ProtocolIds::ARENA_RANK_CHECK, {{"checkUuid", code}}},
      {ProtocolIds::ARENA_DEFENSCE_LOG, {{"id", onServer().id()}}},
      {ProtocolIds::ARENA_REVENGE_REQUEST, {{"id", code}}},
      {ProtocolIds::ARENA_BATTLE_MACHING, {}}};
  for (const auto& [protocol, fields] : requests) {
    std::string reply = demo::json::serialize(askAs(world, onServer(), protocol, fields));
    for (demo::Account* each : demo::townsfolk(world))
      EXPECT_FALSE(reply.find(each->id()) != reply.npos) << protocol;
  }
}

TEST_F(ArenaTest, WhoFoughtInASeasonGetsTheRewardOfHisTierOnce) {
  auto rewardsAWeekLater = [this] {
    quit();
    sleepFor(7 * 86'400);
    playAsVeteran();
    return mvc()->Find<MailModel>()->mails.where([](auto& mail) {
      return mail->subject == "The arena's season is over";
    });
  };
  tap(enterArena()->BtnMatch);
  giveUp();
  outcome();
  auto mails = rewardsAWeekLater();
  ASSERT_EQ(mails.size(), 1);
  EXPECT_EQ(record()->arenaSeasonChallengeCount, 0);
  EXPECT_EQ(record()->arenaChallengeCount, 1);
  mvc()->Find<MailModel>()->RequestClaim(mails[0], {});
  EXPECT_TRUE(until([&] { return record()->arenaMedal == 200 + 50; }));

  EXPECT_FALSE(rewardsAWeekLater().any([&](auto& mail) { return mail->mailId != mails[0]->mailId; }));
}

TEST_F(ArenaTest, AHeroIsAsStrongInAMatchAsInASpar) {
  enterArena();
  demo::Account& rival = *demo::townsfolk(world).back();
  demo::json::object& hero = rival.list("heros").at(0).as_object();
  auto worn = [&](size_t slot) -> auto& {
    return *rival.find("equipments", hero.at("equipmentIds").at(slot).as_string());
  };
  worn(0)["affixAttrs"] = demo::json::parse(R"([{"id": 12, "value": 7}])");
  worn(0)["sockets"] = demo::json::parse(R"([{"item": 11302}, {"item": 0}])");
  for (size_t slot : {1, 2, 3}) worn(slot)["configId"] = 1021 + slot;  // three of a set of four
  hero.at("unlockSkills")
      .as_array()
      .push_back(demo::json::parse(R"({"id": 2011, "enhanceLevelList": [1, 2]})"));

  auto own = make<HeroInfo>(cardOf(demo::profileOf(rival))->currentDAOHeroes[0]);
  demo::json::value servers = demo::setUpOf(rival, rival, 1).at(0).at("actors").at(0).at("attrs");
  for (int attribute = int(AttributeName::Hp); attribute <= int(AttributeName::CritMult); ++attribute)
    EXPECT_EQ(servers.at(std::to_string(attribute)), own->GetFinalAttrValue(AttributeName(attribute)))
        << attribute;
}

TEST_F(ArenaTest, ScriptsKeepTheOlderTeamAndRanking) {
  playAsVeteran();
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  List<std::string> team{account->heros[1]->id, account->heros[0]->id}, told;
  List<Ref<DAORankInfo>> ranks;
  auto script = make<MVCNotifier>();
  script->AddNotify(
      GameNotifyIds::S2C_ARENA_RANK,
      {script, [&](NotifyArg& arg) { ranks = arg.As<List<Ref<DAORankInfo>>>(); }});
  NotifyCallback readTeam{
      script, [&](const JsonValue& reply) { told = read<List<std::string>>(member(reply, "team")); }};

  expectComplaint("获取排行数据");
  script->SendNotify(GameNotifyIds::C2S_ARENA_TEAM_SAVE, Value(team));
  script->SendNotify(GameNotifyIds::C2S_ARENA_TEAM_GET, readTeam, account->accountId);
  script->SendNotify(GameNotifyIds::C2S_ARENA_RANK);
  ASSERT_TRUE(until([&] { return !ranks.empty(); }));
  EXPECT_EQ(ranks[0]->name, "Queen Maud");
  EXPECT_EQ(account->arenaTeam, team);
  EXPECT_EQ(told, team);
  script->RemoveAll();
}

TEST_F(ArenaTest, GoalsAreReadFromTheRecord) {
  using enum MissionTarget;
  playAsVeteran();
  mvc()->Find<ArenaModel>()->UpdateArenaDetailData(read<Ref<DAOArenaDetailData>>(R"({
      "arenaChallengeCount": 9, "arenaSeasonChallengeCount": 8, "arenaWinCount": 7, "arenaSeasonWinCount": 6,
      "arenaSeasonMaxWinningStreak": 5, "arenaDefendWinCount": 4, "arenaSeasonMaxPanelScore": 3,
      "dailyWinCount": 2})"));
  constexpr int ever = 0, thisSeason = 1;
  const std::tuple<MissionTarget, int, int> goals[] = {
      {MISSION_TARGET_ARENA_FIGHT, ever, 9}, {MISSION_TARGET_ARENA_FIGHT, thisSeason, 8},
      {MISSION_TARGET_ARENA_WIN, ever, 7},   {MISSION_TARGET_ARENA_WIN, thisSeason, 6},
      {MISSION_TARGET_ARENA_COMBO, 0, 5},    {MISSION_TARGET_ARENA_DEFEND, 0, 4},
      {MISSION_TARGET_ARENA_SCORE, 0, 3},    {MISSION_TARGET_ARENA_DAILY_WIN, 0, 2}};
  for (auto [target, span, reached] : goals) {
    int count = 0;
    EXPECT_TRUE(TaskService::Instance()->IsConditonMeet(target, count, {span, 0, 0, reached})) << reached;
    EXPECT_FALSE(TaskService::Instance()->IsConditonMeet(target, count, {span, 0, 0, reached + 1}))
        << reached;
  }
}

TEST_F(ArenaTest, FullEnergyOrAGapInATeamDeservesARedDot) {
  enterArena();
  auto arena = mvc()->Find<ArenaModel>();
  EXPECT_EQ(arena->RedDotCount(), 1);
  --mvc()->Find<AccountModel>()->GameAccount->arenaEnergy;
  EXPECT_EQ(arena->RedDotCount(), 0);

  auto teams = mvc()->Find<DeployModel>();
  Team guards = teams->GetTeam(DeployType::PVP_POS_TYPE_GUARD);
  guards[0] = "";
  teams->SetTeam(DeployType::PVP_POS_TYPE_GUARD, guards);
  EXPECT_TRUE(until([&] { return arena->RedDotCount() == 1; }));
}

TEST_F(ArenaTest, ARankingIsSortedAndWithoutItsEmptyRows) {
  enterArena();
  NotifyHelper::Send(
      GameNotifyIds::S2C_ARENE_RANK_INFOS, make<Box<JsonValue>>(demo::json::parse(R"({"rankList": [
      {"name": "b", "arenaPanelRanking": 2}, null, {"name": "c", "arenaPanelRanking": 2},
      {"name": "a", "arenaPanelRanking": 1}]})")));
  EXPECT_EQ(waitFor<GlobalRankingPanel>()->globalRankingItemDatas.map([](auto& row) { return row->name; }),
            (List<std::string>{"a", "b", "c"}));
}

TEST_F(ArenaTest, ScriptsGetBothSidesOfAMatch) {
  playAsVeteran();
  auto model = mvc()->Find<Models::BattleModel>();
  auto rival = read<Ref<ArenaRequestResultData>>(R"({"robot": {"playerName": "Tin", "team": 1, "heroes": [
      {"pos": 2, "attrs": [7], "weapon": {"equips": [{"equipId": 3011, "skills": [21]}, {"equipId": 3012}]}}]}})");
  model->matchingResult = make<MatchingResult>();
  model->matchingResult->type = ArenaPlayerType::Robot;
  model->RebuildArenaResultData(rival);

  auto sides = model->battleInfo->arenaInfo;
  EXPECT_EQ(sides->player->poses, (List<int>{0, 1, 2, 3}));
  EXPECT_EQ(sides->player->ais.last(), "healer");
  EXPECT_EQ(sides->map->type, 2);
  EXPECT_EQ(sides->enemy->photo, 1001);
  EXPECT_EQ(sides->enemy->poses, List<int>{1});
  auto robot = sides->enemy->heroes[0];
  EXPECT_EQ(int(robot->jobCategory), 3);
  EXPECT_EQ(robot->equipments.size(), 2);
  EXPECT_EQ(
      robot->pvpGuardSkills.map([](auto& skill) { return format("{0}@{1}", skill->id, skill->equipPos); }),
      (List<std::string>{"1003@0", "2071@1", "21@0"}));

  model->matchingResult->type = ArenaPlayerType::None;
  EXPECT_THROW(model->RebuildArenaResultData(rival), Failure);
}

TEST_F(ArenaTest, NumbersAreWrittenAsPlayersReadThem) {
  playAsVeteran();
  const std::pair<std::string, const char*> texts[] = {
      {ArenaRules::AgoText(-5), "Just now"},
      {ArenaRules::AgoText(59'999), "Just now"},
      {ArenaRules::AgoText(3'599'999), "59 min ago"},
      {ArenaRules::AgoText(3'600'000), "1 h ago"},
      {ArenaRules::AgoText(86'400'000), "1 d ago"},
      {ArenaRules::RankText(0), "0"},
      {ArenaRules::RankText(2), "2nd"},
      {ArenaRules::RankText(22), "22"},
      {ArenaRules::RestText(3903), "01:05:03"},
      {ArenaRules::PointsText(25, 5), ": 25<color=#00ff00>+5</color>"}};
  for (auto& [written, wanted] : texts) EXPECT_EQ(written, wanted);
  EXPECT_EQ(ArenaRules::SeasonLeft(310, 10, 100), 100);
  EXPECT_EQ(ArenaRules::SeasonLeft(310, 10, 0), 0);
  EXPECT_EQ(ArenaRules::Tier(-1), 1);
  EXPECT_EQ(ArenaRules::Tier(20'000), 3);
  EXPECT_EQ(PvpResultController::GetTierLevel(20'000), 0);
}

TEST_F(ArenaTest, OddCardsShowWhatThereIs) {
  enterArena();
  auto card = cardOf({{"name", "<b>Nobody</b>"}, {"idCode", "P7X"}});
  EXPECT_EQ(card->TextName->text(), "<b>Nobody</b> (p7x)");
  EXPECT_TRUE(card->TextName->plain());
  EXPECT_TRUE(sees("no defence team"));
  EXPECT_FALSE(card->SparBtn->running());
  tap(card->CloseBtn);

  auto profile = demo::profileOf(*demo::townsfolk(world).back());
  profile["equipmentList"].as_array().resize(2);
  profile["heroList"].at(0).at("equipmentIds").as_array().resize(1);
  profile["pvpGuardPos"].at(1).at("heroId") = "gone";
  profile["pvpGuardPos"].at(2).at("roleType") = 2;
  card = cardOf(profile);
  ASSERT_EQ(card->currentDAOHeroes.size(), 2);
  card->SelectArenaPlayer(1);
  EXPECT_EQ(card->GuardPos6->ClipIndex(), 2);
  card->SelectArenaPlayer(0);
  card->Close();  // while both are being built
  wait();
}

TEST_F(ArenaTest, TheRulesAreTheArenasOwnAfterAnotherScreenHadThem) {
  auto arena = enterArena();
  ArenaHelpPanel::Show("Of something else");
  tap(waitFor<ArenaHelpPanel>()->BtnBack);
  tap(arena->MenuRule);
  EXPECT_TRUE(sees("Your attack team meets"));
}

}  // namespace
}  // namespace Kiv
