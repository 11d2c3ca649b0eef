// What battles ask of the server, and the way out of those whose logic fails.
#include "battle/BattleScene.h"
#include "battle/logic/Neighbours.h"
#include "battle/requests/BattleRequestModel.h"
#include "framework/LuaScriptManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"
#include "tests/support/battle/FoughtBattle.h"
#include "tests/support/client/ClientTest.h"
#include "ui/dialogs/Popups.h"

namespace Kiv::Battle3 {
namespace {

// Every test begins as a veteran who is already in the game. `lastForm` holds the latest request
// in a short form, such as "10147 configId=5", and is written before the server answers, so
// refused requests are noted too.
struct BattleRequestsTest : ClientTest {
  std::string lastForm;

  BattleRequestsTest() { playAsVeteran(); }

  WebAnswer answer(const WebRequest& request) override {
    lastForm = header(request, "p") + " " +
               join(split(request.body, "&").slice(2), "&");  // without number and serial
    return ClientTest::answer(request);
  }
  Ref<BattleRequestModel> requests() { return mvc()->Find<BattleRequestModel>(); }
  Value script(const std::string& text) {
    return LuaScriptManager::Instance()->GetLuaEnv()->run(text, "test");
  }
  /// A function of Lua that answers in place of the logic; it can ask `real`.
  void replaceLogic(const std::string& function) {
    // `send` is declared before it is assigned because a Lua local is visible only after its own
    // statement. With `local send = patch(...)` the inner function would look for a global of that
    // name and `real` would fail.
    script(
        "local send; send = patch('Kiv.Utils.LuaScriptManager', 'SendJsonData', function(self, text)\n"
        "local function real() return send(self, text) end\n return (" +
        function + ")(text, real) end)");
  }
  void fight(int stage = 10101) {
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, stage));
  }
  // A failed ASSERT in here leaves only this helper, and the calling test goes on.
  void giveUp() {
    ASSERT_TRUE(reaches<BattleScene>());
    auto battle = mvc()->Find<BattleModel>();
    battle->InputGiveUp();
    battle->dataProvider->GiveUp();
  }
  void expectTheWayHome() {
    ASSERT_TRUE(sees("Something went wrong", 30));
    tap(waitFor<NetErrorPopupView>()->BtnClose);
    EXPECT_TRUE(reaches<HomeScene>());
    // No battle may be left on record, or the next login would still have one to ask about.
    EXPECT_FALSE(requests()->ReadBattleRequestResult());
  }
};

TEST_F(BattleRequestsTest, EachKindHasItsForms) {
  // The request is refused on purpose: its form can be read all the same, and no success changes
  // the models between one case and the next.
  auto expectForm = [&](int protocol, const std::function<void()>& ask, const std::string& form) {
    refuse(protocol);
    ask();
    wait(0.3);
    EXPECT_EQ(lastForm, format("{0} {1}", protocol, form));
  };
  auto model = requests();
  expectForm(
      10147, [&] { model->OnRequestDungeonStart(5); }, "configId=5");
  expectForm(
      10149, [&] { model->OnRequestHiddenLevelStart(6); }, "configId=6");
  expectForm(
      10152, [&] { model->OnRequestClimbTowerStart(7); }, "configId=7");

  auto battle = make<FoughtBattle>(make<BattlePveDisplayInfo>());
  // The forms below are worked out from this log: the ratings 1, 0 and 1 give stars=2, and
  // totalRound gives round=4. The dungeon and the hunt send no stars.
  battle->battleLog = read<Ref<SyncMsgBattleLog>>(
      R"({"battleResult": 1, "totalRound": 4, "gameRating": [1, 0, 1], "actors": [{"configId": "a", "hpPersent": 0.5}]})");
  expectForm(
      10146, [&] { model->OnRequestPveFinish(*battle, {}); }, "type=256&result=1&stars=2&round=4");
  expectForm(
      10148, [&] { model->OnRequestDungeonFinish(*battle, {}); }, "type=256&result=1&round=4");
  expectForm(
      10150, [&] { model->OnRequestHiddenLevelFinish(*battle, {}); }, "type=2048&result=1&stars=2&round=4");
  expectForm(
      10166, [&] { model->OnRequestClanPrivateHuntingFinish(*battle, {}); }, "result=1&round=4");

  auto tower = mvc()->Find<IClimbingTowerModel>()->ClimbingTowerData();
  // The hero enters with hp 1, and the log says that 0.5 is left. The form must carry the 0.5
  // together with the slot and role from the tower's own list, while that list keeps its 1 because
  // the request is refused.
  tower->heroList =
      read<List<Ref<DAOPagodaHero>>>(R"([{"id": "a", "hp": 1, "slotIndex": 2, "roleType": 1}])");
  expectForm(
      10153, [&] { model->OnRequestClimbTowerFinish(*battle, {}); },
      "type=256&result=1&heroStr=" + percentEncode(R"([{"id":"a","hp":0.5,"slotIndex":2,"roleType":1}])"));
  EXPECT_EQ(tower->heroList[0]->hp, 1) << "the server has not taken it";

  // The second cell has no hero and is sent all the same, with null as its id; fields that the
  // record lacks go out as zero.
  auto cells = read<List<Ref<DAOPagodaHero>>>(R"([{"id": "a", "slotIndex": 1}, {"slotIndex": 2}])");
  expectForm(
      10157, [&] { NotifyHelper::Send(GameNotifyIds::REQUEST_CLIMBING_TOWER_TEAM_CHANGE, Value(cells)); },
      "heroStr=" + percentEncode(R"([{"id":"a","hp":0.0,"slotIndex":1,"roleType":0},)"
                                 R"({"id":null,"hp":0.0,"slotIndex":2,"roleType":0}])"));
}

