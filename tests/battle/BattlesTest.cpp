/*
 * Plays whole battles with the Lua rules, most of them against a demo server in the same process.
 * BattlesTest connects, logs in and asks for a stage; the scene change that follows makes it enter
 * the battle, and the hooks of the hidden panel choose the moves until the result arrives.
 * RulesTest goes below that: it sends set-ups straight to the scripts and turns their answers into
 * a line of text to compare. Scripts and connection must be ready before the login, and the login
 * done before a fight is asked for.
 */
#include "battle/logic/BattleDataModel.h"
#include "battle/logic/Neighbours.h"
#include "battle/requests/BattleRequestController.h"
#include "core/AccountPrefs.h"
#include "demo/server/server.h"
#include "demo/server/tables.h"
#include "demo/server/world.h"
#include "framework/LuaScriptManager.h"
#include "framework/messages/NotifyIds.h"
#include "net/ProtocolErrorController.h"
#include "tests/battle/BattleTest.h"

namespace Kiv::Battle3 {
namespace {

/// Strikes with the first skill that is ready.
void choose(BattleModel& model) {
  // With no skill ready the turn is passed; the lines below need one to take the target from.
  auto skill = model.caster->skills.find([](auto& each) { return each->CanBeCast(); });
  if (!skill) return model.InputSkip();
  model.inputOption = BattleInputType::Cast;
  model.castSkill = skill;
  model.targetSlot = skill->targetRange->first();
}

struct NoMissions : MVCModel, IMissionModel {
  bool IsMainDone(int) const override { return false; }
};

struct BattlesTest : BattleTest {
  BattlesTest() {
    // Local files go to a folder named after the process, so that runs side by side do not mix. It
    // is set before the models that may store something are registered.
    std::filesystem::create_directories(folder);
    setFolders(folder.string(), {});
    runScripts();
    count(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS);
    count(GameNotifyIds::BATTLE_FINISH);
    // Takes the place of the real scene change. The name of each scene asked for is noted, but
    // only a battle is entered, with the provider that came in the message.
    messages().Receive(
        NotifyIds::SCENE_CHANGE,
        {heard, [this](NotifyArg& arg) {
           auto request = arg.to<SceneNotifyArg>();
           asked.add(request->Scene->shortName);
           if (asked.last() == "BattleScene") enter(request->Params.as<Ref<BattleDataProvider>>());
         }});
    http()->Connect("127.0.0.1", server.port(), false);
    waitFor([&] { return http()->IsConnected(); });
    comeIn();
  }
  ~BattlesTest() override {
    // The connection ends while the server, a member, still exists. The folders are set back
    // before the directory is removed, so nothing is written there afterwards.
    http()->Disconnect();
    setFolders({}, {});
    std::filesystem::remove_all(folder);
  }

