#include "startup/scenes/SceneBattleDependProvider.h"

#include "startup/scenes/BattleAssets.h"

namespace Kiv::Scenes {
namespace {

/// Adds a fighter, and answers the behaviour tree by which he plays himself.
std::string add(
    BattleAssets& assets, const Battle3::BattleDisplayInfo& battle, const Battle3::SyncMsgActorEntry& actor) {
  List<int> skills;
  if (actor.skills) skills = actor.skills->map([](auto& skill) { return skill->id; });
  auto isHim = [&](auto& record) { return record->id == actor.configId; };
  switch (actor.actorType) {
    case ActorType::Hero:
      return assets.AddHero(battle.heroInfo.find(isHim), skills);
    case ActorType::NPC:
      return assets.AddNpc(battle.npcInfo.find(isHim), skills);
    default:
      return assets.AddMonster(actor.configId, skills);
  }
}

}  // namespace

SceneBattleDependProvider::SceneBattleDependProvider(const SceneAttribute& scene, Value data)
    : MVCSceneDependProvider(scene, data), battle_(data.as<Ref<Battle3::BattleDataProvider>>()) {}

Task<> SceneBattleDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  auto assets = make<BattleAssets>(dependencies);
  if (auto fighters = battle_->displayInfo->FindInitMsg<Battle3::R2LMsgWaveInfo>())
    for (const auto& actor : fighters->actors) actor->ai = add(*assets, *battle_->displayInfo, *actor);
  co_await assets->FollowTimelines(assetCache);
}

}  // namespace Kiv::Scenes
