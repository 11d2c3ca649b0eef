#pragma once
#include "battle/actors/AvatarInfo.h"

namespace Kiv::Battle3 {

/// The actors on the battle field.
class AvatarManager : public Object {
 public:
  List<Ref<AvatarInfo>> removedAvatars;  ///< those who have left it, for the rest of the battle

  /// By their ids.
  const List<Ref<AvatarInfo>>& allAvatars() const { return avatars_; }
  List<Ref<AvatarInfo>> ofCamp(int camp) const;
  Ref<AvatarInfo> GetAvatar(int actorId) const;
  Ref<AvatarInfo> GetAvatar(const ActorPosition& place) const;

  /// None, and a line in the log, for somebody whom neither the tables nor the battle know.
  Ref<AvatarInfo> CreateAvatar(const ActorMsgEntry& msg, const BattleDisplayInfo& battle);
  void DeleteAvatar(int actorId);

 private:
  List<Ref<AvatarInfo>> avatars_;
};

}  // namespace Kiv::Battle3