  void runScripts() {
    // Each file is wrapped in a function and its result put into package.loaded, where require
    // looks first. The line break before "end" keeps a comment in the last line from swallowing
    // it, and "or true" leaves an entry even if the module returns nothing. Json goes first, so it
    // is there if Battle asks for it.
    auto lua = Utils::LuaScriptManager::Instance()->GetLuaEnv();
    for (const char* module : {"Json", "Battle"})
      lua->run(
          "package.loaded." + std::string(module) + " = (function() " +
              textOfFile("demo/content/Scripts/" + std::string(module) + ".lua") + "\nend)() or true",
          module);
    // Marked as loaded, so that a require of Main does not go looking for a file.
    lua->run("package.loaded.Main = true", "Main");
  }
  /// A login, and the weapons that the hero model would hand out.
  void comeIn() {
    mvc().Register<BattleRequestModel>().Register<BattleRequestController>();
    mvc().Register<Controllers::ProtocolErrorController>();
    mvc().Register<LocalDataController>().Register<BattleDataModel>().Register<NoMissions>();
    hideHud([this](std::string_view hook) { play(std::string(hook)); });
    // When the battle itself asks for an automatic move, it is chosen in the same way as the
    // player's.
    messages().Receive(BattleMsgID::RUN_CAST_BT, {heard, [this] { choose(*model()); }});
    clock.frame();
    mvc().Find<AccountModel>()->RequestLogin({}, AuthType::DeviceID);
    // An account alone is not enough: the heroes are needed right below, and requests still under
    // way could change it.
    waitFor([&] { return account() && !account()->heros.empty() && http()->IsIdle(); });
    for (const auto& hero : account()->heros)
      hero->equipments = hero->equipmentIds.map([&](const std::string& id) {
        return account()->equipments.find([&](auto& piece) { return piece->id == id; });
      });
  }
  /// A player who chooses as automatic play does, or gives up.
  void play(const std::string& hook) {
    // Each hook is kept once, at its first call, so the list shows the order but not the number of
    // rounds.
    if (!told.contains(hook)) told.add(hook);
    if (hook != "OnRoundInput") return;
    // Counts down before it compares: with 2, the first input is a move and the second gives up.
    if (--movesUntilGiveUp > 0) return choose(*model());
    model()->InputGiveUp();
    model()->dataProvider->GiveUp();
  }
  Ref<DAOGameAccount> account() { return mvc().Find<AccountModel>()->GameAccount; }
  // Takes the first account, so it needs a login, and fits because a test logs in once.
  demo::Account& atServer(demo::World& world) { return world.accounts().begin()->second; }

