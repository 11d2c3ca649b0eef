/*
 * Plays animations on a model and finds the bones where effects are hung. `Refresh` has to come
 * after the model is built or changed, since it gathers the animators that the playing and pausing
 * methods go through and drops the bones remembered so far. A place for an effect is turned into a
 * list of bone names, which are tried in turn through that memory, with the model's root as the
 * last resort.
 */
#include "assets/GameActor.h"

#include "core/UtilTools.h"
#include "engine/core/class_tables.h"

ENGINE_ENUM(Kiv::Battle3::EffectLocation,
            (Origin, Head, Chest, HandLeft, HandRight, Tail, WeaponLeft, WeaponRight, Camera, TeamCenterAlly,
             TeamCenterEnemy, TeamCenterHero, TeamCenterMonster, BattlefieldCenter))
ENGINE_CLASS(Kiv::Game::GameActor, (engine::Component), (animationLayerName, ActorType))

namespace Kiv::Game {

List<std::string> MountBones(EffectLocation location) {
  switch (location) {
    case EffectLocation::Head:
      return {"n_Head_point"};
    case EffectLocation::Chest:
      return {"n_Chest_point"};
    case EffectLocation::HandLeft:
      return {"n_L_Hand_point"};
    case EffectLocation::HandRight:
      return {"tag_hand_right"};
    case EffectLocation::Tail:
      return {"n_Tail_point"};
    case EffectLocation::WeaponLeft:
      return {"tag_hand_left", "n_Weapon_Point"};
    case EffectLocation::WeaponRight:
      return {"tag_hand_right", "n_Weapon_Point"};
    default:
      return {};
  }
}

Ref<Node> GameActor::FindBone(const std::string& name) {
  // A blank name is turned away before the search and leaves nothing in the cache.
  if (name.find_first_not_of(" \t\r\n") == name.npos) return {};
  if (!boneCache_.has(name)) boneCache_.set(name, UtilTools::FindChildByName(&node(), name));
  return boneCache_[name];
}

Ref<Node> GameActor::FindEffectPosition(EffectLocation location) {
  for (const std::string& name : MountBones(location))
    if (auto bone = FindBone(name)) return bone;
  return &node();
}

void GameActor::Refresh() {
  boneCache_.clear();
  animators = node().componentsBelow<Animator>();
}

void GameActor::PlayAnimation(const std::string& name, float fadeTime) {
  if (name.empty()) return;
  for (const Ref<Animator>& animator : animators) {
    if (!animator || !animator->controller()) continue;
    const auto& layers = animator->controller()->layers;
    int layer = layers.indexWhere([&](const AnimatorLayer& one) { return one.name == animationLayerName; });
    // The checks run in this order so that the state is looked up on a layer that exists. With
    // layers Base and Fight and the name Fight, a state that layer 1 lacks is played on layer 0.
    if (animationLayerName.empty() || layer < 0 || !animator->has(name, layer))
      layer = DEFAULT_ANIMATION_LAYER;
    // Gives the chosen layer the full weight and silences the rest: layer 1 of 3 makes the weights
    // 0, 1, 0.
    if (layers.size() > 1)
      for (int i = 0; i < layers.size(); ++i) animator->setWeight(i, i == layer ? 1.f : 0.f);
    if (fadeTime > 0)
      animator->crossFade(name, fadeTime, Animator::FadeTime::OfRunning, layer);
    else
      animator->play(name, layer);
  }
}

void GameActor::PauseAnimation() {
  for (const Ref<Animator>& animator : animators) animator->speed = 0;
}

// The time scale of the game speeds animators up by itself.
void GameActor::ResumeAnimation() {
  for (const Ref<Animator>& animator : animators) animator->speed = 1;
}

void GameActor::Pause() {
  tweensOf(&node()).pause();
  PauseAnimation();
}

void GameActor::Resume() {
  tweensOf(&node()).resume();
  ResumeAnimation();
}

void GameActor::SetLayer(std::string_view name) { SetLayer(layerNumber(name)); }
void GameActor::SetLayer(int layer) { UtilTools::SetLayer(&node(), layer); }

}  // namespace Kiv::Game
