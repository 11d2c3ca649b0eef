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
  void MoveTo(AvatarInfo& info, int targetId, const Ref<TimelineMovement>& movement);
  void Rotate(AvatarInfo& info, int targetId, const TimelineEventActorRotate& event);
  Quat WantedRotation(const AvatarView& view, int targetId, const TimelineEventActorRotate& event) const;
  void Transform(const Ref<AvatarInfo>& info, const TimelineEventActorTransform& event);
  void SetActive(const List<int>& actorIds, bool shown);
  void Die(int actorId);
  Ref<AvatarView> viewOf(int actorId) const;

  Ref<BattleModel> battleModel;
};

}  // namespace Kiv::Battle3