  // Returns once the request is sent. The battle begins later, when the scene change arrives.
  void fight(BattleType type, int id) {
    messages().Send(GameNotifyIds::REQUEST_BATTLE_START, make<NotifyArg>(Value::of(type, id)));
  }
  // Looks at a count that is not set back here. Who fights twice in one test must clear the counts
  // in between, or the old result ends the wait at once.
  bool battleEnds() {
    return waitFor([&] { return (*heard)[GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS] > 0; });
  }
  // Reads the last message kept, so it can be used only after battleEnds has succeeded.
  Ref<PveLevelResult> result() {
    return heard->last[std::string(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS.text())]
        ->As<Ref<PveLevelResult>>();
  }

  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("battles-" + std::to_string(getpid()));
  demo::Server server;
  int movesUntilGiveUp = 1000;
  List<std::string> told;  // what the panel would be told, each once
  List<std::string> asked;
};

TEST_F(BattlesTest, AStageIsWon) {
  // Noted before the fight, since the stage takes 5 energy and adds its first award to the coins.
  int energy = account()->curEnergy, coin = account()->coin;
  fight(BattleType::PVE, 10101);
  ASSERT_TRUE(battleEnds());
  EXPECT_EQ(result()->result, BattleResultType::WIN);
  EXPECT_EQ(result()->heroBattleResultList.size(), 4);
  ASSERT_FALSE(result()->awardList->empty());
  EXPECT_EQ(account()->curEnergy, energy - 5);
  EXPECT_EQ(account()->coin, coin + result()->awardList->first()->rewardAmount);
  EXPECT_EQ(model()->currentStars(), 3);
  server.visit([&](demo::World& world) {
    EXPECT_EQ(atServer(world).list("stageList"), (demo::json::array{{{"configId", 10101}, {"star", 3}}}));
  });
  EXPECT_EQ(
      told, (List<std::string>{"OnGameStart", "OnBattleStart", "OnBattleStartAnimation", "OnRoundStart",
                               "OnRoundInput", "OnRoundCast", "OnRoundOver", "OnBattleOver", "OnGameOver"}));
  EXPECT_EQ((*heard)[GameNotifyIds::BATTLE_FINISH], 1);
  EXPECT_EQ(complaints(""), 0);
}

TEST_F(BattlesTest, PracticeOpensTheNextSkill) {
  server.visit([&](demo::World& world) {
    demo::json::value& first = atServer(world).list("heros").at(0);
    // 90 and the 15 of this battle make 105: 100 are used up by the next level and 5 remain. The
    // second hero ends with his 15 on the first level, which shows that a level is gained only by
    // reaching the bound.
    first.at("weaponProficiencies").at(0).at("occExps") = 90;
  });
  fight(BattleType::PVE, 10101);
  ASSERT_TRUE(battleEnds());
  EXPECT_TRUE(result()->heroBattleResultList.all([](auto& hero) { return hero->occExpUp == 15; }));
  server.visit([&](demo::World& world) {
    demo::json::array& heroes = atServer(world).list("heros");
    auto practice = [&](int hero) { return heroes.at(hero).at("weaponProficiencies").at(0); };
    EXPECT_EQ(practice(0), (demo::json::object{{"id", 4}, {"occExps", 5}, {"occLevel", 2}}));
    EXPECT_EQ(practice(1), (demo::json::object{{"id", 1}, {"occExps", 15}, {"occLevel", 1}}));
    constexpr int standFirm = 2102;
    EXPECT_TRUE(demo::findBy(heroes.at(0).at("unlockSkills").as_array(), "id", standFirm));
  });
}

TEST_F(BattlesTest, NobodyLearnsBehindHisLastLevel) {
  // The third hero can take 10 of the 40 before he stands at 399 like the second, one short of
  // what his level may not pass. The fourth is left as he is and gets the full 40.
  server.visit([&](demo::World& world) {
    demo::json::array& heroes = atServer(world).list("heros");
    auto set = [&](int hero, int level, int exp) {
      heroes.at(hero).at("level") = level;
      heroes.at(hero).at("exp") = exp;
    };
    set(0, 20, 0);   // there is no higher one
    set(1, 4, 399);  // as far as the castle allows
    set(2, 4, 389);
  });
  fight(BattleType::PVE, 10101);
  ASSERT_TRUE(battleEnds());
  EXPECT_EQ(
      result()->heroBattleResultList.map([](auto& hero) { return hero->expUp; }), (List<int>{0, 0, 10, 40}));
}

TEST_F(BattlesTest, WavesFollowUntilTheTeamFalls) {
  server.visit([&](demo::World& world) {
    // 10103 opens only after 10102, so the server is told that this was won. The team is then cut
    // to one hero, who gets as far as the second wave and falls there.
    atServer(world).list("stageList") = {{{"configId", 10102}, {"star", 1}}};
  });
  account()->pvePos.resize(1);
  fight(BattleType::PVE, 10103);
  ASSERT_TRUE(battleEnds());
  EXPECT_EQ(result()->result, BattleResultType::LOSE);
  EXPECT_TRUE(result()->awardList->empty());
  EXPECT_EQ(model()->enemyWaveCount, 2);
  EXPECT_TRUE(model()->hostAvatars().all([](auto& hero) { return hero->isDead(); }));
}

TEST_F(BattlesTest, ANewPlayerCanWinTheFirstIsland) {
  for (int stage : {10101, 10102, 10103}) {
    // Without this the result of the stage before would end the wait at once.
    heard->counts.clear();
    fight(BattleType::PVE, stage);
    ASSERT_TRUE(battleEnds()) << stage;
    EXPECT_EQ(result()->result, BattleResultType::WIN) << stage;
    // The old scene goes before the next one is entered. The account stays, so each victory opens
    // the following stage.
    leave();
  }
}

TEST_F(BattlesTest, AClosedStageStaysClosed) {
  fight(BattleType::PVE, 10102);
  // Lets the request go out first; until then the connection would be idle and the wait below over
  // too early. The five frames at the end give a scene change time to show up.
  clock.frame();
  ASSERT_TRUE(waitFor([&] { return http()->IsIdle(); }));
  clock.frames(5);
  EXPECT_TRUE(asked.empty()) << "the first stage comes first";
}

TEST_F(BattlesTest, GivingUpIsNoVictory) {
  movesUntilGiveUp = 2;
  fight(BattleType::PVE_RETRY, 10101);
  ASSERT_TRUE(battleEnds());
  EXPECT_EQ(result()->result, BattleResultType::RUN);
  // A retry is a way of asking; the battle that comes of it counts as an ordinary PVE one.
  EXPECT_EQ(model()->dataProvider->battleType(), BattleType::PVE);
  EXPECT_EQ(complaints(""), 0);
}

TEST_F(BattlesTest, AnInterruptedBattleGoesOn) {
  auto requests = [this] { return mvc().Find<BattleRequestModel>(); };
  fight(BattleType::PVE, 10101);
  ASSERT_TRUE(waitFor([&] { return told.contains("OnRoundInput"); }));
  // The id tells later whether the same battle went on or a new one began. The energy is read
  // after the start, so the price is already taken off.
  int64_t id = model()->dataProvider->battleId;
  int energy = account()->curEnergy;
  leave();
  // Empties the record in memory, so that the reading below has to find the one that was stored.
  requests()->battleRequestRecord.Clear();  // the program ends

  ASSERT_TRUE(requests()->ReadBattleRequestResult());
  requests()->RequestRecoveryBattle();
  ASSERT_TRUE(battleEnds());
  EXPECT_EQ(model()->dataProvider->battleId, id);
  EXPECT_EQ(account()->curEnergy, energy) << "it was paid for";
  EXPECT_FALSE(requests()->ReadBattleRequestResult()) << "it is over";

  struct Told : Object {
    int errors = 0;
  };
  auto told = make<Told>();
  // Records the battle that has just ended as if it were still open. The server refuses it, which
  // must be reported once and must remove the record, or the game would ask for it again at each
  // start.
  requests()->battleRequestRecord.Record(BattleType::PVE, 10101, id, 0);
  requests()->SaveBattleRequestRecord();
  requests()->RequestRecoveryBattle({}, {told, [told = told.raw()] { ++told->errors; }});
  waitFor([&] { return told->errors > 0 && http()->IsIdle(); });
  EXPECT_EQ(told->errors, 1) << "the server knows nothing of it";
  EXPECT_FALSE(requests()->ReadBattleRequestResult());
}

/// The same set-up and the same moves give the same battle, with whatever the players have.
TEST_F(BattlesTest, TheLogicIsDeterministic) {
  const std::string setup =
      R"([{"type": 201, "gameOver": 1, "actors": [)"
      R"({"camp": 2, "slot": 1, "wave": 1, "actorType": 2, "inputType": 2, "configId": "5004", "initAttrs": null,)"
      R"("attrs": {"11": 900, "12": 40, "14": 9000, "15": 90, "17": 500, "18": 15000}, "skills": [{"id": 3001, "cd": 0, "slot": 1, "level": 1}, {"id": 3003, "cd": 0, "slot": 2, "level": 1}]},)"
      R"({"camp": 1, "slot": 1, "wave": 1, "actorType": 2, "inputType": 1, "configId": "5001",)"
      R"("attrs": {"11": 900, "12": 40, "14": 9000, "15": 99, "17": 500, "18": 15000}, "skills": [{"id": 2012, "cd": 0, "slot": 2, "level": 1}, {"id": 2081, "cd": 0, "slot": 3, "level": 1}, {"id": 3001, "cd": 0, "slot": 1, "level": 1}]}]}])";
  auto play = [&] {
    auto scripts = Utils::LuaScriptManager::Instance();
    std::string transcript, said = scripts->SendJsonData(setup);
    // The end is known by the key "winer", spelled like this in the messages. The 300 turns are a
    // bound: a battle without end fails the check below instead of running on.
    for (int turn = 0; turn < 300 && said.find("\"winer\"") == said.npos; ++turn) {
      transcript += said;
      // Each request names the serial of the batch before it, so the next turn depends on the
      // answer to the last.
      std::string serial = textOf(member(parseJson(said).value, "serial"));
      said = scripts->SendJsonData(R"([{"type": 102, "serial": ")" + serial + "\"}]");
    }
    return transcript + said;
  };
  std::string first = play();
  EXPECT_NE(first.find("\"winer\""), first.npos) << "every battle ends";
  // Both runs use the same Lua environment, so this would also show something left over from the
  // first battle.
  EXPECT_EQ(first, play());
}

/// What the rules say of a battle in which everybody plays the simplest move.
struct RulesTest : BattlesTest {
  // The camp doubles as the input type. Attack strength is the same for everyone, so an ordinary
  // hit takes 100 and the expected numbers below can be worked out from that.
  static std::string fighter(
      int camp, int slot, int health, int speed, const std::string& skill,
      ActorType type = ActorType::Monster) {
    return filled(
        R"({"camp": $0, "slot": $1, "wave": 1, "actorType": $5, "inputType": $0, "configId": "5001", "attrs": {"11": $2, "12": 100, "14": 10000, "15": $3}, "skills": [{"id": $4, "cd": 0, "slot": 1, "level": 1}]})",
        camp, slot, health, speed, skill, int(type));
  }

