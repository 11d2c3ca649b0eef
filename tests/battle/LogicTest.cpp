/*
 * Checks both directions of the talk between a battle and its logic: incoming batches are sorted
 * into runs of messages that share a state, and the player's moves are written as JSON commands.
 * NextState hands out the runs one after another and uses them up, so what a test reads depends on
 * what was read before. The record of a battle request is also written and read back here, as
 * fields joined by a bar.
 */
#include "battle/requests/BattleRequestRecord.h"
#include "tests/battle/BattleTest.h"

namespace Kiv::Battle3 {
namespace {

/// The runs that the loop would get, as "state:types".
std::string runs(BattleDataProvider& battle) {
  std::string all;
  // NextState loads a run into the two fields read below. A comma follows each type, so type 13 in
  // state 10 and then type 11 in state 13 read "10:13, 13:11,".
  while (battle.NextState()) {
    all += (all.empty() ? "" : " ") + std::to_string(int(battle.currentStateId)) + ":";
    for (const auto& msg : battle.currentStateCalcSyncMsgs) all += std::to_string(int(msg->type)) + ",";
  }
  return all;
}

TEST_F(FieldTest, BatchesBecomeRunsOfOneState) {
  struct Case {
    const char* what;
    std::vector<std::string> texts;
    const char* runs;
  };
  const char* turn = R"({"serial": "a", "msgs": [{"type": 13, "state": 10}, {"type": 11, "state": 13}]})";
  // A run goes on across batches: 11 and 12 both belong to state 13 and come out as "13:11,12,". A
  // serial is compared with the latest one only, so a, b, a is played in full while a, a is played
  // once. A snapshot, type 10, lands in state 13 and an error in state 1, whatever state the
  // message names. A batch that cannot be read does not use up its serial.
  for (const Case& each : std::vector<Case>{
           {"neighbours of a state",
            {turn, R"({"serial": "b", "msgs": [{"type": 12, "state": 13}]})"},
            "10:13, 13:11,12,"},
           {"a repeated batch", {turn, turn}, "10:13, 13:11,"},
           {"serials may come round again",
            {turn, R"({"serial": "b", "msgs": [{"type": 12, "state": 4}]})", turn},
            "10:13, 13:11, 4:12, 10:13, 13:11,"},
           {"blank serials are always new",
            {R"({"serial": " ", "msgs": [{"type": 12, "state": 4}]})",
             R"({"serial": " ", "msgs": [{"type": 12, "state": 4}]})"},
            "4:12,12,"},
           {"a snapshot makes all before it needless",
            {turn, R"({"serial": "c", "msgs": [{"type": 12, "state": 4}, {"type": 10, "state": 3}]})"},
            "13:10,"},
           {"unknown types",
            {R"({"serial": "d", "msgs": [{"type": 8, "state": 4}, {"type": 99}, {"type": 12, "state": 4}]})"},
            "4:12,"},
           {"an error of the logic", {R"({"serial": "e", "msgs": [{"type": 9, "state": 5}]})"}, "1:9,"},
           {"a damaged message costs only itself",
            {R"({"serial": "f", "msgs": [{"type": 7, "winer": {}}, {"type": 12, "state": 4}]})"},
            "4:12,"},
           {"a damaged batch is new when it comes again",
            {R"({"serial": "a", "msgs": 7})", R"({"code": {}})", turn},
            "10:13, 13:11,"},
           {"an error reply", {R"({"code": 7, "data": "x"})"}, "1:9,"},
           {"neither", {"{}", "what?", "[]"}, ""}}) {
    // A new provider for each case: many cases begin with serial a, and one that remembered it
    // from the case before would take the batch for a repeat.
    auto fresh = make<AnyBattle>(logic);
    for (const std::string& text : each.texts) logic->say(text);
    EXPECT_EQ(runs(*fresh), each.runs) << each.what;
  }
  EXPECT_EQ(complaints("战斗消息未处理!"), 3);
}

TEST_F(FieldTest, ALogicThatOnlyTalksDoesNotFillTheMemory) {
  auto fresh = make<AnyBattle>(logic);
  // Each batch carries 3145728 characters of padding. Of the four sent in a row two are kept and
  // two are refused, with one complaint each.
  std::string longTalk(3 << 20, 'x');
  auto talk = [&](const std::string& serial) {
    logic->say(R"({"msgs": [{"type": 12, "state": 4}], "serial": ")" + serial + R"(", "more": ")" + longTalk +
               "\"}");
  };
  for (const char* serial : {"a", "b", "c", "d"}) talk(serial);
  EXPECT_EQ(runs(*fresh), "4:12,12,");
  // The call of runs has emptied the queue, so there is room for another long batch.
  talk("e");
  EXPECT_EQ(runs(*fresh), "4:12,") << "whoever has been heard out may go on";
  EXPECT_EQ(complaints("more than anybody can watch"), 2);
}

TEST_F(FieldTest, MessagesSayWhatTheyMean) {
  say(create(42, 2, 1) + R"(, {"type": 14, "totalRound": 3}, {"type": 14, "totalRound": 4})");
  logic->say(R"({"code": 7, "data": "x"})");
  ASSERT_TRUE(battle->NextState());
  EXPECT_EQ(battle->currentStateCalcSyncMsgs[0].as<SyncMsgCreate>()->actor, 42) << "it is about the new one";
  // Of two messages about the same number the later one counts.
  EXPECT_EQ(battle->battleLog->totalRound, 4);
  // The error reply forms a run of its own, with its data as the message text and the room server
  // as its source.
  ASSERT_TRUE(battle->NextState());
  auto error = battle->currentStateCalcSyncMsgs[0].as<SyncMsgException>();
  EXPECT_EQ(std::tuple(error->code, error->msg, error->source),
            std::tuple(7, std::string("x"), BattleErrorMsgSource::RoomServer));

  // The room says again what it waits for, when nobody has been asked yet.
  const char* snapshot = R"({"serial": "s", "msgs": [{"type": 10, "intputActor": 5}]})";
  logic->say(snapshot);
  logic->say(snapshot);
  EXPECT_EQ(runs(*battle), "13:10,") << "a snapshot asks for the move itself";
  // The snapshot has been played by now, so hearing it again under the same serial means that the
  // room still waits for a move. It becomes a single turn message, type 11, and a further
  // repetition adds nothing while that one is waiting.
  logic->say(snapshot);
  logic->say(snapshot);
  EXPECT_EQ(runs(*battle), "13:11,") << "a turn is asked for once";
}

TEST_F(FieldTest, CommandsAreWrittenAsTheLogicReadsThem) {
  // A batch without messages comes first; the commands below answer with its serial, "1".
  say("");
  using enum BattleInputType;
  struct Case {
    PerformanceResult move;
    const char* text;
  };
  // The command for the move comes first and 102 closes the list; a move of type None sends 102
  // alone. Giving up is written with the camp instead of the caster, and LoadingDone is heard as
  // an empty text.
  for (const Case& each :
       {Case{{.type = None}, R"([{"type":102, "serial":"1"}])"},
        Case{{.type = Cast, .caster = 3, .skill = 1001, .targetCamp = 2, .targetPos = 4},
             R"([{"type":103, "serial":"1", "caster":3, "skill":1001, "targetCamp":2, )"
             R"("targetSlot":4},{"type":102, "serial":"1"}])"},
        Case{{.type = Error, .caster = 3},
             R"([{"type":105, "serial":"1", "caster":3},{"type":102, "serial":"1"}])"},
        Case{{.type = GiveUp, .caster = 3},
             R"([{"type":104, "serial":"1", "camp":1},{"type":102, "serial":"1"}])"},
        Case{{.type = LoadingDone}, ""}}) {
    battle->SendPerformanceComplete(each.move);
    EXPECT_EQ(logic->heard.last(), each.text);
  }
}

TEST(BattleRequestRecord, IsReadAsItWasWritten) {
  BattleRequestRecord record;
  record.Record(BattleType::PVE, 10101, 9001, 0);
  // The order differs from that of the arguments: 10101 is given second and written last, and PVE
  // is written as its number, 256.
  EXPECT_EQ(record.text(), "1|9001|0|256|10101");

  struct Case {
    const char* text;
    bool valid, cleared;
  };
  // The type may be a number or a name, and a sixth field is ignored. A wrong first field, a
  // missing field or a configuration that is no number clears the record, whereas a blank text or
  // a lone "1" leaves it untouched.
  for (const Case& each :
       {Case{"1|9001|0|256|10101", true, false}, Case{"1|9001|0|PVE|10101", true, false},
        Case{"1|9001|0|256|10101|x", true, false}, Case{"2|9001|0|256|10101", false, true},
        Case{"1|9001|0|256", false, true}, Case{"1|9001|0|256|stage", false, true}, Case{"1", false, false},
        Case{"", false, false}, Case{"  ", false, false}}) {
    BattleRequestRecord read;
    // A mark that tells a record left alone, which still has 5, from one that was cleared to 0.
    read.configId = 5;
    EXPECT_EQ(read.Read(each.text), each.valid) << each.text;
    EXPECT_EQ(read.isRecovery, each.valid) << each.text;
    EXPECT_EQ(read.configId, each.valid ? 10101 : each.cleared ? 0 : 5) << each.text;
  }
}

}  // namespace
}  // namespace Kiv::Battle3
