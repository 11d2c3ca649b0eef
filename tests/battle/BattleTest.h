/*
 * Lets tests run the battle scene with its panel patched away. BattleTest loads the tables,
 * registers an account and a guide who is done at once, and offers enter and leave to build the
 * scene and take it down. FieldTest puts a Logic in the place of the real one: the test hands it
 * JSON, which reaches the battle as if the logic had sent it, and what the battle sends back is
 * kept in heard. A test that wants to hear the panel's hooks must call hideHud before enter.
 */
#pragma once
#include "battle/BattleScene.h"
#include "battle/cutscenes/TimeLineCutsceneController.h"
#include "battle/hud/BattleUIController.h"
#include "battle/playback/BattleMsgID.h"
#include "battle/playback/DirectorController.h"
#include "battle/playback/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/data.h"
#include "engine/script/patch.h"
#include "framework/messages/SceneNotifyArg.h"
#include "tests/support/net/NetTest.h"

#include <filesystem>
#include <fstream>
#include <sstream>

namespace Kiv {

// Gives an empty string when the file cannot be opened.
inline std::string textOfFile(const std::filesystem::path& path) {
  std::ostringstream text;
  text << std::ifstream(path).rdbuf();
  return text.str();
}

/// A logic whose answers the test gives.
struct Logic : MVCController, Battle3::IBattleDataTransporter {
  List<std::string> heard;
  void StartUp(Action<> onComplete) override { onComplete(); }
  void Close() override { heard.add("closed"); }
  // Completes within the call, so the sender never has to wait for an answer.
  void SendData(const std::string& json, Action<> onComplete = {}) override {
    heard.add(json);
    onComplete();
  }
  void say(const std::string& json) { OnDataRecived(json); }
};

struct AnyBattle : Battle3::BattleDataProvider {
  using BattleDataProvider::BattleDataProvider;
  void Prepare(Action<> onComplete) override { onComplete(); }
};

/// A guide who has nothing to teach.
struct SilentGuide : MVCController, Battle3::IBattleGuide {
  // Each of these sets the flag within the call, so the battle is not held up by the guide.
  void OnBattleStart() override { IsStateNodeCompleted = true; }
  void OnBattleOver() override { IsStateNodeCompleted = true; }
  void PlayDramaWaveStart() override { IsStateNodeCompleted = true; }
  void PlayDramaWaveEnd() override { IsStateNodeCompleted = true; }
  void OnRoundInput() override { IsStateNodeCompleted = true; }
  void OnBattlePlayerActionOver() override { IsStateNodeCompleted = true; }
};

/// The battle scene as the game builds it, without its pictures.
class BattleTest : public NetTest {
 protected:
  BattleTest() {
    // The tables are looked for beside the program, whatever directory it is started from. The
    // text is read once for the process, but loaded anew for each test.
    auto here = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    static const std::string tables = textOfFile(here / "demo/tables/gameconfig.json");
    GameConfigMgr::Instance()->Load(tables);
    mvc().Register<AccountModel>().Register<SilentGuide>();
    clock.frame();
    mvc().Find<AccountModel>()->GameAccount = make<DAOGameAccount>();
  }

  // Patches are made on a class by name, not on one object, so they would last into the next test.
  ~BattleTest() override { unpatchAll(); }

  /// Nothing is shown of the battle, and the player has always chosen already. `told` hears what the panel
  /// would be told.
  void hideHud(const std::function<void(std::string_view)>& told = [](auto) {}) {
    bringsHud = true;
    constexpr const char* hud = "Kiv.Battle3.BattleUIController";
    // Must come before Register, which would otherwise run the real OnRegister. The patches below
    // each keep a copy of told, because they are called long after this function has returned.
    patch(hud, "OnRegister", [](const PatchedCall&) { return Value(); });
    mvc().Register<Battle3::BattleUIController>();
    for (const char* hook :
         {"OnGameStart", "OnBattleStart", "OnBattleStartAnimation", "OnRoundStart", "OnRoundInput",
          "OnRoundCast", "OnRoundOver", "OnBattleOver", "OnGameOver"})
      patch(hud, hook, [told](const PatchedCall& call) {
        told(call.method);
        return Value();
      });
  }