  /// "cast 2012", "hit 3 by -50", "buff 1 for 2" with the bits of what it does, "3 comes", "stars 101".
  std::string course(const List<std::string>& fighters, int turns) {
    // Actors are numbered from 1 in the order of the list, and one who is called later gets the
    // next number. The answer to the set-up gives only its serial; lines are gathered from the
    // turns after it.
    auto scripts = Utils::LuaScriptManager::Instance();
    std::string said = scripts->SendJsonData(
        R"([{"type": 201, "actors": [)" + join(fighters, ",") + R"(]}, {"type": 202, "gameRating": 1}])");
    List<std::string> told;
    for (int turn = 0; turn < turns; ++turn) {
      std::string serial = textOf(member(parseJson(said).value, "serial"));
      said = scripts->SendJsonData(R"([{"type": 102, "serial": ")" + serial + "\"}]");
      JsonValue batch = parseJson(said).value;
      // Messages that lineOf has no words for come back empty and are left out, so a course names
      // just what the rules are about.
      for (const JsonValue& message : member(batch, "msgs").as_array())
        if (std::string line = lineOf(message); !line.empty()) told.add(line);
    }
    return join(told, ", ");
  }
  static std::string lineOf(const JsonValue& message) {
    auto part = [&](const char* name) { return textOf(member(message, name)); };
    switch (read<SyncMsgType>(member(message, "type"))) {
      case SyncMsgType::L2C_SyncCast:
        return "cast " + part("skill");
      case SyncMsgType::L2C_SyncHit:
        return format("hit {0} by {1}", part("actor"), part("val"));
      case SyncMsgType::L2C_SyncBuff:
        return format("buff {0} for {1}", part("act"), part("lifeTime"));
      case SyncMsgType::L2C_SyncCreate:
        return part("actor") + " comes";
      case SyncMsgType::L2C_GameRating: {
        std::string stars;
        // The entries are written without a gap: a rating of 1, 0, 1 reads "stars 101".
        for (int star : read<List<int>>(member(message, "gameRating"))) stars += std::to_string(star);
        return "stars " + stars;
      }
      default:
        return {};
    }
  }
};

