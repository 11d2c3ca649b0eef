/*
 * Checks which asset addresses BattleAssets gathers for a monster. AddMonster notes what the
 * tables tell, and FollowTimelines then loads the timelines and adds what their events name,
 * including further monsters. All addresses end up in one set that the fixture hands over at
 * construction and the tests look into.
 */
#include "startup/scenes/BattleAssets.h"

#include "framework/assets/ResourceManager.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

namespace Kiv::Scenes {
namespace {

/// Skills that lead to each other and back, a monster that summons its like, and one that turns into another.
constexpr const char* tables = R"({
  "New_SkillData": {
    "1": {"id": 1, "time_line": "cut", "nextturn_skill": 2, "moreover_buff": [501]},
    "2": {"id": 2, "time_line": "stab", "nextturn_skill": 1},
    "3": {"id": 3, "time_line": "call", "cast_target": 260, "compute_para": 15.9996}},
  "New_BuffData": {
    "501": {"buff_id": 501, "timeline": "glow", "moreover_buff": [502]},
    "502": {"buff_id": 502, "moreover_buff": [501]}},
  "ConfigMonsterShape": {
    "16": {"id": 16, "model": "imp", "ai": "boss/imp", "skillIds": [3]},
    "17": {"id": 17, "model": "ember", "skillIds": []}}
})";

struct BattleAssetsTest : FrameworkTest {
  TestContent content{clock};
  Set<std::string> found;
  Ref<BattleAssets> assets;

  BattleAssetsTest() {
    GameConfigMgr::Instance()->Load(tables);
    auto timeline = [&](const std::string& address, const std::string& event) {
      content.add(address, "data",
                  R"({"is": "Kiv.Battle3.TimelineConfig", "timeline": [{"events": [)" + event + "]}]}");
    };
    timeline("Export/Skills/imp/imp", R"({"is": "Kiv.Battle3.TimelineEventPlaySFX", "sfxName": "growl"})");
    timeline(
        "Export/Skills/imp/call", R"({"is": "Kiv.Battle3.TimelineEventActorTransform", "monsterId": 17})");
    timeline("Export/Skills/imp/cut", R"({"is": "Kiv.Battle3.TimelineEventPlayVFX", "vfxName": "hit"})");
    timeline("Export/Skills/ember/ember",
             R"({"is": "Kiv.Battle3.TimelineEventCameraAnimation", "cameraName": "shots/rise.anim"})");
    assets = make<BattleAssets>(found);
  }
  void follow() {
    auto cache = make<AssetCache>();
    auto following = start(assets->FollowTimelines(cache), Keep{assets});
    // What a loaded timeline names may need another load, so several rounds are run. The limit
    // makes a chain that goes round in circles, like skills 1 and 2, fail instead of hanging.
    for (int i = 0; i < 5 && !following.done(); ++i) content.load();
    EXPECT_TRUE(following.done());
    ResourceManager::ReleaseAssets(cache);
  }
};

TEST_F(BattleAssetsTest, FollowsSkillsSummonsAndTransformations) {
  EXPECT_EQ(assets->AddMonster("16", {1, 3}), "boss/imp");
  follow();
  // Ember is reached only through the transformation in the timeline "call". Addresses are also
  // reshaped: "boss/imp" becomes boss_imp, and "shots/rise.anim" loses its folder and its ending.
  for (const char* address :
       {"Monster/Prefab/imp", "Monster/Prefab/ember", "Export/Ai/boss_imp.bson",
        "Export/Ai/default_battle.bson", "Audio/growl", "Effect/Skill/hit", "Model/Camera/anim_camera",
        "Model/Camera/rise"})
    EXPECT_TRUE(found.has(address)) << address;
}

TEST_F(BattleAssetsTest, WhatIsNoMonsterIsLeftOut) {
  // Taken before the calls, as the set need not be empty after construction. A name that is no
  // number and a number without a row each cost one complaint and add nothing.
  int before = found.size();
  EXPECT_EQ(assets->AddMonster("a dragon", {1}), "");
  EXPECT_EQ(assets->AddMonster("99", {1}), "");
  EXPECT_EQ(complaints("[Battle PreLoad]"), 2);
  EXPECT_EQ(found.size(), before);
}

}  // namespace
}  // namespace Kiv::Scenes
