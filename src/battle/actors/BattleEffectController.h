#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/BattleEffectFactory.h"
#include "battle/playback/BattleModel.h"
#include "framework/IPoolable.h"

namespace Kiv::Battle3 {

/// A looping effect on an avatar.
struct LoopBuffRecord : IPoolable {
  std::string effectName;
  Ref<BattleEffect> effect;
  int avartarId = 0;
  int refCount = 0;  // how many keep it running

  void ResetAndClear() override { *this = {}; }
};

/// Shows the effects and bullets of a battle, and uses them again.
class BattleEffectController : public MVCController {
 public:
  static constexpr float TINY_EFFECT_DURATION = 1e-7f;

  /// A looping effect stays until it has been stopped as often as it was played.
  void PlayAvatarVFX(const List<int>& avatars, const std::string& effectName);
  void StopAvatarVfx(int avatarId, const std::string& effectName);
  Ref<LoopBuffRecord> GetRecord(int avatarId, const std::string& effectName) const;
  /// One for each target, from the actor.
  void PlayAvatarBullet(
      const Ref<AvatarInfo>& actor, const List<int>& targets, const TimelineEventFireBullet& msg);

  /// None when the scene has no such effect.
  Ref<BattleEffect> PlayEffect(const std::string& effectName, const Ref<AvatarInfo>& actor);
  void StopEffect(const Ref<BattleEffect>& effect);
  void SetEffectPostion(BattleEffect& effect, const Ref<AvatarInfo>& actor);
  /// A place on the actor or on the field, or none.
  Ref<Node> GetVfxPosition(const Ref<AvatarInfo>& actor, EffectLocation location) const;

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  void OnPlayVfx(NotifyArg& arg);
  void OnStopVfx(NotifyArg& arg);
  void OnFireBullet(NotifyArg& arg);
  void OnAvatarRemoved(NotifyArg& arg);
  void OnAvatarTransformed(NotifyArg& arg);

  void stopAfterItsTime(const Ref<BattleEffect>& effect);
  void endLoop(const Ref<LoopBuffRecord>& record);
  List<Ref<LoopBuffRecord>> loopsOf(int avatarId) const;

  Ref<BattleModel> battleModel;
  Ref<BattleEffectFactory> effectFactory = make<BattleEffectFactory>();
  AssetPool<std::string, Ref<BattleEffect>> effectPool{*effectFactory};
  List<Ref<LoopBuffRecord>> loopEffectRecords;
};

}  // namespace Kiv::Battle3