/// The turn in which he casts it does not count: two rounds of war are two more attacks.
TEST_F(RulesTest, ABuffGrowsOlderWithoutComingAnew) {
  // The second fighter's skill "0" leaves no trace in the course, so the turns between the first
  // one's seem to be missing. This holds for the other tests with "0" too.
  EXPECT_EQ(course({fighter(1, 1, 900, 99, "2012"), fighter(2, 1, 900, 90, "0")}, 6),
            "cast 2012, buff 1 for 2, buff 0 for 1, buff 4 for 0");
}

TEST_F(RulesTest, AChantStrikesInTheNextTurn) {
  // Turns alternate: the first casts 2072, the second does nothing to be seen, and in the third
  // 2073 follows by itself and strikes.
  EXPECT_EQ(course({fighter(1, 1, 900, 99, "2072"), fighter(2, 1, 900, 90, "0")}, 4),
            "cast 2072, cast 2073, hit 2 by -180");
}

TEST_F(RulesTest, WhoIsCalledFightsAndFalls) {
  // The first fighter has 2092 alone, so the 3001 that hits 2 by 50 comes from the one he called.
  EXPECT_EQ(course({fighter(1, 1, 900, 99, "2092"), fighter(2, 1, 900, 90, "3001")}, 4),
            "cast 2092, 3 comes, cast 3001, hit 3 by -100, cast 3001, hit 2 by -50");
}

