/*
 * Small components that try out one facility each and write what they find to the log or a file,
 * for a person to read; no result is compared with an expected one. Most start by themselves in
 * onStart, while some methods wait to be called. The largest, TestLuaScript, sends fixed JSON
 * messages to the script logic, and a repeating task keeps its battle moving.
 */
#include "devtools/probes/LogicProbes.h"

#include "battle/logic/Racket.h"
#include "core/GameContext.h"
#include "framework/for_scripts/UtilityTools.h"
#include "framework/LuaScriptManager.h"

ENGINE_CLASS(GM, (engine::Component), ())
ENGINE_CLASS(YieldTest, (engine::Component), ())
ENGINE_CLASS(PrintLogEvent, (engine::Component), ())
ENGINE_CLASS(TimeTest, (engine::Component), ())
ENGINE_CLASS(NewAssetBundleTest, (engine::Component), ())
ENGINE_CLASS(TestLuaScript, (engine::Component), ())
ENGINE_CLASS(Kiv::Battle3::TestRacket, (engine::Component), ())

using namespace Kiv;

void GM::onStart() {
  constexpr uint32_t number = 789;
  // 789 is 0x00000315, so the four bytes are 0, 0, 3 and 21. The cast keeps the lowest eight bits
  // after the shift: 789 >> 8 is 3.
  for (int shift : {24, 16, 8, 0}) {
    for (int bit = 0; bit < 8; ++bit)
      logInfo(std::to_string(UtilityTools::GetByteBit(uint8_t(number >> shift), bit)));
    logInfo("--------------------");
  }
}

void YieldTest::onStart() {
  logInfo("7");
  logInfo("5");
}

Ref<PrintLogEvent> PrintLogEvent::Instance() {
  auto made = all<PrintLogEvent>(true);
  // Null while none exists, so callers must check.
  return made.empty() ? nullptr : made.last();
}

void PrintLogEvent::onCreate() {
  constexpr const char* file = "12.txt";
  // The empty write clears what an earlier run left, and appending starts from there. If it fails,
  // the writer stays closed and Print leaves no text.
  if (saved().write(file, "")) writer.open(saved().path(file), std::ios::app);
}

// std::endl flushes every line, so the lines written before a crash are kept.
void PrintLogEvent::Print(const std::string& text) { writer << text << std::endl; }

void TimeTest::onStart() {
  addButton("打印", [] { GameContext::Instance()->PrintTime(); });
  addButton("打印2", {this, &TimeTest::PrintZones});
}

/// The system's table has a line for each zone: country, place, id and perhaps a name.
void TimeTest::PrintZones() {
  std::string zones;
  // A table that cannot be read counts as empty text and yields no zones.
  for (const std::string& line :
       split(Folder("/usr/share/zoneinfo", Folder::ReadOnly).read("zone.tab").orElse({}), "\n")) {
    List<std::string> columns = split(line, "\t");
    // Comment lines and short lines are skipped. With only three columns the last one is the id
    // itself, so the id appears twice: "Europe/Paris: Europe/Paris".
    if (!line.starts_with('#') && columns.size() >= 3)
      zones += format("   {0}: {1}\n", columns[2], columns.last());
  }
  logError(zones);
}

Task<> NewAssetBundleTest::LoadManifest() {
  auto bundle = make<Catalogue>();
  ContentSources sources;
  sources.packaged.add(Folder(packaged().path("BuildNew"), Folder::ReadOnly));
  // The catalogue must be filled before it can be asked for an entry.
  co_await bundle->initialise(sources);
  if (auto monster = bundle->entry("monster/npc001")) logDebug(join(monster->needs, ", "));
}

// The battle logic

namespace {

std::string actor(const char* configId, int actorType, int camp, int slot, int wave) {
  // Doubled braces come out as single ones, because format() keeps single braces for its
  // arguments.
  constexpr const char* pattern =
      R"({{"configId":"{0}","actorType":{1},"camp":{2},"slot":{3},"wave":{4},"inputType":1,)"
      R"("attrs":{{"11":1000,"12":100,"13":20,"15":10}},"skills":[{{"id":10000,"level":1,"cd":0,"slot":0}}]}})";
  return format(pattern, configId, actorType, camp, slot, wave);
}

std::string monster() { return actor("110103", 2, 2, 2, 1); }
std::string hero(int slot, int wave) { return actor("1", 1, 1, slot, wave); }

}  // namespace

