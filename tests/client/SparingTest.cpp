// What a phone would feel: how much is drawn while nothing happens, and what is loaded again.
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/ClientTest.h"

namespace Kiv {
namespace {

struct SparingTest : ClientTest {
  void prepareScreen() override {
    gpu::use(gpu::sparingBackend(gpu::nullBackend(1334, 750), [] { return false; }));
    catalogue().spares().setRoom(16 << 20);
  }

  struct Work {
    double draws = 0, triangles = 0;  // of a frame
  };
  /// On average, over ten seconds of looking on.
  Work atRest() {
    wait(3);
    constexpr int frames = 300;
    Work work;
    for (int i = 0; i < frames; ++i) {
      app->frame();
      work.draws += double(gpu::backend().lastFrame().draws) / frames;
      work.triangles += double(gpu::backend().lastFrame().triangles) / frames;
    }
    std::printf("draws %.1f, triangles %.0f\n", work.draws, work.triangles);
    return work;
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
};

TEST_F(SparingTest, ARestingScreenIsHardlyDrawn) {
  playAsVeteran();
  Work home = atRest();
  EXPECT_LT(home.draws, 12);
  EXPECT_LT(home.triangles, 15'000);

  NotifyHelper::ChangeScene<Scene::SceneQuest>();
  ASSERT_TRUE(reaches<Scene::SceneQuest>());
  EXPECT_LT(atRest().draws, 1);

  fight();
  EXPECT_LT(atRest().triangles, 150'000);
}

}  // namespace
}  // namespace Kiv
