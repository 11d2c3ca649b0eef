/*
 * Makes, lends and puts aside the effect nodes for the pool of the battle. Idle effects wait
 * inactive below one common node. Borrowing switches an effect on, and returning it stops it,
 * empties it and takes it back below that node.
 */
#include "battle/actors/BattleEffectFactory.h"

#include "assets/ActorAssetProvider.h"
#include "assets/Addresses.h"
#include "engine/render.h"

namespace Kiv::Battle3 {

std::string BattleEffectFactory::ToAddress(const std::string& key) {
  return Addresses::GetSkillEffectAddress(key);
}

Ref<Node> BattleEffectFactory::parent() {
  if (!_parent) _parent = Node::create("EffectPool");
  return _parent;
}

Ref<BattleEffect> BattleEffectFactory::OnCreate(const std::string& key) {
  auto model = ActorAssetProvider::BorrowSceneObject(ToAddress(key), parent().get());
  if (!model) return {};
  auto effect = model->component<BattleEffect>();
  if (!effect) {
    logError("[Battle Effect Pool] " + key + "没有挂BattleEffect脚本");
    // Without the component the model cannot be pooled, so it is destroyed at once instead of
    // staying in the scene.
    destroyNow(model);
    return {};
  }
  // The number runs on across all keys: fire_1, ice_2, fire_3.
  model->name = format("{0}_{1}", key, ++instanceIndex);
  return effect;
}

void BattleEffectFactory::OnDestroy(const std::string& /*key*/, const Ref<BattleEffect>& obj) {
  if (obj) destroyNow(Ref<Node>(&obj->node()));
}

void BattleEffectFactory::OnBorrow(const std::string& /*key*/, const Ref<BattleEffect>& obj) {
  obj->node().setActive(true);
}

void BattleEffectFactory::OnReturn(const std::string& /*key*/, const Ref<BattleEffect>& obj) {
  obj->Stop();
  // Particles still in the air would otherwise show again at the next borrowing.
  for (const auto& particles : obj->node().componentsBelow<Particles>()) particles->clear(false);
  obj->node().setActive(false);
  // Off the actor, so that it does not perish with his model.
  obj->node().setParent(parent().get());
}

}  // namespace Kiv::Battle3
