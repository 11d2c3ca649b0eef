#pragma once
#include "assets/GameActor.h"
#include "battle/actors/AvatarInfo.h"
#include "framework/kits/Pointers.h"

namespace Kiv::Battle3 {

/// Shows an actor on the battle field. Stands on the root of his model.
class AvatarView : public Component {
 public:
  static constexpr const char* ANIMATION_NAME_IDLE = "idle";
  static constexpr float boxRadius = 0.5f, weaponRadius = 0.3f;

  ActorType avatarType{};
  Ref<AvatarInfo> avatarInfo;
  Ref<GameActor> gameActor;
  Ref<Ai::ActorAgent> castBT;
  Ref<ConfigMonsterShape> monsterConfig;  ///< of a monster, and of what a hero was turned into
  std::string timelinePrefix;             ///< the folder of his timelines
  Vec3 hudPosition;                       ///< from his feet to the place over his head
  Vec3 standPosition;                     ///< his place on the field
  Quat standOrientation{1, 0, 0, 0};
  Ref<ModelPointer> modelPointer;
  bool isReady = false;

  /// With a row the actor looks like that monster, whoever he is.
  void Setup(const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& monster);
  /// Once he stands in his place.
  void OnCreateComplete();

  /// The camera of the field sees only what is shown.
  void SetActive(bool shown);
  void PlayAnimation(const std::string& name, float fadeTime = 0) {
    gameActor->PlayAnimation(name, fadeTime);
  }
  void GoIdle() { PlayAnimation(ANIMATION_NAME_IDLE, 0.15f); }
  /// The model itself where it has no such place.
  Ref<Node> GetBoneTransform(EffectLocation location) { return gameActor->FindEffectPosition(location); }

 private:
  Ref<Node> pickPlace();
};

}  // namespace Kiv::Battle3
