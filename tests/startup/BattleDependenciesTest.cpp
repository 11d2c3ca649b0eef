/*
 * Checks the assets that SceneBattleDependProvider gathers for a whole battle, starting from the
 * message that sets up its actors. A test adds actors to that message, collect wraps it into a
 * fought battle and runs the provider to its end, and the addresses found are compared. Tables and
 * timelines describe a small web of skills, buffs and monsters that refers back to itself.
 */
#include "config/GameConfigMgr.h"
#include "framework/assets/ResourceManager.h"
#include "startup/scenes/SceneBattleDependProvider.h"
#include "tests/support/battle/FoughtBattle.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

namespace Kiv::Scenes {
namespace {

using namespace Battle3;
using Scene::Depends::SceneBattleDependProvider;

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

// Holds one set-up message that add fills and collect hands over by reference, so tests can also
// see what the provider writes into it.
struct BattleDependenciesTest : FrameworkTest {
  TestContent content{clock};
  SceneAttribute scene{};
  Ref<R2LMsgWaveInfo> setUp = make<R2LMsgWaveInfo>();

  BattleDependenciesTest() {
    GameConfigMgr::Instance()->Load(tables);
    // Each timeline pairs one evtPos entry with one list of events, named after their kind, rather
    // than a single list of typed events.
    auto timeline = [&](const std::string& address, const std::string& group) {
      content.add(address, "data", R"({"is": "Kiv.Battle3.TimelineConfig", "timeline": [{)" + group + "}]}");
    };
    timeline("Export/Skills/imp/imp", R"("evtPos": [{"evtType": 12}], "sfx": [{"sfxName": "growl"}])");
    timeline(
        "Export/Skills/imp/call", R"("evtPos": [{"evtType": 5}], "actorTransform": [{"monsterId": 17}])");
    timeline("Export/Skills/imp/cut", R"("evtPos": [{"evtType": 11}], "vfx": [{"vfxName": "hit"}])");
    timeline("Export/Skills/ember/ember",
             R"("evtPos": [{"evtType": 22}], "cameraAnimation": [{"cameraName": "shots/rise.anim"}])");
  }
  void add(ActorType type, const std::string& configId, List<int> skills = {}) {
    auto actor = make<SyncMsgActorEntry>();
    actor->actorType = type;
    actor->configId = configId;
    // Skills are given by id alone; the other fields of the entry keep what reading leaves in
    // them.
    actor->skills = skills.map([](int id) { return read<Ref<SkillMsgEntry>>(JsonValue{{"id", id}}); });
    setUp->actors.add(actor);
  }
  Set<std::string> collect() {
    auto shown = make<BattleDisplayInfo>();
    shown->battleInitMsgs = {setUp};
    auto provider = make<SceneBattleDependProvider>(scene, make<FoughtBattle>(shown));
    auto collecting = start(provider->GetDependencies(), Keep{provider});
    // Loading one timeline can ask for others, so the provider needs several rounds. With at most
    // 8 of them, a search that never ends fails the check below instead of blocking the run.
    for (int i = 0; i < 8 && !collecting.done(); ++i) content.load();
    EXPECT_TRUE(collecting.done());
    ResourceManager::ReleaseAssets(provider->assetCache);
    return provider->dependencies;
  }
};

TEST_F(BattleDependenciesTest, FollowsSkillsSummonsAndTransformations) {
  add(ActorType::Boss, "16", {1, 3});
  auto found = collect();
  // The provider writes the monster's ai from the table into the message itself, where the actor
  // had none.
  EXPECT_EQ(setUp->actors[0]->ai, "boss/imp");
  // The imp comes from the actor and the ember only from the transformation in skill 3. The effect
  // "hit" belongs to skill 1, which leads to skill 2 and back, so each skill must be followed only
  // once.
  for (const char* address :
       {"Monster/Prefab/imp", "Monster/Prefab/ember", "Export/Ai/boss_imp.bson",
        "Export/Ai/default_battle.bson", "Audio/growl", "Effect/Skill/hit", "Model/Camera/anim_camera",
        "Model/Camera/rise"})
    EXPECT_TRUE(found.has(address)) << address;
}

TEST_F(BattleDependenciesTest, WhomNobodyKnowsIsLeftOut) {
  add(ActorType::Monster, "a dragon");
  add(ActorType::Monster, "99");
  add(ActorType::Hero, "ann");
  add(ActorType::NPC, "bea");  // without a word
  add(ActorType::None, "16");
  add(ActorType::Monster, "17");
  auto found = collect();
  // Four of the six are complained about: the two unknown monsters, the hero and the actor without
  // a type. The NPC is passed over silently, and 17 is found.
  EXPECT_EQ(complaints("[Battle PreLoad]"), 4);
  EXPECT_TRUE(found.has("Monster/Prefab/ember"));
  // Row 16 exists, but its actor has no type, so the number alone must not bring in the monster.
  // One bad actor does not keep the later ones from being collected.
  EXPECT_FALSE(found.has("Monster/Prefab/imp"));
}

}  // namespace
}  // namespace Kiv::Scenes
