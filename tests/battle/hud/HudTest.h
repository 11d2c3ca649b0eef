#pragma once
#include "battle/hud/BattleUIController.h"
#include "battle/logic/Neighbours.h"
#include "engine/assets.h"
#include "engine/loop/workers.h"
#include "framework/assets/ResourceManager.h"
#include "framework/Languages.h"
#include "tests/battle/BattleTest.h"
#include "tests/support/framework/UiFrame.h"

namespace Kiv::Battle3 {

/// What the features above the battle would answer.
struct Player : MVCModel, IQuestModel, INewbieGuideModel, IHeroModel {
  int wonStages = 0;  ///< of the first island
  bool isGuided = false;

  bool CheckStageComplete(StageLevel, int, int stage) const override { return stage <= wonStages; }
  bool NewbieGuideEnable() const override { return isGuided; }
  std::string GenerateSkillDescribsion(int, int) const override { return {}; }
  Ref<DAOHero> FindHeroFromRecycle(const std::string&, bool) override { return {}; }
};

/// A battle with its panel, as the demo world draws it: two furballs of the player against two others. Nobody
/// has a model.
class HudTest : public FieldTest {
 protected:
  HudTest() {
    bringsHud = true;
    gpu::use(gpu::nullBackend(1334, 750));
    input().reset();
    auto here = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    catalogue().initialise({.packaged = {Folder((here / "demo/world/content").string())}});
    mvc().Register(player);
    openUiFrame(mvc());
    clock.frames(2);
    auto stage = battle->displayInfo.as<BattleStageDisplayInfo>();
    stage->cfgStageInfo = GameConfigMgr::Instance()->FindConfigStage(10101);
    stage->cfgWaveInfo = GameConfigMgr::Instance()->FindConfigShowWaveInfo(stage->cfgStageInfo->waveId);
  }
  ~HudTest() override {
    settle();  // what is still loading would fail, also for the next test
    clearWorld();
    catalogue().initialise({});
    gpu::use(gpu::nullBackend());
  }

  void begin() {
    FieldTest::begin();
    holdAssets({"UI/Battle/BattleBuffIcon", "UI/Battle/BattleBossBuff"});
    mvc().Register<BattleUIController>();
    clock.frames(2);
    hud = mvc().Find<BattleUIController>();
    start(hud->Startup(), EndWith{hud});
    settle();
    say(create(1, 1, 1) + "," + create(2, 1, 2) + "," + create(3, 2, 1) + "," + create(4, 2, 2));
    clock.frames(10);
    for (int id : {1, 2, 3, 4}) actor(id)->skills.clear();
    setTimeScale(1);
    hud->battlePanel->SetActive(true);
    hud->battlePanel->RefreshHud(model()->allAvatars());
  }
  void settle() {
    for (int i = 0; i < 20; ++i) {
      waitForWorkers();
      clock.frame();
    }
  }

  Ref<AvatarInfo> actor(int id) { return model()->FindAvatarInfo(id); }
  /// `reach` are slots of the rivals; empty: the skill cools down.
  Ref<AvatarSkill> teach(int id, int skill, const List<int>& reach, int slot = 0) {
    auto taught = actor(id)->skills.add(make<AvatarSkill>());
    taught->id = skill;
    taught->slot = slot;
    taught->cd = reach.empty() ? 2 : 0;
    taught->targetRange = reach.map([](int place) { return make<ActorPosition>(2, place); });
    return taught;
  }
  void ask(int id) {
    model()->caster = actor(id);
    hud->OnRoundInput();
  }

  Ref<Player> player = make<Player>();
  Ref<BattleUIController> hud;

 private:
  /// What the scene loads for views inside of views.
  void holdAssets(const List<std::string>& addresses) {
    ResourceManager::LoadAssets(addresses, scene->Dependencies());
    settle();
  }
};

}  // namespace Kiv::Battle3