void TestLuaScript::onStart() {
  auto scripts = LuaScriptManager::Instance();
  // The scripts may already be running, and then they are not started a second time.
  if (!scripts->HasGameStart) {
    scripts->OnInit();
    scripts->StartGame();
  }
  RequestData();
}

void TestLuaScript::send(const std::string& message) {
  // The message travels as the only element of a JSON array.
  logInfo("收到回复：" + LuaScriptManager::Instance()->SendJsonData("[" + message + "]"));
}

void TestLuaScript::RequestData() {
  logInfo("清理数据重新开始");
  send(R"({"gameOver":0,"actors":[)" + monster() + "," + hero(1, 1) + R"(],"type":201})");
  // The old loop must end first, or two loops would send moves into the same new battle.
  playing_.stop();
  playing_ = start(keepPlaying(), EndWith{this});
}

Task<> TestLuaScript::keepPlaying() {
  // The first move comes after 5 seconds. Then a round takes 0.4 + 0.1 seconds, so moves follow
  // every half second. The loop has no end of its own and runs until it is stopped from outside.
  for (co_await seconds(5);; co_await seconds(0.4f)) {
    SendInput();
    co_await seconds(0.1f);
    SendShowOver();
  }
}

void TestLuaScript::SendInput() {
  send(R"({"type":103,"serial":89757,"caster":123,"skill":10000,"targetCamp":1,"targetslot":1})");
}

void TestLuaScript::SendShowOver() { send(R"({"type":102,"serial":888757})"); }
void TestLuaScript::PlayerSurrender() { send(R"({"type":104,"serial":123,"caster":2})"); }
void TestLuaScript::Playeroutline() { send(R"({"type":1001,"serial":123,"caster":2})"); }

Task<> TestLuaScript::DoRequest() {
  RequestData();
  // Moves begin after 5 seconds, so the first battle gets about four rounds before the second
  // replaces it.
  co_await seconds(7);
  RequestData();
}

Task<> TestLuaScript::TestMemory() {
  // Each pass sends one setup with three heroes, two in wave 1 and one in wave 2, and then four
  // pairs of messages. That makes 99 * 9 = 891 messages, with waits of about 0.08 seconds in each
  // pass.
  for (int pass = 0; pass < 99; ++pass) {
    co_await seconds(0.05f);
    send(R"({"actors":[)" + join({hero(1, 1), hero(2, 1), hero(1, 2)}, ",") + R"(],"type":6})");
    for (int move = 0; move < 4; ++move) {
      if (move > 0) co_await seconds(0.01f);
      SendInput();
      SendShowOver();
    }
  }
}

void Kiv::Battle3::TestRacket::onStart() {
  // Operators stand first and may take more than two values. By plain arithmetic the formula with
  // five ones comes to 5 + 2 * 210 = 425, and the last one to -0.5 * (-12 / 5 * 22) = 26.4. The
  // one with (random) has no fixed result.
  static constexpr const char* formulas[] = {
      "(< 1 2)",
      "(< 1 1)",
      "(> 1 2)",
      "(> ( / 1035 1035 ) 0.3)",
      "(+ 1 2 (random))",
      "(+ 1 (- 1 2))",
      "(+ 1 (+ 1 1) (+ 1 1))",
      "(+ 1 (+ 1 (+ 1 1)) (+ 1 1))",
      "(* 1 (/ 1 (+ 1 1)) (- 1 1))",
      "(+ 1 1 1 1 1 (* 1 2 (* (* 10 10.5) 2 (- 5 4))))",
      "(max 1 2 8 1 2 10 -10)",
      "(min 1 2 8 1 2 10 -10)",
      "(* -0.5 (* (/ (* (* 1 1) (* (- 1 4) (+ 1 3))) (+ 1 4)) (+ 1 (* 6 (+ 0.5 3)))))"};
  for (const char* formula : formulas) logInfo(format("{0} = {1}", formula, Racket::Eval(formula)));
}
