#pragma once
#include "core/GameEnums.h"
#include "engine/anim.h"
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// Where an effect is shown. Those up to WeaponRight lie on a model, the others on the battle field.
enum class EffectLocation : int {
  Origin = 0,
  Head = 1,
  Chest = 2,
  HandLeft = 3,
  HandRight = 4,
  Tail = 6,
  WeaponLeft = 7,
  WeaponRight = 8,
  Camera = 10,
  TeamCenterAlly = 11,
  TeamCenterEnemy = 12,
  TeamCenterHero = 13,
  TeamCenterMonster = 14,
  BattlefieldCenter = 16,
};

}  // namespace Kiv::Battle3

namespace Kiv::Game {

using Battle3::EffectLocation;

/// The names of the bones for a location on a model, the preferred one first; none for the model itself.
List<std::string> MountBones(EffectLocation location);

/// Stands on the root of every built model: plays its animations and knows its bones.
class GameActor : public Component {
 public:
  static constexpr int DEFAULT_ANIMATION_LAYER = 0;

  /// Played where an animator has a layer of this name with the state.
  std::string animationLayerName;
  CharacterType ActorType = CharacterType::OTHER;
  List<Ref<Animator>> animators;

  /// The model itself counts too. What is found, or not, holds until the next `Refresh`.
  virtual Ref<Node> FindBone(const std::string& name);
  /// The model itself when it has no such place.
  Ref<Node> FindEffectPosition(EffectLocation location);
  /// For a model that was just built or changed.
  void Refresh();

  /// `fadeTime` is a share of the running animation; 0 starts the new one at once.
  void PlayAnimation(const std::string& name, float fadeTime = 0);
  void PlayStart() { PlayAnimation("start"); }

  void PauseAnimation();
  void ResumeAnimation();
  /// Holds its movement too.
  void Pause();

  void SetLayer(std::string_view name);
  void SetLayer(int layer);

  // For scripts
  void PlayIdle() { PlayAnimation("idle"); }
  void PlayStandby() { PlayAnimation("dressroom_standby"); }
  void PlayDramaStandby() { PlayAnimation("idle_standby"); }
  void Resume();

 private:
  Map<std::string, Ref<Node>> boneCache_;
};

}  // namespace Kiv::Game