TEST_F(RulesTest, TheFallenGetUpAgain) {
  // The fastest strikes first. A hit counts no more than the health that was left, 50 here and not
  // 100, and a positive number gives health back. Fighter 1 would be next by his speed of 80, but
  // he lies on the ground.
  EXPECT_EQ(
      course({fighter(1, 1, 50, 80, "0"), fighter(1, 2, 900, 70, "2242"), fighter(2, 1, 900, 90, "3001")}, 2),
      "cast 3001, hit 1 by -50, cast 2242, hit 1 by 50");
}

TEST_F(RulesTest, OnlyAFallenHeroCostsTheStar) {
  for (auto [fallen, stars] :
       {std::pair(ActorType::Hero, "stars 101"),
        {ActorType::NPC, "stars 111"},
        {ActorType::Monster, "stars 111"}}) {
    // The foe's 150 health falls in two hits, the second in the fourth turn, which ends the
    // battle. Only the end of the course is compared, since the last rating is the one that
    // counts; the middle digit is the star for the fallen.
    std::string told = course(
        {fighter(1, 1, 50, 80, "0", fallen), fighter(1, 2, 900, 70, "3001", ActorType::Hero),
         fighter(2, 1, 150, 90, "3001")},
        4);
    EXPECT_TRUE(told.ends_with(stars)) << told;
  }
}

TEST_F(RulesTest, AStarGoesOutInTheTurnAfterItIsLost) {
  // Fighter 1 falls in the first turn, but the rating stands at the head of the second, before its
  // cast.
  EXPECT_EQ(
      course({fighter(1, 1, 50, 80, "0", ActorType::Hero), fighter(1, 2, 900, 70, "3001"),
              fighter(2, 1, 900, 90, "3001")},
             3),
      "cast 3001, hit 1 by -50, stars 101, cast 3001, hit 3 by -100, cast 3001, hit 2 by -100");
}

/// Else healers could keep them going for hours.
TEST_F(RulesTest, OnlyMatchesBetweenPlayersBecomeDeadly) {
  constexpr int turns = 60;
  auto fight = [&](ActorType rival) {
    // With 90,000 health nobody falls within 60 turns, so the two fights differ in nothing but the
    // kind of rival.
    return course(
        {fighter(1, 1, 90'000, 99, "3001", ActorType::Hero), fighter(2, 1, 90'000, 90, "0", rival)}, turns);
  };
  // After cast 1 the same blow grows by half of its first strength each time: 100, 150, 200. A
  // passage is looked for and not the whole course, so the turn in which it begins is left open.
  EXPECT_NE(
      fight(ActorType::NPC)
          .find("hit 2 by -100, cast 1, buff 1 for 999, buff 1 for 999, "
                "cast 3001, hit 2 by -150, cast 3001, hit 2 by -200"),
      std::string::npos);
  // The comma keeps longer skill numbers that begin with 1 from matching.
  EXPECT_EQ(fight(ActorType::Monster).find("cast 1,"), std::string::npos);
}

}  // namespace
}  // namespace Kiv::Battle3
