#pragma once
#include "assets/Effect.h"
#include "assets/TimelineConfig.h"
#include "battle/actors/BattleField.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// Shows the effects and bullets of a battle, and uses them again.
class BattleEffectController : public MVCController {
 public:
  /// A looping effect stays until it has been stopped as often as it was played.
  void PlayAvatarVFX(const List<int>& avatars, const std::string& effectName);
  void StopAvatarVfx(int avatarId, const std::string& effectName);
  /// One for each target, from the actor.
  void PlayAvatarBullet(
      const Ref<AvatarInfo>& actor, const List<int>& targets, const TimelineEventFireBullet& bullet);

  /// None when the scene has no such effect.
  Ref<BattleEffect> PlayEffect(const std::string& effectName, const Ref<AvatarInfo>& actor);
  void StopEffect(const std::string& effectName, const Ref<BattleEffect>& effect);
  void SetEffectPostion(BattleEffect& effect, const Ref<AvatarInfo>& actor);
  /// A place on the actor or on the field, or none.
  Ref<Node> GetVfxPosition(const Ref<AvatarInfo>& actor, EffectLocation location) const;

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  struct LoopBuffRecord {
    std::string effectName;
    Ref<BattleEffect> effect;
    int avatarId = 0, refCount = 0;
  };

  Ref<BattleEffect> borrow(const std::string& name);
  Ref<BattleEffect> create(const std::string& name);
  void playFor(const std::string& name, const Ref<BattleEffect>& effect);
  LoopBuffRecord* find(int avatarId, const std::string& effectName);
  void stopAll(int avatarId);

  Ref<BattleModel> battleModel;
  Ref<Node> pool_;  // idle effects wait below it
  Map<std::string, List<Ref<BattleEffect>>> idle_;
  std::vector<LoopBuffRecord> loops_;
};

}  // namespace Kiv::Battle3
