// A long session must not grow. The fixture finds what outlives the client; these tests find what piles up
// while it runs. For a longer look:
//
//   LOGINS=50 ROUNDS=20 build/check/test_client --gtest_filter='Leftovers*'
#include "features/arena/shared/SceneArena.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/home/HomePanel.h"
#include "features/settings/SettingPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/tower/shared/ScenePagoda.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/AdventureTest.h"

namespace Kiv {
namespace {

using Scene::SceneQuest;
using namespace Scene::View;

int setting(const char* name, int usual) { return getenv(name) ? atoi(getenv(name)) : usual; }

struct LeftoversTest : AdventureTest {
  /// How many objects of each class there are, and how many assets are held.
  using Census = std::map<std::string, int>;

  Census census() {
    wait(2);  // what a scene still loads is no leftover
    Census all = Object::living();
    all["held assets"] = ResourceManager::HeldAddresses();
    return all;
  }
  void expectNoMoreThan(Census before, const char* after) {
    for (auto& [name, count] : census()) EXPECT_LE(count, before[name]) << name << " after " << after;
  }

  template <class Scene>
  void visit() {
    NotifyHelper::ChangeScene<Scene>();
    if (!reaches<Scene>()) throw Failure(classOf<Scene>().name + " did not come");
    wait(0.3);
  }

  /// The server forgets it, so that no reward and no new level makes the account grow.
  void winABattle() {
    demo::Account before = onServer();
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
    fightItOut();
    tap(view<VictoryView>()->BtnContinue);
    ASSERT_TRUE(reaches<SceneQuest>());
    onServer() = before;
  }

  /// It ends where nothing moves by chance.
  void goRound() {
    visit<HomeScene>();
    visit<SceneCreate>();
    visit<SceneArena>();
    visit<ScenePagoda>();
    visit<SceneQuest>();
    winABattle();
    visit<SceneDungeon>();
  }

  void logOut() {
    tap(waitFor<HomePanel>()->PlayerIcon);
    auto settings = waitFor<SettingPanel>();
    tap(settings->TabGroup[1]);
    tap(settings->BtnLogout);
    tapText("Yes");
    ASSERT_TRUE(waitFor<LoginPanel>());
  }
  void logInAndOut() {
    ASSERT_TRUE(playToHome());
    logOut();
  }
};
INSTANTIATE_TEST_SUITE_P(, LeftoversTest, testing::Values(false), [](const auto&) { return "wide"; });

TEST_P(LeftoversTest, RoundsThroughAllScenesAndLoginsLeaveNothingBehind) {
  playAsVeteran();
  goRound();
  Census afterARound = census();
  for (int left = setting("ROUNDS", 2); left > 0; --left) goRound();
  expectNoMoreThan(afterARound, "the rounds");

  visit<HomeScene>();
  logOut();
  logInAndOut();  // loads the tables anew, while the rules' script still knows its last battle
  Census afterALogin = census();
  for (int left = setting("LOGINS", 2); left > 0; --left) logInAndOut();
  expectNoMoreThan(afterALogin, "the logins");
}

TEST_P(LeftoversTest, AMapThatIsLeftWhileItOpensIsGone) {
  playAsVeteran();
  for (int frames = 0; frames < 8; ++frames) {
    NotifyHelper::ChangeScene<SceneQuest>();
    ASSERT_TRUE(until([] { return Scenes::Instance()->CurrentScene.is<SceneQuest>(); }));
    app->frame(frames);
    visit<SceneDungeon>();
    EXPECT_EQ(Object::living()["Kiv.Scene.SceneQuest"], 0) << "left after " << frames << " frames";
  }
}

}  // namespace
}  // namespace Kiv
