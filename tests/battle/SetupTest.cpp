/*
 * Prepares battles of several kinds from an account and from stage configurations, and checks
 * which actors stand where and with which attributes, skills and buffs. The fixture supplies the
 * account and writes the prepared wave down as one line of text, after which single actors can be
 * looked up in it. The last two tests turn to the remote provider: one opens a match from a lone
 * snapshot, the other talks to a local web socket server and compares the requests that it heard.
 */
#include "battle/for_scripts/BattleDataUtils.h"
#include "battle/logic/BattleDataModel.h"
#include "battle/logic/ModeProviders.h"
#include "battle/logic/Neighbours.h"
#include "battle/logic/RemoteDataProvider.h"
#include "core/GameContext.h"
#include "net/GameServer.h"
#include "tests/battle/BattleTest.h"

#include <boost/json.hpp>
#include <mutex>

namespace Kiv::Battle3 {
namespace {

using namespace DataProvider;

/// Scripts that only listen.
struct Listener : LocalDataController {
  std::string heard;
  void StartUp(Action<> onComplete) override {
    heard = initMsgs;
    // A batch arrives before the start is reported as complete, and the opening messages are kept
    // before either.
    OnDataRecived(R"({"serial": "1", "msgs": [{"type": 12, "state": 3}]})");
    onComplete();
  }
};

struct Features : MVCModel, IClimbingTowerModel, IClanModel, IMissionModel {
  Ref<DAOClimbingTowerData> tower = make<DAOClimbingTowerData>();
  Ref<DAOClanBossData> boss;
  Ref<DAOClimbingTowerData> ClimbingTowerData() override { return tower; }
  Ref<ConfigPagodaMapItem> GetClimbingTowerMapInfoItem() override {
    return read<Ref<ConfigPagodaMapItem>>(R"({"buffId": [3, 77]})");
  }
  Ref<DAOClanHall> GetMyClanData() override { return {}; }
  Ref<DAOClanBossData> ActiveBOSS() override { return boss; }
  void UpdateLastClanBossData(const Ref<DAOClanBossData>&) override {}
  bool IsMainDone(int configId) const override { return configId == 2; }
};

struct SetupTest : BattleTest {
  Ref<Listener> scripts = make<Listener>();
  Ref<Features> features = make<Features>();
  // Shared with the account model, so what a test changes here is what the providers read.
  Ref<DAOGameAccount> account = mvc().Find<AccountModel>()->GameAccount;

  SetupTest() {
    mvc().Register(scripts).Register(features).Register<BattleDataModel>();
    clock.frame();
    // The team has a in slot 2 and n1 in slot 4. Nobody has the id "gone", so slot 5 counts as
    // free, and n2 belongs to the account without being placed.
    readInto(*account, R"({
      "heros": [{"id": "a", "job": 10, "jobCategory": 4, "level": 1, "gender": 1}],
      "npcs": [{"id": "n1", "npcId": 1, "job": 59, "jobCategory": 20, "level": 1},
               {"id": "n2", "npcId": 2, "job": 61, "jobCategory": 21, "level": 1}],
      "pvePos": [{"slotIndex": 2, "heroId": "a", "roleType": 1}, {"slotIndex": 4, "heroId": "n1", "roleType": 4},
                 {"slotIndex": 5, "heroId": "gone", "roleType": 1}]})");
  }

  /// The actors as "camp.slot id", the player's last.
  template <class Provider, class Display, class... Args>
  std::string actors(const Ref<Display>& display, const char* wave, Args... args) {
    display->cfgWaveInfo = read<Ref<ConfigShowWaveInfo>>(wave);
    battle = make<Provider>(scripts, args...);
    // The display has to be in place before Prepare, because the wave is looked up among its
    // opening messages afterwards.
    battle->displayInfo = display;
    battle->Prepare({});
    std::string all;
    for (const auto& actor : display->template FindInitMsg<R2LMsgWaveInfo>()->actors)
      all += (all.empty() ? "" : ", ") + format("{0}.{1} {2}", actor->camp, actor->slot, actor->configId);
    return all;
  }
  // Looks into the wave that the latest call of actors prepared, so that call has to come first.
  Ref<SyncMsgActorEntry> actor(const std::string& id) {
    return battle->displayInfo->FindInitMsg<R2LMsgWaveInfo>()->actors.find([&](auto& each) {
      return each->configId == id;
    });
  }

