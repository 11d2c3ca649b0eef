// What a phone would feel: how much is drawn while nothing happens, and what is loaded again.
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "engine/core/log.h"
#include "engine/render/camera.h"
#include "features/home/BuildingController.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolErrorController.h"
#include "tests/support/client/ClientTest.h"

namespace Kiv {
namespace {

using Scene::SceneQuest;

struct SparingTest : ClientTest {
  SparingTest() { GameLaunch::LaunchOptions::Current().lowestLogged = LogLevel::Debug; }
  ~SparingTest() override { catalogue().spares().setRoom(0); }  // other tests look at what is let go

  void prepareScreen() override {
    gpu::use(gpu::sparingBackend(gpu::nullBackend(1334, 750), [] { return false; }));
    catalogue().spares().setRoom(16 << 20);
    stage(Stage::Draw).clear();  // other tests have switched it off, as they draw only what they look at
    stage(Stage::Draw).add([] { drawFrame(); });
  }

  struct Work {
    double draws = 0, triangles = 0;  // of a frame
  };
  /// On average, over ten seconds of looking on.
  Work atRest(double after = 3) {
    wait(after);
    constexpr int frames = 300;
    Work work;
    for (int i = 0; i < frames; ++i) {
      app->frame();
      work.draws += double(gpu::backend().lastFrame().draws) / frames;
      work.triangles += double(gpu::backend().lastFrame().triangles) / frames;
    }
    return work;
  }

  template <class Scene>
  void go() {
    NotifyHelper::ChangeScene<Scene>();
    ASSERT_TRUE(reaches<Scene>());
  }
  void fight() {
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
    ASSERT_TRUE(reaches<BattleScene>());
    ASSERT_TRUE(until(
        [this] {
          auto hud = mvc()->Find<Battle3::BattleUIController>();
          return hud && hud->battlePanel && !hud->IsInputComplete;
        },
        60));
  }

  List<std::string> loaded;  // addresses, in their order
  std::shared_ptr<void> listening =
      listenToLog([this](LogLevel, const std::string& text, const std::string&) {
        if (text.starts_with("loaded ")) loaded.add(text.substr(7));
      });
};

TEST_F(SparingTest, ARestingScreenIsHardlyDrawn) {
  playAsVeteran();
  sleepFor(86'400);  // the stores are full
  constexpr auto arena = BUILD_CATEGORY::ARENA;
  auto building = mvc()->Find<BuildingController>()->FindBuildScript(int(arena));
  building->buildState->UpdateStatus(int(arena), 1, BUILD_STATUS::LOCK_ACTIVE);
  EXPECT_GT(atRest().draws, 3) << "after a touch there are smoke and clouds";
  Work home = atRest(10);
  EXPECT_LT(home.draws, 3);
  EXPECT_LT(home.triangles, 6'000);

  go<SceneQuest>();
  EXPECT_LT(atRest().draws, 0.1);

  fight();
  Work battle = atRest();  // its fighters never stand quite still
  EXPECT_LT(battle.draws, 130);
  EXPECT_LT(battle.triangles, 140'000);
}

TEST_F(SparingTest, ASecondBattleFindsAllInMemoryUntilALogout) {
  playAsVeteran();
  loaded.clear();
  fight();
  List<std::string> ofTheBattle = std::exchange(loaded, {});
  EXPECT_GT(ofTheBattle.size(), 50);
  go<SceneQuest>();
  loaded.clear();
  fight();
  for (const std::string& address : loaded)
    EXPECT_EQ(catalogue().entry(address)->kind, "text") << address << " was in memory";

  mvc()->Find<ProtocolErrorController>()->ForceLogout();
  ASSERT_TRUE(waitFor<UI::LoginPanel>());
  for (const std::string& address : ofTheBattle)
    EXPECT_FALSE(catalogue().loadedObject(address, classOf<Object>())) << address;
}

}  // namespace
}  // namespace Kiv
