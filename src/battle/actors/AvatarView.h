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
  std::string timelinePrefix;  ///< the folder of his timelines
  Vec3 hudPosition;            ///< from his feet to the place over his head
  Vec3 standPosition;          ///< his place on the field
  Quat standOrientation{1, 0, 0, 0};
  Ref<ModelPointer> modelPointer;
  bool isReady = false;

  /// Of a monster, and of what somebody was turned into.
  virtual Ref<ConfigMonsterShape> monsterConfig() const { return {}; }

  /// Makes this the view that shows him.
  void Setup(const Ref<AvatarInfo>& info);
  /// Once he stands in his place, at his size.
  virtual void OnCreateComplete();

  /// The camera of the field sees only what is active.
  void active(bool shown);
  void PlayAnimation(const std::string& name, float fadeTime = 0) {
    gameActor->PlayAnimation(name, fadeTime);
  }
  virtual void GoIdle() { PlayAnimation(ANIMATION_NAME_IDLE, 0.15f); }
  Vec3 middle() const { return node().position() + hudPosition / 2.f; }
  /// The model itself where it has no such place.
  virtual Ref<Node> GetBoneTransform(EffectLocation location);

 private:
  static constexpr Vec3 RING_SIZE{1.8f, 0.05f, 1.8f};  // on the ground, where the battle marks him

  float heightWithHat() const;
};

class AvatarViewHero : public AvatarView {
 public:
  Ref<DAOHero> viewData;
  void SetupHero(const Ref<AvatarInfo>& info, const Ref<DAOHero>& hero);
};

class AvatarViewNpc : public AvatarView {
 public:
  Ref<DAONPC> viewData;
  void SetupNpc(const Ref<AvatarInfo>& info, const Ref<DAONPC>& npc);
};

/// Whoever the actor is, he looks like this monster.
class AvatarViewMonster : public AvatarView {
 public:
  Ref<ConfigMonsterShape> viewData;
  void SetupMonster(const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& monster);
  Ref<ConfigMonsterShape> monsterConfig() const override { return viewData; }
};

}  // namespace Kiv::Battle3