  void enter(const Ref<Battle3::BattleDataProvider>& battle) {
    static const SceneAttribute row[] = {
        {.Scene = &classOf<BattleScene>,
         .Components = {with<Battle3::BattleModel>(), with<Battle3::DirectorModel>(),
                        with<Battle3::DirectorController>(), with<Battle3::TimeLineCutsceneController>()}}};
    // The static makes the declaration happen once in the process, however many tests enter a
    // battle.
    [[maybe_unused]] static const bool declared = (declareScenes(row), true);
    // A test that has set its own listener keeps it; patching again here would replace it.
    if (!bringsHud) hideHud();
    scene = Node::create("BattleScene")->add<BattleScene>();
    scene->Setup(make<MVCSceneDependProvider>(row[0], battle), mvc());
    // The coroutine reaches its scene through the lambda object, so that must live as long as the
    // task. Ready follows only when ScenePrepare is through.
    start(
        [scene = scene]() -> Task<> {
          co_await scene->ScenePrepare();
          scene->Ready(0);
        },
        EndWith{scene});
  }
  void leave() {
    // The scene gets three frames to wind up before its node is destroyed, and two more pass for
    // what follows from that.
    start(scene->BeforeDestroy(), EndWith{scene});
    clock.frames(3);
    destroyNow(Ref<Node>(&scene->node()));
    clock.frames(2);
  }

  Ref<Battle3::BattleModel> model() { return mvc().Find<Battle3::BattleModel>(); }

  /// JSON with values for $0, $1...
  template <class... Values>
  static std::string filled(std::string json, const Values&... values) {
    // Replaces one place after the other, from the left. A place may occur several times, as $1
    // does in create. Keep to $0 to $9: in "$10" the "$1" would be replaced first.
    int place = 0;
    ((json = replaced(json, "$" + std::to_string(place++), Value(values).text())), ...);
    return json;
  }

  Ref<BattleScene> scene;
  bool bringsHud = false;  ///< the test has seen to it
};

/// A battle whose messages the test writes: two heroes' places against two furballs.
class FieldTest : public BattleTest {
 protected:
  FieldTest() {
    mvc().Register(logic);
    battle->displayInfo = make<Battle3::BattleStageDisplayInfo>();
    battle->displayInfo->battleType = BattleType::PVE;
    battle->displayInfo->battleInitMsgs.add(make<Battle3::R2LMsgWaveInfo>());
  }
  void begin() {
    enter(battle);
    clock.frames(5);
  }
  /// A batch with a new serial.
  void say(const std::string& msgs) {
    // Serials start at 1 and rise with each batch, so no two batches of a test share one.
    logic->say(R"({"serial": ")" + std::to_string(++serial_) + R"(", "msgs": [)" + msgs + "]}");
  }
  static std::string create(int id, int camp, int slot, int hp = 1000) {
    // The camp also serves as the input type. hp sets the current value alone: create(3, 2, 1,
    // 400) gives an actor with 400 where the fixed value stays at 1000.
    return filled(
        R"({"type": 6, "state": 4, "actorInfo": {"actorId": $0, "configId": "5001", "actorType": 2,)"
        R"("inputType": $1, "camp": $1, "slot": $2, "skills": [{"id": 3001, "level": 1}],)"
        R"("curAttrs": {"11": $3}, "fixAttrs": {"11": 1000}}})",
        id, camp, slot, hp);
  }

  // Declared before battle, which is built with it.
  Ref<Logic> logic = make<Logic>();
  Ref<AnyBattle> battle = make<AnyBattle>(logic);

 private:
  int serial_ = 0;
};

}  // namespace Kiv