  Ref<BattleDataProvider> battle;
};

constexpr const char* oneWave = R"({"id": 103, "gameOverCond": 1, "monWave": [{"monsters": [0, 5001]}]})";

TEST_F(SetupTest, MonstersAndTheTeamTakeTheirPlaces) {
  // The position in the list is the slot. A 0 leaves its place empty, and 99 gives no actor but
  // still uses up slot 3, so 5002 stands in slot 4. The second wave is not among the actors yet.
  EXPECT_EQ(
      actors<DungeonBattleDataProvider>(
          make<BattleDungeonDisplayInfo>(),
          R"({"monWave": [{"monsters": [0, 5001, 99, 5002]}, {"monsters": [0, 0, 0, 0, 0, 0, 5001]}]})"),
      "2.2 5001, 2.4 5002, 1.2 a, 1.4 n1");
  auto hero = actor("a");
  ASSERT_EQ(hero->skills->size(), 1);
  EXPECT_EQ(hero->skills->first()->id, 10004) << "without a weapon";
  EXPECT_EQ((*hero->attrs)["11"], 410);
  EXPECT_EQ(actor("n1")->actorType, ActorType::NPC);

  // The wave is checked again as the text that the scripts receive: attribute numbers become
  // string keys, and attributes that were not set are written as null.
  auto written = parseJson(scripts->heard).value.at(0);
  EXPECT_EQ(written.at("type"), 201);
  auto& monster = written.at("actors").at(0);
  EXPECT_TRUE(monster.at("initAttrs").is_null());
  EXPECT_EQ(monster.at("attrs").at("11"), 120.0);
  EXPECT_EQ(monster.at("skills").at(0), (JsonValue{{"id", 3001}, {"cd", 0}, {"slot", 1}, {"level", 1}}));
}

TEST_F(SetupTest, AlliesHelpUntilAStageIsWon) {
  // Each stage gets a display of its own, so the opening messages of one case cannot turn up in
  // the next.
  auto fight = [&](const char* stage) {
    auto display = make<BattleStageDisplayInfo>();
    display->cfgStageInfo = read<Ref<ConfigStage>>(stage);
    return actors<PveBattleDataProvider>(display, oneWave);
  };
  struct Case {
    const char* what;
    const char* stage;
    const char* allies;
  };
  // The two lists are read in pairs, one pair for each free place, and here 1, 3, 5 and 6 are
  // free. The NPC goes first, and the monster steps in if there is none or the player lacks him.
  // With [2, 0] and [0, 5002], n2 takes place 1 and 5002 takes place 3. If the NPC is already in
  // the team, the whole pair is dropped. A fifth pair finds no place, and a list without its
  // partner gives nobody.
  for (const Case& each :
       {Case{"one comes already", R"({"assistNpc": [1], "assistMonster": [5001]})", ""},
        Case{"free places, in order", R"({"assistNpc": [2, 0], "assistMonster": [0, 5002]})",
             ", 1.1 n2, 1.3 5002"},
        Case{"an NPC hero whom the player lacks", R"({"assistNpc": [3], "assistMonster": [5002]})",
             ", 1.1 5002"},
        Case{"a place stays free for nobody", R"({"assistNpc": [0, 0], "assistMonster": [0, 5002]})",
             ", 1.3 5002"},
        Case{"a full field",
             R"({"assistNpc": [0, 0, 0, 0, 0], "assistMonster": [5002, 5002, 5002, 5002, 5002]})",
             ", 1.1 5002, 1.3 5002, 1.5 5002, 1.6 5002"},
        Case{"pairs only", R"({"assistNpc": [2]})", ""}})
    EXPECT_EQ(fight(each.stage), "2.2 5001, 1.2 a, 1.4 n1" + std::string(each.allies)) << each.what;
  EXPECT_EQ(battle->displayInfo->FindInitMsg<R2LMsgXmBuff>()->xmId, (List<int>{1})) << "woken by a mission";

  // With a star the stage counts as won, so n2 stays away although there is room for him.
  account->stageList = read<List<Ref<DAOStage>>>(R"([{"configId": 7, "star": 1}])");
  EXPECT_EQ(fight(R"({"id": 7, "assistNpc": [2], "assistMonster": [0]})"), "2.2 5001, 1.2 a, 1.4 n1");
}

TEST_F(SetupTest, CompanionsTurnAgainstThePlayer) {
  auto display = make<BattleStageDisplayInfo>();
  display->cfgStageInfo = read<Ref<ConfigStage>>(R"({"island": 7, "stage": 3})");
  // The two NPCs of the account appear in camp 2, behind the player's own team. n1 now stands in
  // both camps, so the checks below look up n2, whose id occurs once.
  EXPECT_EQ(
      actors<PveBattleDataProvider>(
          display, R"({"monWave": [{"monsters": [5001]}, {"monsters": [5010, 5002, 5003]}]})"),
      "2.1 5001, 1.2 a, 1.4 n1, 2.1 n1, 2.2 n2");
  EXPECT_EQ((*actor("n2")->attrs)["11"], 150) << "as strong as those whose places they take";
  EXPECT_FALSE(actor("n2")->initAttrs);
  EXPECT_EQ(display->FindInitMsg<R2LMsgBattleStageType>()->battltStageType, 1);
}

TEST_F(SetupTest, HealthIsCarriedOver) {
  // The tower has its own places: a stands in slot 1 here, not in slot 2 as in the team above, and
  // n1 does not come along.
  features->tower->heroList =
      read<List<Ref<DAOPagodaHero>>>(R"([{"id": "a", "slotIndex": 1, "roleType": 1}])");
  features->tower->buffs = {2, 88};
  EXPECT_EQ(
      actors<ClimbTowerBattleDataProvider>(
          make<BattleClimbTowerDisplayInfo>(), oneWave, features,
          read<List<Ref<DAOPagodaHero>>>(R"([{"id": "a", "hp": 0.5, "slotIndex": 1, "roleType": 1}])")),
      "2.2 5001, 1.1 a");
  // Health is carried as a share: 0.5 of 410 leaves 205 in attrs, while initAttrs keeps the full
  // 410.
  EXPECT_EQ((*actor("a")->attrs)["11"], 205);
  EXPECT_EQ((*actor("a")->initAttrs)["11"], 410);
  // The buffs of the tower come first and those of its map follow: {2, 88} and [3, 77] give 2 and
  // 3, while 88 and 77 are left out.
  EXPECT_EQ(battle->displayInfo->FindInitMsg<R2LMsgXmBuff>()->xmId, (List<int>{2, 3}));

  auto hunt = make<BattleClanHuntingDisplayInfo>();
  hunt->cfgClanHunting = read<Ref<ConfigClanHunting>>(R"({"mainMonster": 5001})");
  features->boss = read<Ref<DAOClanBossData>>(R"({"hp": 70})");
  actors<ClanHuntingBattleDataProvider>(hunt, oneWave);
  // In the hunt the two sets have the opposite roles: attrs keeps the full 120 and initAttrs has
  // the 70 that the boss has left. The other attribute checked is equal in both.
  EXPECT_EQ((*actor("5001")->attrs)["11"], 120);
  EXPECT_EQ((*actor("5001")->initAttrs)["11"], 70);
  EXPECT_EQ((*actor("5001")->initAttrs)["12"], (*actor("5001")->attrs)["12"]);
}

TEST_F(SetupTest, TheOlderEntriesNumberTheirSlotsOtherwise) {
  auto slots = [](const Ref<SyncMsgActorEntry>& entry) {
    return entry->skills->map([](auto& skill) { return skill->slot; });
  };
  auto hero = account->heros.first();
  hero->skills = read<List<Ref<DAOSkill>>>(R"([{"id": 1, "equipPos": 2}])");
  hero->pvpGuardSkills = {hero->skills[0], hero->skills[0]};
  // Builds the entry anew at each call, because the hero gets equipment between the two checks.
  auto entryOfHero = [&] {
    return BattleDataUtils::NewHeroInitMsgEntry(hero, HeroSkillSet::PvpDefend, 3, 1, 1);
  };
  // The skill is listed twice for the guard but fills slot 2 once. Without equipment one more
  // entry follows at -1; with a piece of it, two entries at 100 stand there instead.
  EXPECT_EQ(slots(entryOfHero()), (List<int>{2, -1}));
  hero->equipments = {make<DAOEquipment>()};
  EXPECT_EQ(slots(entryOfHero()), (List<int>{2, 100, 100}));
  EXPECT_EQ(slots(BattleDataUtils::NewMonsterInitMsgEntry(5001, 3, 1, 2)).first(), -1);
}

TEST_F(BattleTest, AMatchWhoseFirstWordsWereLostStillOpens) {
  auto room = make<RemoteDataController>();
  auto match = make<RemoteDataProvider>(room);
  room->OnDataRecived(R"({"serial": "1", "msgs": [{"type": 10, "actors": [{"actorId": 4}]}]})");
  List<BattleStateId> states;
  while (match->NextState()) states.add(match->currentStateId);
  using enum BattleStateId;
  // The room sent nothing but a snapshot, which belongs to RoundInput. The provider puts the two
  // opening states in front, so the match does not start in the middle of a turn.
  EXPECT_EQ(states, (List<BattleStateId>{GameStart, BattleStart, RoundInput}));
}

/// A room that says what it heard, and answers every message with a batch.
TEST_F(BattleTest, ARoomIsAskedForASnapshotAfterEveryInterruption) {
  // The server may answer on a thread of its own, so the list of requests is touched only under
  // this lock.
  std::mutex guard;
  std::vector<std::string> asked;
  LocalServer room([&](ServerLine& line) {
    line.asWebSocket([&](ServerLine::Socket& socket) {
      // There is no way out of the loop but an exception from reading, parsing or sending.
      for (;;) {
        auto frame = boost::json::parse(socket.read());
        // The data of the frame is itself JSON in a string, so it has to be parsed a second time.
        auto message = boost::json::parse(frame.at("body").at("data").as_string());
        std::lock_guard hold(guard);
        asked.push_back(
            boost::json::serialize(message.at("protocol")) + " " +
            std::string(message.at("data").as_string()));
        // The count serves as the serial, so each answer has a new one; with a repeated serial the
        // batch would be passed over and the waits below would fail.
        socket.send(
            R"({"serial": ")" + std::to_string(asked.size()) + R"(", "msgs": [{"type": 12, "state": 4}]})",
            true);
      }
    });
  });
  std::string url = room.url("", "ws");  // ws://127.0.0.1:port
  size_t colon = url.rfind(':');
  auto server = make<App::GameServer>();
  server->props = make<App::GameServerProps>();
  // The port lies between the last colon and the next slash. If no slash follows, find gives npos
  // and substr runs to the end of the text.
  server->props->battleServer = make<App::ServerConnectInfo>(
      url.substr(0, colon), parseNumber(url.substr(colon + 1, url.find('/', colon) - colon - 1)).orElse(0),
      false, false, "ws");
  GameContext::Instance()->gameServer = server;

  auto controller = make<RemoteDataController>();
  mvc().Register(controller);
  clock.frame();
  auto match = make<RemoteDataProvider>(controller);
  match->roomId = 5;
  struct Told : Object {
    int ready = 0;
  };
  auto told = make<Told>();
  match->Prepare({told, [told = told.raw()] { ++told->ready; }});
  // Waiting for the answer before each further step fixes the order in which the room hears the
  // requests.
  ASSERT_TRUE(waitFor([&] { return match->NextState(); }));
  match->SendPerformanceComplete({});
  ASSERT_TRUE(waitFor([&] { return match->NextState(); }));
  controller->OnAppGoForeground();
  ASSERT_TRUE(waitFor([&] { return match->NextState(); }));
  EXPECT_EQ(told->ready, 1);
  match->CleanUp();
  // After CleanUp the return to the foreground must no longer reach the room; ten frames give a
  // stray request time to go out before the list is compared.
  controller->OnAppGoForeground();
  clock.frames(10);
  std::lock_guard hold(guard);
  EXPECT_EQ(
      asked, (std::vector<std::string>{
                 "1002 ", R"(1003 [{"type":102, "serial":"1"}])", R"(1004 [{"type":205,"caster":123}])"}));
}

}  // namespace
}  // namespace Kiv::Battle3