TEST_F(BattleRequestsTest, AMissionWakesTheBuffOfAField) {
  // Patched before the fight, because the buff is looked for among the messages with which the
  // battle begins.
  script("patch('Kiv.Models.MissionModel', 'IsMainDone', function(self, id) return id == 2 end)");
  fight(10103);
  ASSERT_TRUE(reaches<BattleScene>());
  EXPECT_EQ(
      mvc()->Find<BattleModel>()->dataProvider->displayInfo->FindInitMsg<R2LMsgXmBuff>()->xmId, List<int>{1});
}

TEST_F(BattleRequestsTest, ALogicThatCannotBeginLeavesThePlayerWhereHeIs) {
  for (const char* complaint : {"10145", "本地lua计算层返回空数据", "战斗消息未处理"})
    expectComplaint(complaint);
  // Three ways to fail at the start: an empty answer, text that is not JSON, and an error in Lua
  // itself. The wait afterwards would reveal a change of scene that comes late.
  for (const char* logic : {"return ''", "return 'what?'", "error('broken')"}) {
    replaceLogic(std::string("function() ") + logic + " end");
    fight();
    EXPECT_TRUE(sees("Something went wrong")) << logic;
    wait(4);
    EXPECT_TRUE(isIn<HomeScene>()) << logic;
    EXPECT_FALSE(requests()->ReadBattleRequestResult()) << logic;
  }
}

TEST_F(BattleRequestsTest, ALogicThatFallsSilentCanBeLeft) {
  expectComplaint("[Battle Error]");
  // This answer can be read, so the battle does begin, but every further question gets the same
  // single message and nothing moves on.
  replaceLogic(R"(function() return '{"serial": "1", "msgs": [{"type": 9, "code": 1}]}' end)");
  fight();
  expectTheWayHome();
}

TEST_F(BattleRequestsTest, ABattleWithoutItsLogCanBeLeft) {
  expectComplaint("the report of a battle");
  // In Lua gsub returns the new text and the number of replacements; the parentheses keep only the
  // text. The rest of the logic's answer stays as it is.
  replaceLogic(R"(function(_, real) return (real():gsub('"type":14', '"type":8')) end)");
  fight();
  giveUp();
  expectTheWayHome();
}

TEST_F(BattleRequestsTest, ARefusedResultLeadsHome) {
  refuse(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT);
  fight();
  giveUp();
  EXPECT_TRUE(sees("That is not possible.", 30));
  EXPECT_TRUE(reaches<HomeScene>());
  EXPECT_TRUE(requests()->ReadBattleRequestResult()) << "the next login asks whether the battle goes on";

  mend();
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::DUNGEON, 1));
  EXPECT_TRUE(reaches<BattleScene>());
  EXPECT_FALSE(requests()->ReadBattleRequestResult()) << "the server has only the newer one";
}

TEST_F(BattleRequestsTest, ABattleOutlastsTheSessionThatEndsWithIt) {
  auto code = [](int number) { return R"({"code":)" + std::to_string(number) + R"(,"data":null})"; };
  // A session can end through a code inside an answer with status 200 or through a bare 401. All
  // four must lead the player along the same path.
  const WebAnswer ends[] = {
      {.status = 200, .body = code(1120)},
      {.status = 200, .body = code(10003)},
      {.status = 200, .body = code(80000)},
      {.status = 401}};
  for (const WebAnswer& end : ends) {
    SCOPED_TRACE(std::to_string(end.status) + end.body);
    fight();
    ASSERT_TRUE(reaches<BattleScene>());
    // Read after the battle has begun, so its price is already paid. Coming back to the same
    // battle must not take it again.
    int energy = onServer().data["curEnergy"].to_number<int>();
    breakAt(std::to_string(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT), end);
    giveUp();
    ASSERT_TRUE(until([&] { return timesAsked(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT) > 0; }));
    wait(5);
    EXPECT_TRUE(isIn<BattleScene>()) << "the player has not answered yet";

    mend();
    tapText("OK");
    ASSERT_TRUE(until([this] { return bool(loginButton()); }));
    tap(loginButton());
    ASSERT_TRUE(reaches<BattleScene>());
    EXPECT_EQ(onServer().data["curEnergy"].to_number<int>(), energy);
    giveUp();
    // The second surrender reaches the server, and only then is the record cleared. Going home
    // earlier would leave the battle open for the next round.
    ASSERT_TRUE(until([&] { return !requests()->battleRequestRecord.battleId; })) << "it is over";
    NotifyHelper::ChangeScene<HomeScene>();
    ASSERT_TRUE(reaches<HomeScene>());
    // timesAsked() reads this list; without clearing it, the wait for the submitted result would
    // be over at once in the next round.
    asked.clear();
  }
}

TEST_F(BattleRequestsTest, AScriptReplacesOneJob) {
  // The original Enter is still called, so the wave starts as usual and is merely counted. The
  // local is declared first for the same reason as in replaceLogic().
  script(R"(
    shown = 0
    local enter
    enter = patch("Kiv.Battle3.DirectorWaveStartJob", "Enter", function(self)
      shown = shown + 1
      enter(self)
    end))");
  fight();
  ASSERT_TRUE(reaches<BattleScene>());
  ASSERT_TRUE(until([&] { return bool(mvc()->Find<BattleModel>()->caster); }));
  EXPECT_EQ(script("return shown").text(), "1") << "the other jobs of the director are not touched";
}

}  // namespace
}  // namespace Kiv::Battle3
