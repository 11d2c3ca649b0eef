// The game's own work in a frame of the chapter map, and of a battle of twelve actors. Each under 1 ms. What
// the graphics card does is not in it.
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "config/GameConfigMgr.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/ClientTest.h"

#include <benchmark/benchmark.h>

namespace Kiv {
namespace {

// Brings a whole client to the screen to be measured and then times nothing but its frames. Each
// benchmark makes an Adventure, calls openMap or beginBattle once, and enters its loop only when
// that has returned true; otherwise it is skipped with an error, so that no other screen is timed
// by mistake.
struct Adventure : ClientTest {
  Adventure() { Object::trackObjects(false); }
  void TestBody() override {}

  bool openMap() {
    playAsVeteran();
    NotifyHelper::ChangeScene(classOf<Scene::SceneQuest>());
    return reaches<Scene::SceneQuest>() && waitFor<QuestPanel>();
  }

  /// Six against six, none of whom falls soon.
  bool beginBattle() {
    constexpr int stage = 10101, furball = 5001, cells = 6;
    playAsVeteran();
    auto tables = GameConfigMgr::Instance();
    // With a million points of health against an attack of 1 the two sides stay complete however
    // many frames are run. The tables have to be changed before the request below starts the
    // battle.
    tables->FindMonsterShapeById(furball)->maxHp = 1'000'000;
    tables->FindMonsterShapeById(furball)->attack = 1;
    tables->FindConfigShowWaveInfo(tables->FindConfigStage(stage)->waveId)->monWave[0]->monsters =
        List<int>::filled(cells, furball);
    auto account = mvc()->Find<AccountModel>()->GameAccount;
    // The list must hold at least one position. It is taken before the list is cleared, since the
    // six new ones are copies of it and differ only in slotIndex, 1 to 6.
    auto first = account->pvePos.first();
    account->pvePos.clear();
    for (int slot = 1; slot <= cells; ++slot)
      account->pvePos.add(make<DAOBattlePos>(*first))->slotIndex = slot;
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, stage));
    // Reaching the scene is not enough: frames count only once both sides together have 6 + 6 = 12
    // avatars.
    return reaches<BattleScene>() && until([this] {
             auto battle = mvc()->Find<Battle3::BattleModel>();
             return battle->hostAvatars().size() + battle->rivalAvatars().size() == 2 * cells;
           });
  }

  using ClientTest::app;
  using ClientTest::mvc;
};

void frameOfTheChapterMap(benchmark::State& state) {
  Adventure game;
  if (!game.openMap()) return state.SkipWithError("the map did not open");
  for (auto _ : state) game.app->frame();
}
BENCHMARK(frameOfTheChapterMap)->Unit(benchmark::kMicrosecond);

void frameOfABattleOfTwelve(benchmark::State& state) {
  Adventure game;
  if (!game.beginBattle()) return state.SkipWithError("the battle did not begin");
  auto hud = game.mvc()->Find<Battle3::BattleUIController>();
  for (auto _ : state) {
    // Nobody plays here, so open input is completed at once, within the measured time.
    if (!hud->IsInputComplete) hud->InputComplete();
    game.app->frame();
  }
}
BENCHMARK(frameOfABattleOfTwelve)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Kiv
