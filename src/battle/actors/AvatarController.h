#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/AvatarManager.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// Does with the bodies of actors what their timelines ask for.
class AvatarController : public MVCController {
 public:
  /// Shows the new form instead of the old one.
  void OnChangeAvatarViewComplete(const Ref<AvatarInfo>& info, const Ref<AvatarView>& oldView);

 protected:
  void OnRegister() override;

 private:
  void OnGoIdle(NotifyArg& arg);
  void OnAnimation(NotifyArg& arg);
  void OnAnimationLayer(NotifyArg& arg);
  void OnActive(NotifyArg& arg);
  void OnDie(NotifyArg& arg);
  void OnMove(NotifyArg& arg);
  void OnRotate(NotifyArg& arg);
  void OnTransform(NotifyArg& arg);

  Quat wantedRotation(const AvatarView& view, int targetId, const TimelineEventActorRotate& event) const;

  Ref<BattleModel> battleModel;
  Set<int> fallen_;  // ids of those who cannot be picked until they stand again
};

}  // namespace Kiv::Battle3
